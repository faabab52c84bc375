/*
 * Counts the deeds that the guide mission asks for and reads back how far each has come.
 * AddMission takes the reports, looks up the condition of the mission at _missionLv and lets
 * CountingOf decide whether the counter moves. KxUserData::GetMissionCnt goes the other way: it
 * reads some conditions straight from the records of stages, levels, dungeons or the shop, and the
 * rest from the counters.
 */
#include "playerdata/progress/MissionUserData.h"

#include "core/KxEventHandler.h"
#include "core/enums/StageType.h"
#include "engine/data/Json.h"
#include "game/GameState.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/common/Counters.h"
#include "playerdata/growth/AwakeningCrystalUserData.h"
#include "playerdata/growth/MasteryUserData.h"
#include "playerdata/growth/TrainingUserData.h"
#include "playerdata/growth/WingUserData.h"
#include "playerdata/modes/DungeonUserData.h"
#include "tables/guide/GuideTables.h"
#include "tables/live/ShopTables.h"

namespace game {

RECORD(MissionConditionData);
RECORD(MissionUserData);

namespace {

enum class eCounting { Always, Never, WhileAsked };

// Decides whether a report moves the counter. Summons do so even before a mission asks for them,
// so a later mission finds them already counted.
eCounting CountingOf(eMissionCondition condition) {
    using enum eMissionCondition;
    switch (condition) {
        case summon_equip:
        case summon_card:
        case summon_skill:
        case summon_altar:
            return eCounting::Always;
        // Other records tell the progress of these.
        case masteryPointUse:
        case stage_clear:
        case hero_level:
        case training:
        case shop_package_free:
        case dungeon_tower_clear:
        case dungeon_equip_clear:
            return eCounting::Never;
        default:
            return eCounting::WhileAsked;
    }
}

int PurchasesOf(int shopRno) {
    const ShopSpecData* product = KxSpecData::GetShop(shopRno);
    return product ? KxUserData::Mine().GetProductBuyCnt(product->product_key) : 0;
}

// Becomes 1 or 0 as a mission count: with a level of 30, a record of 30 gives 1 and 29 gives 0.
bool HasReached(eStageType dungeon, int level) {
    return KxUserData::GetDungeonRecordData(dungeon).GetRecordValue1() >= level;
}

}  // namespace

void MissionUserData::Init() {
    // Level 0 is the default of a fresh record, and missions start at 1.
    if (_missionLv == 0) _missionLv = 1;
}

MissionConditionData& MissionUserData::AddMissionCnt(eMissionCondition condition, int count) {
    MissionConditionData& counter = _missionConditions.Get(static_cast<int>(condition));
    AddTo(counter._cnt, count);
    // A negative count can take from the counter, but not below 0: 3 and -5 give 0.
    counter._cnt = std::max(counter._cnt, 0);
    return counter;
}

int MissionUserData::GetMissionCnt(eMissionCondition condition) {
    // Find may return null; a condition without a counter reads as 0.
    const MissionConditionData* counter = _missionConditions.Find(static_cast<int>(condition));
    return counter ? counter->_cnt : 0;
}

void MissionUserData::ClearMissionCnt(eMissionCondition condition) {
    if (auto* counter = _missionConditions.Find(static_cast<int>(condition))) counter->_cnt = 0;
}

eMissionCondition KxUserData::GetMissionCondition() {
    const GuideMissionSpecData* mission = KxSpecData::GetMission(Mine().Mission()._missionLv);
    return mission ? mission->condition_id : eMissionCondition::None;
}

void KxUserData::AddMission(eMissionCondition condition, int count) {
    if (gameState.StageType == eStageType::Pvp || gameState.StageType == eStageType::PvpPet) return;
    const eMissionCondition asked = GetMissionCondition();
    // With no mission at hand nothing is counted, not even summons.
    if (asked == eMissionCondition::None) return;

    const eCounting counting = CountingOf(condition);
    if (counting == eCounting::Always ||
        (counting == eCounting::WhileAsked && condition == asked)) {
        Mine().Mission().AddMissionCnt(condition, count);
    }
    // Comes after the counting, and also runs for conditions that are never counted, since their
    // progress lies in other records.
    if (condition == asked) KxEventHandler::CallMissionUiRefresh();
}

int KxUserData::GetMissionCnt(eMissionCondition condition, int subIdx) {
    using enum eMissionCondition;
    // The meaning of subIdx depends on the condition: which training or crystal, the shop rNo, or
    // the dungeon level to reach. The others ignore it.
    switch (condition) {
        case masteryPointUse:
            return Mine().Mastery()._useCnt;
        case stage_clear:
            return GetBestStage();
        case hero_level:
            return GetHeroLevel();
        case training:
            return GetTrainingLevel(subIdx);
        case crystal_level:
            return GetCrystalLevel(subIdx);
        case shop_package_free:
            return PurchasesOf(subIdx);
        case dungeon_tower_clear:
            return HasReached(eStageType::DungeonTower, subIdx);
        case dungeon_equip_clear:
            return HasReached(eStageType::DungeonEq, subIdx);
        case buy_wing:
            return Mine().Wing().GetHaveCount();
        default:
            return Mine().Mission().GetMissionCnt(condition);
    }
}

}  // namespace game
