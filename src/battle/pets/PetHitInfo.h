#pragma once

#include <array>
#include <initializer_list>

#include "Prelude.h"
#include "engine/base/BigInt.h"
#include "engine/base/Color.h"

namespace game {

class PetEntity;

// A share of a hit or of the full hp, which lands some seconds after the step before it.
struct PetStep {
    float Rate = 1;
    float Delay = 0;
    void (*Callback)() = nullptr;
};

class PetSteps {
public:
    PetSteps(std::initializer_list<PetStep> steps = {{}}) {
        for (const PetStep& step : steps) _steps.at(_count++) = step;
    }
    const PetStep* begin() const { return _steps.data(); }
    const PetStep* end() const { return begin() + _count; }

private:
    std::array<PetStep, 4> _steps;
    std::size_t _count = 0;
};

// One hit or heal from pet to pet, as a plain value. Either of them may be gone when it lands.
struct PetHitInfo {
    enum class eSkill { Normal, Skill1 };

    PetHitInfo() = default;
    PetHitInfo(const PetEntity& attacker, const PetEntity* hitter, eSkill skillType);

    bool IsTargetRight() const;
    bool IsWeakTarget() const;
    double GetElementalDamagePer() const;

    // Without steps it lands whole, in the next frame.
    void BeHit(const PetSteps& steps = {{}}) const;
    void BeHeal(const PetSteps& steps) const;

    Ref<PetEntity> Attacker;
    Ref<PetEntity> Hitter;  // who is hit or healed
    eSkill SkillType = eSkill::Normal;
    BigInt Damage = 1;

    bool IsDamageTextBgShow = false;
    Color DamageFontColor = Red;
    Color DamageTextBgColor;
    Vector3 DamageScale{1.5F, 1.5F, 1.5F};
};

}  // namespace game
