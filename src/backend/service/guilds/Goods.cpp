// What members give to their guild, and the weekly rankings of guilds by their stars.

#include "backend/service/guilds/Goods.h"

#include <algorithm>
#include <limits>

#include "backend/service/Rankings.h"
#include "backend/service/guilds/Members.h"

namespace game::service {

static constexpr std::int64_t MostAmount = std::numeric_limits<int>::max();  // as the game reads it
static constexpr int GiftsRemembered = 64;                                   // of each giver
static constexpr int MostRanked = 50;

// The week under which a kind is counted now; 0 for those that only grow.
static std::int64_t PeriodOf(const Call& call, std::int64_t kind) {
    // The week is part of the key of guildGoods. Stars therefore begin anew without a reset, as a
    // new week simply has no rows yet, while the other kinds go on adding to their rows of week 0.
    return kind == StarGoods ? WeekOf(call.Now) : 0;
}

// The kinds of a guild run from 0 to this number less one. Found asks for at least StarGoods + 1,
// so experience and stars exist in each guild it makes.
static int KindsOf(Call& call, const std::string& guild) {
    return static_cast<int>(
        call.Db.First("SELECT goodsCount FROM guilds WHERE inDate = ?", {guild})["goodsCount"]
            .ToWhole());
}

static std::string TotalKey(std::int64_t kind) {
    // Kinds count from 0 and the names from 1, so the stars, kind 1, are "totalGoods2Amount".
    return "totalGoods" + std::to_string(kind + 1) + "Amount";
}

const char* StarTotalKey(std::int64_t week) {
    // Two weeks in a row never share a name, but a week and the one two weeks later do. That is
    // why Guilds.cpp stores the totals by week and picks the name only when reading.
    return week % 2 == 0 ? "dungeon_even_star_total_cnt" : "dungeon_odd_star_total_cnt";
}

std::int64_t GoodsTotal(Call& call, const std::string& guild, int kind) {
    const JsonValue row = call.Db.First(
        "SELECT sum(amount) AS total FROM guildGoods WHERE guild = ? AND kind = ? AND week = ?",
        {guild, kind, PeriodOf(call, kind)});
    // Each giver's row is capped on its own, so the sum can still pass the cap: 2000000000 and
    // 1000000000 give 2147483647.
    return std::min(row["total"].ToWhole(), MostAmount);
}

void AddShares(Call& call, const std::string& guild, const std::string& player, JsonValue& row) {
    // Sets a field for each kind of the guild, also for those to which the player has given
    // nothing.
    for (int kind = 0, kinds = KindsOf(call, guild); kind < kinds; ++kind) {
        const JsonValue share = call.Db.First(
            "SELECT amount FROM guildGoods WHERE guild = ? AND kind = ? AND week = ? AND giver = ?",
            {guild, kind, PeriodOf(call, kind), player});
        row.Set(TotalKey(kind), share["amount"].ToWhole());
    }
}

static JsonValue GetGoods(Call& call) {
    const std::string guild = OwnGuild(call, ePosition::Member);
    JsonValue goods;
    for (int kind = 0, kinds = KindsOf(call, guild); kind < kinds; ++kind) {
        goods.Set(TotalKey(kind), GoodsTotal(call, guild, kind));
        // The join with guildMembers lists present members only, while the total above also counts
        // those who left, so the list may add up to less. Of equal amounts the one reached earlier
        // comes first.
        goods.Set(
            "goods" + std::to_string(kind + 1) + "UserList",
            call.Db.All("SELECT 0 AS usingTotalAmount, amount AS totalAmount, giver AS inDate, "
                        "ifnull(nickname, '') AS nickname, updatedAt FROM guildGoods AS g "
                        "JOIN guildMembers AS m ON player = giver AND m.guild = g.guild "
                        "JOIN accounts AS a ON a.inDate = giver WHERE g.guild = ? "
                        "AND g.kind = ? AND week = ? ORDER BY amount DESC, updatedAt",
                        {guild, kind, PeriodOf(call, kind)}));
    }
    return JsonValue::Object({{"goods", goods}});
}

static std::string RankingId(Call& call) {
    const std::string id = call.Args.Name("ranking");
    // Only "rank-guild-" with one of the CountryGroups passes, so Give cannot open rankings under
    // other names.
    for (const std::string group : CountryGroups) {
        if (id == "rank-guild-" + group) return id;
    }
    throw BadArgument("ranking");
}

// False for a gift that has been counted before.
static bool RememberGift(Call& call) {
    // The unique pair of giver and gift makes a repeated insert change no row.
    if (call.Db.Run("INSERT OR IGNORE INTO guildGifts (giver, gift) VALUES (?, ?)",
                    {call.Player, call.Args.Name("gift")}) == 0) {
        return false;
    }
    // Keeps the giver's newest 64 gifts. The 65th pushes out the oldest, so a repeat is recognised
    // only while its gift is among them.
    call.Db.Run(
        "DELETE FROM guildGifts WHERE id IN "
        "(SELECT id FROM guildGifts WHERE giver = ? ORDER BY id DESC LIMIT -1 OFFSET ?)",
        {call.Player, GiftsRemembered});
    return true;
}

static JsonValue Give(Call& call) {
    // A gift sent again gets the same empty answer as the first time. This comes before the look
    // at the seat, so a repeat is also answered so after the player has left the guild.
    if (!RememberGift(call)) return {};
    const std::string guild = OwnGuild(call, ePosition::Member);
    const std::int64_t kind = call.Args.Whole("kind", 0, KindsOf(call, guild) - 1);
    // The range reaches below zero so that an amount of 0 or less is read and answered with
    // NotNow.
    const std::int64_t amount = call.Args.Whole("amount", -MostAmount - 1, MostAmount);
    if (amount < 1) throw NotNow("too few goods");
    const std::int64_t week = PeriodOf(call, kind);
    // Keeps this week and the last: in week 100 the stars of week 98 and before go. For the other
    // kinds the week is 0, and nothing lies before -1.
    call.Db.Run("DELETE FROM guildGoods WHERE guild = ? AND kind = ? AND week < ?",
                {guild, kind, week - 1});
    // One row for each guild, kind, week and giver. A further gift adds to it up to MostAmount,
    // and updatedAt never moves back, even if the clock does.
    call.Db.Run(
        "INSERT INTO guildGoods VALUES (?1, ?2, ?3, ?4, ?5, ?6) ON CONFLICT DO UPDATE SET "
        "amount = min(amount + ?5, ?7), updatedAt = max(updatedAt, ?6)",
        {guild, kind, week, call.Player, amount, ToInDate(call.Now), MostAmount});

    // Naming a ranking is what enters the guild in it; without one the goods are just counted.
    if (call.Args.Text("ranking").empty()) return {};
    if (kind != StarGoods) throw BadArgument("kind");
    // A guild has one row in each ranking, and its week only moves forward. Standings takes rows
    // of the current week alone, so a guild is missing from a new week until a gift names the
    // ranking again.
    call.Db.Run(
        "INSERT INTO rankedGuilds VALUES (?1, ?2, ?3) "
        "ON CONFLICT DO UPDATE SET week = max(week, ?3)",
        {RankingId(call), guild, week});
    return {};
}

// All rows, best first; of equal scores the one that was reached first.
static std::vector<JsonValue> Standings(Call& call) {
    // The guild's in-date as the last sort key keeps the order the same from call to call, which
    // paging needs. The stars are joined by the week of the ranking row, and min with two
    // arguments is SQLite's plain function, not the aggregate.
    const JsonValue guilds = call.Db.All(
        "SELECT r.guild AS guild, name, min(sum(amount), ?) AS score FROM rankedGuilds AS r "
        "JOIN guilds ON inDate = r.guild "
        "JOIN guildGoods AS g ON g.guild = r.guild AND kind = ? AND g.week = r.week "
        "WHERE ranking = ? AND r.week = ? GROUP BY r.guild "
        "ORDER BY score DESC, max(updatedAt), r.guild",
        {MostAmount, StarGoods, RankingId(call), WeekOf(call.Now)});
    std::vector<JsonValue> rows;
    for (const JsonValue& guild : guilds.Elements()) {
        // Size is read before the row is added, so the third guild gets index "2" and rank "3".
        // Guilds with equal scores still get different ranks.
        rows.push_back(JsonValue::Object({{"guildInDate", guild["guild"]},
                                          {"guildName", guild["name"]},
                                          {"score", guild["score"].ToText()},
                                          {"index", std::to_string(rows.size())},
                                          {"rank", std::to_string(rows.size() + 1)}}));
    }
    return rows;
}

static JsonValue Page(const std::vector<JsonValue>& standings, std::size_t first,
                      std::size_t count) {
    JsonValue rows = JsonValue::List();
    // With 53 standings, first 50 and count 10 give the rows 50 to 52. A first at or behind the
    // end gives no rows, but totalCount still tells the full number.
    for (std::size_t i = first; i < std::min(first + count, standings.size()); ++i)
        rows.Add(standings[i]);
    JsonValue body = WithRows(std::move(rows));
    body.Set("totalCount", static_cast<std::int64_t>(standings.size()));
    return body;
}

static JsonValue GetRanking(Call& call) {
    return Page(Standings(call), call.Args.Whole("offset", 0, MostAmount),
                call.Args.Whole("limit", 1, MostRanked));
}

static JsonValue GetOwnRank(Call& call) {
    const std::vector<JsonValue> standings = Standings(call);
    // If the guild is not ranked, the search stops at the end. Page then starts behind the last
    // row and returns an empty list.
    const auto own =
        std::ranges::find(standings, SeatOf(call, call.Player).Guild,
                          [](const JsonValue& row) { return row["guildInDate"].ToText(); });
    return Page(standings, own - standings.begin(), 1);
}

// Stars of a week that has not come would count again when it does.
static void PutRight(Call& call) {
    const std::int64_t week = WeekOf(call.Now);
    call.Db.Run("DELETE FROM guildGoods WHERE week > ?", {week});
    // A time still to come would win each max in Give and make the guild lose ties in Standings.
    call.Db.Run("UPDATE guildGoods SET updatedAt = min(updatedAt, ?)", {ToInDate(call.Now)});
    // Lowered and not deleted, so the guild stays in this week's ranking. A later week would keep
    // it out until that week came.
    call.Db.Run("UPDATE rankedGuilds SET week = min(week, ?)", {week});
}

// The giver may be NULL: when an account is deleted its goods stay in the guild's total. SQLite
// takes NULLs as different in a UNIQUE rule, so several such rows can stand side by side.
static const Topic topic(R"(
    CREATE TABLE IF NOT EXISTS guildGoods (
        guild TEXT NOT NULL REFERENCES guilds ON DELETE CASCADE,
        kind INTEGER NOT NULL,
        week INTEGER NOT NULL,
        giver TEXT REFERENCES accounts ON DELETE SET NULL,
        amount INTEGER NOT NULL,
        updatedAt TEXT NOT NULL,
        UNIQUE (guild, kind, week, giver));
    CREATE TABLE IF NOT EXISTS guildGifts (
        id INTEGER PRIMARY KEY,
        giver TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
        gift TEXT NOT NULL,
        UNIQUE (giver, gift));
    CREATE TABLE IF NOT EXISTS rankedGuilds (
        ranking TEXT NOT NULL,
        guild TEXT NOT NULL REFERENCES guilds ON DELETE CASCADE,
        week INTEGER NOT NULL,
        PRIMARY KEY (ranking, guild)))",
                         {{"guild.goods", eAccess::Player, &GetGoods},
                          {"guild.give", eAccess::Player, &Give},
                          {"guild.ranking", eAccess::Player, &GetRanking},
                          {"guild.ownRank", eAccess::Player, &GetOwnRank}},
                         &PutRight);

}  // namespace game::service
