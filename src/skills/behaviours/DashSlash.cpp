// Skill 1: the hero dashes through his enemies and drags them along.

#include <memory>

#include "battle/AnimationModul.h"
#include "battle/ColliderAttack.h"
#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "engine/sound/Sound.h"
#include "skills/SkillCast.h"
#include "skills/effects/OwnHitbox.h"

namespace game {
namespace {

// The skill runs in two stages. Begin() starts the clip and a fallback timer that ends the skill;
// DashAttack() then makes the dash itself. It looks for a target again, finds a free end, hangs a
// hitbox on the hero and carries him there. The hitbox callbacks note hits and kills in a shared
// Dash, from which Arrive() drags the struck along and Finish() works out the cooldown refund.
constexpr int Id = 1;
constexpr float Range = 7;

constexpr HitRunes DashRunes{.Damage = 6, .Monster = 3, .Boss = 4, .Kill = 8};
constexpr int HastenAllRune = 1;
constexpr int ClipSpeedRune = 2;
constexpr int CoolPerKillRune = 7;
constexpr int AttackPerKillRune = 9;
constexpr int DashSpeedRune = 10;

// Held by shared pointer, as the hitbox callbacks, the carry and the last timer all use it after
// DashAttack() has returned.
struct Dash {
    SkillCast Cast;
    Ref<Entity> Target;
    Vector3 Direction;
    OwnHitbox Hitbox{};
    // One entry for each reported hit, with no test for duplicates; the refund in Finish() counts
    // entries.
    EntityList Struck{};
    int KillCount = 0;
};

// Tries ever shorter ways, and after every tenth the direction of a target anew.
Vector3 FindEnd(Dash& dash) {
    // Ten tries go through the lengths 7, 6.3 and so on down to 0.7. So 101 tries make ten full
    // rounds and one last try at full length.
    constexpr int TriesPerTarget = 10;
    constexpr int MostTries = 101;
    constexpr float Shortening = 0.7F;
    HeroEntity& hero = dash.Cast.Hero();
    const Vector3 start = hero.GetPosition();

    float distance = Range;
    for (int attempt = 1; attempt <= MostTries; ++attempt) {
        const Vector3 end = start + dash.Direction * distance;
        if (!IsWallAhead(hero, dash.Direction, distance) && hero.IsWalkableTile(end)) return end;
        distance -= Shortening;
        if (attempt % TriesPerTarget != 0) continue;
        distance = Range;
        if (const Entity* other = KxEntity::ins->GetRandomTarget(&hero, start, Range)) {
            // Changes the shared Dash, so that Arrive() later pulls along the way really taken.
            dash.Direction = Normalized(other->GetPosition() - start);
        }
    }
    // No way was free: he dashes on the spot, and the rest of the skill runs as usual.
    return start;
}

void Arm(const std::shared_ptr<Dash>& dash) {
    HeroEntity& hero = dash->Cast.Hero();
    HitInfo hit = dash->Cast.Hit(DashRunes);
    hit._hitFx = "FX_DashAttackHit";
    const auto onKill = [dash] {
        ++dash->KillCount;
        dash->Cast.BuffHero(AttackPerKillRune, "attack_damage_per", 5);
    };
    const auto onHit = [dash](Entity* struck) { dash->Struck.push_back(struck); };
    dash->Hitbox = OwnHitbox::Below(
        hero.GetGameObject(), hero, hit,
        {.Radius = 2, .Repeats = true, .Interval = 1, .OnKill = onKill, .OnHit = onHit});
}

void ShowStreak(const HeroEntity& hero, Vector3 end) {
    ShowCarried("FX_DashSlipper", hero);
    const Vector3 way = end - hero.GetPosition();
    GameObject* streak = ShowOnWay("FX_DashStreak", hero.GetCenterPos(), hero.GetCenterPos() + way);
    // The picture fits a dash of full Range: a way of 3.5 out of 7 shows it at half its length.
    if (streak) streak->Scale = {1, Length(way) / Range, 1};
}

// Runs twice in a normal dash, from Arrive() and from Finish(), so whatever is added here must
// bear repeating.
void Land(const Dash& dash) {
    dash.Hitbox.Remove();
    SetSolid(dash.Cast.Hero(), true);
}

void Arrive(const Dash& dash) {
    HeroEntity& hero = dash.Cast.Hero();
    Land(dash);
    Shake(hero, 0.15F);
    for (const Ref<Entity>& struck : dash.Struck) {
        if (!struck) continue;
        // The factor is negative, so this lies behind him: after a dash to the right that ends at
        // x = 10, the struck land between 8 and 8.3.
        const Vector3 behind = hero.GetPosition() + dash.Direction * Random::Range(-2.0F, -1.7F);
        Pull(*struck, behind, Random::Range(0.1F, 0.125F));
    }
    if (dash.Target) hero.SetDirection(dash.Target->GetPosition());
}

// The arrival may never have come, so this lands the hero, too.
void Finish(const Dash& dash) {
    constexpr int RefundChance = 70;
    constexpr double RefundPerHit = 0.5;
    const SkillCast cast = dash.Cast;
    Land(dash);
    // The fallback from Begin() may still be waiting and would end the skill a second time.
    Tween::Kill(SkillTimer(Id), &cast.Owner());
    cast.End();

    if (cast.Rune(HastenAllRune) != 0 && cast.Rolls(HastenAllRune)) {
        for (SkillData* skill : cast.Owner().GetSkillList(eWeaponType::dagger)) {
            if (skill->_curCool >= 0) skill->_curCool += 1;
        }
    }
    // _curCool counts up towards readiness, so adding to it shortens the wait.
    cast.Skill()._curCool += cast.Rune(CoolPerKillRune) * dash.KillCount;
    // For whole numbers the upper bound is left out, so the draw is 1 to 100 and 70 of the hundred
    // pass. Four hits then add 2.
    if (Random::Range(1, 101) <= RefundChance) {
        cast.Skill()._curCool += RefundPerHit * static_cast<double>(dash.Struck.size());
    }
}

bool Begin(SkillCast cast, Entity&) {
    cast.Hero().GetAnimationModul()->SetDashSwordSpeed(1.7F + cast.Share(ClipSpeedRune));
    cast.Perform(eState::DashSlash);
    cast.CountUse();
    // In case the clip is cut off before its dash.
    Tween::Kill(SkillTimer(Id), &cast.Owner());
    cast.EndAfter(0.5).Id(SkillTimer(Id));
    return true;
}

const bool isAdded = AddAimedBehaviour(Id, Range, &Begin);

}  // namespace

void HeroSkillEntity::DashAttack() {
    const std::optional<SkillCast> cast = SkillCast::Of(*this, Id);
    // Looked for anew, as the target given to Begin() may have gone since the clip began.
    const Entity* target = cast ? cast->Near(Range) : nullptr;
    if (!target) return EndSkill(GetSkillData(Id));

    HeroEntity& hero = *_heroEntity;
    const Vector3 direction = Normalized(target->GetPosition() - hero.GetPosition());
    const auto dash = Recycled::MakeShared<Dash>(Dash{*cast, target, direction});
    // Has to come before the hero turns and the streak is drawn, as both need the end, and it may
    // change the direction.
    const Vector3 end = FindEnd(*dash);
    Arm(dash);
    SetSolid(hero, false);
    hero.SetDirection(end);
    Sound::Play("skill1");
    // Measures from where the hero stands, so it must come before Carry() moves him.
    ShowStreak(hero, end);

    // A share of 0.1 makes 0.11 / 1.1 = 0.1 seconds.
    const float seconds = 0.11F / (1 + cast->Share(DashSpeedRune));
    Carry(hero, end, seconds, [dash] { Arrive(*dash); });
    // The 0.2 seconds on top leave time for the arrival and for its pulls, which take 0.125 at
    // most.
    cast->After(seconds + 0.2, [dash] { Finish(*dash); });
}

}  // namespace game
