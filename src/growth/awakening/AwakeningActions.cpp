/*
 * Holds the rules for raising crystals and for reaching the next grade. Both actions follow one
 * path: Obstacle() names the text key of what stands in the way, or is empty, and Do() changes the
 * player's records. The two are coupled through the grade: its row sets the cap of the crystals,
 * all crystals at that cap open the next grade, and the next grade's row brings its own cap. The
 * red dots are worked out from the same actions.
 */
#include "growth/awakening/AwakeningActions.h"

#include "playerdata/growth/AwakeningCrystalUserData.h"
#include "playerdata/progress/MissionUserData.h"
#include "shell/Screen.h"
#include "tables/guide/GuideTables.h"

namespace game {

const AwakeningSpecData& GetMyAwakening() {
    const AwakeningSpecData* row =
        KxSpecData::GetAwakening(KxUserData::Mine().GetAwakeningGradeId());
    // A saved grade id without a row falls back to the last row, so callers get a valid reference
    // unless the table is empty.
    if (!row) row = KxSpecData::GetLastAwakening();
    if (!row) throw DataError("the table Awakening is empty");
    return *row;
}

const AwakeningSpecData* GetNextAwakening() {
    return KxSpecData::GetAwakening(KxUserData::Mine().GetAwakeningGradeId() + 1);
}

int RaiseCrystal::Level() const {
    const AwakeningCrystalUserData* crystal = KxUserData::Mine().Crystal()._crystals.Find(_row.rNo);
    // A crystal without a record counts as level 0, so its first raise is priced by row 1.
    return crystal ? crystal->_level : 0;
}

std::string_view RaiseCrystal::Obstacle() const {
    if (!KxSpecData::GetAwakeningCrystalLevel(Level() + 1)) return "popupequip_desc4";
    return IsAtCap() ? "awaken_desc_1" : "";
}

std::vector<Price> RaiseCrystal::Prices() const {
    // An empty obstacle proves that the row for Level() + 1 exists, which makes the dereference
    // below valid.
    if (!Obstacle().empty()) return {};
    return {{eItemType::crystal, KxSpecData::GetAwakeningCrystalLevel(Level() + 1)->need_crystal}};
}

void RaiseCrystal::Do() {
    ++KxUserData::GetAwakeningCrystal(_row.rNo)._level;
    KxUserData::AddMission(eMissionCondition::crystal_level, 0);
}

bool Awaken::HasCrystals() {
    const auto& crystals = KxSpecData::GetAwakeningCrystals();
    const auto isAtCap = [](const auto& row) { return RaiseCrystal(row).IsAtCap(); };
    // all_of is true for an empty range, so an empty table must be ruled out first.
    return !crystals.empty() && std::ranges::all_of(crystals, isAtCap);
}

bool Awaken::HasHeroLevel() {
    return KxUserData::Mine().GetHeroLevel() >= GetMyAwakening().level_condition;
}

std::string_view Awaken::Obstacle() const {
    if (!GetNextAwakening()) return "popupequip_desc4";
    if (!HasCrystals()) return "awaken_need_crystal_level";
    return HasHeroLevel() ? "" : "awaken_need_hero_level";
}

void Awaken::Do() {
    KxUserData::AddAwakeningGrade();
    // Must follow the new grade, since the dots depend on its crystal cap.
    KxNoti::Check(eNoti::CheckCrystalNoti);
    KxEventHandler::CallAwakeningStatsRefresh();
}

static void CheckCrystalNoti(int) {
    for (const AwakeningCrystalSpecData& row : KxSpecData::GetAwakeningCrystals()) {
        KxNoti::Set("tab_training/subtab_awakening/cell" + ToText(row.rNo),
                    RaiseCrystal(row).IsAllowed());
    }
    KxNoti::Set("tab_training/subtab_awakening/btn_awake", Awaken().IsAllowed());
}

static const bool hasCrystalRule = KxNoti::AddRule(eNoti::CheckCrystalNoti, &CheckCrystalNoti,
                                                   {.Currencies = {eItemType::crystal}});

}  // namespace game
