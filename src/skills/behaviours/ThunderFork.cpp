// Skill 4: three to six stabs with a great fork, from each of which lightning jumps on.

#include "battle/hero/HeroEntity.h"
#include "battle/view/Aimed.h"
#include "engine/sound/Sound.h"
#include "game/GameState.h"
#include "skills/SkillCast.h"
#include "skills/effects/Forks.h"

namespace game {
namespace {

constexpr int Id = 4;

constexpr HitRunes StabRunes{.Damage = 37, .Monster = 34, .Boss = 35};
constexpr int SizeRune = 31;
constexpr int OneMoreRune = 32;
constexpr int TwoMoreRune = 33;
constexpr int ChainLengthRune = 38;
constexpr int ChainDamageRune = 39;

constexpr float Swerves[] = {-15, 15, 0, -19, 19, -17};  // degrees

void Stab(SkillCast cast, const Entity& target, float swerve, float scale) {
    HeroEntity& hero = cast.Hero();
    if (gameState.IsAllEntityStop || hero.IsDeath()) return;
    Sound::Play("skill4");
    auto* fork = CreateEffect<FX_Skill4>("FX_Skill4", hero.GetCenterPos());
    if (!fork) return;
    Aim(*fork, {}, Turned(target.GetCenterPos() - hero.GetCenterPos(), swerve));
    Aimed::Towards(&fork->GetGameObject(), hero, target);
    Resize(fork->GetGameObject(), scale);

    const double factor = cast.Skill().GetSkillValue(cast.Rune(StabRunes.Damage)) * 0.01;
    const auto hit = Recycled::MakeShared<HitInfo>(cast.HitWithFactor(factor, StabRunes));
    hit->_knockBackValue = 0.35F;
    cast.ChainOnce(*hit, factor * (cast.Rune(ChainDamageRune) + cast.Value1()) * 0.01, StabRunes,
                   6 + Truncate<int>(cast.Rune(ChainLengthRune)), 1);
    fork->OnAttack(hero, hit);
}

bool Begin(SkillCast cast, Entity& target) {
    cast.Perform(eState::ThunterFork);
    const float scale = 1.7F * cast.Scale(SizeRune);
    int count = 3;
    if (cast.Rolls(OneMoreRune)) count += 1;
    if (cast.Rolls(TwoMoreRune)) count += 2;
    for (int i = 0; i < count; ++i) {
        cast.After(0.1 + 0.125 * i, [=, aim = Ref(&target)] {
            if (aim) Stab(cast, *aim, Swerves[i], scale);
        });
    }
    cast.CountUse();
    cast.EndAfter(0.25);
    return true;
}

const bool isAdded = AddAimedBehaviour(Id, 3.3F, &Begin);

}  // namespace
}  // namespace game
