// The enhanced attacks of bows, types 7 to 12.

#include <algorithm>
#include <cmath>
#include <memory>

#include "battle/projectiles/Arrow.h"
#include "battle/view/Aimed.h"
#include "core/KxEventHandler.h"
#include "engine/sound/Sound.h"
#include "skills/effects/CurvedShots.h"
#include "skills/effects/LastingAreas.h"
#include "skills/enhanced/EnhancedAttack.h"

namespace game {
namespace {

constexpr int DemonMarkType = 10;
constexpr int SkyArrowsType = 12;
constexpr float Jolt = 0.125F;  // seconds

// False without a bow, too. Delayed steps ask this again, since the hero may have changed his
// weapon after the attack began.
bool HasBowOfType(const HeroSkillEntity& owner, int type) {
    const EnhanceSkillSpecData* row = owner.GetEnhanceSkill(eWeaponType::bow);
    return row && row->ability_type == type;
}

// A monster that has died may be back from its pool as somebody else.
class Quarry {
public:
    explicit Quarry(const Ref<Entity>& actor)
        : _actor(actor), _life(actor ? actor->GetLife() : 0) {}

    // Null when the actor is gone, dead or in another life than the one noted at the start. Ask
    // again after every delay instead of keeping the pointer.
    Entity* Alive() const {
        return _actor && _actor->GetLife() == _life && !_actor->IsDeath() ? _actor.Get() : nullptr;
    }

private:
    Ref<Entity> _actor;
    int _life;
};

void Lightning(EnhancedAttack& attack) {
    HeroEntity& hero = attack.Hero;
    // Must come before the arrow is made, which is given the hit as it is then.
    attack.StrengthenInDuel();
    Shake(hero, Jolt);
    Sound::Play("ThunderArrow");
    Arrow* arrow = Utils::CreateArrow("ChainArrow", Flat(attack.Way()), &hero, attack.Hit,
                                      hero.GetAttackPos(), 25);
    // The cast yields null if no arrow came or it is of another kind; then there is nothing to
    // mark.
    if (auto* chain = dynamic_cast<ChainArrow*>(arrow)) chain->_isMainArrow = true;
    attack.HastenSkills();
}

void Fan(EnhancedAttack& attack) {
    HeroEntity& hero = attack.Hero;
    // Only the five sounds are spread over time; the eleven arrows below leave at once, from -25
    // to 25 degrees around the way to the target.
    Volley(attack.Owner, 5, 0.05, [](int) { Sound::Play("rainShot"); });
    Aimed::Towards(ShowOnWay("FX_ArrowFan", hero.GetAttackPos(), attack.Target.GetCenterPos()),
                   hero, attack.Target);
    for (const float degrees : {0, 5, -5, 10, -10, 15, -15, 20, -20, 25, -25}) {
        Utils::CreateArrow("Arrow", Flat(Turned(attack.Way(), degrees)), &hero, attack.Hit,
                           hero.GetAttackPos(), 31);
    }
    Shake(hero, Jolt);
    attack.HastenHero();
}

void Gale(EnhancedAttack& attack) {
    HeroEntity& hero = attack.Hero;
    attack.Hit._soloAddDamageMultiply = attack.Row.value_1;
    Sound::Play("arrowEnhance2");
    Shake(hero, 0.2F, 0.215F);
    auto* gale = CreateEffect<FX_ArrowEnhance2>("FX_ArrowEnhance2", hero.GetCenterPos(),
                                                &hero.GetGameObject());
    // Without the effect there is no attack, as the beam itself carries the hitbox.
    if (!gale) return;
    Aim(*gale, hero.GetCenterPos(), attack.Target.GetCenterPos());
    Aimed::Towards(&gale->GetGameObject(), hero, attack.Target);
    gale->Init(hero, attack.Hit);
}

void DemonMark(EnhancedAttack& attack) {
    constexpr std::size_t MostMarks = 2;
    Recycled::Vector<Quarry> quarries;
    for (const Ref<Entity>& near :
         KxEntity::ins->GetNearTargets(attack.Hero.GetPosition(), 25, &attack.Hero)) {
        // Keeps the first two of the list. One who turns out to be dead or a demon already after
        // the delay is not replaced by another.
        if (quarries.size() < MostMarks) quarries.emplace_back(near);
    }
    // Set before the closure below copies the hit, or the marks would lack the value.
    attack.Hit._etcValue = attack.Row.value_1;
    Tween::After(0.3, &attack.Owner, [&owner = attack.Owner, hit = attack.Hit, quarries] {
        if (!HasBowOfType(owner, DemonMarkType)) return;
        Sound::Play("demon");
        for (const Quarry& quarry : quarries) {
            Entity* target = quarry.Alive();
            if (target && !target->IsDemon()) target->SetDemon(2, hit);
        }
    });
}

void FireStars(EnhancedAttack& attack) {
    attack.Hit._soloAddDamageMultiply = attack.Row.value_1;
    Shake(attack.Hero, 0.2F);
    // The shots outlast `attack`, which is a local of the caller. So the closure copies the hit,
    // refers to the hero himself and holds the target by a `Ref` that is checked at each shot.
    Volley(attack.Owner, 8, 0.05,
           [&hero = attack.Hero, target = Ref(&attack.Target), hit = attack.Hit](int) {
               if (target) FX_ArrowSKill1::Shoot(hero, *hero._tsAttackPos, *target, 0.75F, hit);
           });
}

// Shows the falling arrow first and does the damage 0.3 seconds later, so the quarry is checked
// once for the picture and again for the hit.
void DropArrow(HeroSkillEntity& owner, Quarry quarry, const std::shared_ptr<HitInfo>& hit) {
    if (!HasBowOfType(owner, SkyArrowsType)) return;
    Sound::Play("rainShot");
    if (!quarry.Alive()) return;
    Utils::CreateFx("FX_ArrowEnhance4", nullptr, quarry.Alive()->GetShownPosition());
    Shake(owner.GetHero(), 0.04F, 0.105F);
    Tween::After(0.3, &owner, [quarry, hit] {
        if (Entity* target = quarry.Alive()) target->BeHit(*hit);
    });
}

void DropArrowsOnAll(HeroSkillEntity& owner, const HitInfo& hit) {
    const bool isArena = gameState.StageType == eStageType::Pvp;
    const EntityList targets =
        isArena ? EntityList{owner.GetHero().GetTarget()} : KxEntity::GetEnemyList();
    Recycled::Vector<Quarry> quarries;
    for (const Ref<Entity>& target : targets) {
        if (!target || target->IsDeath()) break;
        quarries.emplace_back(target);
    }
    // The targets are fixed when the volley starts, and the index of each arrow picks its quarry;
    // whoever appears later has to wait for the next volley. With 12 targets the last arrow falls
    // 0.55 seconds after the first, so volleys that start 0.49 apart can overlap.
    Volley(owner, static_cast<int>(quarries.size()), 0.05,
           [&owner, quarries, shared = Recycled::MakeShared<HitInfo>(hit)](int index) {
               DropArrow(owner, quarries[index], shared);
           });
}

void SkyArrows(EnhancedAttack& attack) {
    // Rounded up and at least one for values from 0 on: a `value_2` of 1.2 gives 3.4 and so 4
    // volleys, a value of 2 gives 5.
    const int volleys = Truncate<int>(std::ceil(2 * attack.Row.value_2 + 1));
    Volley(attack.Owner, volleys, 0.49,
           [&owner = attack.Owner, hit = attack.Hit, mode = gameState.StageType](int) {
               // The remaining volleys are dropped once the stage type or the bow has changed.
               if (gameState.StageType != mode || !HasBowOfType(owner, SkyArrowsType)) return;
               DropArrowsOnAll(owner, hit);
           });
    AddBuff(attack.Hero, "enhanceSkill_12", "skill_damage", attack.Row.value_1);
}

// The order is that of the types from 7 on. `DemonMark` in fourth place is type 10 and `SkyArrows`
// in sixth is type 12, which the constants above must match.
constexpr EnhancedAttack::Ability Abilities[] = {Lightning, Fan,       Gale,
                                                 DemonMark, FireStars, SkyArrows};

}  // namespace

void HeroSkillEntity::OnBowEnhanceSkill() {
    Entity* target = _heroEntity->GetTarget();
    if (!_bowEnhanceSkill || !target) return;
    // Made after the check, because the constructor dereferences the row of the weapon, and before
    // the mana is used, so the hit is built from the hero as he was until then.
    EnhancedAttack attack(*this, eWeaponType::bow, *target);
    KxEventHandler::CallHeroEnhanceAttack(_heroEntity, target, eWeaponType::bow);
    UseEnhanceAttack();
    attack.Run(Abilities, 7);
}

}  // namespace game
