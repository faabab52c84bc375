// Skill 43: doubles of the hero fight beside him for a while.

#include "battle/hero/HeroEntity.h"
#include "battle/summons/DoppelgangerDagger.h"
#include "engine/sound/Sound.h"
#include "skills/SkillCast.h"

namespace game {
namespace {

// It does not `End`: its cooldown runs while the doubles fight.
bool Skill43(SkillCast cast, bool isAvailable) {
    constexpr int OneMoreRune = 426, DurationRune = 430, SpeedRune = 432;
    if (isAvailable) return true;
    cast.Begin();
    const int count = Truncate<int>(cast.Value2()) + (cast.Reaches(OneMoreRune) ? 1 : 0);
    cast.BuffHero(SpeedRune, "rune432_attack_speed_per");
    const TweenId timer = SkillTimer(cast.Skill()._skillIdx);
    Tween::Kill(timer, &cast.Owner());
    Sound::Play("skill43");

    const float seconds = cast.Value1() + static_cast<float>(cast.Rune(DurationRune));
    for (int i = 0; i < count; ++i) {
        GameObject* clone = Utils::CreateFx("DoppelgangerDagger", nullptr, false);
        if (!clone) break;
        clone->GetComponent<DoppelgangerDagger>()->Setting(cast.Hero(), cast.Skill(), seconds);
    }
    cast.SayName();
    cast.After(seconds, [&skill = cast.Skill()] { skill._isPlaying = false; }).Id(timer);
    return true;
}

const bool isPartyAdded = AddBehaviour(43, &Skill43);

}  // namespace
}  // namespace game
