// A villager's rows are brought up to date when somebody asks for them.

#include "backend/service/PlayedAccounts.h"
#include "villagers/Profile.h"
#include "villagers/Variation.h"
#include "villagers/Village.h"

namespace game::villagers {

// How many villagers hold filled records at once; the rows of the others are emptied.
static constexpr int MostKeptRecords = 16;

static void WriteRecords(Call& call, const Villager& villager, const Variation& records) {
    WriteRow(call, villager, "NewUserData",
             JsonValue::Object({{"UserDataJson", records.SaveText}}));
    WriteRow(call, villager, "PvpUserData",
             JsonValue::Object({{"pvpUserDatas", records.ArenaJson}}));
}

static void EmptyOldestRecords(Call& call) {
    // Newest turns come first and the offset skips those that stay, so with 17 rows only the
    // lowest turn is returned. SQLite takes an OFFSET only after a LIMIT, and -1 means no limit.
    const JsonValue oldest =
        call.Db.All("SELECT owner FROM villagerRecords ORDER BY turn DESC LIMIT -1 OFFSET ?",
                    {MostKeptRecords});
    for (const JsonValue& row : oldest.Elements()) {
        const std::string owner = row["owner"].ToText();
        // A default Variation has empty texts, which blanks both rows.
        WriteRecords(call, FindVillager(call, owner).value(), {});
        call.Db.Run("DELETE FROM villagerRecords WHERE owner = ?", {owner});
    }
}

// Both at once: a search ends without an opponent when one is missing.
static void RenewRecords(Call& call, const Villager& villager, const Model& model) {
    const JsonValue kept = call.Db.First("SELECT model, turn FROM villagerRecords WHERE owner = ?",
                                         {villager.Account});
    // Turns are a counter, not a time: whoever was asked for last holds the highest.
    const std::int64_t lastTurn =
        call.Db.First("SELECT max(turn) AS turn FROM villagerRecords")["turn"].ToWhole();
    // The stamp names the player and the day, so records vary anew when either changes. Without a
    // readable upload it is empty and differs from the first real one.
    const bool isFresh = !kept.IsNull() && kept["model"].ToText() == model.Stamp;
    // Already fresh and newest, so nothing needs writing.
    if (isFresh && kept["turn"].ToWhole() == lastTurn) return;
    if (!isFresh) WriteRecords(call, villager, Vary(call, model, villager));
    call.Db.Run("REPLACE INTO villagerRecords VALUES (?, ?, ?)",
                {villager.Account, model.Stamp, lastTurn + 1});
    // Comes after the new turn is stored: the villager just asked for is then the newest and can't
    // be among those emptied.
    EmptyOldestRecords(call);
}

static void RenewAskedRow(Call& call) {
    const std::optional<Villager> villager = FindVillager(call, call.Args.Name("owner"));
    // Owners who aren't villagers are left alone, and no model is fetched for them.
    if (!villager) return;
    const std::string table = call.Args.Name("table");
    if (table == "UserData") {
        // Written on each request, because the last visit moves on with the time of the call.
        WriteRow(call, *villager, "UserData",
                 Profiles(call, Model::Today(call)).PublicColumns(*villager));
    } else if (table == "NewUserData" || table == "PvpUserData") {
        RenewRecords(call, *villager, Model::Today(call));
    }
}

static const service::CatchUp beforeRows({"rows.ofOwner", "rows.one"}, &RenewAskedRow);

static const service::Topic recordsTopic(R"(
    CREATE TABLE IF NOT EXISTS villagerRecords (
        owner TEXT PRIMARY KEY REFERENCES villagers ON DELETE CASCADE,
        model TEXT NOT NULL,
        turn INTEGER NOT NULL))",
                                         {});

}  // namespace game::villagers
