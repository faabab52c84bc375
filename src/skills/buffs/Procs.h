#pragma once

#include "skills/SkillCast.h"

namespace game {

// A buff skill that leaves a chance, for as long as it lasts, that a normal attack of its weapon
// also launches its strike:
//   const bool isAdded = AddProcSkill({38, &HeroSkillEntity::_skill38Per, 373, 374, &Strike});
struct ProcSkill {
    int Id;
    double HeroSkillEntity::*Chance;  // `value_2` and the rune, in percent
    int DurationRune;
    int ChanceRune;
    bool (*Strike)(SkillCast);  // false: this attack rolls for no further skill

    void (*Begin)(SkillCast) = nullptr;                     // what else it does when it is used
    Ref<GameObject> HeroSkillEntity::*Companion = nullptr;  // is shown while it lasts
    float (*BaseSeconds)() = nullptr;                       // in place of `value_1`
};

bool AddProcSkill(ProcSkill skill);

}  // namespace game
