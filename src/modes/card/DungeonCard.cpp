// The card dungeon: paper thieves come from one side after another, for a cradle that must last.

#include "battle/KxEntity.h"
#include "battle/monsters/Enemy.h"
#include "core/scene/Places.h"
#include "engine/base/Random.h"
#include "game/Map.h"
#include "game/dev/Showcase.h"
#include "game/runs/Spawner.h"
#include "modes/dungeons/LevelRun.h"
#include "modes/dungeons/StillTarget.h"
#include "tables/OptionSpecData.h"
#include "tables/modes/StageTables.h"

namespace game {

class CardDefenseEntity : public StillTarget {
public:
    DESCRIBE(CardDefenseEntity, StillTarget);

    void SetAddValueByKey(std::string_view key, double value) override {
        _stats.SetAddValueByKey(key, value);
    }
};
COMPONENT(CardDefenseEntity);

class DungeonCardGauge : public LevelRun {
public:
    DESCRIBE(DungeonCardGauge, LevelRun);

private:
    void OnTimeOut() override { Finish(eOutcome::Won); }
};
COMPONENT(DungeonCardGauge);

class MapCard : public Map {
public:
    DESCRIBE(MapCard, Map);

    void OpenMap() override {
        Map::OpenMap();
        const BigInt hp = BigInt::FromDouble(KxSpecData::GetOptionValue("card_dungeon_npc_hp"));
        _defenseEntity = StillTarget::Spawn("CardDefenseEntity", hp, _tsBossPos->WorldPosition());
        if (!_defenseEntity || !Run().GetMonster()) return Run().Finish(eOutcome::Left);
        Run().Watch(*_defenseEntity, eOutcome::Failed);
        _monster = *Run().GetMonster();
        _monster.monster_atk =
            BigInt::FromDouble(KxSpecData::GetOptionValue("card_dungeon_monster_damage"));
    }

    void StartStage() override {
        if (!Run().IsUndecided()) return;
        _side = Random::Range(0, CountSides());
        Tween::Every(SecondsOnOneSide, this, [this] { ChangeSide(); }).Id(Raid);
        Tween::Every(SummonInterval, this, [this] { OrderEnemy(); }).Delay(FirstDelay).Id(Raid);
    }

    void Stop() override {
        Tween::Kill(Raid, this);
        _spawner->Stop();
        KxEntity::ins->EnemyAllKill();
    }

    void CloseMap() override {
        if (_defenseEntity) std::exchange(_defenseEntity, {})->Remove();
        Map::CloseMap();
    }

private:
    static constexpr TweenId Raid = "Raid";
    static constexpr double SecondsOnOneSide = 2.5;
    static constexpr double SummonInterval = 0.35;
    static constexpr double FirstDelay = 0.2;

    FIELD(Ref<Spawner>, _spawner);

    static LevelRun& Run() { return DungeonRun::Of<LevelRun>(eStageType::DungeonCard); }
    int CountSides() const { return static_cast<int>(_spawner->_tsMonsterPos.size()); }

    // Mostly they go round the cradle.
    void ChangeSide() {
        const bool goesRound = Random::Range(0, 3) != 0;
        _side = goesRound ? (_side + 1) % CountSides() : Random::Range(0, CountSides());
    }

    void OrderEnemy() {
        if (!_spawner->IsFull()) _spawner->Order(1, [this] { return SummonEnemy(); });
    }

    Enemy* SummonEnemy() {
        const Vector2 shift = Flat(Utils::GetRandomPos(0.3F, 1, 0.3F, 1));
        Enemy* enemy =
            Enemy::Spawn(GetEnemyName(), _monster, WithZ(_spawner->_tsMonsterPos[_side] + shift));
        if (enemy) enemy->SetTarget(_defenseEntity.Get());
        return enemy;
    }

    Ref<StillTarget> _defenseEntity;
    StageMonsterSpecData _monster;  // the level's, with the attack of this dungeon
    int _side = 0;
};
COMPONENT(MapCard);

static const bool isDungeonCardShown = Showcase::Add(
    "DungeonCard", {.Day = 365}, [] { Showcase::StartMode(eStageType::DungeonCard); });

}  // namespace game
