#include "battle/KxEntity.h"
#include "battle/monsters/Enemy.h"
#include "engine/base/Random.h"
#include "engine/time/Time.h"
#include "game/Map.h"
#include "game/stage/StageGauge.h"
#include "playerdata/ProfileUserData.h"
#include "tables/OptionSpecData.h"
#include "tables/modes/StageTables.h"

namespace game {

// The field of a region. It fills up with monsters, and again whenever few are left.
class MapStage2 : public Map {
public:
    DESCRIBE(MapStage2, Map);

    Vector3 GetHeroPos() const override {
        if (KxUserData::GetStage() == 1) return Map::GetHeroPos();
        return PickSpawnPoint() + Vector3{0, 0.1F, 0};
    }

    void Stop() override { _phase = ePhase::Stopped; }

    void StartStage() override {
        _maxMonsterCnt = KxSpecData::GetOptionInt("max_monstert_summon_cnt");
        _minMonsterCnt = KxSpecData::GetOptionInt("min_monstert_summon_cnt");
        _phase = ePhase::Summoning;
        _summonTimer = -FirstDelay;
    }

private:
    enum class ePhase { Stopped, Summoning, Full };

    static constexpr double FirstDelay = 0.1;
    static constexpr double SummonInterval = 0.0399;  // two physics steps
    static constexpr int StagesPerNewKind = 5;
    static constexpr int LastStageWithNewKinds = 100;

    FIELD(std::vector<Vector2>, _tsMonsterPos);

    void OnEnable() override { Stop(); }
    void CallBackStageChange(eStageType) override { Stop(); }

    void OnFixedUpdate() override {
        if (_phase == ePhase::Full && EnemyCount() <= _minMonsterCnt) {
            _phase = ePhase::Summoning;
        } else if (_phase == ePhase::Summoning) {
            _summonTimer += Time::FixedDelta;
            if (_summonTimer >= SummonInterval) SummonEnemy();
        }
    }

    void SummonEnemy() {
        _summonTimer = 0;
        if (EnemyCount() >= _maxMonsterCnt) {
            _phase = ePhase::Full;
            return;
        }
        const StageSpecData* stage = KxSpecData::GetStage();
        const StageMonsterSpecData* monster = KxSpecData::GetStageMonster();
        if (!stage || !monster) return;
        const std::string& name = stage->rNo > LastStageWithNewKinds
                                      ? GetEnemyName()
                                      : GetEnemyName(stage->stage / StagesPerNewKind + 1);
        Enemy* enemy = Enemy::Spawn(name, *monster, PickSpawnPoint());
        if (enemy) enemy->CallBackDeath.Add(this, &MapStage2::CallBackEnemyDeath);
    }

    void CallBackEnemyDeath(Entity*) {
        if (GetGameObject().IsActive()) StageGauge::Get().PointUp();
    }

    Vector3 PickSpawnPoint() const { return WithZ(Random::Pick(_tsMonsterPos), 0); }
    static int EnemyCount() { return static_cast<int>(KxEntity::GetEnemyList().size()); }

    ePhase _phase = ePhase::Stopped;
    double _summonTimer = 0;
    int _maxMonsterCnt = 0;
    int _minMonsterCnt = 0;
};

COMPONENT(MapStage2);

}  // namespace game
