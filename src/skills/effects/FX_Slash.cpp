/*
 * Turns a slash or ray into one timed round of damage. Each `OnAttack` poses its pictures, then
 * passes the hit to the shared `Init`, which stores it and arms the area. After 0.05 seconds
 * `HitAll` reads who is inside and strikes them from the stored copies.
 */
#include "skills/effects/FX_Slash.h"

#include "battle/AtkColl.h"
#include "battle/Entity.h"
#include "engine/sound/Sound.h"
#include "skills/SkillData.h"

namespace game {
namespace {

// A null skill or one without an entry gives 0; index 8, for example, gives the value of rune 78.
double LoneBonusOf(const SkillData* skill) {
    constexpr std::pair<int, int> RunesBySkill[] = {{2, 19}, {8, 78}};
    for (const auto& [skillIdx, rune] : RunesBySkill) {
        if (skill && skill->_skillIdx == skillIdx) return skill->GetSkillRuneValue(rune);
    }
    return 0;
}

}  // namespace

COMPONENT(FX_Laser);
COMPONENT(FX_Slash);
COMPONENT(FX_Slash9);

void HitPassFx::Init(const Entity& attacker, const HitInfo& hit, HitCallbacks callbacks,
                     double loneBonus) {
    _hitInfo = hit;
    _callbacks = std::move(callbacks);
    _loneBonus = loneBonus;
    _atkColl->Init(&attacker);
    Tween::After(0.05, this, [this] { HitAll(); });
}

void HitPassFx::HitAll() {
    _tempList = _atkColl->GetEntityList();
    _atkColl->GetGameObject().SetActive(false);
    // The list is counted before the dead are skipped, so one living and one dead target earn no
    // bonus.
    if (_tempList.size() == 1) _hitInfo._addDamageMultiply += _loneBonus;

    for (const Ref<Entity>& actor : _tempList) {
        if (!actor || actor->IsDeath() || !_hitInfo._entity) continue;
        // Each target gets its own copy of the hit, so nothing done to it reaches the next one.
        if (actor->BeHit(HitInfo(_hitInfo))) {
            if (_callbacks.OnKill) _callbacks.OnKill();
        } else if (_callbacks.OnHit) {
            _callbacks.OnHit(actor.Get());
        }
    }
}

void FX_Slash::OnAttack(const Entity* attacker, const HitInfo& hit, int type, float rotationZ,
                        Function<void()> onKill, Function<void(Entity*)> onHit,
                        const SkillData* skill) {
    // Any type but `SkillSlash` turns picture and area together; types other than `NormalSlash`
    // hide the picture but still hit.
    if (type != SkillSlash) {
        _goFx->SetActive(type == NormalSlash);
        // At 270 degrees the side is 1, at 90 or exactly 180 it is -1.
        const float side = rotationZ > 180 ? 1 : -1;  // the duck swims upright
        _goFx->Scale = {side * Random::Looks().Range(0.86F, 1.14F),
                        Random::Looks().Range(0.9F, 1.1F), 1};
        _goFx->Rotation = rotationZ;
        _atkColl->GetGameObject().Rotation = rotationZ;
    }
    Sound::Play("slash2");
    Init(*attacker, hit, {std::move(onKill), std::move(onHit)}, LoneBonusOf(skill));
}

void FX_Slash9::OnAttack(const Entity& attacker, const HitInfo& hit, int direction,
                         HitCallbacks callbacks) {
    _ts->Scale = {static_cast<float>(direction), 1, 1};
    _tsFx->Scale = {Random::Looks().Range(0, 2) == 0 ? 1.0F : -1.0F, 1, 1};
    Init(attacker, hit, std::move(callbacks));
}

}  // namespace game
