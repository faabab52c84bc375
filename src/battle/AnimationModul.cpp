#include "battle/AnimationModul.h"

#include "battle/hero/HeroEntity.h"
#include "core/scene/Effects.h"
#include "engine/device/Application.h"
#include "engine/figure/Figure.h"
#include "engine/sound/Sound.h"
#include "skills/HeroSkillEntity.h"

namespace game {

COMPONENT(AnimationModul);

namespace {

constexpr std::string_view AttackSpeed = "AttackSpeed";
constexpr std::string_view FollowThrough = "FollowThrough";
constexpr float HushWidth = 2;
constexpr double FadeSeconds = 0.2;
constexpr float OwnerlessSpeed = 1.25F;

}  // namespace

void AnimationModul::SetEntity(const Entity* owner) { _entity = owner; }

void AnimationModul::SetShadow(const Figure* shadow) { _animatorShadow = shadow; }

Figure& AnimationModul::GetFigure() const {
    if (!_animator) _animator = GetGameObject().GetComponent<Figure>();
    return *_animator;
}

Figure* AnimationModul::ShownShadow() const {
    Figure* shadow = _animatorShadow.Get();
    return shadow && shadow->GetGameObject().IsActiveSelf() ? shadow : nullptr;
}

bool AnimationModul::Wear(int costumeId) {
    if (std::exchange(_costumeId, costumeId) == costumeId) return false;
    GetFigure().ModelName = "costume_" + std::to_string(costumeId);
    if (_animatorShadow) _animatorShadow->ModelName = *GetFigure().ModelName;
    return true;
}

void AnimationModul::AppendStateName(std::string& name, std::string_view state,
                                     eWeaponType weapon) const {
    const bool isOpening = state == "HeroOpening";
    const bool isArmed = isOpening || state == "Idle" || state == "Move" || state == "Attack";
    if (isArmed && _entity && _entity->IsHeroLike()) {
        if (weapon == NoWeapon) weapon = _entity->GetWeaponType();
        name.append(isOpening ? "Open" : state).append("_");
        name += weapon == NoWeapon ? "none" : ToName(weapon);
    } else if (state == "Idle" || state == "Stun") {
        name += _idleName;
    } else if (state == "Move") {
        name += _moveName;
    } else if (state == "Attack" || isOpening) {
        name += _attackName;
    } else {
        name += state == "Death" ? _deathName : state;
    }
}

const std::string& AnimationModul::NameOf(std::string_view state, std::string_view suffix,
                                          eWeaponType weapon) {
    _name.clear();
    AppendStateName(_name, state, weapon);
    return _name += suffix;
}

void AnimationModul::SetAnimation(std::string_view state, std::string_view appendStateName,
                                  eWeaponType forceWeapon) {
    RefreshShadow(state, appendStateName, forceWeapon);
    if (!CarriesOnSwing()) GetFigure().Play(_name);
}

// A monster goes idle in the very moment of its blow, and attacks again in the next step. Its
// figure finishes the swing meanwhile, so that it strikes once for each length of the state.
bool AnimationModul::CarriesOnSwing() {
    Figure& figure = GetFigure();
    const bool hasStruck = _isStriking && _name == _idleName && figure.Has(FollowThrough);
    const bool strikesAgain = _name == _attackName && figure.StateName() == FollowThrough;
    if (!hasStruck && !strikesAgain) return false;
    const float time = figure.StateTime();
    figure.Play(hasStruck ? FollowThrough : _name);
    figure.Seek(time);
    return true;
}

void AnimationModul::RefreshShadow(std::string_view state, std::string_view appendStateName,
                                   eWeaponType forceWeapon) {
    const std::string& name = NameOf(state, appendStateName, forceWeapon);
    RefreshAttackSpeed();
    if (Figure* shadow = ShownShadow()) shadow->Play(name);
}

void AnimationModul::RefreshAttackSpeed() {
    const Entity* owner = _entity.Get();
    if (owner && !owner->IsHeroLike()) return;
    const float speed = owner ? static_cast<float>(owner->GetAttackSpeed()) : OwnerlessSpeed;
    if (owner) GetFigure().SetParameter(AttackSpeed, speed);
    if (Figure* shadow = ShownShadow()) shadow->SetParameter(AttackSpeed, speed);
}

void AnimationModul::SetDashSwordSpeed(float speed) {
    GetFigure().SetParameter("DashSwordSpeed", speed);
}

void AnimationModul::SetRollSpeed(float speed) { GetFigure().SetParameter("RollSpeed", speed); }

void AnimationModul::EventAttack() {
    if (_isClone || !_entity) return;
    _isStriking = true;
    Guard([this] { _entity->Attack(); });
    _isStriking = false;
}

void AnimationModul::EventAttackEnd() {
    if (_entity) _entity->AttackEnd();
}

// A monster goes "pop", and vanishes behind the puff.
void AnimationModul::EventHush() {
    if (Application::IsHeadless || !_entity) return;
    GameObject* puff = Utils::CreateFx("Hush", nullptr, _entity->GetShownPosition());
    if (puff) puff->Scale = Vector3{1, 1, 1} * (_entity->GetFigureSize().X / HushWidth);
}

void AnimationModul::EventBossPop() {
    if (Application::IsHeadless || !_entity) return;
    const Vector3 middle{0, _entity->GetFigureSize().Y / 3, 0};
    Utils::CreateFx("FX_BossPop", nullptr, _entity->GetShownPosition() + middle);
    Sound::Play("bossFanfare");
    Sound::Play("coinShower");
}

void AnimationModul::EventFade() {
    Tween::Start(this).To(&GetFigure(), &Figure::Alpha, 0, FadeSeconds);
}

void AnimationModul::EventDeathEnd() {
    if (!_isClone && _entity) _entity->DeathEnd();
}

HeroSkillEntity* AnimationModul::FindSkills() const {
    if (_isClone || !_entity || _entity->GetUnitType() != eUnitType::Hero) return nullptr;
    return static_cast<HeroEntity&>(*_entity).GetSkillEntity();
}

void AnimationModul::EventEndSkill() {
    if (HeroSkillEntity* skills = FindSkills()) skills->EndSkill();
}

void AnimationModul::EventDashSword() {
    if (HeroSkillEntity* skills = FindSkills()) skills->DashAttack();
}

void AnimationModul::EventSwordSkill3_1() {
    if (HeroSkillEntity* skills = FindSkills()) skills->Skill3Fx1();
}

void AnimationModul::EventSwordSkill3_2() {
    if (HeroSkillEntity* skills = FindSkills()) skills->Skill3Fx2();
}

void AnimationModul::CameraShake() {
    if (_isClone || !_entity) return;
    _entity->StartRoutine(Utils::NewEarthQuake(0.22F, 0, 0.225F));
    Sound::Play("heroDown");
}

}  // namespace game
