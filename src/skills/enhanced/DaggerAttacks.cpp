// The enhanced attacks of daggers, types 1 to 6.

#include <memory>

#include "battle/ColliderAttack.h"
#include "battle/projectiles/Arrow.h"
#include "battle/view/Aimed.h"
#include "core/KxEventHandler.h"
#include "engine/sound/Sound.h"
#include "skills/effects/Forks.h"
#include "skills/effects/LastingAreas.h"
#include "skills/enhanced/EnhancedAttack.h"

namespace game {
namespace {

constexpr float BlastRadius = 3;
constexpr float Jolt = 0.125F;  // seconds

void WideSlash(EnhancedAttack& attack) {
    HeroEntity& hero = attack.Hero;
    // One unit from the hero towards the target, so the blast stays near him however far away the
    // target is.
    const Vector3 place = hero.GetPosition() + Normalized(attack.Way());
    Aimed::At(Utils::CreateFx("FX_Enhance2", nullptr, place), hero);
    // The hitbox is given the hit below, so the solo factor has to be in it by then.
    attack.Hit._soloAddDamageMultiply = attack.Row.value_1;
    const auto gainMana = [kept = Ref(&hero)] { kept->AddMp(1); };
    ColliderAttack::CreateCollider(&hero, attack.Hit, place,
                                   {.Radius = BlastRadius, .OnKill = gainMana});
    Shake(hero, Jolt);
    Sound::Play("enhance2");
}

void HomingDagger(EnhancedAttack& attack) {
    HeroEntity& hero = attack.Hero;
    Sound::Play("onSKill");
    // With nobody within 30 the attack ends here, without dagger or faster attacks; only the sound
    // was heard.
    if (!KxEntity::ins->GetNearTarget(&hero, hero.GetPosition(), 30)) return;
    if (auto* dagger = CreateEffect<Arrow>("DaggerArrow_Homming_Yellow", hero.GetPosition())) {
        // The search above only proves that somebody is near; the dagger itself goes for a random
        // target.
        dagger->ShotHoming(&hero, attack.Hit, KxEntity::ins->GetRandomTarget(&hero), 40, 600);
        Tween::After(5, dagger, [dagger] { dagger->StopHoming(); });
    }
    attack.HastenHero();
}

void Bell(EnhancedAttack& attack) {
    // The solo factor is `value_2` here, since `value_1` is what `HastenSkills` adds to the
    // cooldowns.
    attack.Hit._soloAddDamageMultiply = attack.Row.value_2;
    Shake(attack.Hero, Jolt);
    Sound::Play("enhance3");
    // One number serves both axes, so the bell shifts along the diagonal: 0.5 moves it by 0.5 to
    // the right and 0.5 up. Picture and blast share the place.
    const float offset = Random::Range(0.0F, 1.0F);
    const Vector3 place = attack.Target.GetPosition() + Vector3{offset, offset, 0};
    Aimed::At(Utils::CreateFx("FX_Enhance3", nullptr, place), attack.Target);
    ColliderAttack::CreateCollider(&attack.Hero, attack.Hit, place, {.Radius = BlastRadius});
    attack.HastenSkills();
}

void Forks(EnhancedAttack& attack) {
    attack.Hit._soloAddDamageMultiply = attack.Row.value_1;
    // One record for all six thrusts, made after the solo factor is set: a bonus that
    // `FX_Enhance4` writes into it must reach the later ones.
    const auto hit = Recycled::MakeShared<HitInfo>(attack.Hit);
    Volley(attack.Owner, 6, 0.1, [&hero = attack.Hero, hit](int index) {
        // Looked up at each thrust, so the series follows the hero to a new target and skips a
        // beat when he has none.
        const Entity* target = hero.GetTarget();
        if (!target) return;
        Shake(hero, Jolt);
        Sound::Play("forkSkill");
        auto* fork = CreateEffect<FX_Enhance4>("FX_Enhance4", hero.GetCenterPos());
        if (!fork) return;
        // The first thrust goes straight at the target; the others swerve by up to 20 degrees to
        // either side.
        const float swerve = index == 0 ? 0 : static_cast<float>(Random::Range(-20, 20));
        Aim(*fork, {}, Turned(target->GetCenterPos() - hero.GetCenterPos(), swerve));
        Aimed::Towards(&fork->GetGameObject(), hero, *target);
        fork->OnAttack(hero, hit);
    });
}

void Wave(EnhancedAttack& attack) {
    HeroEntity& hero = attack.Hero;
    attack.StrengthenInDuel();
    AddBuff(hero, "enhanceSkill_5", "skill_damage", attack.Row.value_1);
    // Without a crowd the wave goes for the target. The direction is taken from the hero's centre,
    // though the shot starts at his attack position.
    const Vector3 crowd = FindCrowd(hero, 10, 1.5F).value_or(attack.Target.GetCenterPos());
    const Vector3 direction = Normalized(crowd - hero.GetCenterPos());
    // From within his reach, or it would be drawn past a boss who stands close.
    ShootArrow(hero, hero.GetAttackPos(), direction, attack.Hit,
               {.Projectile = "FX_Enhance1", .Speed = 17, .IsSpear = true});
    Shake(hero, Jolt);
    Sound::Play("enhance5");
}

void Wheel(EnhancedAttack& attack) {
    HeroEntity& hero = attack.Hero;
    Sound::Play("onSKill");
    auto* wheel =
        CreateEffect<FX_Enhance6>("FX_Enhance6", hero.GetPosition(), &hero.GetGameObject());
    // Has to come before `Init`, which hands the same hit to every arrow of the wheel.
    ShareCallBack(attack.Hit);
    if (!wheel) return;
    Aimed::With(&wheel->GetGameObject(), hero);
    wheel->Init(hero, attack.Hit);
}

// In the order of the types from 1 on, so type 4 runs `Forks`.
constexpr EnhancedAttack::Ability Abilities[] = {WideSlash, HomingDagger, Bell, Forks, Wave, Wheel};

}  // namespace

// Unlike the bow's, this attack is counted before its hit is made.
void HeroSkillEntity::OnDaggerEnhanceSkill() {
    Entity* target = _heroEntity->GetTarget();
    // Without a target or the skill the method leaves before anything is used up or announced.
    if (!_daggerEnhanceSkill || !target) return;
    UseEnhanceAttack();
    KxEventHandler::CallHeroEnhanceAttack(_heroEntity, target, eWeaponType::dagger);
    EnhancedAttack(*this, eWeaponType::dagger, *target).Run(Abilities, 1);
}

}  // namespace game
