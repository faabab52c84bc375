// Skill 3: strokes all around the hero, from each of which lightning jumps on.

#include <cmath>

#include "battle/ColliderAttack.h"
#include "battle/hero/HeroEntity.h"
#include "battle/view/Aimed.h"
#include "engine/sound/Sound.h"
#include "game/GameState.h"
#include "skills/SkillCast.h"

namespace game {
namespace {

constexpr int Id = 3;

constexpr HitRunes StrikeRunes{.Damage = 26, .Monster = 23, .Boss = 24};
constexpr int SizeRune = 21;
constexpr int RepeatRune = 22;
constexpr int CriticalRune = 27;
constexpr int ChainLengthRune = 28;
constexpr int ChainDamageRune = 29;

std::optional<SkillCast> CastWhileFighting(const HeroSkillEntity& owner) {
    return gameState.IsAllEntityStop ? std::nullopt : SkillCast::Of(owner, Id);
}

bool FaceNearest(SkillCast cast) {
    const Entity* target = cast.Near(100);
    if (target) cast.Hero().SetDirection(target->GetPosition());
    return target != nullptr;
}

void ShowStroke(HeroEntity& hero, std::string_view effect, float scale) {
    GameObject* stroke = Utils::CreateFx(effect, &hero.GetGameObject(), true);
    if (stroke) stroke->Scale = {scale * static_cast<float>(hero.GetDirection()), scale, scale};
    Aimed::With(stroke, hero);
}

void Strike(const HeroSkillEntity& owner, float scale) {
    const std::optional<SkillCast> equipped = CastWhileFighting(owner);
    if (!equipped) return;
    const SkillCast cast = *equipped;
    const double factor = cast.Skill().GetSkillDamagePer(cast.Rune(StrikeRunes.Damage));
    HitInfo hit = cast.HitWithFactor(factor, StrikeRunes);
    hit._knockBackValue = 0.1F;

    const double chainPercent = std::trunc(cast.Rune(ChainDamageRune)) + cast.Value1();
    cast.ChainOnce(hit, factor * chainPercent * 0.01, StrikeRunes,
                   6 + Truncate<int>(cast.Rune(ChainLengthRune)));
    ColliderAttack::CreateCollider(&cast.Hero(), hit, cast.Hero().GetCenterPos(),
                                   {.Radius = 2.5F * scale});
}

bool Begin(SkillCast cast, Entity& target) {
    cast.Perform(eState::ThunterSlash);
    cast.CountUse();
    cast.Hero().SetDirection(target.GetPosition());
    cast.EndAfter(0.6);
    cast.BuffHero(CriticalRune, "critical_rate", 3);
    return true;
}

const bool isAdded = AddAimedBehaviour(Id, 3, &Begin);

}  // namespace

void HeroSkillEntity::Skill3Fx1() {
    const std::optional<SkillCast> cast = CastWhileFighting(*this);
    if (!cast) return;
    Shake(*_heroEntity, 0.15F);
    if (!FaceNearest(*cast)) return;

    const float scale = cast->Scale(SizeRune);
    ShowStroke(*_heroEntity, "FX_Skill3_1", scale);
    Strike(*this, scale);
    Sound::Play("skill2");
}

void HeroSkillEntity::Skill3Fx2(bool isRuneSkill) {
    const std::optional<SkillCast> cast = CastWhileFighting(*this);
    if (!cast) return;
    for (const float delay : {0.0F, 0.1F}) Shake(*_heroEntity, 0.1F, 0.155F, delay);
    if (!FaceNearest(*cast)) return;

    const float scale = cast->Scale(SizeRune);
    ShowStroke(*_heroEntity, "FX_Skill3_2", scale);
    if (isRuneSkill) ShowStroke(*_heroEntity, "FX_Skill3_1", scale);
    cast->Volley(isRuneSkill ? 3 : 2, 0.1, [this, scale](int) {
        Sound::Play("skill3");
        Strike(*this, scale);
    });
    if (!isRuneSkill && cast->Rolls(RepeatRune)) cast->After(0.3, [this] { Skill3Fx2(true); });
}

}  // namespace game
