// Messages for running games, which ask for them every few seconds. No request of a player makes
// one for everybody, so an event is always the operator's.

#include "backend/service/Realtime.h"

#include <algorithm>
#include <limits>

namespace game::service {

static constexpr std::int64_t MostId = std::numeric_limits<std::int64_t>::max();

// A game whose connection was lost for longer does not obey an old command.
static std::string OldestForEverybody(const Call& call) {
    return ToInDate(call.Now - std::chrono::minutes(5));
}

void TellEverybody(Call& call, std::string_view kind, std::string_view title,
                   std::string_view content) {
    call.Db.Run("DELETE FROM messages WHERE receiver IS NULL AND sentAt < ?",
                {OldestForEverybody(call)});
    call.Db.Run("INSERT INTO messages (kind, title, content, sentAt) VALUES (?, ?, ?, ?)",
                {kind, title, content, ToInDate(call.Now)});
}

void TellPlayer(Call& call, const std::string& player, std::string_view kind) {
    call.Db.Run("REPLACE INTO messages (receiver, kind, sentAt) VALUES (?, ?, ?)",
                {player, kind, ToInDate(call.Now)});
}

static JsonValue Connect(Call& call) {
    return call.Db.First("SELECT ifnull(max(id), 0) AS since FROM messages");
}

// "since" is what connecting has answered, "heard" the last message that has arrived.
static JsonValue Listen(Call& call) {
    const std::int64_t heard = call.Args.Whole("heard", 0, MostId);
    // Even a DELETE that finds nothing would make a write of the request.
    if (!call.Db
             .First("SELECT 1 FROM messages WHERE receiver = ? AND id <= ?", {call.Player, heard})
             .IsNull()) {
        call.Db.Run("DELETE FROM messages WHERE receiver = ? AND id <= ?", {call.Player, heard});
    }
    return WithRows(call.Db.All(
        "SELECT id, kind, title, content FROM messages WHERE id > ? AND "
        "(receiver = ? OR receiver IS NULL AND id > ? AND sentAt >= ?) ORDER BY id LIMIT 50",
        {heard, call.Player, call.Args.Whole("since", 0, MostId), OldestForEverybody(call)}));
}

static JsonValue Send(Call& call) {
    constexpr std::string_view Kinds[] = {"event", "offline", "applicant", "approved", "rejected"};
    const std::string kind = call.Args.Name("kind");
    if (std::ranges::find(Kinds, kind) == std::end(Kinds)) throw BadArgument("kind");
    TellEverybody(call, kind, call.Args.Text("title"), call.Args.Text("content", MostTextBytes));
    return {};
}

static const Topic topic(R"(
    CREATE TABLE IF NOT EXISTS messages (
        id INTEGER PRIMARY KEY AUTOINCREMENT,
        receiver TEXT REFERENCES accounts ON DELETE CASCADE,
        kind TEXT NOT NULL,
        title TEXT NOT NULL DEFAULT '',
        content TEXT NOT NULL DEFAULT '',
        sentAt TEXT NOT NULL,
        UNIQUE (receiver, kind)))",
                         {{"realtime.connect", eAccess::Player, &Connect},
                          {"realtime.listen", eAccess::Player, &Listen},
                          {"realtime.send", eAccess::Operator, &Send}});

}  // namespace game::service
