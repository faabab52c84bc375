/*
 * Founds the villagers' guilds through requests sent in their own names. MakeGuilds does this
 * once, guarded by a stored setting: it shuffles villagers, signs and emblems, then cuts a group
 * of members off the end of the list for each guild. MakeGuild takes such a group through
 * founding, applying, promotion, first gifts and opening, in an order in which later requests
 * build on earlier ones. EnterPicks works on its own and puts the finished guilds on a list for
 * draws.
 */
#include "villagers/guilds/Founding.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "backend/GuildLimits.h"
#include "backend/service/PlayedAccounts.h"
#include "backend/service/Rankings.h"
#include "backend/service/guilds/Goods.h"
#include "backend/service/guilds/Members.h"
#include "villagers/Chart.h"
#include "villagers/Village.h"
#include "villagers/guilds/Growth.h"
#include "villagers/guilds/GuildRules.h"

namespace game::villagers {
namespace {

// Holds the group in small letters once the guilds are made; while it is empty, MakeGuilds still
// has its work to do.
constexpr char GuildsSetting[] = "villagerGuilds";
// Both member counts are inclusive. At most 12 * 14 = 168 villagers are taken, so the village has
// to hold that many.
constexpr int GuildCount = 12, FewestMembers = 12, MostMembers = 14;
constexpr int HighestLevel = 4;  // a quarter of them each
constexpr int GoodsKinds = 10;

// The name is finished text in one language, while the description stays a key that is sent on as
// it is.
struct Sign {
    std::string Name;
    std::string DescriptionKey;
};

// Their names are given in the reader's language. None is that of a player's guild.
std::vector<Sign> FreeSigns(Call& call) {
    const Chart texts(call, "texts/villager_guilds");
    // A language that the chart lacks falls back to English.
    const std::string language = texts.Has(call.Language) ? call.Language : "en";
    std::vector<Sign> signs;
    // The names are numbered from 1 without gaps: the first missing number ends the search, and
    // names after a gap would not be found.
    for (int number = 1;; ++number) {
        const std::string end = std::to_string(number);
        const Chart::Row* row = texts.Find("key", "villager_guild_name_" + end);
        if (!row) break;
        const std::string& name = texts.Text(*row, language);
        if (call.Db.First("SELECT 1 FROM guilds WHERE name = ?", {name}).IsNull())
            signs.push_back({name, "villager_guild_desc_" + end});
    }
    return signs;
}

// Wraps a text key in an object, so that the guild's description and notice carry the key and not
// a text in one language.
JsonValue PhraseOf(const std::string& key) { return JsonValue::Object({{"key", key}}); }

std::string Found(Call& call, const Villager& master, const Sign& sign, int emblem,
                  const std::string& country) {
    // A level of 0 sets no bar for the hero, so Newcomers.cpp does not sort out villagers by level
    // here.
    const JsonValue parameters = JsonValue::Object({{"emblem_id", emblem},
                                                    {"content", PhraseOf(sign.DescriptionKey)},
                                                    {"notice", PhraseOf("villager_guild_notice")},
                                                    {"join_condition_level", 0}});
    service::RequestAs(call, master.Account, call.Now, "guild.found",
                       JsonValue::Object({{"name", sign.Name},
                                          {"goodsCount", GoodsKinds},
                                          {"country", country},
                                          {"parameters", parameters}}));
    // The guild's id is read back from the seat that the master holds after founding; the requests
    // that follow need it.
    const std::string guild = service::SeatOf(call, master.Account).Guild;
    service::MarkGuild(call, guild);
    return guild;
}

// What they have given so far, between this level and the next.
void Endow(Call& call, const GuildRules& rules, const std::vector<Villager>& members, int level,
           Generator chances) {
    const std::int64_t least = rules.LevelData(level).ExperienceBefore;
    const std::int64_t next = rules.LevelData(level + 1).ExperienceBefore;
    // With 1000 needed for this level and 2000 for the next, the total lies between about 1100 and
    // 1600, well inside the level.
    const double total = least + (next - least) * chances.Range(0.1F, 0.6F);
    std::vector<double> shares;
    // Uneven weights, scaled by their sum: weights of 0.5 and 1.5 split 1100 into 275 and 825.
    for (std::size_t i = 0; i < members.size(); ++i) shares.push_back(chances.Range(0.5F, 1.5F));
    const double sum = std::accumulate(shares.begin(), shares.end(), 0.0);
    for (std::size_t i = 0; i < members.size(); ++i) {
        // Rounding up adds less than 1 for a member, so the sum does not fall below the total
        // because of fractions.
        const auto amount = static_cast<std::int64_t>(std::ceil(total * shares[i] / sum));
        service::RequestAs(call, members[i].Account, call.Now, "guild.give",
                           JsonValue::Object({{"gift", "0"},
                                              {"kind", service::ExperienceGoods},
                                              {"amount", amount},
                                              {"ranking", ""}}));
    }
}

// The first member becomes the master and the second is promoted, so there must be at least two.
// The others have to be in before they give anything.
void MakeGuild(Call& call, const GuildRules& rules, const std::vector<Villager>& members,
               const Sign& sign, int number, int emblem, const std::string& country) {
    const auto ask = [&](const Villager& who, const char* request, const JsonValue& arguments) {
        service::RequestAs(call, who.Account, call.Now, request, arguments);
    };
    const Villager& master = members.front();
    const std::string guild = Found(call, master, sign, emblem, country);
    for (std::size_t i = 1; i < members.size(); ++i) {
        // The application must be there before the master can approve it.
        ask(members[i], "guild.apply", JsonValue::Object({{"guild", guild}}));
        ask(master, "guild.approve", JsonValue::Object({{"player", members[i].Account}}));
    }
    ask(master, "guild.promote", JsonValue::Object({{"player", members[1].Account}}));

    // Guilds 0, 1, 2 and 3 get levels 1 to 4, and guild 4 starts at 1 again.
    const int level = 1 + number % HighestLevel;
    // Experience and level are stored apart and have to agree: Growth.cpp raises a guild whose
    // experience covers more than its stored level.
    Endow(call, rules, members, level, members[1].Chances(eChance::Guilds));
    ask(master, "guild.modify",
        JsonValue::Object({{"parameters", JsonValue::Object({{"level", level}})}}));
    // The three highest look at whoever wants to come in.
    ask(master, "guild.setOpen", JsonValue::Object({{"isOpen", level < HighestLevel}}));
    // Play starts with the current week, so the first look at the guild also finds the visits that
    // its members made earlier in this week.
    BeginPlaying(call, guild, service::StartOf(service::WeekOf(call.Now)));
}

}  // namespace

bool MakeGuilds(Call& call, std::string group) {
    // Once the guilds are there, the group no longer matters, and even an unknown one gets true.
    if (!call.Setting(GuildsSetting).empty()) return true;
    for (char& letter : group) letter = static_cast<char>(std::tolower(letter));
    if (std::ranges::count(service::CountryGroups, group) == 0) return false;
    // Stored before the first request, so that a call arriving while the guilds are being made
    // would end at the check above.
    call.SetSetting(GuildsSetting, group);
    // Small letters serve for the comparison and the setting, capitals for the guild's country:
    // "kr" is stored, "KR" is sent.
    for (char& letter : group) letter = static_cast<char>(std::toupper(letter));

    std::vector<Villager> people = AllVillagers(call);
    std::vector<Sign> signs = FreeSigns(call);
    std::vector<int> emblems(GuildLimits::Emblems);
    std::iota(emblems.begin(), emblems.end(), 0);
    Shuffle(people, VillageChances(call, eChance::Guilds, 0));
    Shuffle(signs, VillageChances(call, eChance::Guilds, 1));
    Shuffle(emblems, VillageChances(call, eChance::Guilds, 2));
    Generator chances = VillageChances(call, eChance::Guilds, 3);
    const GuildRules rules(call);
    // Signs whose names are taken are gone from the list, so fewer than twelve guilds may come
    // about.
    for (int number = 0; number < std::min<int>(GuildCount, signs.size()); ++number) {
        // Range leaves out its upper end, hence the + 1.
        const int count = chances.Range(FewestMembers, MostMembers + 1);
        // Copied before they are erased; taking them out of the list keeps a villager from landing
        // in two guilds.
        const std::vector<Villager> members(people.end() - count, people.end());
        people.erase(people.end() - count, people.end());
        MakeGuild(call, rules, members, signs[number], number, emblems[number], group);
    }
    return true;
}

void EnterPicks(Call& call, const std::string& list) {
    // Finds villagers who are masters of guilds whose names end in the mark. Guilds already on the
    // list are left out, so repeated calls add just the missing ones.
    const JsonValue masters = call.Db.All(
        "SELECT player FROM guildMembers AS m JOIN villagers ON owner = player "
        "JOIN guilds AS g ON g.inDate = m.guild AND name LIKE '%' || ? WHERE position = ? "
        "AND m.guild NOT IN (SELECT guild FROM guildPicks WHERE list = ?)",
        {service::PlayedMark, static_cast<int>(service::ePosition::Master), list});
    for (const JsonValue& master : masters.Elements()) {
        service::RequestAs(call, master["player"].ToText(), call.Now, "picks.enter",
                           JsonValue::Object({{"table", list}, {"kind", 1}, {"score", 0}}));
    }
}

}  // namespace game::villagers
