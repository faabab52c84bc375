// The operator's news, and the notices that every player finds.

#include <filesystem>

#include "backend/service/PlayedAccounts.h"
#include "backend/service/Realtime.h"
#include "backend/service/Texts.h"
#include "engine/base/DateTime.h"
#include "engine/data/Csv.h"

namespace game::service {

// Lists news in one row format from two sources: the notices table, which the operator fills, and
// standing texts from a CSV file. List takes the posted rows first and lets AddStandingNotices
// fill what is left of the limit. Nothing of the standing notices is stored; their dates are
// worked out anew from the oldest account on each request. Post stores a notice and also sends it
// to running games.
static constexpr int MostListed = 100;

static JsonValue NoticeRow(const std::string& inDate, const std::string& title,
                           const std::string& content) {
    // The uuid is made from the in-date, so a notice keeps its identity as long as its date stays
    // the same.
    return JsonValue::Object({{"title", title},
                              {"content", content},
                              {"postingDate", inDate},
                              {"inDate", inDate},
                              {"uuid", "notice-" + inDate},
                              {"isPublic", "y"},
                              {"author", "operator"}});
}

// They date from the mornings before the first account, and stand below all that the operator has
// posted.
static void AddStandingNotices(Call& call, JsonValue& rows, std::size_t limit) {
    const std::string file = call.Setup.Assets + "/texts/mail.csv";
    const auto since = engine::ParseAnyDateTime(
        call.Db.First("SELECT min(inDate) AS inDate FROM accounts")["inDate"].ToText());
    // Without an account there is no date to count back from, and without the file no text; the
    // list then holds the posted rows alone.
    if (rows.Size() >= limit || !since || !std::filesystem::exists(file)) return;
    // With a first account of 10 March, 15:00, this is 10 March, 09:00. The first key below is
    // then dated 9 March, 09:00, the second 8 March, so the rows stay newest first.
    const auto morning = std::chrono::floor<std::chrono::days>(*since) + std::chrono::hours(9);
    const engine::Csv texts = engine::Csv::ReadFile(file);
    const std::string language = call.Args.Name("language");
    std::vector<std::string> keys = {"notice_welcome", "notice_reset"};
    // The place in the list decides the date, and with it the uuid: a key put in front moves each
    // of the others back by a day.
    if (HasVillagers(call)) keys.insert(keys.begin(), "notice_villagers");
    if (call.Setup.AcceptsTestIdentities) keys.emplace_back("notice_account");
    for (std::size_t i = 0; i < keys.size() && rows.Size() < limit; ++i) {
        rows.Add(NoticeRow(ToInDate(morning - std::chrono::days(i + 1)),
                           TextOf(texts, keys[i] + "_title", language),
                           TextOf(texts, keys[i] + "_desc", language)));
    }
}

static JsonValue List(Call& call) {
    const std::int64_t limit = call.Args.Whole("limit", 1, MostListed);
    const JsonValue posted = call.Db.All(
        "SELECT inDate, title, content FROM notices ORDER BY inDate DESC LIMIT ?", {limit});
    JsonValue rows = JsonValue::List();
    for (const JsonValue& row : posted.Elements()) {
        rows.Add(NoticeRow(row["inDate"].ToText(), row["title"].ToText(), row["content"].ToText()));
    }
    AddStandingNotices(call, rows, limit);
    return WithRows(std::move(rows));
}

static JsonValue Post(Call& call) {
    const std::string title = call.Args.Name("title", MostTextBytes);
    const std::string content = call.Args.Text("content", MostTextBytes);
    call.Db.Run("INSERT INTO notices VALUES (?, ?, ?)", {call.NewInDate(), title, content});
    TellEverybody(call, "notice", title, content);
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
