#pragma once

#include <string_view>

#include "battle/monsters/MonsterStat.h"
#include "battle/paths/WendixAgent.h"

namespace game {

struct StageMonsterSpecData;

// A monster: it walks up to its target and strikes. Its death raises `CallEnemyDeath`.
class Enemy : public WendixAgent {
public:
    DESCRIBE(Enemy, WendixAgent);

    // Takes a monster from the pool and begins its life; the caller then follows its events. Null
    // when the pool has none left.
    static Enemy* Spawn(std::string_view name, const StageMonsterSpecData& row, Vector3 position,
                        GameObject* parent = nullptr);

    // Both come before `Init`, which fills the hp.
    void SetStat(const StageMonsterSpecData& row);
    void SetStatHp(const BigInt& hp) { _stats->hp = hp; }
    const StageMonsterSpecData* GetMonsterSpecData() const { return _monsterSpecData; }

    bool IsAttack() const;  // its target is within reach

    void Init() override;
    void EntityUpdate() override;
    void UpdateMove() override;
    void Attack() override;
    void Death(bool isForce) override;
    void DeathEnd() override;
    const Stat& GetStats() const override { return *_stats; }
    const Stat& GetBuffStats() const override { return *_stats; }
    void SetAddValueByKey(std::string_view key, double value) override;

    // Hits the others of the enemy team within a range: a blast knows no friends.
    void HitFellows(Vector3 centre, float range);
    HitInfo GetBlastHit();

protected:
    void OnCreate() override;
    float DistanceToTarget() const;  // there must be one
    void StopDrifting();

    MonsterStat _stats;

private:
    FIELD(double, move_speed) = 0;  // of a boss; all other monsters walk alike
    FIELD(float, _reach) = 1.75F;
    const StageMonsterSpecData* _monsterSpecData = nullptr;
};

}  // namespace game
