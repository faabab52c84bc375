#include "game/stage/Kills.h"

#include <cmath>

#include "battle/monsters/Enemy.h"
#include "battle/view/DropItem.h"
#include "core/enums/ShopEnums.h"
#include "core/enums/StageType.h"
#include "core/rewards/Rewards.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "game/GameState.h"
#include "game/stage/StageTally.h"
#include "playerdata/AddItem.h"
#include "playerdata/events/EventUserData.h"
#include "playerdata/progress/HeroProgress.h"
#include "playerdata/progress/MissionUserData.h"
#include "playerdata/progress/QuestUserData.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"
#include "tables/guide/GuideTables.h"
#include "tables/modes/StageTables.h"

namespace game {
namespace {

void GrantDrop(Vector3 place, StageTally& tally) {
    const StageDropSpecData* drop = KxSpecData::GetRandomDropItem();
    const std::optional<RewardData> drawn = drop ? Utils::ReplaceRewardData(*drop) : std::nullopt;
    if (!drawn) return;
    RewardData reward = Utils::RandomRewardDataConvert(*drawn);
    const std::string_view kind = ToName(reward._eItemType);
    const std::string key(kind.starts_with("eqMatSSS") ? kind : drop->drop_item_type);
    reward._log = "stage_monster_drop";
    if (!KxUserData::AddItem(reward)) return;
    tally.Of(key) += drawn->_cnt;
    DropItem::Show(reward, place);
}

}  // namespace

void RewardKill(const Enemy& enemy, StageTally& tally) {
    const eStageType mode = gameState.StageType;
    if (mode == eStageType::Pvp || mode == eStageType::PvpPet) return;
    KxUserData::AddMonsterKill(1);
    KxUserData::AddQuestValue(eQuestCondiType::MonsterKill, 1);
    KxUserData::AddMission(eMissionCondition::monster_kill, 1);
    const StageMonsterSpecData* monster = enemy.GetMonsterSpecData();
    if (enemy.GetUnitType() == eUnitType::Boss || !monster || mode != eStageType::Stage) return;

    // A level that this kill brings does not change its drops.
    const int dropCount = RollDropCount();
    const double exp = monster->GetExp() * (1 + HeroView::GetStats().exp_add_per * 0.01);
    tally.Of("exp") += exp;
    KxUserData::AddHeroExp(exp);
    for (int i = 0; i < dropCount; ++i) GrantDrop(enemy.GetShownPosition(), tally);
    ++tally._monsterKillCnt;
}

double GetDropPercent() { return HeroView::GetStats().GetStatValue("item_drop_per"); }

int RollDropCount(double addedPercent) {
    const double percent = GetDropPercent() + addedPercent;
    if (percent <= 0) return 0;
    const bool isLucky = std::fmod(percent, 100) >= Random::Range(0.0F, 100.0F);
    return Truncate<int>(percent / 100) + isLucky;
}

}  // namespace game
