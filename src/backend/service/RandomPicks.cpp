// Lists of players or guilds with a score, from which some near a given score are drawn.

#include <algorithm>
#include <limits>

#include "backend/service/Call.h"
#include "backend/service/guilds/Members.h"
#include "engine/base/Random.h"

namespace game::service {

// Keeps one score per list for a player or guild and draws random entries whose scores lie near a
// given one. Enter writes to playerPicks or guildPicks, depending on the "kind" argument, and Draw
// shuffles what Candidates finds in the same table. Both sides must therefore name the same kind
// and list.
static constexpr int PlayerKind = 0;
static constexpr int GuildKind = 1;
static constexpr int MostDrawn = 100;
static constexpr int MostListsOfOne = 32;
static constexpr int MostScore = std::numeric_limits<int>::max();

static bool IsAboutGuilds(Call& call) {
    return call.Args.Whole("kind", PlayerKind, GuildKind) == GuildKind;
}

static JsonValue Enter(Call& call) {
    const std::string list = call.Args.Name("table");
    const std::int64_t score = call.Args.Whole("score", -MostScore, MostScore);
    JsonValue lists;
    if (IsAboutGuilds(call)) {
        const std::string guild = OwnGuild(call, ePosition::Master);
        // The key (list, guild) makes a new score replace the old one. Asking OwnGuild for the
        // position of Master ties the entry to the guild's leader.
        call.Db.Run("REPLACE INTO guildPicks VALUES (?, ?, ?)", {list, guild, score});
        lists = call.Db.All("SELECT 1 FROM guildPicks WHERE guild = ?", {guild});
    } else {
        call.Db.Run("REPLACE INTO playerPicks VALUES (?, ?, ?)", {list, call.Player, score});
        lists = call.Db.All("SELECT 1 FROM playerPicks WHERE owner = ?", {call.Player});
    }
    // Counted after the write, so a new score in one of 32 lists passes while a 33rd list is
    // refused. This relies on a refusal undoing the request's writes.
    if (lists.Size() > MostListsOfOne) throw NotNow("too many lists");
    return {};
}

// Without the asker, or the asker's guild.
static JsonValue Candidates(Call& call) {
    const std::string list = call.Args.Name("table");
    const std::int64_t score = call.Args.Whole("score", -MostScore, MostScore);
    const std::int64_t gap = call.Args.Whole("gap", 0, MostScore);
    if (IsAboutGuilds(call)) {
        // The gap counts on both sides and includes its ends: score 1000 with gap 50 finds 950 to
        // 1050. The fixed order matters to Draw, whose seeded shuffle repeats itself only if the
        // rows come in the same order.
        return call.Db.All(
            "SELECT guild AS guildInDate, name AS guildName, score FROM guildPicks JOIN guilds "
            "ON inDate = guild WHERE list = ? AND guild != ? AND abs(score - ?) <= ? ORDER BY "
            "guild",
            {list, SeatOf(call, call.Player).Guild, score, gap});
    }
    return call.Db.All(
        "SELECT owner AS gamerInDate, nickname, score FROM playerPicks JOIN accounts "
        "ON inDate = owner WHERE list = ? AND owner != ? AND abs(score - ?) <= ? ORDER BY owner",
        {list, call.Player, score, gap});
}

static JsonValue Draw(Call& call) {
    const std::size_t count = call.Args.Whole("count", 1, MostDrawn);
    // The time is the seed, so that a seeded run draws the same.
    std::vector<JsonValue> drawn = Candidates(call).Elements();
    engine::Generator(call.Now.time_since_epoch().count()).Shuffle(drawn);
    // Cutting the shuffled list gives a draw without repeats. The smaller number is taken because
    // resize would otherwise fill up with empty rows.
    drawn.resize(std::min(count, drawn.size()));
    JsonValue rows = JsonValue::List();
    for (JsonValue& row : drawn) rows.Add(std::move(row));
    return WithRows(std::move(rows));
}

static const Topic topic(R"(
    CREATE TABLE IF NOT EXISTS playerPicks (
        list TEXT NOT NULL,
        owner TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
        score INTEGER NOT NULL,
        PRIMARY KEY (list, owner));
    CREATE TABLE IF NOT EXISTS guildPicks (
        list TEXT NOT NULL,
        guild TEXT NOT NULL REFERENCES guilds ON DELETE CASCADE,
        score INTEGER NOT NULL,
        PRIMARY KEY (list, guild)))",
                         {{"picks.enter", eAccess::Player, &Enter},
                          {"picks.draw", eAccess::Player, &Draw}});

}  // namespace game::service
