#include "modes/dungeons/DungeonRun.h"

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "core/text/Extensions.h"
#include "engine/ui/Widgets.h"
#include "game/KxGame.h"
#include "game/Map.h"
#include "playerdata/KxUserData.h"
#include "playerdata/modes/DungeonUserData.h"
#include "tables/modes/DungeonTables.h"
#include "tables/modes/StageTables.h"

namespace game {

COMPONENT(DungeonRun);

const BigInt& GetDungeonRecord(eStageType dungeon) {
    static const BigInt none;
    const DungeonRecordData* record =
        KxUserData::Mine().Dungeon()._recordDatas._list.Find(std::string(ToName(dungeon)));
    return record ? record->GetRecordValue1() : none;
}

const StageMonsterSpecData* DungeonRun::GetMonster() const {
    const DungeonRewardSpecData* level = GetLevel();
    return level ? KxSpecData::GetStageMonster(level->balance_stage_id) : nullptr;
}

// Who goes on after a win has read it.
void DungeonRun::OnOpen() {
    if (!IsAgain()) ShowGoal();
}

void DungeonRun::ShowGoal() {
    constexpr TweenId Goal = "Goal";
    _txtGoalTime->Value = ToText(static_cast<int>(SecondsLeft())) + ToLocalizedString("sec");
    _goGoal->SetActive(true);
    _goGoal->Scale = Vector3{0, 0, 1};
    Tween::Kill(Goal, this);
    Tween::Start(this)
        .Id(Goal)
        .Wait(0.6)
        .To(_goGoal, &Transform::Scale, {1, 1, 1}, 0.25, eEase::OutBack)
        .Wait(2.6)
        .To(_goGoal, &Transform::Scale, {0, 0, 1}, 0.2, eEase::InBack)
        .Call([this] { _goGoal->SetActive(false); });
}

void DungeonRun::BeginFight() {
    StartClock();
    KxEntity::GetHeroEntity()->StartDungeonEnterBuff();
}

void DungeonRun::OnTick() {
    KxEntity::GetHeroEntity()->ApplyNormalDungeonRamainTimeBuff(static_cast<float>(SecondsLeft()));
}

void DungeonRun::OnEnd() { KxGame::ins->_curMap->Stop(); }

}  // namespace game
