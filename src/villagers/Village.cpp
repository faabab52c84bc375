/*
 * Makes the village once for each player, stores little of it and rebuilds the rest on demand. A
 * setting holds the seed, and a table holds each villager's account, number and score row; all
 * else follows from seed and number when a Villager is constructed. AllVillagers makes the village
 * if the setting is missing, while the other readers expect it to be there. Writes go through
 * WriteRow, which acts as the villager's own account.
 */
#include "villagers/Village.h"

#include <algorithm>

#include "backend/service/PlayedAccounts.h"
#include "engine/base/Errors.h"
#include "villagers/Chart.h"
#include "villagers/Profile.h"

namespace game::villagers {

static constexpr char SeedSetting[] = "villagerSeed";

static std::uint64_t StoredSeed(Call& call) {
    return JsonValue(call.Setting(SeedSetting)).ToWhole();
}

// Only these three columns are stored. The constructor works out strength, matches and visit time
// anew.
static Villager ReadVillager(std::uint64_t seed, const JsonValue& row) {
    Villager villager(seed, static_cast<int>(row["number"].ToWhole()));
    villager.Account = row["owner"].ToText();
    villager.ScoreRow = row["scoreRow"].ToText();
    return villager;
}

// Each letter is mixed into the result of those before it, so their order counts as well: "ab" and
// "ba" take different paths. An empty text gives 0.
std::uint32_t SeedOf(const std::string& inDate) {
    std::uint64_t seed = 0;
    for (const unsigned char letter : inDate) seed = Generator(seed ^ letter).Next();
    return static_cast<std::uint32_t>(seed);
}

static std::vector<std::string> DrawNames(Call& call, std::uint64_t seed) {
    const Chart texts(call, "texts/villagers");
    // A language that the table lacks falls back to English.
    const std::string language = texts.Has(call.Language) ? call.Language : "en";
    std::vector<std::string> names;
    for (const Chart::Row& row : texts.Rows()) {
        const std::string& name = texts.Text(row, language);
        const bool isName = texts.Text(row, "key").starts_with("villager_name_");
        // Names that are equal in this language count once, so no two villagers share one.
        if (isName && std::ranges::count(names, name) == 0) names.push_back(name);
    }
    if (std::ssize(names) < VillagerCount) throw engine::DataError("too few names of villagers");
    // Number 0 serves here for the village as a whole, as in VillageChances.
    Shuffle(names, Villager(seed, 0).Chances(eChance::Name));
    return names;
}

static void MakeVillage(Call& call) {
    // From the moment at which the player signed up, so that a seeded run meets the same village.
    const std::uint64_t seed = SeedOf(call.Player);
    // HasVillage looks for this setting, so from here on the village counts as made.
    call.SetSetting(SeedSetting, std::to_string(seed));
    const std::vector<std::string> names = DrawNames(call, seed);
    const Profiles profiles(call, Model::Today(call));
    for (int number = 0; number < VillagerCount; ++number) {
        Villager villager(seed, number);
        villager.Account = service::AddPlayedAccount(call, names[number]);
        WriteRow(call, villager, "UserData", profiles.PublicColumns(villager));
        // The in-date of this row is kept as the score row, through which his scores are pushed
        // later.
        const JsonValue row = service::RequestAs(call, villager.Account, call.Now, "rows.insert",
                                                 JsonValue::Object({{"table", "AnalysisData"}}));
        // The values follow the order of the table's columns: owner, number, scoreRow.
        call.Db.Run("INSERT INTO villagers VALUES (?, ?, ?)",
                    {villager.Account, number, row["inDate"].ToText()});
    }
}

bool HasVillage(Call& call) { return !call.Setting(SeedSetting).empty(); }

std::vector<Villager> ReadVillagers(Call& call, const JsonValue& rows) {
    const std::uint64_t seed = StoredSeed(call);
    std::vector<Villager> villagers;
    for (const JsonValue& row : rows.Elements()) villagers.push_back(ReadVillager(seed, row));
    return villagers;
}

std::vector<Villager> AllVillagers(Call& call) {
    if (!HasVillage(call)) MakeVillage(call);
    return ReadVillagers(call, call.Db.All("SELECT * FROM villagers ORDER BY number"));
}

std::optional<Villager> FindVillager(Call& call, const std::string& account) {
    const JsonValue row = call.Db.First("SELECT * FROM villagers WHERE owner = ?", {account});
    // An account that is no villager's ends here, before the seed is needed.
    if (row.IsNull()) return std::nullopt;
    return ReadVillager(StoredSeed(call), row);
}

Generator VillageChances(Call& call, eChance purpose, std::int64_t day) {
    return Villager(StoredSeed(call), 0).Chances(purpose, day);
}

void WriteRow(Call& call, const Villager& villager, const char* table, const JsonValue& columns) {
    const auto request = [&](const char* name, const JsonValue& arguments) {
        return service::RequestAs(call, villager.Account, call.Now, name, arguments);
    };
    JsonValue change = JsonValue::Object({{"table", table}, {"columns", columns}});
    // His first row in the table is taken as the one to change.
    const JsonValue row = request("rows.mine", change)["rows"][std::size_t{0}];
    if (row.IsNull()) {
        request("rows.insert", change);
        return;
    }
    const auto isThere = [&](const JsonValue::Member& column) {
        return row[column.Key].ToText() == column.Value.ToText();
    };
    // Nothing is sent when each given column already has the same text. Columns that the caller
    // leaves out are neither compared nor changed.
    if (std::ranges::all_of(columns.Members(), isThere)) return;
    // The in-date tells the update which row is meant; the table and columns are those of the
    // request above.
    change.Set("inDate", row["inDate"]);
    JsonValue updates;
    updates.Add(std::move(change));
    request("rows.update",
            JsonValue::Object({{"updates", updates}, {"takenMails", JsonValue::List()}}));
}

// Deleting an account deletes its villager too, and the primary key keeps an account from being
// two of them.
static const service::Topic villageTopic(R"(
    CREATE TABLE IF NOT EXISTS villagers (
        owner TEXT PRIMARY KEY REFERENCES accounts ON DELETE CASCADE,
        number INTEGER NOT NULL,
        scoreRow TEXT NOT NULL))",
                                         {});

}  // namespace game::villagers
