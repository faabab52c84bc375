// Founding a guild, reading it, and changing its parameters.

#include <algorithm>
#include <limits>
#include <optional>

#include "backend/GuildLimits.h"
#include "backend/service/PlayedAccounts.h"
#include "backend/service/Rankings.h"
#include "backend/service/Texts.h"
#include "backend/service/guilds/Chat.h"
#include "backend/service/guilds/Goods.h"
#include "backend/service/guilds/Levels.h"
#include "backend/service/guilds/Members.h"
#include "engine/base/Text.h"

namespace game::service {

static constexpr int MostNumber = std::numeric_limits<int>::max();
static constexpr std::size_t MostParameters = 8;
static constexpr std::size_t MostCountryBytes = 16;

static JsonValue MembersOf(Call& call, const std::string& guild) {
    // The sort must name m.position, the number. A bare position would mean the worded column, and
    // "viceMaster" would come before "master". Describe relies on the master being first.
    return call.Db.All(
        "SELECT ifnull(nickname, '') AS nickname, m.inDate AS inDate, player AS gamerInDate, "
        "CASE position WHEN 3 THEN 'master' WHEN 2 THEN 'viceMaster' ELSE 'member' END "
        "AS position, ifnull(lastLogin, '') AS lastLogin FROM guildMembers AS m "
        "JOIN accounts AS a ON a.inDate = player WHERE guild = ? ORDER BY m.position DESC, "
        "m.inDate",
        {guild});
}

// Throws for an unknown guild, so the callers use the row's fields without a test.
static JsonValue RowOf(Call& call, const std::string& guild) {
    const JsonValue row = call.Db.First("SELECT * FROM guilds WHERE inDate = ?", {guild});
    if (row.IsNull()) throw NotFound("guild");
    return row;
}

static JsonValue Describe(Call& call, const std::string& inDate) {
    const JsonValue row = RowOf(call, inDate), members = MembersOf(call, inDate);
    JsonValue viceMasters = JsonValue::List();
    for (const JsonValue& member : members.Elements()) {
        if (member["position"].ToText() != "viceMaster") continue;
        // The in-date given here is the player's, not that of the membership, which MembersOf
        // returns as inDate.
        viceMasters.Add(JsonValue::Object(
            {{"nickname", member["nickname"]}, {"inDate", member["gamerInDate"]}}));
    }
    // The first member is taken for the master, which holds through the order of MembersOf.
    JsonValue guild = JsonValue::Object(
        {{"inDate", inDate},
         {"guildName", row["name"]},
         {"memberCount", static_cast<std::int64_t>(members.Size())},
         {"goodsCount", row["goodsCount"]},
         {"viceMasterList", viceMasters},
         {"masterNickname", members[0]["nickname"]},
         {"masterInDate", members[0]["gamerInDate"]},
         {"_immediateRegistration", row["isOpen"].ToWhole() != 0 ? "true" : "false"},
         {"_countryCode", row["country"]},
         {"level", row["level"]}});
    const JsonValue parameters = JsonValue::Parse(row["parameters"].ToText());
    std::optional<Phrases> phrases;
    // The stored names can only be those that MastersParameter lets through, so none of them
    // overwrites a field set above, such as the name or the level.
    for (const auto& [key, value] : parameters.Members()) {
        if (!value.Has("key")) {
            guild.Set(key, value);
            continue;
        }
        if (!phrases) phrases.emplace(call);
        // A text stored as a key is worded at each reading, so readers of different languages see
        // their own.
        guild.Set(key, phrases->Word({value["key"].ToText(), ""}, call.Language));
    }
    // A total of an earlier week must not pass for this week's or the last one's.
    for (const std::int64_t week : {WeekOf(call.Now) - 1, WeekOf(call.Now)}) {
        // The two weeks differ in parity, so each fills its own field. Both fields are set even if
        // nothing was written for the week.
        const JsonValue written = call.Db.First(
            "SELECT total FROM guildStarTotals WHERE guild = ? AND week = ?", {inDate, week});
        guild.Set(StarTotalKey(week), written["total"].ToWhole());
    }
    return JsonValue::Object({{"guild", guild}});
}

static JsonValue GetOwn(Call& call) {
    const Seat seat = SeatOf(call, call.Player);
    if (seat.Guild.empty()) throw NotNow("the player is in no guild");
    return Describe(call, seat.Guild);
}

static JsonValue GetOne(Call& call) { return Describe(call, call.Args.Name("guild")); }

// Looks for the name as asked and with PlayedMark behind it. The shorter text sorts first, so a
// guild with exactly this name wins over a marked one.
static JsonValue FindByName(Call& call) {
    // Nobody can type the mark.
    const JsonValue row =
        call.Db.First("SELECT inDate AS S FROM guilds WHERE name IN (?1, ?1 || ?2) ORDER BY name",
                      {call.Args.Name("name"), PlayedMark});
    if (row.IsNull()) throw NotFound("guild");
    // The whole row is put in, so the in-date stands one level deeper, under "S". The alias in the
    // query is there for that.
    return JsonValue::Object({{"guildInDate", row}});
}

static JsonValue ListMembers(Call& call) {
    const std::string guild = call.Args.Name("guild");
    const JsonValue members = MembersOf(call, guild);
    // The members are read without looking up the guild, so an empty list stands for an unknown
    // guild.
    if (members.Size() == 0) throw NotFound("guild");
    JsonValue rows = JsonValue::List();
    // The row is a copy because AddShares writes the member's goods into it.
    for (JsonValue row : members.Elements()) {
        AddShares(call, guild, row["gamerInDate"].ToText(), row);
        rows.Add(std::move(row));
    }
    return WithRows(std::move(rows));
}

// Turns one given parameter into the value to store, for Modify as well as Found. A new parameter
// needs a branch here, since any other name is refused.
static JsonValue MastersParameter(const Call& call, const JsonValue& parameters,
                                  const std::string& key) {
    const Arguments given(parameters);
    if (key == "emblem_id") return given.Whole(key, 0, GuildLimits::Emblems - 1);
    if (key == "join_condition_level") return given.Whole(key, 0, MostNumber);
    if (key == "country") return given.Text(key, MostCountryBytes);
    if (key != "content" && key != "notice") throw BadArgument("parameter");
    // Only the key is kept. Describe words it with an empty value, so a value sent along would
    // have no use.
    if (parameters[key].Has("key"))
        return JsonValue::Object({{"key", Phrases(call).Read(parameters[key]).Key}});
    const std::string text = given.Text(key, MostTextBytes);
    CheckPlayerText(text, key == "notice" ? GuildLimits::Notice : GuildLimits::Description, key);
    return text;
}

static void RaiseLevel(Call& call, const std::string& guild, std::int64_t asked) {
    // The client asks for a level, but the experience given decides. If 5 is asked and the goods
    // cover 3, the level becomes 3.
    const std::int64_t level =
        std::min(asked, LevelCoveredBy(call.Setup, GoodsTotal(call, guild, ExperienceGoods)));
    // The level never falls. Asking for the level already reached changes no row, so it gives no
    // second permit for a system line.
    if (call.Db.Run("UPDATE guilds SET level = ?1 WHERE inDate = ?2 AND level < ?1",
                    {level, guild}) > 0) {
        AllowSystemLine(call, guild);
    }
}

static void RaiseStarTotal(Call& call, const std::string& guild, std::int64_t asked) {
    const std::int64_t week = WeekOf(call.Now);
    // Last week's total stays, because Describe still shows it.
    call.Db.Run("DELETE FROM guildStarTotals WHERE guild = ? AND week < ?", {guild, week - 1});
    // The total can pass neither what was given nor fall below what is written. With 30 written,
    // 50 asked and 40 given it becomes 40; asking for 20 afterwards leaves 40.
    call.Db.Run(
        "INSERT INTO guildStarTotals VALUES (?1, ?2, ?3) "
        "ON CONFLICT DO UPDATE SET total = max(total, ?3)",
        {guild, week, std::min(asked, GoodsTotal(call, guild, StarGoods))});
}

static JsonValue Modify(Call& call) {
    const std::string guild = OwnGuild(call, ePosition::Member);
    const JsonValue& changes = call.Args.Object("parameters", MostParameters);
    const Arguments given(changes);
    JsonValue parameters = JsonValue::Parse(RowOf(call, guild)["parameters"].ToText());
    // Level and star total have their own places and may be raised by any member, so they do not
    // enter the stored parameters. The position of master is asked for only when another key comes
    // up.
    for (const auto& [key, value] : changes.Members()) {
        if (key == "level") {
            RaiseLevel(call, guild, given.Whole(key, 0, MostNumber));
        } else if (key == StarTotalKey(WeekOf(call.Now))) {
            RaiseStarTotal(call, guild, given.Whole(key, 0, MostNumber));
        } else if (key == StarTotalKey(WeekOf(call.Now) - 1)) {
            // Together with the branch before it this catches both star names, so neither can
            // reach the stored parameters.
            throw NotNow("that week is over");
        } else {
            OwnGuild(call, ePosition::Master);
            parameters.Set(key, MastersParameter(call, changes, key));
        }
    }
    // The parameters are written back as a whole, with those that were not changed.
    call.Db.Run("UPDATE guilds SET parameters = ? WHERE inDate = ?",
                {ToCell(parameters, MostTextBytes), guild});
    return {};
}

static JsonValue SetOpen(Call& call) {
    const std::string guild = OwnGuild(call, ePosition::Master);
    call.Db.Run("UPDATE guilds SET isOpen = ? WHERE inDate = ?",
                {call.Args.Flag("isOpen") ? 1 : 0, guild});
    return {};
}

static JsonValue Found(Call& call) {
    if (!SeatOf(call, call.Player).Guild.empty()) throw NotNow("the player is in a guild");
    const std::string name = call.Args.Name("name");
    if (!engine::IsValidName(name)) throw BadArgument("name");
    // Asked beforehand so that a name in use is answered as taken, before the UNIQUE rule of the
    // table would stop the insert.
    if (!call.Db.First("SELECT 1 FROM guilds WHERE name = ?", {name}).IsNull())
        throw Taken("the name");

    const std::string country = call.Args.Text("country", MostCountryBytes);
    // Starts with a full set, so Describe has each of these fields even if the founder gives none.
    // The country stands twice: Modify changes this one, while the column, shown as
    // "_countryCode", keeps that of the founding.
    JsonValue parameters = JsonValue::Object({{"emblem_id", 0},
                                              {"content", ""},
                                              {"notice", ""},
                                              {"join_condition_level", 0},
                                              {"country", country}});
    const JsonValue& given = call.Args.Object("parameters", MostParameters);
    for (const auto& [key, value] : given.Members()) {
        // A given level is passed over, not refused; the guild starts at the table's default of 1.
        if (key != "level") parameters.Set(key, MastersParameter(call, given, key));
    }
    const std::string guild = call.NewInDate();
    // At least two kinds of goods are asked for, as experience and stars are read by their fixed
    // numbers 0 and 1.
    call.Db.Run(
        "INSERT INTO guilds (inDate, name, country, goodsCount, parameters) VALUES (?, ?, ?, ?, ?)",
        {guild, name, country, call.Args.Whole("goodsCount", StarGoods + 1, MostGoodsKinds),
         ToCell(parameters, MostTextBytes)});
    // The founder takes the master's seat in the same call, so Describe finds a first member.
    AddMember(call, guild, call.Player, ePosition::Master);
    return {};
}

static void PutRight(Call& call) {
    // Such a total would show as soon as its week came, and RaiseStarTotal, which keeps the
    // greater one, could not lower it.
    call.Db.Run("DELETE FROM guildStarTotals WHERE week > ?", {WeekOf(call.Now)});
}

static const Topic topic(R"(
    CREATE TABLE IF NOT EXISTS guilds (
        inDate TEXT PRIMARY KEY,
        name TEXT NOT NULL UNIQUE,
        country TEXT NOT NULL,
        goodsCount INTEGER NOT NULL,
        parameters TEXT NOT NULL,
        level INTEGER NOT NULL DEFAULT 1,
        isOpen INTEGER NOT NULL DEFAULT 0);
    CREATE TABLE IF NOT EXISTS guildStarTotals (
        guild TEXT NOT NULL REFERENCES guilds ON DELETE CASCADE,
        week INTEGER NOT NULL,
        total INTEGER NOT NULL,
        PRIMARY KEY (guild, week)))",
                         {{"guild.found", eAccess::Player, &Found},
                          {"guild.own", eAccess::Player, &GetOwn},
                          {"guild.one", eAccess::Player, &GetOne},
                          {"guild.find", eAccess::Player, &FindByName},
                          {"guild.members", eAccess::Player, &ListMembers},
                          {"guild.modify", eAccess::Player, &Modify},
                          {"guild.setOpen", eAccess::Player, &SetOpen}},
                         &PutRight);

}  // namespace game::service
