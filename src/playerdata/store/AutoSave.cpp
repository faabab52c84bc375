/*
 * Runs the repeating uploads, progress writes and backup logs of a signed-in player, and posts the
 * crystal score. StartAutoSave starts each routine that its option allows and keeps the numbers in
 * the session's Timers, through which StopAutoSave ends them. The upload and progress routines
 * read their delay anew in each round, so a changed option counts from the next wait on. A
 * progress row is gathered from the live records in one go and then sent by a routine of its own.
 */
#include "playerdata/store/AutoSave.h"

#include "backend/Backend.h"
#include "core/enums/AccountMode.h"
#include "core/enums/StageType.h"
#include "core/online/GameLogs.h"
#include "core/online/Rankings.h"
#include "core/online/Replies.h"
#include "core/rules/Country.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/storage/Preferences.h"
#include "playerdata/PlayerRecords.h"
#include "playerdata/store/CloudWriter.h"
#include "playerdata/store/StoreSession.h"
#include "shell/Alerts.h"
#include "tables/OptionSpecData.h"

namespace game::KxUserData {
namespace {

constexpr char UploadOption[] = "auto_save_delay";
constexpr char AnalysisOption[] = "AnalysisData_save_delay";

// A table that is loaded anew may lose the option; that must not end in a request each frame.
double DelayOf(const char* option) { return std::max(KxSpecData::GetOptionValue(option), 1.0); }

// Waits once before the first upload, whereas AutoLogSave writes as soon as it starts.
Routine AutoSave() {
    constexpr int SafeModeFactor = 3;
    co_await Seconds(DelayOf(UploadOption));
    while (true) {
        SaveServerData([] {});  // awaited: without a connection the game does not go on
        // Safe mode stretches the wait threefold: an option of 60 gives 180 seconds. The mode is
        // looked up once a round, so a switch during a wait counts from the next one.
        const double wait = DelayOf(UploadOption) * (shellState.IsSafeMode ? SafeModeFactor : 1);
        co_await Seconds(wait);
    }
}

Routine AutoLogSave() {
    while (true) {
        LogDataSave();
        co_await Seconds(DelayOf(AnalysisOption));
    }
}

Routine AutoBackUpData() {
    constexpr double FirstWait = 1000, Interval = 7200;
    co_await Seconds(FirstWait);
    while (true) {
        Utils::BackendLog_BackUpData();
        co_await Seconds(Interval);
    }
}

const BigInt& CrystalRecord() {
    return GetDungeonRecordData(eStageType::DungeonCrystal).GetRecordValue1();
}

// "_3_1_0"
template <class List, class Record>
std::string JoinLevels(const List& records, int Record::*level) {
    // Each level gets its own leading underscore, so an empty list gives an empty text.
    std::string text;
    for (const Record& record : records) text += '_' + ToText(record.*level);
    return text;
}

JsonValue AnalysisColumns() {
    // This is a reference to the live list, so the sort below also reorders the player's own
    // runes. The joined text names no rune; only the fixed order by type tells which level belongs
    // to which.
    GuildUserData::Runes& runes = Mine().Guild()._runeBuffData;
    runes.Sort([](const auto& a, const auto& b) { return a._runeType < b._runeType; });
    JsonValue columns = JsonValue::Object({
        {"stage", GetStage()},
        {"bestStage", GetBestStage()},
        {"payCnt", GetPayCnt()},
        {"payPrice", double{GetTotalPayPrice()}},
        {"playTime", GetPlayTime()},
        {"gem", GetGem()},
        {"mission", GetMission()._missionLv},
        {"vip", GetVipLevel()},
        {"pvpEnterCnt", GetPVPEnterCnt()},
        {"dayCnt", GetDailyCount()},
        {"heroLv", GetHeroLevel()},
        {"costumeDaggerMat", Truncate<int>(Mine().Currency()._costumeDaggerLevelUpMat)},
        {"costumeBowMat", Truncate<int>(Mine().Currency()._costumeBowLevelUpMat)},
        {"cosLv", JoinLevels(Mine().Costume()._costumeList, &CostumeUserData::_level)},
        {"runeBuffLv", JoinLevels(runes, &RuneBuffUserData::_runeLevel)},
        {"getEssenceCnt", Mine().Wing()._getEssenceCnt},
    });
    if (HasOutsideAccount()) columns.Set("crystalRecord", CrystalRecord().ToText());
    return columns;
}

// Takes the columns by value, because the routine must still own them while it waits for the
// reply.
Routine WriteAnalysis(JsonValue columns) {
    const BackendReply reply = co_await Backend::UpdateRow(
        Cloud::AnalysisTable, Utils::Shared().ANALYSIS_DATA_IN_DATE, columns);
    Utils::CommonError(reply);
    CloudWriter::LogMissingRow(reply);
}

}  // namespace

void StartAutoSave() {
    // Ends the timers of an earlier start, or a second call would leave two of each running.
    StopAutoSave();
    const auto start = [](Routine timer) {
        Session().Timers.push_back(Session().Start(std::move(timer)));
    };
    // A value of 0 keeps a timer from starting. In a timer that already runs, DelayOf turns the
    // same 0 into one second.
    if (KxSpecData::GetOptionInt(UploadOption) != 0) start(AutoSave());
    if (KxSpecData::GetOptionInt(AnalysisOption) != 0) start(AutoLogSave());
    if (KxSpecData::GetOptionInt("backup_data_" + Utils::GetLocalCountry()) == 1)
        start(AutoBackUpData());
}

void StopAutoSave() {
    // The list is emptied before the first stop, so a repeated call finds nothing to do.
    for (const int timer : std::exchange(Session().Timers, {})) Routines::Stop(timer);
}

void LogDataSave() {
    if (IsLoaded() && Backend::IsSignedIn()) Session().Start(WriteAnalysis(AnalysisColumns()));
}

bool HasOutsideAccount() {
    return Preferences::GetInt("AccountMode") > static_cast<int>(eAccountMode::Guest);
}

void UpdateCrystalRank() {
    // The ranking is looked up only for outside accounts; a guest gets no id and leaves on the
    // next line.
    const auto rankingId = HasOutsideAccount() ? Utils::GetBackEndCrystalUUID() : std::nullopt;
    if (!rankingId) return;
    Backend::UpdateScore(
        *rankingId, Cloud::AnalysisTable, Utils::Shared().ANALYSIS_DATA_IN_DATE,
        JsonValue::Object(
            {{"crystalRecord", Utils::ToShortDouble(CrystalRecord())}, {"payCnt", GetPayCnt()}}));
}

}  // namespace game::KxUserData
