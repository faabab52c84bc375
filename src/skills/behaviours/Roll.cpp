// Skill 17: the hero rolls away and answers with quick shots.

#include "battle/AnimationModul.h"
#include "battle/hero/HeroEntity.h"
#include "engine/sound/Sound.h"
#include "skills/SkillCast.h"

namespace game {
namespace {

// Begin() looks for a direction without a wall, starting from the one that leads away from the
// enemy. Roll() gives the buffs, makes the hero pass through others and carries him there. When
// the time of the roll is over, a timer makes him solid again, lets ShootBack() fire at an enemy
// in reach and ends the skill.
constexpr int Id = 17;
constexpr float RollLength = 2.5F;

constexpr HitRunes ShotRunes{.Damage = 165};
constexpr int MoreShotsRune = 161;
constexpr int WeakenRune = 166;
constexpr int HasteRune = 167;
constexpr int HealRune = 168;
constexpr std::pair<int, std::string_view> BuffRunes[] = {{162, "skill_damage"},
                                                          {163, "skill_critical_rate"},
                                                          {169, "attack_speed"},
                                                          {170, "normal_attack_critical_rate"}};

void ShootBack(SkillCast cast) {
    // Need not be the enemy he rolled away from. With nobody within 20 there are neither shots nor
    // healing.
    const Entity* target = cast.Near(20);
    if (!target || !cast.Owner().GetSkillData(Id)) return;
    cast.Hero().SetDirection(target->GetPosition());
    const Vector3 way = target->GetCenterPos() - cast.Hero().GetAttackPos();
    cast.HealHero(HealRune);

    HitInfo hit = cast.Hit(ShotRunes);
    ShareCallBack(hit);
    const int count = Truncate<int>(cast.Value1()) + (cast.Rolls(MoreShotsRune) ? 2 : 0);
    const auto weaken = [cast](Entity* struck) { cast.Afflict(*struck, WeakenRune, "weakening"); };
    cast.Volley(count, 0.07, [=](int) {
        Sound::Play("shotFast");
        Shake(cast.Hero(), 0.06F);
        // Whole degrees from -10 to 9, as the upper bound is left out. Each shot draws its own,
        // while the way they swerve from was fixed before the first.
        const float swerve = static_cast<float>(Random::Range(-10, 10));
        ShootArrow(cast.Hero(), Turned(way, swerve), hit,
                   {.Projectile = "FX_ArrowSkill7", .Speed = 40, .OnHit = weaken});
    });
}

void Roll(SkillCast cast, Vector3 end) {
    HeroEntity& hero = cast.Hero();
    for (const auto& [rune, stat] : BuffRunes) cast.BuffHero(rune, stat, 3);
    Sound::Play("roll");
    cast.Perform(eState::Roll);
    hero.SetDirection(end);
    SetSolid(hero, false);
    ShowCarried("FX_RollBlanket", hero);
    ShowOnWay("FX_RollQuilt", hero.GetPosition(), end);

    const float haste = cast.Share(HasteRune);
    // A haste of 0.25 shortens the roll to 0.165 seconds, and the clip runs 1.25 times as fast to
    // match.
    const float seconds = (1 - haste) * 0.22F;
    hero.GetAnimationModul()->SetRollSpeed(1 + haste);
    Carry(hero, end, seconds);
    cast.After(seconds, [cast] {
        cast.Hero().AddMp(100);
        // Undoes the SetSolid() from the start of the roll; without it he would stay passable.
        SetSolid(cast.Hero(), true);
        ShootBack(cast);
        // Stands here because ShootBack() may return early, and the skill has to end in that case,
        // too.
        cast.End();
    });
}

// Away from an enemy who is near, sideways from one who is far.
int DrawFirstTurn(float distance) {
    // Gives -30 to 29 degrees; the far case gives 70 to 89 to either side.
    if (distance <= 6.5F) return Random::Range(-30, 30);
    const int degrees = Random::Range(70, 90);
    return Random::Range(0, 2) == 1 ? -degrees : degrees;
}

// Walled in on all sides he rolls on the spot, which is not reported as a use.
bool Begin(SkillCast cast, Entity& target) {
    const Vector3 start = cast.Hero().GetPosition();
    const Vector3 away = start - target.GetPosition();
    const int firstTurn = DrawFirstTurn(Length(Flat(away)));
    cast.CountUse();

    Vector3 direction = Normalized(away);
    for (int attempt = 0; attempt < 36; ++attempt) {
        // Each turn starts from the direction tried before, so the angles add up: a first turn of
        // 0 tries 0, 10, 30, 60 and 100 degrees from the way away.
        direction = Turned(direction, static_cast<float>(firstTurn + 10 * attempt));
        if (IsWallAhead(cast.Hero(), direction, RollLength)) continue;
        Roll(cast, start + direction * RollLength);
        return true;
    }
    // With the end at the start he does not move, but buffs, mana and shots come as after a real
    // roll.
    Roll(cast, start);
    return false;
}

const bool isAdded = AddAimedBehaviour(Id, 10, &Begin);

}  // namespace
}  // namespace game
