// What the game reports to the operator, also before anybody has signed in. Entries go when their
// days are over, and the oldest when there are too many or they take too much room.

#include "backend/service/Call.h"

namespace game::service {

// Stores reports as JSON text in one table and lists them newest first. Insert writes an entry
// with its size and end date, then calls Prune, which brings the table back under its limits
// within the same request. List changes nothing, so an entry whose days are over stays until the
// next insert.
static constexpr int MostEntries = 2000;
static constexpr int MostBytes = 4 << 20;
// A quarter of MostBytes, so a full-sized new entry still fits once older ones have made room.
static constexpr std::size_t MostEntryBytes = 1 << 20;
static constexpr std::size_t MostValues = 256;
static constexpr int MostDays = 365;

static void Prune(Call& call) {
    call.Db.Run("DELETE FROM logs WHERE keptUntil <= ?", {ToInDate(call.Now)});
    while (true) {
        const JsonValue kept =
            call.Db.First("SELECT count(*) AS count, sum(size) AS size FROM logs");
        if (kept["count"].ToWhole() <= MostEntries && kept["size"].ToWhole() <= MostBytes) return;
        // A new row gets the highest id plus one, so the lowest is the oldest. With 2001 entries
        // one round is enough; a large new entry may push out many small ones.
        call.Db.Run("DELETE FROM logs WHERE id = (SELECT min(id) FROM logs)");
    }
}

static JsonValue Insert(Call& call) {
    const std::string values = ToCell(call.Args.Object("values", MostValues), MostEntryBytes);
    const std::chrono::days days(call.Args.Whole("days", 1, MostDays));
    // The first NULL lets SQLite choose the id. A player of "" becomes NULL, since an owner must
    // be an account.
    call.Db.Run("INSERT INTO logs VALUES (NULL, nullif(?, ''), ?, ?, ?, ?, ?)",
                {call.Player, call.Args.Name("type"), ToInDate(call.Now), ToInDate(call.Now + days),
                 static_cast<std::int64_t>(values.size()), values});
    Prune(call);
    return {};
}

static JsonValue List(Call& call) {
    const JsonValue entries = call.Db.All("SELECT * FROM logs ORDER BY id DESC LIMIT ?",
                                          {call.Args.Whole("limit", 1, MostEntries)});
    JsonValue rows = JsonValue::List();
    for (const JsonValue& entry : entries.Elements()) {
        rows.Add(JsonValue::Object({{"type", entry["type"]},
                                    {"gamerInDate", entry["owner"].ToText()},
                                    {"sentAt", entry["sentAt"]},
                                    {"values", JsonValue::Parse(entry["cells"].ToText())}}));
    }
    return WithRows(std::move(rows));
}

// The index holds size as well, so the total can be summed without reading the cells.
static const Topic topic(R"(
    CREATE TABLE IF NOT EXISTS logs (
        id INTEGER PRIMARY KEY,
        owner TEXT REFERENCES accounts ON DELETE CASCADE,
        type TEXT NOT NULL,
        sentAt TEXT NOT NULL,
        keptUntil TEXT NOT NULL,
        size INTEGER NOT NULL,
        cells TEXT NOT NULL);
    CREATE INDEX IF NOT EXISTS logsByEnd ON logs (keptUntil, size))",
                         {{"logs.insert", eAccess::Anyone, &Insert},
                          {"logs.list", eAccess::Operator, &List}});

}  // namespace game::service
