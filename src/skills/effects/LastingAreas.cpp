/*
 * Starts two areas that go on hitting without further calls: a growing wheel of arrows and a beam
 * with a repeating hitbox.
 */
#include "skills/effects/LastingAreas.h"

#include "battle/ColliderAttack.h"
#include "battle/projectiles/Arrow.h"
#include "skills/SkillTools.h"

namespace game {

COMPONENT(FX_Enhance6);
COMPONENT(FX_ArrowEnhance2);

void FX_Enhance6::Init(const Entity& attacker, const HitInfo& hit) {
    for (const Ref<Arrow>& arrow : _arrow) arrow->NotMoveAttack(&attacker, hit);
    const auto turn = [this](double degrees) { _goWheel->Rotation = static_cast<float>(degrees); };
    // Linear, so that the endless turn does not slow down at the end of each round.
    Tween::Start(this).Animate(0, -360, _turnSeconds, turn, eEase::Linear).Loop(-1);

    GameObject* object = &GetGameObject();
    // The last use ended shrunk, so the size is set anew. Growth takes 5 seconds and shrinking
    // 0.2, so the wheel goes back to the pool after 5.2.
    Resize(*object, 0.5F);
    Tween::Start(this)
        .To(object, &Transform::Scale, {2.8F, 2.8F, 2.8F}, 5, eEase::Linear)
        .To(object, &Transform::Scale, {}, 0.2)
        .Call([this] { ReturnToPool(*this); });
}

void FX_ArrowEnhance2::Init(const Entity& attacker, const HitInfo& hit) {
    _collAttack->Attack(&attacker, hit, {.Repeats = true, .Interval = 0.2F});
}

}  // namespace game
