// Skill 14: arrows rain into a circle for two seconds.

#include <algorithm>

#include "battle/hero/HeroEntity.h"
#include "battle/view/Aimed.h"
#include "core/scene/Places.h"
#include "engine/sound/Sound.h"
#include "skills/SkillCast.h"
#include "skills/effects/OwnHitbox.h"

namespace game {
namespace {

// A zone is an effect to look at and a hitbox that does the damage, side by side and independent
// of each other. Begin() opens one on the target and, if the roll succeeds, a second one beside it
// 0.4 seconds later. The sounds run in a volley of their own.
constexpr int Id = 14;
constexpr float Range = 10;
constexpr float LeastInterval = 0.01F;

constexpr HitRunes RainRunes{.Damage = 136, .Monster = 133, .Boss = 134};
constexpr int SizeRune = 131;
constexpr int SecondZoneRune = 132;
constexpr int IntervalRune = 137;
constexpr int DotRune = 138;
constexpr int HealPerKillRune = 139;
constexpr int WeakenRune = 140;

void OpenZone(SkillCast cast, const Entity& target, Vector3 place) {
    const float scale = cast.Scale(SizeRune);
    // If the effect cannot be made, the zone still does its damage.
    if (GameObject* rain = Utils::CreateFx("FX_ArrowSkill2", nullptr, place)) {
        Resize(*rain, scale);
        Aimed::At(rain, target);
    }

    const HitInfo hit = cast.Hit(RainRunes);
    const auto onHit = [cast, dot = cast.Dot(DotRune)](Entity* struck) {
        if (dot) dot(struck);
        cast.Afflict(*struck, WeakenRune, "weakening");
    };
    // A value of 0.3 and a rune of 0.1 leave 0.2 seconds between hits. Should the rune use up the
    // whole value, LeastInterval keeps the interval above zero.
    const float interval = cast.Value1() - static_cast<float>(cast.Rune(IntervalRune));
    const OwnHitbox zone(
        ColliderAttack::CreateCollider(&cast.Hero(), hit, place,
                                       {.Radius = 1.7F * scale,
                                        .Repeats = true,
                                        .Interval = std::max(interval, LeastInterval),
                                        .OnKill = [cast] { cast.HealHero(HealPerKillRune); },
                                        .OnHit = onHit}));
    Shake(cast.Hero(), 0.5F);
    // The timer holds its own copy of the handle, as OpenZone() has long returned when the hitbox
    // is to go.
    cast.After(2, [zone] { zone.Remove(); });
}

bool Begin(SkillCast cast, Entity& target) {
    cast.Release(target);
    if (cast.Rolls(SecondZoneRune)) {
        cast.After(0.4, [cast, first = Ref<Entity>(&target)] {
            // Any enemy within Range will do for this test, but the zone opens near the first
            // target all the same.
            if (!first || !cast.Near(Range) || !cast.Owner().GetSkillData(Id)) return;
            OpenZone(cast, *first, Utils::GetRandomPos(first->GetGameObject(), 1, 2, 1, 2));
        });
    }
    OpenZone(cast, target, target.GetCenterPos());
    // 20 sounds at 0.1 seconds cover the two seconds of a zone.
    cast.Volley(20, 0.1, [](int) { Sound::Play("rainShot"); });
    return true;
}

const bool isAdded = AddAimedBehaviour(Id, Range, &Begin);

}  // namespace
}  // namespace game
