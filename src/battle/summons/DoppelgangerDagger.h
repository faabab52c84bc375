#pragma once

#include "battle/paths/WendixAgent.h"
#include "stats/Stat.h"

namespace game {

// A double of a hero that slashes beside him for a time, which its bar shows. It cannot be hit, is
// on no list of the battle and steps itself.
class DoppelgangerDagger : public WendixAgent {
public:
    DESCRIBE(DoppelgangerDagger, WendixAgent);

    // For one that has come hidden from the pool "DoppelgangerDagger".
    void Setting(HeroEntity& hero, SkillData& skill, float duration);
    HeroEntity* GetHeroEntity() const { return _heroEntity.Get(); }

    void EntityUpdate() override;
    void UpdateMove() override;
    void Attack() override { NormalAttack(); }
    void Death(bool isForce) override;
    bool BeHit(const HitInfo&) override { return false; }
    void OnAtkCollTriggerEnter(Entity*) override { _atkCollTarget = GetTargetAtkColl(); }
    void OnAtkCollTriggerExit(Entity*) override { _atkCollTarget = GetTargetAtkColl(); }

    BigInt GetMaxHp() const override { return 1; }
    float GetHpRate() const override { return _maxDuration == 0 ? 0 : _duration / _maxDuration; }
    const Stat& GetStats() const override { return _stat; }
    eWeaponType GetWeaponType() const override { return eWeaponType::dagger; }
    const Entity& GetCapOwner() const override;

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnFixedUpdate() override { EntityUpdate(); }

    void NormalAttack();
    void PlaySplashAttack(const Entity& victim);

    Ref<HeroEntity> _heroEntity;
    Ref<SkillData> _skillData;
    float _maxDuration = 0;
    float _duration = 0;  // what is left of it
    Stat _stat;           // the hero's, as they were at its start
};

}  // namespace game
