/*
 * Keeps one copy a day of what the player uploaded, so that villagers made from it stay the same
 * until the next day. The first call of a day fetches the save and the arena data and stores them;
 * later calls read the stored row. The texts are decoded anew for each caller, who then owns the
 * result.
 */
#include "villagers/Model.h"

#include "backend/service/PlayedAccounts.h"
#include "playerdata/PlayerRecords.h"

namespace game::villagers {

static std::string Uploaded(Call& call, const char* table, const char* column) {
    const JsonValue body = service::RequestAs(call, call.Player, call.Now, "rows.mine",
                                              JsonValue::Object({{"table", table}}));
    return body["rows"][std::size_t{0}][column].ToText();
}

Model Model::Today(Call& call) {
    const std::int64_t day = DayOf(call.Now);
    const std::string stamp = call.Player + "/" + std::to_string(day);
    const JsonValue kept = call.Db.First("SELECT * FROM villagerModels WHERE owner = ? AND day = ?",
                                         {call.Player, day});
    // The query asks for this very day, so a row left from an earlier day isn't found and a new
    // copy is taken.
    if (!kept.IsNull()) {
        return {stamp, kept["save"].ToText(), kept["arena"].ToText(),
                static_cast<int>(kept["level"].ToWhole()),
                static_cast<int>(kept["bestStage"].ToWhole())};
    }
    const std::string saveText = Uploaded(call, "NewUserData", "UserDataJson");
    // Decoded before storing, for the level and best stage, and to keep an unreadable save out of
    // the table. The arena text isn't checked here; Arena() falls back to an empty one.
    const std::unique_ptr<UserData> save = DecodeSave(saveText);
    if (!save) return {};  // not kept: the day's copy is still to come
    const Model model{stamp, saveText, Uploaded(call, "PvpUserData", "pvpUserDatas"),
                      save->_profile._level, save->_profile._bestStage};
    // The owner is the primary key, so this overwrites the copy of an earlier day and leaves one
    // row per player.
    call.Db.Run("REPLACE INTO villagerModels VALUES (?, ?, ?, ?, ?, ?)",
                {call.Player, day, model.SaveText, model.ArenaJson, model.Level, model.BestStage});
    return model;
}

std::unique_ptr<UserData> Model::Save() const {
    std::unique_ptr<UserData> save = DecodeSave(SaveText);
    return save ? std::move(save) : std::make_unique<UserData>();
}

std::unique_ptr<PvpUserDatas> Model::Arena() const {
    std::unique_ptr<PvpUserDatas> arena = DecodeArena(ArenaJson);
    return arena ? std::move(arena) : std::make_unique<PvpUserDatas>();
}

static const service::Topic modelTopic(R"(
    CREATE TABLE IF NOT EXISTS villagerModels (
        owner TEXT PRIMARY KEY REFERENCES accounts ON DELETE CASCADE,
        day INTEGER NOT NULL,
        save TEXT NOT NULL,
        arena TEXT NOT NULL,
        level INTEGER NOT NULL,
        bestStage INTEGER NOT NULL))",
                                       {});

}  // namespace game::villagers
