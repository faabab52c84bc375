#include "skills/buffs/Procs.h"

#include <map>

#include "battle/hero/HeroEntity.h"
#include "battle/view/Aimed.h"

namespace game {
namespace {

std::map<int, ProcSkill>& ProcSkills() {
    static std::map<int, ProcSkill> skills;
    return skills;
}

void BeginProcSkill(SkillCast cast) {
    const ProcSkill& skill = ProcSkills().at(cast.Skill()._skillIdx);
    HeroSkillEntity& owner = cast.Owner();
    const float seconds = cast.BuffDuration(skill.BaseSeconds ? skill.BaseSeconds() : cast.Value1(),
                                            skill.DurationRune);
    owner.*skill.Chance = cast.Value2() + cast.Rune(skill.ChanceRune);
    if (skill.Begin) skill.Begin(cast);

    GameObject* companion = skill.Companion ? (owner.*skill.Companion).Get() : nullptr;
    if (companion) companion->SetActive(true);
    Aimed::With(companion, cast.Hero());
    cast.Linger(seconds, [&owner, &skill, companion] {
        owner.*skill.Chance = 0;
        if (companion) companion->SetActive(false);
    });
}

// A skill that has been unequipped meanwhile ends the rolls, unless it is of the top grade.
void RollProcs(const HeroSkillEntity& owner, std::initializer_list<int> order) {
    constexpr int FirstTopSkill = 37;
    for (const int id : order) {
        const auto skill = ProcSkills().find(id);
        const double chance = skill == ProcSkills().end() ? 0 : owner.*skill->second.Chance;
        if (chance == 0 || chance <= DrawPercent()) continue;
        const std::optional<SkillCast> cast = SkillCast::Of(owner, id);
        const bool goesOn = cast ? skill->second.Strike(*cast) : id >= FirstTopSkill;
        if (!goesOn) return;
    }
}

}  // namespace

bool AddProcSkill(ProcSkill skill) {
    return ProcSkills().emplace(skill.Id, skill).second &&
           AddBuffBehaviour(skill.Id, &BeginProcSkill);
}

void HeroSkillEntity::OnDaggerAttack() {
    UseNormalAttack();
    RollProcs(*this, {9, 38, 12});
}

void HeroSkillEntity::OnBowAttack() {
    UseNormalAttack();
    RollProcs(*this, {24, 21, 40, 45, 20});
}

}  // namespace game
