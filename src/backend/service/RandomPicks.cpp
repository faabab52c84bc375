// Lists of players or guilds with a score, from which some near a given score are drawn.

#include <algorithm>
#include <limits>
#include <random>

#include "backend/service/Call.h"

namespace game::service {

static constexpr int PlayerKind = 0;
static constexpr int GuildKind = 1;
static constexpr int MostDrawn = 100;
static constexpr int MostListsOfOnePlayer = 32;
static constexpr int MostScore = std::numeric_limits<int>::max();

static bool IsAboutGuilds(Call& call) {
    return call.Args.Whole("kind", PlayerKind, GuildKind) == GuildKind;
}

static JsonValue Enter(Call& call) {
    if (IsAboutGuilds(call)) throw NotNow("the player is in no guild");
    call.Db.Run(
        "REPLACE INTO playerPicks VALUES (?, ?, ?)",
        {call.Args.Name("table"), call.Player, call.Args.Whole("score", -MostScore, MostScore)});
    if (call.Db.All("SELECT 1 FROM playerPicks WHERE owner = ?", {call.Player}).Size() >
        MostListsOfOnePlayer) {
        throw NotNow("the player is in too many lists");
    }
    return {};
}

static JsonValue Draw(Call& call) {
    const std::size_t count = call.Args.Whole("count", 1, MostDrawn);
    JsonValue rows = JsonValue::List();
    if (IsAboutGuilds(call)) return WithRows(rows);
    const JsonValue near = call.Db.All(
        "SELECT owner AS gamerInDate, nickname, score FROM playerPicks JOIN accounts "
        "ON inDate = owner WHERE list = ? AND owner != ? AND abs(score - ?) <= ? ORDER BY owner",
        {call.Args.Name("table"), call.Player, call.Args.Whole("score", -MostScore, MostScore),
         call.Args.Whole("gap", 0, MostScore)});
    // The time is the seed, so that a seeded run draws the same.
    std::vector<JsonValue> drawn = near.Elements();
    std::shuffle(drawn.begin(), drawn.end(), std::mt19937_64(call.Now.time_since_epoch().count()));
    drawn.resize(std::min(count, drawn.size()));
    for (JsonValue& row : drawn) rows.Add(std::move(row));
    return WithRows(std::move(rows));
}

static const Topic topic(R"(
    CREATE TABLE IF NOT EXISTS playerPicks (
        list TEXT NOT NULL,
        owner TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
        score INTEGER NOT NULL,
        PRIMARY KEY (list, owner)))",
                         {{"picks.enter", eAccess::Player, &Enter},
                          {"picks.draw", eAccess::Player, &Draw}});

}  // namespace game::service
