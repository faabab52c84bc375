// The equipment dungeon: one wardrobe against the clock.

#include "battle/monsters/BossEntity.h"
#include "game/KxGame.h"
#include "game/Map.h"
#include "game/dev/Showcase.h"
#include "modes/dungeons/LevelRun.h"

namespace game {

// Comes when the field moves already, and so stops it for its entrance itself.
class BossEquip : public BossEntity {
public:
    DESCRIBE(BossEquip, BossEntity);

private:
    Routine Enter() override {
        KxGame::SetEntityAllStop(true);
        co_await DropIn(0.5F, 0.325F);
        co_await Seconds(1);
    }
};
COMPONENT(BossEquip);

class DungeonEquipGauge : public LevelRun {
public:
    DESCRIBE(DungeonEquipGauge, LevelRun);

private:
    void OnBegin() override {
        const Map& map = *KxGame::ins->_curMap;
        if (SummonBoss(map.GetBossName(), GetMonster(), map._tsBossPos->WorldPosition()))
            BeginFight();
    }
};
COMPONENT(DungeonEquipGauge);

static const bool isDungeonEqShown =
    Showcase::Add("DungeonEq", {.Day = 365}, [] { Showcase::StartMode(eStageType::DungeonEq); });

}  // namespace game
