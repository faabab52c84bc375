// Skill 15: a narrow fan of laundry poles that fly through everybody.

#include "battle/hero/HeroEntity.h"
#include "battle/projectiles/Arrow.h"
#include "battle/view/Aimed.h"
#include "engine/sound/Sound.h"
#include "skills/SkillCast.h"

namespace game {
namespace {

// The way to the target, the size and the hit are settled at the cast, and every spear of the
// volley uses them. A spear differs from the others only in its angle from this table, so the fan
// keeps its direction even if the target moves on.
constexpr float Angles[] = {0, -8, 8, -5, 5, 0, -5, 5, -10, 10};

constexpr HitRunes SpearRunes{
    .Damage = 146, .Monster = 143, .Boss = 144, .Ailing = 148, .Kill = 149};
constexpr int SizeRune = 141;
constexpr int MoreSpearsRune = 142;
constexpr int ReadyAgainRune = 147;
constexpr int SkillDamageRune = 150;

bool Begin(SkillCast cast, Entity& target) {
    cast.Release(target);
    const Vector3 way = target.GetCenterPos() - cast.Hero().GetAttackPos();
    if (cast.Rolls(ReadyAgainRune)) cast.After(0.3, [cast] { cast.Skill()._curCool = 99; });
    // The value is cut to a whole number: 5.9 makes 5 spears, or 7 with the bonus.
    const int count = Truncate<int>(cast.Value1()) + (cast.Rolls(MoreSpearsRune) ? 2 : 0);
    const float scale = cast.Scale(SizeRune);
    HitInfo hit = cast.Hit(SpearRunes);
    hit._knockBackValue = 0.5F;
    ShareCallBack(hit);
    Aimed::Towards(ShowOnWay("FX_LaundryWind", cast.Hero().GetAttackPos(), target.GetCenterPos()),
                   cast.Hero(), target);

    cast.Volley(count, 0.07, [=](int index) {
        Sound::Play("spearShot");
        Shake(cast.Hero(), 0.15F);
        // The index wraps around, so an eleventh spear would fly straight again like the first.
        const float turn = Angles[index % std::ssize(Angles)];
        Arrow* spear = ShootArrow(cast.Hero(), Turned(way, turn), hit,
                                  {.Projectile = "FX_ArrowSkill3", .Speed = 38, .IsSpear = true});
        if (spear) Resize(spear->GetGameObject(), scale);
        // Given once per cast, at the last turn, even if that spear could not be made.
        if (index == count - 1) cast.BuffHero(SkillDamageRune, "skill_damage");
    });
    return true;
}

const bool isAdded = AddAimedBehaviour(15, 10, &Begin);

}  // namespace
}  // namespace game
