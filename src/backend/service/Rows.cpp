// Each player has at most one row in each table. Its columns lie in one JSON cell.

#include "backend/service/Rows.h"

#include <algorithm>

#include "backend/service/Mail.h"

namespace game::service {
namespace {

// Bounds the whole merged row that Write hands to ToCell, 4 << 20 = 4,194,304 bytes, not a single
// update.
constexpr std::size_t MostRowBytes = 4 << 20;
constexpr std::size_t MostUpdates = 3;
constexpr std::size_t MostTakenMails = 1000;

enum class eRight {
    Private,     // its owner writes and reads it
    Public,      // all others read it too
    Correction,  // the operator writes it; its owner reads it and can only empty it
};

struct Column {
    std::string_view Name;
    eRight Right = eRight::Private;
    bool IsNumber = false;
};

// Names the columns that a row may hold. Write looks up each incoming name here, so a request
// cannot add a column of its own. Show looks up stored names too when another player asks: a
// column taken out of the list while rows still hold it would make those reads throw BadArgument.
struct PlayerTable {
    std::string_view Name;
    std::vector<Column> Columns;

    const Column& Find(std::string_view column) const {
        const auto found = std::ranges::find(Columns, column, &Column::Name);
        if (found == Columns.end()) throw BadArgument("column");
        return *found;
    }
};

// Rights belong to a column within its table: heroLv is a public number in UserData but private
// and of any kind in AnalysisData. Row keeps a reference to an entry, so the entries must outlive
// every request.
const PlayerTable tables[] = {
    {"NewUserData", {{"UserDataJson", eRight::Public}, {"changeUserData", eRight::Correction}}},
    {"UserData",
     {{"UserDataJson"},
      {"GuildUserDataJson"},
      {"CountryCode"},
      {"heroLv", eRight::Public, true},
      {"offlineTime", eRight::Public},
      {"equipCostumeId", eRight::Public, true},
      {"TitleRno", eRight::Public, true},
      {"changeCountryCode", eRight::Correction},
      {"changeGuildUserData", eRight::Correction}}},
    {"PvpUserData", {{"pvpUserDatas", eRight::Public}, {"changePvpUserDatas", eRight::Correction}}},
    // clang-format off
    {"AnalysisData",
     {{"stage"}, {"bestStage"}, {"payCnt"}, {"payPrice"}, {"playTime"}, {"gem"}, {"mission"},
      {"vip"}, {"pvpEnterCnt"}, {"dayCnt"}, {"heroLv"}, {"costumeDaggerMat"}, {"costumeBowMat"},
      {"cosLv"}, {"runeBuffLv"}, {"getEssenceCnt"}, {"crystalRecord"}, {"pvpPoint"},
      {"pvpPetPoint"}, {"transcendenceLevel"}, {"transcendenceScore"}}},
    // clang-format on
};

const PlayerTable& TableOf(const Arguments& arguments) {
    const auto* table = std::ranges::find(tables, arguments.Name("table"), &PlayerTable::Name);
    if (table == std::end(tables)) throw BadArgument("table");
    return *table;
}

struct Row {
    const PlayerTable& Table;
    std::string Owner;
    std::string InDate;  // "" when there is no such row
    JsonValue Columns;
};

// A missing row is no error here. It comes back with an empty InDate and no columns, and each
// caller decides what that means: an empty list, a refusal or room for a new row.
Row Load(Call& call, const PlayerTable& table, const std::string& owner) {
    const JsonValue stored =
        call.Db.First("SELECT inDate, cells FROM playerRows WHERE tableName = ? AND owner = ?",
                      {table.Name, owner});
    if (stored.IsNull()) return {table, owner, "", JsonValue::Object()};
    return {table, owner, stored["inDate"].ToText(), JsonValue::Parse(stored["cells"].ToText())};
}

// Merges the given columns into the loaded row, so columns that the update does not name keep
// their values. Every check throws before the database is touched. The row must have its InDate by
// now, since that is stored along with the cells.
void Write(Call& call, Row& row, const Arguments& update, bool isOperator = false) {
    for (const auto& [name, value] : update.Object("columns", MostColumns).Members()) {
        const Column& column = row.Table.Find(name);
        // For heroLv in UserData, 12 passes and the text "12" is refused.
        if (column.IsNumber && value.Kind() != JsonValue::eKind::Number) throw BadArgument(name);
        const bool isCorrection = column.Right == eRight::Correction;
        // An owner who sends "" for changeUserData empties it, while any other text there is
        // Forbidden. The operator may write both.
        if (isCorrection && !isOperator && !value.ToText().empty()) {
            throw Forbidden("only the operator writes " + name);
        }
        row.Columns.Set(name, value);
    }
    const std::string cells = ToCell(row.Columns, MostRowBytes);
    // The values go in by position, so their order must match the columns of the schema below.
    // REPLACE finds the old row by the primary key of owner and tableName.
    call.Db.Run("REPLACE INTO playerRows VALUES (?, ?, ?, ?)",
                {row.Table.Name, row.Owner, row.InDate, cells});
}

// As much of the row as the asking player may read.
JsonValue Show(const Call& call, const Row& row) {
    JsonValue shown = JsonValue::Object({{"inDate", row.InDate}, {"owner_inDate", row.Owner}});
    for (const auto& [name, value] : row.Columns.Members()) {
        // The owner sees every column, corrections included. For others a correction is hidden
        // just like a private column, since only Public passes.
        if (row.Owner == call.Player || row.Table.Find(name).Right == eRight::Public) {
            shown.Set(name, value);
        }
    }
    return shown;
}

JsonValue ListRowsOf(Call& call, const std::string& owner) {
    const Row row = Load(call, TableOf(call.Args), owner);
    JsonValue rows = JsonValue::List();
    if (!row.InDate.empty()) rows.Add(Show(call, row));
    return WithRows(std::move(rows));
}

JsonValue GetMine(Call& call) { return ListRowsOf(call, call.Player); }
JsonValue GetOfOwner(Call& call) { return ListRowsOf(call, call.Args.Name("owner")); }

JsonValue GetOne(Call& call) {
    const Row row = Load(call, TableOf(call.Args), call.Args.Name("owner"));
    if (row.InDate != call.Args.Name("inDate")) throw NotFound("row");
    return JsonValue::Object({{"row", Show(call, row)}});
}

// Refuses with Taken if the player has a row in this table already, as Write would otherwise
// replace it. The in-date is made before Write stores it. NeedsGoodCopy has the server's Commit
// renew the copy at once instead of waiting for its interval.
JsonValue Insert(Call& call) {
    Row row = Load(call, TableOf(call.Args), call.Player);
    if (!row.InDate.empty()) throw Taken("the row");
    row.InDate = call.NewInDate();
    Write(call, row, call.Args);
    call.NeedsGoodCopy = true;
    return JsonValue::Object({{"inDate", row.InDate}});
}

// All updates and mails share the transaction that the server has begun, so one that is refused
// undoes those before it. Each update loads its row afresh, and a second update of the same table
// therefore builds on the first. The empty answer becomes status 204.
JsonValue Update(Call& call) {
    for (const JsonValue& update : call.Args.List("updates", MostUpdates).Elements()) {
        UpdateOwnRow(call, Arguments(update));
    }
    for (const JsonValue& mail : call.Args.List("takenMails", MostTakenMails).Elements()) {
        MarkMailTaken(call, mail.ToText());
    }
    return {};
}

// The operator can change a row but not create one. The last argument lifts only the rule on
// correction columns: unknown columns and wrong kinds of value are still refused.
JsonValue Correct(Call& call) {
    Row row = Load(call, TableOf(call.Args), call.Args.Name("owner"));
    if (row.InDate.empty()) throw NotFound("row");
    Write(call, row, call.Args, true);
    return {};
}

const Topic topic(R"(
    CREATE TABLE IF NOT EXISTS playerRows (
        tableName TEXT NOT NULL,
        owner TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
        inDate TEXT NOT NULL,
        cells TEXT NOT NULL,
        PRIMARY KEY (owner, tableName)))",
                  {{"rows.mine", eAccess::Player, &GetMine},
                   {"rows.ofOwner", eAccess::Player, &GetOfOwner},
                   {"rows.one", eAccess::Player, &GetOne},
                   {"rows.insert", eAccess::Player, &Insert},
                   {"rows.update", eAccess::Player, &Update},
                   {"rows.correct", eAccess::Operator, &Correct}});

}  // namespace

// The in-date must be that of the stored row, so a client that remembers another row cannot write
// into this one. Emptiness is tested separately because a missing row has the InDate "", which an
// "inDate" of "" would match.
JsonValue UpdateOwnRow(Call& call, const Arguments& update) {
    Row row = Load(call, TableOf(update), call.Player);
    if (row.InDate.empty() || row.InDate != update.Text("inDate")) throw NotFound("row");
    Write(call, row, update);
    return std::move(row.Columns);
}

}  // namespace game::service
