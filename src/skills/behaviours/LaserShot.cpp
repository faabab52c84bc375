// Skill 18: sunbeams through everybody on the way to where the target stood.

#include "battle/hero/HeroEntity.h"
#include "battle/view/Aimed.h"
#include "engine/sound/Sound.h"
#include "skills/SkillCast.h"
#include "skills/effects/FX_Slash.h"

namespace game {
namespace {

// Begin() settles the hit data, the number of beams, their size and the point they aim at, then
// fires them 0.17 seconds apart. Each beam starts from where the hero is at that moment but always
// heads for the same point. What the player sees, the curtain and the sun in it, is placed by a
// direction of its own.
constexpr HitRunes LaserRunes{.Damage = 175, .Monster = 172, .Boss = 173, .Ailing = 176};
constexpr int MoreLasersRune = 171;
constexpr int SizeRune = 177;
constexpr int SkillDamagePerKillRune = 178;
constexpr int DotRune = 179;
constexpr int StunRune = 180;

constexpr float DotChance = 50;

HitCallbacks CallbacksOf(SkillCast cast) {
    return {.OnKill = [cast] { cast.BuffHero(SkillDamagePerKillRune, "skill_damage", 5); },
            .OnHit =
                [dot = cast.Dot(DotRune)](Entity* struck) {
                    // Without a dot the callback is empty and must not be called, so it is tested
                    // before the draw.
                    if (dot && DrawPercent() < DotChance) dot(struck);
                }};
}

// Returns the place of the sun in its window.
Vector3 OpenCurtain(const HeroEntity& hero, Vector3 way) {
    constexpr float Ahead = 2.5F;
    Sound::Play("curtain");
    const Vector3 place = hero.GetCenterPos() + hero.GetShownShift() + way * Ahead;
    Utils::CreateFx("FX_Curtain", nullptr, place);
    return place;
}

bool Begin(SkillCast cast, Entity& target) {
    cast.Perform(eState::LaserShot);
    cast.CountUse();
    cast.EndAfter(0.5);

    HitInfo hit = cast.Hit(LaserRunes);
    hit._knockBackValue = 1.2F;
    hit._stunDuration = 2;
    hit._stunPer = Truncate<int>(cast.Rune(StunRune));
    const float scale = cast.Scale(SizeRune);
    const bool hasMore = cast.Rune(MoreLasersRune) != 0 && cast.Rolls(MoreLasersRune);
    const int count = Truncate<int>(cast.Value1()) + (hasMore ? 2 : 0);
    // Kept as a point and not as the target, so the later beams need no living enemy.
    const Vector3 aim = target.GetCenterPos();
    cast.Hero().SetDirection(aim);
    cast.Hero().SetBowDirection(aim);
    // Taken from the shown positions and used for the looks alone; the beams themselves are turned
    // by the real centres further down.
    const Vector3 seen = Normalized(target.GetShownPosition() - cast.Hero().GetShownPosition());
    const Vector3 sun = OpenCurtain(cast.Hero(), seen);

    cast.Volley(count, 0.17, [=, callbacks = CallbacksOf(cast)](int index) {
        HeroEntity& hero = cast.Hero();
        Sound::Play("shotFast");
        hero.SetDirection(aim);
        Shake(hero, 0.15F);
        // The first beam starts at his centre, the later ones up to 1 off, by the same amount on
        // both axes. Since the direction is still taken from the centre, a jitter of 0.5 shifts a
        // beam sideways without turning it.
        const float jitter = index == 0 ? 0 : Random::Range(-1.0F, 1.0F);
        const Vector3 start = hero.GetCenterPos() + Vector3{jitter, jitter, 0};
        auto* laser = CreateEffect<FX_Laser>("FX_Laser", start);
        // Leaves out this beam only; the volley goes on.
        if (!laser) return;
        Aim(*laser, hero.GetCenterPos(), aim);
        Aimed::From(&laser->GetGameObject(), sun, seen);
        Resize(laser->GetGameObject(), scale);
        laser->Init(hero, hit, callbacks);
    });
    return true;
}

const bool isAdded = AddAimedBehaviour(18, 10, &Begin);

}  // namespace
}  // namespace game
