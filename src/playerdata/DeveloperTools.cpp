/*
 * Adds two tools for developers: a command that grants a reward to the running game, and a
 * benchmark for saving and loading the record. The benchmark builds a large record, puts it in the
 * place of the current one, and measures its size, its storing and its loading. At the end it
 * deletes the local copies and logs out, so the invented player does not stay behind.
 */
#include "core/rewards/Rewards.h"
#include "engine/base/Errors.h"
#include "engine/data/Json.h"
#include "engine/dev/Bench.h"
#include "engine/dev/Commands.h"
#include "game/dev/Shortcuts.h"
#include "playerdata/AddItem.h"
#include "playerdata/PlayerRecords.h"
#include "playerdata/store/Loading.h"
#include "playerdata/store/LocalCopies.h"

namespace game {
namespace {

Routine Give(Commands::Words words) {
    // The record must be there before anything is granted to it.
    co_await Shortcuts::EnsureGame();
    auto reward = Utils::ReplaceRewardData(words[0], Commands::ToNumber(words[1]));
    if (!reward) throw DataError("no item is called " + words[0]);
    reward->_log = "developer";
    KxUserData::AddItem(*reward);
    // AddItem leaves the saving to its caller.
    KxUserData::SaveData();
    co_return;
}

// About 300 KB, most of it essences, as after years of play.
std::unique_ptr<PlayerRecords> MakeVeteran() {
    auto records = std::make_unique<PlayerRecords>();
    UserData& save = *records->Save;
    for (int id = 1; id <= 140; ++id) {
        EquipmentUserData& item = save._equipments.GetEquipmentUserData(id);
        item._level = id;
        item._diceStats.resize(5);
        for (DiceStatsUserData& line : item._diceStats) line._value = static_cast<float>(id) / 7;
        save._equipments._list.Enlist(id);
    }
    for (int number = 1; number <= 600; ++number) {
        EssenceUserData& essence = save._wing._essenceInvenList.emplace_back();
        essence._rNo = number;
        essence._optionList.resize(4);
        // The remainder gives the essences values from 0 to 16, in turn.
        for (auto& line : essence._optionList)
            line.SetEssenceDiceOption("critical_damage", number % 17);
    }
    return records;
}

void MeasureSaves() {
    constexpr int Runs = 21;
    Utils::Shared().USER_DATA_IN_DATE = "bench save";
    Utils::Shared().PVP_USER_DATA_IN_DATE = "bench arena";
    KxUserData::Adopt(MakeVeteran(), false);
    Bench::Report("record_kb",
                  static_cast<double>(ToJson(KxUserData::Mine().Data()).size()) / 1000);
    Bench::Report("record_save_ms", Bench::Milliseconds(Runs, &LocalCopies::Store));

    // Encoded once outside the timed part, so the figure covers decoding and taking over the
    // record.
    const std::string text = KxUserData::GetUserDataString();
    Bench::Report("record_load_ms", Bench::Milliseconds(Runs, [&] {
                      // Each run needs records of its own, because Init takes ownership of them.
                      auto records = std::make_unique<PlayerRecords>();
                      records->Save = DecodeSave(text);
                      KxUserData::Mine().Init(std::move(records));
                  }));
    LocalCopies::Delete();
    KxUserData::LogOut();
}

const bool hasGive = Commands::Add("give KIND COUNT", "grants a reward, such as gem 500", &Give);
const bool isMeasured = Bench::Add("record", &MeasureSaves);

}  // namespace
}  // namespace game
