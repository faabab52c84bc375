// Skill 13: corn cobs that wind their way to one enemy and pop around it.

#include "battle/hero/HeroEntity.h"
#include "skills/SkillCast.h"
#include "skills/effects/CurvedShots.h"

namespace game {
namespace {

// Everything the shots share, that is the hit data, the scale and the callbacks, is worked out
// once in Begin() and copied into the volley. Each shot then looks whether the target is still
// there and is left out if it is not. The last turn of the volley, with or without a target, also
// starts the timer for the closing buff.
constexpr HitRunes BlastRunes{.Damage = 126, .Monster = 123, .Boss = 124};
constexpr int SizeRune = 121;
constexpr int MoreArrowsRune = 122;
constexpr int DotRune = 127;
constexpr int SkillDamageRune = 128;
constexpr int CoolPerKillRune = 129;
constexpr int ManaRune = 130;

constexpr double Interval = 0.05;
constexpr float Scatter = 1.5F;

bool Begin(SkillCast cast, Entity& target) {
    cast.Release(target);
    const float scale = cast.Scale(SizeRune);
    // The draw is at least 1, so a rune value of 0 never brings the two extra shots.
    const bool hasMore = cast.Rune(MoreArrowsRune) >= Random::Range(1.0F, 100.0F);
    const int count = Truncate<int>(cast.Value1()) + (hasMore ? 2 : 0);
    const HitInfo hit = cast.Hit(BlastRunes);
    const HitCallbacks callbacks{
        .OnKill = [cast] { cast.Skill()._curCool += cast.Rune(CoolPerKillRune); },
        .OnHit = cast.Dot(DotRune)};
    if (cast.Rolls(ManaRune)) cast.Hero().AddMp(2);

    cast.Volley(count, Interval, [=, aim = Ref<Entity>(&target)](int index) {
        HeroEntity& hero = cast.Hero();
        if (aim)
            FX_ArrowSKill1::Shoot(hero, *hero._tsAttackPos, *aim, Scatter, hit, scale, callbacks);
        if (index < count - 1) return;
        // GetLife() is read at the last shot and again 0.6 seconds later; if the two differ, the
        // buff is dropped.
        cast.After(0.6, [cast, life = cast.Hero().GetLife()] {
            if (cast.Hero().GetLife() == life) cast.BuffHero(SkillDamageRune, "skill_damage");
        });
    });
    return true;
}

const bool isAdded = AddAimedBehaviour(13, 10, &Begin);

}  // namespace
}  // namespace game
