/*
 * Holds the titles a player owns, the one he wears and the progress towards each condition.
 * Progress is written through SetValueProgress or AddValueProgress, which work on Mine() and
 * announce the change. AcquisitionTitle compares it with the goal in the table and, once that is
 * met, adds the title to the list that GetAllStats turns into stats.
 */
#include "playerdata/progress/TitleUserData.h"

#include "core/KxEventHandler.h"
#include "engine/data/Json.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/collection/CostumeBonus.h"
#include "playerdata/common/Counters.h"
#include "playerdata/common/Search.h"
#include "shell/KxNoti.h"
#include "stats/Stat.h"
#include "tables/collection/TitleTable.h"

namespace game {

RECORD(TitleProgressData);
RECORD(TitleUserData);

namespace {

void AnnounceProgress() {
    KxNoti::Check(eNoti::CheckTitleNoti);
    KxEventHandler::CallRefreshTitleCondition();
}

}  // namespace

TitleProgressData& TitleUserData::GetProgressData(eTitleCondiType condition) {
    return _progressList.Get(condition);
}

// Reads this record and the given owner, not Mine(). Owned titles count whether worn or not, as
// long as the table has a row for them.
Stat TitleUserData::GetAllStats(const UserDataEntity& owner, const Stat& heroStats) const {
    const double bonus =
        CostumeBonus(owner, eCostumeBonus::Titles) + heroStats.add_title_have_effect_per;

    Stat stats;
    for (int rNo : _haveTitleList) {
        if (const TitleSpecData* title = KxSpecData::GetTitle(rNo)) {
            // The bonus is a percentage: with 50, a value of 10 becomes 15.
            stats.SetAddValueByKey(title->stat_type, (1 + bonus / 100) * title->stat_value);
        }
    }
    return stats;
}

void TitleUserData::SetValueProgress(eTitleCondiType condition, double value) {
    KxUserData::GetTitleProgressData(condition)._value = value;
    AnnounceProgress();
}

void TitleUserData::AddValueProgress(eTitleCondiType condition, double value) {
    AddTo(KxUserData::GetTitleProgressData(condition)._value, value);
    AnnounceProgress();
}

bool KxUserData::HaveTitle(int rNo) { return Holds(Mine().Title()._haveTitleList, rNo); }

bool KxUserData::IsEquipTitle(int rNo) { return rNo == GetEquipTitleRno(); }

void KxUserData::EquipTitle(int rNo) {
    // A title that is not owned leaves the worn one in place.
    if (HaveTitle(rNo)) Mine().Title()._equipTitleRno = rNo;
}

void KxUserData::UnequipTitle() { Mine().Title()._equipTitleRno = -1; }

TitleProgressData& KxUserData::GetTitleProgressData(eTitleCondiType condition) {
    return Mine().Title().GetProgressData(condition);
}

bool KxUserData::AcquisitionTitle(int rNo) {
    const TitleSpecData* title = KxSpecData::GetTitle(rNo);
    // Refusing a title already owned keeps a second entry out of the list, which would count its
    // stats twice.
    if (!title || HaveTitle(rNo)) return false;
    if (GetTitleProgressData(title->title_condition_type)._value < title->title_condition_cnt) {
        return false;
    }
    Mine().Title()._haveTitleList.push_back(rNo);
    TitleUserData::RegisterHaveTitleCount();
    KxEventHandler::CallTitleStatsRefresh();
    return true;
}

}  // namespace game
