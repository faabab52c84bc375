// Skills 19, 22 and 23: they change the hero's arrows for a time, or bring him company.

#include <array>

#include "battle/hero/HeroEntity.h"
#include "battle/summons/SummonsEntity.h"
#include "engine/sound/Sound.h"
#include "skills/SkillCast.h"

namespace game {
namespace {

// Arrows become fans of feathers.
void BowSkill7(SkillCast cast) {
    constexpr int DurationRune = 181, ChanceRune = 188;
    const float seconds = cast.BuffDuration(DurationRune);
    cast.Hero().SetEnhanceArrow(cast.Hit({.Damage = 185}), cast.Value2() + cast.Rune(ChanceRune));
    cast.BuffHeroFor(seconds, {{182, "attack_speed"},
                               {189, "skill_damage"},
                               {190, "damage_reduction"},
                               {187, "boss_damage_per"}});
    Sound::Play("skill19");
    cast.Linger(seconds, [cast] { cast.Hero().SetEnhanceArrow({}); });
}

// Quicker arrows, which pierce.
void BowSkill10(SkillCast cast) {
    constexpr int DurationRune = 212, BoostRune = 219;
    const float seconds = cast.BuffDuration(DurationRune);
    cast.Hero().SetBowFxSkill10(true);
    cast.BuffHeroFor(seconds, {{211, "monster_damage_per"},
                               {213, "boss_damage_per"},
                               {215, "enhance_attack_damage_per"},
                               {216, "skill_damage"},
                               {217, "critical_rate"},
                               {218, "attack_damage_per"},
                               {220, "hit_per"}});
    AddBuff(cast.Hero(), "BowSkill10", "attack_speed",
            cast.Skill().GetSkillValue(cast.Rune(BoostRune)), seconds);
    Sound::Play("skill22");
    cast.Linger(seconds, [cast] { cast.Hero().SetBowFxSkill10(false); });
}

// Wolves. It is never playing, so more may be called while the last ones are still about.
bool BowSkill11(SkillCast cast, bool isAvailable) {
    constexpr int DurationRune = 221, ThirdWolfRune = 228, FierceRune = 230;
    struct Wolf {
        Ref<Entity> Actor;
        int Life = 0;
    };
    if (isAvailable) return true;
    cast.Skill()._curCool = 0;

    std::array<Wolf, 3> pack;
    const int count = cast.Rolls(ThirdWolfRune) ? 3 : 2;
    const auto fierceSeconds = static_cast<float>(cast.Rune(FierceRune));
    for (int i = 0; i < count; ++i) {
        SummonsEntity* wolf = SummonsEntity::Summon(i == 1 ? "Wolf2" : "Wolf", cast.Skill());
        if (!wolf) break;
        pack[i] = {wolf, wolf->GetLife()};
        if (fierceSeconds != 0) AddBuff(*wolf, "runeValue230", "critical_rate", 100, fierceSeconds);
    }
    if (!pack[0].Actor) return false;

    Sound::Play("skill23");
    cast.Linger(cast.BuffDuration(DurationRune), [pack] {
        for (const auto& [wolf, life] : pack) {
            if (wolf && wolf->GetLife() == life) wolf->ForceDeath();
        }
    });
    cast.Skill()._isPlaying = false;
    return true;
}

const bool areBowBuffsAdded = AddBuffBehaviour(19, &BowSkill7) &&
                              AddBuffBehaviour(22, &BowSkill10) && AddBehaviour(23, &BowSkill11);

}  // namespace
}  // namespace game
