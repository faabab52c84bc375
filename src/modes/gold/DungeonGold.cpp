// The gold dungeon: a cellar that never runs out of monsters, which grow with the count of kills.

#include "battle/KxEntity.h"
#include "battle/monsters/Enemy.h"
#include "battle/view/DropItem.h"
#include "core/rewards/Rewards.h"
#include "core/text/Extensions.h"
#include "core/text/NumberText.h"
#include "engine/base/Random.h"
#include "game/Map.h"
#include "game/dev/Showcase.h"
#include "game/runs/Spawner.h"
#include "modes/dungeons/ScoreRun.h"

namespace game {

class DungeonGoldGauge : public ScoreRun {
public:
    DESCRIBE(DungeonGoldGauge, ScoreRun);

    void PointUp() {
        // A kill is one point. Only one that reaches a new level extends the clock, by 0.2
        // seconds.
        if (AddScore(1)) ExtendClock(SecondsForNewLevel);
    }

private:
    static constexpr double SecondsForNewLevel = 0.2;

    std::string Describe(const BigInt& kills) const override {
        return Utils::GetThousandCommaBigText(kills) + ToLocalizedString("kill_cnt_desc");
    }

    void Win() override {
        PayScore();
        // The reward is paid before the wait, so that it can be seen. The base is named outright,
        // since a plain Win() would call this method again.
        Later(SecondsToLookAtReward, [this] { ScoreRun::Win(); });
    }
};
COMPONENT(DungeonGoldGauge);

class MapGold : public Map {
public:
    DESCRIBE(MapGold, Map);

    void StartStage() override {
        _spawner->Order(Spawner::Endless, [this] { return SummonEnemy(); });
    }

    void Stop() override {
        // The spawner stops first, so that no new monster is ordered while the living ones are
        // killed.
        _spawner->Stop();
        KxEntity::ins->EnemyAllKill();
    }

private:
    FIELD(Ref<Spawner>, _spawner);

    static DungeonGoldGauge& Run() {
        return DungeonRun::Of<DungeonGoldGauge>(eStageType::DungeonGold);
    }

    void OnCreate() override {
        Map::OnCreate();
        // The coin is looked up once and copied into the handler, not fetched for each death.
        _spawner->CallDeath.Add(this, [coin = *Utils::ReplaceRewardData("gold", 1)](Entity* dead) {
            DropItem::Show(coin, dead->GetShownPosition());
            Run().PointUp();
        });
    }

    Enemy* SummonEnemy() {
        // Asked anew for every monster, because their strength grows with the kills. Without data
        // none is summoned.
        const StageMonsterSpecData* monster = Run().GetMonster();
        if (!monster) return nullptr;
        // One shift serves both axes, so the place moves along a diagonal: 0.2 gives 0.2 in x and
        // in y.
        const float shift = Random::Range(-0.5F, 0.5F);
        const Vector3 place = _spawner->PickPoint() + Vector3{shift, shift, 0};
        return Enemy::Spawn(GetEnemyName(), *monster, place);
    }
};
COMPONENT(MapGold);

static const bool isDungeonGoldShown = Showcase::Add(
    "DungeonGold", {.Day = 365}, [] { Showcase::StartMode(eStageType::DungeonGold); });

}  // namespace game
