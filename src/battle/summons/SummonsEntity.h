#pragma once

#include "battle/paths/WendixAgent.h"
#include "skills/effects/OwnHitbox.h"
#include "stats/Stat.h"

namespace game {

// A wolf that fights beside a hero and cannot be hit: it bites, and now and then dashes through its
// target. Its summoner ends it with a forced death.
class SummonsEntity : public WendixAgent {
public:
    DESCRIBE(SummonsEntity, WendixAgent);

    // At the place of the skill's hero. Null when the pool has none.
    static SummonsEntity* Summon(std::string_view name, SkillData& skill);

    void Init() override;
    void EntityUpdate() override;
    void UpdateMove() override;
    void Attack() override;
    void Death(bool isForce) override;
    bool BeHit(const HitInfo&) override { return false; }
    void OnAtkCollTriggerEnter(Entity*) override { _atkCollTarget = GetTargetAtkColl(); }
    void OnAtkCollTriggerExit(Entity*) override { _atkCollTarget = GetTargetAtkColl(); }
    HitInfo GetHitInfo(int idx, eWeaponType weapon, eAttackType attack, double damagePer = -1,
                       SkillData* skill = nullptr) override;

    // The hero's total for wolves, with its own buffs and its own pace.
    const Stat& GetStats() const override;
    const Stat& GetBuffStats() const override { return _buffs; }
    const Entity& GetCapOwner() const override;
    void SetAddValueByKey(std::string_view key, double value) override;

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    double Rune(int rune) const;
    void DashAttack();
    void EndDash(const Entity* target);
    void SetTrailActive(bool isActive, double delay = 0);

    FIELD(Ref<GameObject>, _spriteTrail);
    OwnHitbox goColl;
    Ref<HeroEntity> _heroEntity;
    Ref<SkillData> _skillData;
    double _dashAttackCool = 0;  // seconds since the last dash
    double _dashAttackCoolMax = 0;

    Stat _buffs;
    double _moveSpeed = 0;
    mutable Stat _stats;
    mutable bool _areStatsStale = true;
};

}  // namespace game
