// The operator's news.

#include "backend/service/Call.h"

namespace game::service {

static constexpr int MostListed = 100;

static JsonValue List(Call& call) {
    return WithRows(call.Db.All(
        "SELECT title, content, inDate AS postingDate, inDate, 'notice-' || inDate AS uuid, "
        "'y' AS isPublic, 'operator' AS author FROM notices ORDER BY inDate DESC LIMIT ?",
        {call.Args.Whole("limit", 1, MostListed)}));
}

static JsonValue Post(Call& call) {
    call.Db.Run("INSERT INTO notices VALUES (?, ?, ?)",
                {call.NewInDate(), call.Args.Name("title", MostTextBytes),
                 call.Args.Text("content", MostTextBytes)});
    return {};
}

static const Topic topic(R"(
    CREATE TABLE IF NOT EXISTS notices (
        inDate TEXT PRIMARY KEY,
        title TEXT NOT NULL,
        content TEXT NOT NULL))",
                         {{"notices.list", eAccess::Anyone, &List},
                          {"notices.post", eAccess::Operator, &Post}});

}  // namespace game::service
