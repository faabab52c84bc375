/*
 * Plays other people against the embedded service, so that our player finds a guild with members,
 * chat, goods and applicants. A name is turned into an account at its first use, and `As` lends
 * that account to the client just while a request is sent. `Do` builds on it and throws when the
 * service refuses, which ends the script at the first wrong step. `Join` runs the whole scene in a
 * fixed order, because later steps need the guild to be open, or its first master to be still in
 * office. Our own player's record and `MyGuild` are brought up to date last.
 */
#include "guild/dev/GuildVisit.h"

#include <map>

#include "backend/Client.h"
#include "backend/Guilds.h"
#include "core/clock/KxTimer.h"
#include "core/text/Extensions.h"
#include "engine/base/Secrets.h"
#include "engine/dev/Script.h"
#include "game/dev/Shortcuts.h"
#include "game/dev/Showcase.h"
#include "guild/client/KxBackendChat.h"
#include "guild/client/MyGuild.h"
#include "playerdata/GuildUserData.h"
#include "playerdata/ProfileUserData.h"

namespace game::GuildVisit {
namespace {

struct Person {
    const char* Name;
    int Level;
    int Costume;
    int HoursAway;  // 0: he is in the chat
    int Experience;
    int Stars;
};

// The guild that `Join` leads to, its master first and then a vice master.
constexpr Person People[] = {
    {"Marmalade", 812, 3, 0, 4200, 9},    {"새벽두시", 640, 7, 0, 3100, 8},
    {"ねむりうさぎ", 455, 5, 0, 2600, 7}, {"Toastworthy", 390, 2, 2, 1500, 5},
    {"麥片小熊", 371, 1, 5, 1200, 5},     {"Pillowfort", 288, 4, 9, 900, 3},
    {"콩콩이", 240, 6, 20, 640, 2},       {"Yawnsmith", 190, 2, 30, 300, 0},
    {"ミルクティー", 133, 1, 70, 120, 0}, {"Crumb", 58, 0, 200, 40, 0}};
constexpr Person Applicants[] = {{"Snoozle", 205, 2, 1, 0, 0}, {"はちみつ", 96, 1, 3, 0, 0}};

// The number is an index into `People`: 3 is Toastworthy, 0 the master. The lines are sent in this
// order.
constexpr std::pair<int, const char*> Talk[] = {
    {3, "Morning, everyone!"},
    {1, "좋은 아침! 오늘 보스 같이 할 사람?"},
    {2, "はーい、あとで行きます"},
    {0,
     "The kettle is on. Two more stars and the whole table gets the better pieces, so bring your "
     "loudest spoon!"},
    {4, "我剛打完第五階段"},
    {1, "와 대단해요!"}};

// Those who are signed in beside our player, for as long as he is.
std::map<std::string, Backend::Account>& Accounts() {
    static std::map<std::string, Backend::Account> accounts;
    static int session = 0;
    if (std::exchange(session, Backend::SessionNumber()) != session) accounts.clear();
    return accounts;
}

// Sends what a developer's switch for our own requests is not meant for.
Backend::Request SendAside(const std::function<Backend::Request()>& ask) {
    Backend::ClientState& client = Backend::Client();
    // Count and faults are put back as soon as `ask` returns, so this covers the sending alone and
    // not the wait for the answer.
    const int count = client.RequestCount;
    const auto faults = std::exchange(client.Faults, {});
    const Backend::Request request = ask();
    client.RequestCount = count;
    client.Faults = faults;
    return request;
}

// Sends with the given token instead of the signed-in account, so it also works before an account
// exists. `keep` writes into a local, which is why the answer is awaited before this returns.
JsonValue AskOpenly(const char* request, const std::string& token, const JsonValue& arguments) {
    JsonValue body;
    const auto keep = [&](JsonValue& answer) { body = answer; };
    const BackendReply reply = Script::Await(SendAside([&] {
        return Backend::Dispatch({request, token, arguments}, keep, true);
    }));
    if (!reply.IsSuccess()) throw DataError(Format("{0}: {1}", request, reply.Message));
    return body;
}

// Signs the person in and names him at the first call; later calls send nothing. He is stored only
// after both requests went through, so a failure leaves no half-made account behind. The reference
// stays good while others are added, as a map does not move its elements.
const Backend::Account& AccountOf(const std::string& name) {
    const auto known = Accounts().find(name);
    if (known != Accounts().end()) return known->second;
    const JsonValue identity = JsonValue::Object({{"token", "test:" + name}, {"kind", 1}});
    const JsonValue account = AskOpenly("account.signInOutside", "", identity);
    const std::string token = account["accessToken"].ToText();
    AskOpenly("account.setNickname", token, JsonValue::Object({{"nickname", name}}));
    return Accounts()[name] = {account["inDate"].ToText(), name, token, 1};
}

// For steps that the scene cannot do without. Where a refusal is acceptable, use `As` and look at
// the reply.
void Do(const std::string& name, const std::function<Backend::Request()>& ask) {
    const BackendReply reply = As(name, ask);
    if (!reply.IsSuccess()) throw DataError(Format("{0}: {1}", name, reply.Message));
}

// The time of leaving is counted back from the game's clock, so it fits a clock that a script has
// moved. The title follows from the level by whole division: 812 gives 13, and 58 gives 0.
void ShowProfile(const Person& person) {
    const auto away = std::chrono::hours(person.HoursAway);
    Do(person.Name, [&] {
        return Backend::InsertRow(
            "UserData", JsonValue::Object({{"heroLv", person.Level},
                                           {"offlineTime", ToDateString(KxTimer::GetTime() - away)},
                                           {"equipCostumeId", person.Costume},
                                           {"TitleRno", person.Level / 60}}));
    });
}

void Give(const std::string& name, eGuildGoods goods, int amount) {
    if (amount == 0) return;
    // Only `goods2`, the stars, count in a ranking, that of the country group: "US" gives
    // "rank-guild-us". Other goods go without one.
    const std::string ranking = goods == eGuildGoods::goods2
                                    ? "rank-guild-" + ToLower(KxUserData::Mine().CountryCode())
                                    : "";
    Do(name, [&] {
        return Backend::GiveGuildGoods(MakeSecret(), static_cast<int>(goods), amount, ranking);
    });
}

void ChangeGuild(const std::string& master, const JsonValue& parameters) {
    Do(master, [&] { return Backend::ModifyGuild(parameters); });
}

}  // namespace

BackendReply As(const std::string& name, const std::function<Backend::Request()>& ask) {
    // Fetched before the swap, because a first use sends and awaits requests of its own. It is a
    // copy, so it does not depend on the map.
    const Backend::Account account = AccountOf(name);
    Backend::Account& signedIn = Backend::Client().SignedIn;
    const Backend::Account mine = std::exchange(signedIn, account);
    const Backend::Request request = SendAside(ask);
    // Our player is put back before the wait. Whatever the game sends while the answer is on its
    // way is then sent as him.
    signedIn = mine;
    return Script::Await(request);
}

std::string InDateOf(const std::string& name) { return AccountOf(name).InDate; }

static void SendLine(const std::string& name, const std::string& text) {
    // The channel is the in-date of the speaker's guild. It is asked for at each line, so he must
    // be in a guild by then.
    const JsonValue guild = As(name, &Backend::GetMyGuild).Body["guild"]["inDate"];
    Do(name, [&] {
        return Backend::Send("chat.send", JsonValue::Object({{"channel", guild}, {"text", text}}));
    });
}

void Say(const std::string& name, const std::string& text) {
    SendLine(name, Format("<indate={0}><write_date={1}>{2}", InDateOf(name),
                          KxTimer::ToStringTime(), text));
}

void Announce(const std::string& name, const std::string& text) {
    SendLine(name, "<system><event=refresh_guild_ui>" + text);
}

// `people` must not be empty, as the first one founds the guild. The guild is opened before the
// others apply, which lets them in at once instead of leaving them as applicants. With no stars
// nothing is given.
std::string Found(const std::string& guildName, const std::vector<std::string>& people, int stars) {
    // The names of the random table and of the ranking are made from the country group, so a
    // player without one gets "US" first.
    if (KxUserData::Mine().CountryCode().empty()) KxUserData::SetCountryCode("US");
    const std::string& country = KxUserData::Mine().CountryCode();
    const std::string& master = people.front();
    Do(master, [&] { return Backend::FoundGuild(guildName, JsonValue::Object(), country); });
    Do(master, [] { return Backend::SetGuildOpen(true); });
    Do(master, [&] {
        return Backend::SetRandomPick("guild-random-" + ToLower(country), Backend::ePickKind::Guild,
                                      0);
    });
    Give(master, eGuildGoods::goods2, stars);
    const std::string inDate = As(master, &Backend::GetMyGuild).Body["guild"]["inDate"].ToText();
    for (const std::string& name : std::vector(people.begin() + 1, people.end()))
        Do(name, [&] { return Backend::ApplyToGuild(inDate); });
    return inDate;
}

void FoundNeighbours() {
    constexpr struct {
        const char *Name, *Master, *Content;
        int Emblem, Stars, Condition;
    } guilds[] = {{"LateRisers", "Duvet", "No alarm clocks before noon.", 4, 61, 0},
                  {"꿀잠연구소", "포근이", "하루 한 번 출석이면 충분해요.", 11, 48, 0},
                  {"夜ふかし同盟", "つきみ", "夜型の人、集まれ。", 7, 33, 500},
                  {"枕頭大戰", "麻糬", "每週一起打首領。", 15, 27, 0},
                  {"Crumpets", "Jam", "Tea first, then bosses.", 20, 12, 0}};
    for (const auto& guild : guilds) {
        Found(guild.Name, {guild.Master}, guild.Stars);
        ChangeGuild(guild.Master, JsonValue::Object({{"emblem_id", guild.Emblem},
                                                     {"content", guild.Content},
                                                     {"join_condition_level", guild.Condition}}));
    }
    Showcase::Ready();
}

static void ReadOwnGuild() {
    // The callback writes to this local, so the wait below must not be left out: it keeps the
    // local alive until the answer is there.
    bool isRead = false;
    MyGuild::Get().Init([&] { isRead = true; });
    Script::AwaitAnswer([&] { return isRead; });
    Script::RunFrame();  // in which the screens follow
}

// A player made by `day N` may still be settling into his guild under a hold. That ends by writing
// the in-date into the record, which would undo the clearing here, so the hold is waited for. The
// reply to leaving is not looked at, since being in no guild is fine too.
void Leave() {
    while (MyGuild::IsInitHeld()) Script::RunFrame();
    Script::Await(Backend::LeaveGuild());
    GuildUserData& record = KxUserData::Mine().Guild();
    record._guildIndate.clear();
    record._guildJoinWeekNum = 0;
    ReadOwnGuild();
}

void Join(GuildPosition position) {
    Leave();
    const std::string master = People[0].Name, viceMaster = People[1].Name;
    std::vector<std::string> names;
    for (const Person& person : People) names.push_back(person.Name);
    // Signs them in from the last to the first, so the master's login is the latest. `Found` would
    // otherwise sign in the master first.
    std::for_each(names.rbegin(), names.rend(), &AccountOf);  // the last logins
    // Founded without stars, because each member gives his own below, 39 in all.
    const std::string guild = Found("BreakfastClub", names);
    for (const Person& person : People) {
        ShowProfile(person);
        Give(person.Name, eGuildGoods::goods1, person.Experience);
        Give(person.Name, eGuildGoods::goods2, person.Stars);
        // Only the three with zero hours join the chat; the others are members who are away.
        if (person.HoursAway > 0) continue;
        Do(person.Name, [] {
            return Backend::Send("chat.join",
                                 JsonValue::Object({{"avatar", "default"}, {"language", "en"}}));
        });
    }
    // Comes after the members have given their experience, as a guild's level goes only as far as
    // that reaches.
    ChangeGuild(master,
                JsonValue::Object({{"emblem_id", 2},
                                   {"content", "Long naps, long breakfasts. Come as you are."},
                                   {"notice", "Boss night on Thursday! Bring a blanket."},
                                   {"level", 4}}));
    // `InDateOf` runs while the master is signed in. That works because the vice master is known
    // by now, so it sends nothing.
    Do(master, [&] { return Backend::PromoteMember(InDateOf(viceMaster)); });

    if (Backend::Nickname().empty()) Script::Await(Backend::ChangeNickname("Dozy"));
    const std::string me = Backend::UserInDate();
    // Our player must apply while the guild is still open, or he would only wait as an applicant.
    if (!Script::Await(Backend::ApplyToGuild(guild)).IsSuccess())
        throw DataError("our player cannot join");
    if (position == GuildPosition::viceMaster)
        Do(master, [&] { return Backend::PromoteMember(me); });
    for (const auto& [speaker, text] : Talk) Say(People[speaker].Name, text);
    // Closed from here on, so the two who follow stay applicants.
    Do(master, [] { return Backend::SetGuildOpen(false); });
    for (const Person& person : Applicants) {
        ShowProfile(person);
        Do(person.Name, [&] { return Backend::ApplyToGuild(guild); });
    }
    // Last of the master's acts: closing the guild and promoting members need him in office.
    if (position == GuildPosition::master) Do(master, [&] { return Backend::HandOverGuild(me); });

    GuildUserData& record = KxUserData::Mine().Guild();
    record._guildIndate = guild;
    // Zero is before every week, so our player does not count as new and the guild dungeon is open
    // to him.
    record._guildJoinWeekNum = 0;
    ReadOwnGuild();
    // Joining the chat goes on after the guild has been read, so it is waited for separately.
    Script::AwaitAnswer(
        [] { return KxBackendChat::ins->GetState() == KxBackendChat::eState::Joined; });
    Showcase::Ready();
}

void JoinQuietly(GuildPosition position) {
    constexpr double SecondsOfNotices = 6;
    Join(position);
    Finger::Wait(SecondsOfNotices);
    Showcase::Ready();
}

static void JoinAs(const Commands::Words& words) {
    const auto position = NamesOf<GuildPosition>().Find(words[0]);
    // An unknown word and the name of the value 0 are both turned down, as 0 is no position of a
    // member.
    if (!position || *position == 0) throw DataError("member, viceMaster or master");
    Script::Await(Shortcuts::EnsureGame());
    Join(static_cast<GuildPosition>(*position));
}

static const bool hasGuild =
    Commands::Add("guild POSITION", "makes us a member, viceMaster or master among others",
                  &Script::Command<&JoinAs>);

static const bool isRefreshMeasured =
    Showcase::Measure("guild_refresh_ms", "PopupGuild/member", &ReadOwnGuild);

}  // namespace game::GuildVisit
