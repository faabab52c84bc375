/*
 * Works out the state of a clover from its saved record and its option row, and changes that
 * record through two actions. A Clover is just an id that looks both up on each call, so copies
 * stay current. Starting one fills its time, and levelling up spends its experience. Both then
 * announce the change, so that views, stats and red dots follow.
 */
#include "growth/clover/CloverActions.h"

#include "core/rules/PlayRules.h"
#include "shell/Screen.h"
#include "stats/Stat.h"
#include "tables/modes/StageTables.h"

namespace game {

std::vector<Clover> AllClovers() {
    std::vector<Clover> clovers;
    for (int id = 1; id <= CloverUserData::CloverCount; ++id) {
        // A missing option drops the clover here, which keeps Tuning() from throwing for listed
        // ones.
        if (KxSpecData::GetOption("clover_" + ToText(id))) clovers.push_back({id});
    }
    return clovers;
}

const CloverData& Clover::Record() const { return KxUserData::Mine().GetCloverData(Id); }

const OptionSpecData& Clover::Tuning() const {
    const std::string key = "clover_" + ToText(Id);
    const OptionSpecData* option = KxSpecData::GetOption(key);
    if (!option) throw DataError("the table Option lacks " + key);
    return *option;
}

double Clover::StatValue() const {
    // Level 1 gives value_1 alone. With value_1 = 5 and value_2 = 2, level 4 gives 5 + 2 * 3 = 11.
    return Tuning().value_1 + Tuning().value_2 * (Record()._lv - 1);
}
int Clover::NeedExp() const { return Utils::GetCloverExp(Record()._lv); }
bool Clover::IsMaxLevel() const { return Record()._lv >= RoundToInt(Tuning().value_0); }
// _endTime counts the seconds left and is no point in time, so 0 means off.
bool Clover::IsOn() const { return KxUserData::Mine().IsAdsRemove() || Record()._endTime > 0; }
bool Clover::IsFree() const { return Record()._lv == 1 && Record()._exp == 0; }

int Clover::FirstStage() const {
    return Tuning().desc2 == Stat::NameOf(eStat::essence_drop_per)
               ? KxSpecData::GetFirstStageWithEssences()
               : 0;
}

static CloverData& SavedRecordOf(Clover clover) {
    return KxUserData::Mine().Clover()._cloverList.GetEnlisted(clover.Id);
}

static void TellOfClovers() {
    KxEventHandler::CallCloverRefresh();
    KxEventHandler::CallCloverStatsRefresh();
    KxNoti::Check(eNoti::CheckCloverBuffNoti);
}

std::string_view LevelUpClover::Obstacle() const {
    if (_clover.IsMaxLevel()) return "max_level";
    // A resting clover can't level up, however much experience it has.
    if (!_clover.IsOn()) return Silent;
    return _clover.Record()._exp < _clover.NeedExp() ? "clover_need_exp_desc" : "";
}

void LevelUpClover::Do() {
    CloverData& record = SavedRecordOf(_clover);
    // Paid before the level rises, because NeedExp() depends on the level. Experience beyond the
    // need is kept.
    record._exp -= _clover.NeedExp();
    ++record._lv;
    TellOfClovers();
}

void StartClover::Do() {
    // Sets the time to 1800 seconds and doesn't add to what is left.
    SavedRecordOf(_clover)._endTime = Seconds;
    TellOfClovers();
}

static void CheckCloverBuffNoti(int) {
    for (const Clover clover : AllClovers()) {
        KxNoti::Set("btn_clover/btn_levelup_" + ToText(clover.Id),
                    !clover.IsMaxLevel() && clover.Record()._exp > clover.NeedExp());
        KxNoti::Set("btn_clover/btn_ads_" + ToText(clover.Id), !clover.IsOn());
    }
}

static const bool hasCloverRule = KxNoti::AddRule(eNoti::CheckCloverBuffNoti, &CheckCloverBuffNoti);

}  // namespace game
