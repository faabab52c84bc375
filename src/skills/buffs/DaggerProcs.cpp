// Skills 9 and 12: what they add to the blows of the dagger.

#include "battle/hero/HeroEntity.h"
#include "battle/view/Aimed.h"
#include "engine/sound/Sound.h"
#include "skills/buffs/Procs.h"
#include "skills/effects/FX_Slash.h"
#include "skills/effects/ProcEffects.h"

namespace game {
namespace {

void BrushOnce(SkillCast cast, int direction) {
    constexpr int StunRune = 88;
    HeroEntity& hero = cast.Hero();
    Sound::Play("skill9");
    HitInfo hit = cast.Hit({.Damage = 89, .Monster = 81, .Boss = 82, .Kill = 85});
    cast.AddStun(hit, StunRune);
    hit._knockBackValue = 0.2F;
    auto* brush = CreateEffect<FX_Slash9>("FX_Slash9", hero.GetPosition(), &hero.GetGameObject());
    if (!brush) return;
    Aimed::With(&brush->GetGameObject(), hero);
    brush->OnAttack(hero, hit, direction, {});
    Shake(hero, 0.15F, 0.25F);
}

// A toothbrush goes there and back. An attack that does this does nothing else.
bool BrushTeeth(SkillCast cast) {
    cast.BuffHero(87, "damage_multiply");
    cast.Volley(2, 0.2, [cast](int stroke) { BrushOnce(cast, stroke == 0 ? 1 : -1); });
    return false;
}

// A fan of hangers flies out and comes back.
bool ThrowHangers(SkillCast cast) {
    constexpr int FiveRune = 111, RangeRune = 113, BlindRune = 118;
    constexpr float Spread = 12.5F;  // degrees
    HeroEntity& hero = cast.Hero();
    const Vector3 start = hero.GetCenterPos();
    const Vector3 way = Normalized(cast.Crowd(10, 2.5F).value_or(Vector3()) - start);
    const int eachSide = cast.Rolls(FiveRune) ? 2 : 1;
    const HitInfo hit = cast.PlainHit({.Damage = 112, .Monster = 116, .Boss = 117});
    const float range = 7 * (1 + cast.Share(RangeRune));

    for (int i = -eachSide; i <= eachSide; ++i) {
        auto* hanger = CreateEffect<FX_Skill9>("FX_Skill12", start);
        if (!hanger) break;
        Aimed::With(&hanger->GetGameObject(), hero);
        hanger->Init(hit, hero, start + Turned(way, Spread * static_cast<float>(i)) * range,
                     cast.Rune(BlindRune));
    }
    Shake(hero, 0.15F);
    Sound::Play("skill12");
    return true;
}

const bool areDaggerProcsAdded =
    AddProcSkill({.Id = 9,
                  .Chance = &HeroSkillEntity::_skill9Per,
                  .DurationRune = 83,
                  .ChanceRune = 84,
                  .Strike = &BrushTeeth,
                  .Begin = [](SkillCast cast) { cast.BuffHero(90, "attack_speed"); }}) &&
    AddProcSkill({.Id = 12,
                  .Chance = &HeroSkillEntity::_skill12Per,
                  .DurationRune = 120,
                  .ChanceRune = 114,
                  .Strike = &ThrowHangers,
                  .Begin = [](SkillCast cast) {
                      cast.BuffHeroFor(3, {{119, "damage_multiply"}});
                  }});

}  // namespace
}  // namespace game
