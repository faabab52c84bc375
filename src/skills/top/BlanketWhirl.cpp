// Skill 37: a blanket whirls after its target, draws the monsters in and hurts them.

#include <algorithm>

#include "battle/hero/HeroEntity.h"
#include "battle/view/Aimed.h"
#include "battle/view/Follower.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "game/GameState.h"
#include "skills/SkillCast.h"
#include "skills/top/BaseSkillSSS.h"

namespace game {
namespace {

class FxSkill37 : public BaseSkillSSS {
public:
    DESCRIBE(FxSkill37, BaseSkillSSS);

    void OnAttack(SkillCast cast, const Entity& target, const HitInfo& hit) {
        constexpr int DurationRune = 366, IntervalRune = 367, LoneTargetRune = 370;
        Arm(cast.Hero(), hit);
        _dragColl->Init(&cast.Hero());
        _target = &target;
        _soloHit = hit;
        _soloHit._addDamageMultiply += Rune(LoneTargetRune);
        _lastHit = _curLifeTime = cast.Value2() + static_cast<float>(Rune(DurationRune));
        _hitInterval = std::max(cast.Value1() - static_cast<float>(Rune(IntervalRune)), 0.01F);
        _isWhirling = true;

        ShowFx(true);
        Aimed::With(&GetGameObject(), target);
        ShowThrow(cast.Hero());
        if (Follower::Instance) Follower::Instance->PlayShake(_curLifeTime * 0.6F, 0.08F);
        Sound::Play("Skill37");
    }

private:
    void OnLateUpdate() override {
        if (!_isWhirling) return;
        if (_curLifeTime <= 0 || !_caster || !_caster->IsTargetable() || gameState.IsAllEntityStop)
            return Collapse();
        const auto seconds = static_cast<float>(Time::Delta());
        _curLifeTime -= seconds;
        Chase(seconds);
        if (_lastHit - _curLifeTime >= _hitInterval - FrameRounding) {
            _lastHit = _curLifeTime;
            if (_atkColl->IsEntityExist()) Sound::Play("Skill37_Hit");
            HitAll(IsTargetAlone() ? _soloHit : _hitInfo);
        }
        DragAll(_dragPower * seconds);
    }

    // The blanket opens on its way from the hero to where it whirls.
    void ShowThrow(const Entity& hero) {
        constexpr double Seconds = 0.22;
        GameObject* picture = &_fx->GetGameObject();
        const Vector3 hand = hero.GetCenterPos() + hero.GetShownShift();
        const Vector3 way = hand - Aimed::ShownPlace(GetGameObject());
        picture->Position = way * (1 / GetGameObject().Scale->X);
        Resize(*picture, 0.25F);
        Tween::Start(this)
            .To(picture, &Transform::Position, {}, Seconds, eEase::OutQuad)
            .Join()
            .To(picture, &Transform::Scale, {1, 1, 1}, Seconds, eEase::OutQuad);
    }

    void OnDisable() override {
        if (std::exchange(_isWhirling, false)) Sound::Stop("Skill37");
    }

    static Vector3 StepTowards(Vector3 from, Vector3 to, float step) {
        const Vector2 way = Flat(to - from);
        return from + WithZ(Normalized(way) * std::min(step, Length(way)));
    }

    void Chase(float step) {
        GameObject& whirl = GetGameObject();
        if (_target && _target->IsTargetable()) {
            whirl.SetWorldPosition(
                StepTowards(whirl.WorldPosition(), _target->GetPosition(), step));
            return;
        }
        _target = KxEntity::ins->GetNearTarget(_caster.Get(), whirl.WorldPosition(), 10);
        if (_target) Aimed::With(&whirl, *_target);
    }

    void DragAll(float step) const {
        const Vector3 middle = GetGameObject().WorldPosition();
        for (const Ref<Entity>& actor : _dragColl->GetEntityList()) {
            if (!actor || !actor->IsTargetable() || actor->IsKnockBackProtect()) continue;
            if (actor->GetUnitType() == eUnitType::Boss) continue;
            actor->SetPosition(StepTowards(actor->GetPosition(), middle, step));
        }
    }

    void Collapse() {
        _isWhirling = false;
        Sound::Stop("Skill37");
        _atkColl->GetGameObject().SetActive(false);
        _dragColl->GetGameObject().SetActive(false);
        Tween::Start(this).To(&_fx->GetGameObject(), &Transform::Scale, {}, 0.3);
        DoneAfter(0.3);
    }

    FIELD(Ref<AtkColl>, _dragColl);
    FIELD(float, _dragPower) = 1;  // lengths a second
    Ref<Entity> _target;
    HitInfo _soloHit;
    float _hitInterval = 0;
    float _curLifeTime = 0;
    float _lastHit = 0;  // the life that was left then
    bool _isWhirling = false;
};
COMPONENT(FxSkill37);

bool Skill37(SkillCast cast, Entity& target) {
    constexpr int SizeRune = 361, TwoRune = 369;
    cast.Begin();
    for (int left = cast.Rolls(TwoRune) ? 2 : 1; left > 0; --left) {
        const HitInfo hit = cast.Hit({.Damage = 365, .Monster = 362, .Boss = 363, .Ailing = 368});
        auto* whirl = CreateEffect<FxSkill37>("FX_Skill37", target.GetPosition());
        if (!whirl) break;
        Resize(whirl->GetGameObject(), cast.Scale(SizeRune));
        whirl->OnAttack(cast, target, hit);
    }
    cast.SayName();
    cast.End();
    return true;
}

const bool isWhirlAdded = AddAimedBehaviour(37, 30, &Skill37);

}  // namespace
}  // namespace game
