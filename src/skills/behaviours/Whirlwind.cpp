// Skill 6: the hero spins like a top, walks on as he does, and hits all around again and again.

#include <algorithm>

#include "battle/hero/HeroEntity.h"
#include "battle/view/Aimed.h"
#include "core/pools/KxPool.h"
#include "engine/sound/Sound.h"
#include "skills/SkillCast.h"
#include "skills/effects/OwnHitbox.h"

namespace game {
namespace {

constexpr int Id = 6;

constexpr HitRunes WhirlRunes{.Damage = 55, .Monster = 52, .Boss = 53};
constexpr int SizeRune = 51;
constexpr int DurationRune = 56;
constexpr int IntervalRune = 57;
constexpr int DropRune = 58;
constexpr int PaceRune = 59;

OwnHitbox Arm(SkillCast cast, float scale) {
    HitInfo hit = cast.Hit(WhirlRunes);
    hit._summonDaggerPer += Truncate<int>(cast.Rune(DropRune));
    hit._hitFx = "FX_Skill6Hit";
    hit._knockBackValue = 0.16F;
    const float interval =
        std::max(cast.Value1() - static_cast<float>(cast.Rune(IntervalRune)), 0.01F);
    return OwnHitbox::Below(cast.Hero().GetGameObject(), cast.Hero(), hit,
                            {.Radius = 2.4F * scale, .Repeats = true, .Interval = interval});
}

bool Begin(SkillCast cast, Entity&) {
    HeroEntity& hero = cast.Hero();
    const float seconds = cast.Value2() + static_cast<float>(cast.Rune(DurationRune));
    cast.Perform(eState::WheelWind, seconds);

    const float scale = cast.Scale(SizeRune);
    const Ref<GameObject> top = Utils::CreateFx("FX_Skill6", &hero.GetGameObject(), true);
    if (top) Resize(*top, scale);
    Aimed::With(top.Get(), hero);
    const OwnHitbox hitbox = Arm(cast, scale);
    Shake(hero, cast.Value2());
    cast.CountUse();
    cast.BuffHeroFor(seconds, {{PaceRune, "move_speed_per"}});
    Sound::Play("skill6");

    const auto finish = [=] {
        cast.End();
        hitbox.Remove();
        if (top) top->GetComponent<Pooled>()->Return();
        Sound::Stop("skill6");
        if (!cast.Hero().IsDeath()) cast.Hero().SetAnimation(eState::Idle, true);
    };
    cast.After(seconds, finish).Id(SkillTimer(Id)).OnUpdate([cast] {
        if (cast.Hero().IsDeath()) Tween::Kill(SkillTimer(Id), &cast.Owner(), true);
    });
    return true;
}

const bool isAdded = AddAimedBehaviour(Id, 4, &Begin);

}  // namespace
}  // namespace game
