/*
 * Gathers what one enhanced attack needs and picks the function that carries it out. The
 * constructor reads the weapon's row and builds the hit from it; `Run` passes the whole to one
 * ability, which may still change `Hit` before giving it to arrows or hitboxes.
 */
#pragma once

#include <span>

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "core/enums/StageType.h"
#include "game/GameState.h"
#include "skills/HeroSkillEntity.h"
#include "skills/SkillTools.h"
#include "tables/hero/SkillTables.h"

namespace game {

// The attack that a hero makes with full mana. The row of his weapon says which it is.
struct EnhancedAttack {
    using Ability = void (*)(EnhancedAttack&);
    // Added to the type, so type 10 hits with index 110.
    static constexpr int FirstHitIdx = 100;

    // The weapon must have a row. `Hit` is built from `Hero` and `Row`, so it has to stay declared
    // after them. A `value_0` of 250 becomes the factor 2.5.
    EnhancedAttack(HeroSkillEntity& owner, eWeaponType weapon, Entity& target)
        : Owner(owner),
          Hero(owner.GetHero()),
          Target(target),
          Weapon(weapon),
          Row(*owner.GetEnhanceSkill(weapon)),
          Hit(Hero.GetHitInfo(FirstHitIdx + Row.ability_type, weapon, eAttackType::EnhanceAttack,
                              Row.value_0 / 100.0)) {}

    // `abilities` are those of the weapon, from the type `firstType` on.
    void Run(std::span<const Ability> abilities, int firstType) {
        // Type 9 with a first type of 7 gives place 2; a type outside the list does nothing.
        const int place = Row.ability_type - firstType;
        if (place >= 0 && place < std::ssize(abilities)) abilities[place](*this);
    }

    Vector3 Way() const { return Target.GetCenterPos() - Hero.GetCenterPos(); }

    void StrengthenInDuel() {
        const bool isDuel =
            KxEntity::GetEnemyList().size() == 1 || gameState.StageType == eStageType::Pvp;
        if (isDuel) Hit._addDamageMultiply += Row.value_2;
    }

    void HastenSkills() const {
        for (SkillData* skill : Owner.GetSkillList(Weapon)) skill->_curCool += Row.value_1;
    }

    void HastenHero() const {
        AddBuff(Hero, "enhanceSkill_buff_attackspeed", "attack_speed", Row.value_1);
    }

    HeroSkillEntity& Owner;
    HeroEntity& Hero;
    Entity& Target;
    eWeaponType Weapon;
    const EnhanceSkillSpecData& Row;
    HitInfo Hit;
};

}  // namespace game
