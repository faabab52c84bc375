/*
 * Creates, finds and pays the attendance calendars in the player's record, each known by its pass
 * type and id. A payment covers the days after `_recivedDay` up to LastDayDue: RewardsDue adds
 * them up, MarkTaken moves the mark, and only then does Grant hand the rewards out, before the
 * record is saved.
 */
#include "playerdata/daily/AttendanceCheckUserData.h"

#include "core/rewards/Grants.h"
#include "core/rewards/Rewards.h"
#include "engine/data/Json.h"
#include "playerdata/UserData.h"
#include "playerdata/collection/CostumeBonus.h"
#include "playerdata/daily/AttendanceRules.h"
#include "shell/Alerts.h"
#include "shell/KxNoti.h"
#include "tables/live/PassTables.h"

namespace game {

RECORD(AttendanceCheckUserData);

namespace {

constexpr double RewardPopupSeconds = 3;
constexpr int BoostedPassId = 1;

// `RewardType` only views the table row's text, so the rows must outlive the totals.
struct Total {
    std::string_view RewardType;
    double Count = 0;
};

bool IsContinuous(const AttendanceCheckUserData& track) {
    return track._passType == ePassType::special_continuous_attendance_check;
}

// One reward for each kind, in the order in which the days name them.
std::vector<RewardData> RewardsDue(const AttendanceCheckUserData& track) {
    const double factor = KxUserData::RewardFactor(track);
    std::vector<Total> totals;
    // Days count from 1 and `_recivedDay` is the last one paid: with 2 taken and 5 due, the rows
    // of days 3, 4 and 5 are read.
    for (int taken = track._recivedDay; taken < KxUserData::LastDayDue(track); ++taken) {
        const auto* row =
            KxSpecData::GetAttendanceCheckData(track._passType, track._passId, taken + 1);
        if (!row) continue;
        FindOrAdd(totals, &Total::RewardType, row->free_reward_type).Count +=
            row->free_reward_count * factor;
    }
    std::vector<RewardData> rewards;
    for (const Total& total : totals) {
        if (auto reward = Utils::ReplaceRewardData(total.RewardType, total.Count)) {
            reward->_log = "attendance_check";
            rewards.push_back(std::move(*reward));
        }
    }
    return rewards;
}

void MarkTaken(AttendanceCheckUserData& track, int dayCount) {
    // A looping calendar that is full goes back to 0 on both counters, since LastDayDue then
    // returns the cleared `_day`: 7 of 7 becomes 0 and 0, and day 1 can be paid again. Without a
    // loop `_recivedDay` stays at 7.
    const bool startsOver = !IsContinuous(track) && track._day >= dayCount &&
                            KxSpecData::IsAttendanceCheckLoop(track._passType, track._passId);
    if (startsOver) track._day = 0;
    track._recivedDay = KxUserData::LastDayDue(track);
}

}  // namespace

int KxUserData::LastDayDue(const AttendanceCheckUserData& track) {
    return IsContinuous(track) ? track._maxContinuousDay : track._day;
}

double KxUserData::RewardFactor(const AttendanceCheckUserData& track) {
    if (IsContinuous(track) || track._passId != BoostedPassId) return 1;
    // The costume can only raise the payment: a factor below 1 counts as 1.
    return std::max(1.0, CostumeBonus(KxUserData::Mine(), eCostumeBonus::AttendanceFactor));
}

void KxUserData::ReloadAttendanceCheck() {
    for (const PassSteps& days : KxSpecData::GetAttendanceCheckAllList()) {
        // Passes that have a record are passed over, so a reload keeps their progress.
        if (days.empty() || GetAttendanceCheckData(days[0]->pass_type, days[0]->pass_id)) continue;
        AttendanceCheckUserData& track = GetAttendanceCheckList().emplace_back();
        track._passType = days[0]->pass_type;
        track._passId = days[0]->pass_id;
        track._lastDate = "0000-00-00";
    }
}

AttendanceList& KxUserData::GetAttendanceCheckList() { return Mine().Data()._attendanceCheckList; }

AttendanceCheckUserData* KxUserData::GetAttendanceCheckData(ePassType type, int passId) {
    return FindIf(GetAttendanceCheckList(), [&](const AttendanceCheckUserData& track) {
        return track._passType == type && track._passId == passId;
    });
}

void KxUserData::ReceiveAttendanceCheckReward(ePassType type, int passId) {
    AttendanceCheckUserData* track = GetAttendanceCheckData(type, passId);
    if (!track || track->_recivedDay >= LastDayDue(*track)) return;
    const int dayCount = KxSpecData::GetAttendanceCheckMaxDay(type, passId);
    // With no days in the table nothing could be paid, yet MarkTaken would still move the mark.
    if (dayCount == 0) return;

    // Must come before MarkTaken, which overwrites the `_recivedDay` that the sum starts from.
    const std::vector<RewardData> due = RewardsDue(*track);
    MarkTaken(*track, dayCount);
    const std::vector<RewardData> rewards = Grant(due);
    if (!rewards.empty()) KxUi::ShowRewards(rewards, RewardPopupSeconds);
    KxNoti::Check(eNoti::CheckAttendanceCheckNoti);
    KxNoti::Check(eNoti::CheckSpecialAttendanceCheckNoti);
    shellState.RefreshAttendance();
    SaveData();
}

}  // namespace game
