#include "battle/Entity.h"
#include "battle/HpBar.h"
#include "battle/MpBar.h"
#include "battle/hits/Percent.h"
#include "engine/base/Numbers.h"
#include "engine/device/Application.h"
#include "engine/draw/Sprite.h"

namespace game {

COMPONENT(HpBar);
COMPONENT(MpBar);

namespace {

constexpr TweenId FillId = "MP_ADD_TWEEN";
constexpr TweenId PulseId = "AddMpFx2";
constexpr float Rim = 4;  // of the track around a fill, on both sides together

}  // namespace

void HpBar::OnCreate() { _track->Width = _spr->Width + Rim; }

void HpBar::Init(const Entity& entity) {
    _spr->Image = entity.GetTeamType() == eTeamType::My ? _sprMyHP : _sprEnemyHP;
    _entity = &entity;
    RefreshHpBar();
}

void HpBar::RefreshHpBar() {
    if (!_entity || _entity->GetMaxHp() == 0) return;
    _spr->Amount = std::clamp(_entity->GetHpRate(), 0.0F, 1.0F);
    // The full bars of a crowd would only hide the hero.
    const bool isPlainMonster =
        _entity->GetTeamType() == eTeamType::Enemy && _entity->GetUnitType() == eUnitType::None;
    // The boss of a stage has the large bar at the top of the screen.
    const bool hasLargeBar =
        _entity->GetUnitType() == eUnitType::Boss && IsMode(eStageType::StageBoss);
    const bool canBeHurt = !IsMode(eStageType::Pvp);
    const bool isShown = canBeHurt && !hasLargeBar && (!isPlainMonster || _spr->Amount < 1);
    _spr->SetEnabled(isShown);
    _track->SetEnabled(isShown);
}

// By its size, since the fight switches it on and off as it likes.
Token HpBar::Conceal(const Entity* actor) {
    if (!actor) return {};
    const Ref<GameObject> bar = &actor->GetHpBarTransform();
    bar->Scale = Vector3();
    return Token([bar] {
        if (bar) bar->Scale = {1, 1, 1};
    });
}

void MpBar::OnCreate() { _track->Width = _tsGauge->Width + Rim; }

int MpBar::GetMaxMp() const {
    const int sum = _mpMaxCnt + _addMaxMp;
    return std::max(_multiplyMaxMp == 0 ? sum : Truncate<int>(_multiplyMaxMp * sum), 1);
}

void MpBar::AddMp(int count) {
    if (IsMaxMp()) return;
    _mpCnt = std::min(_mpCnt + count, GetMaxMp());
    RefreshUI(true);
}

void MpBar::ResetMp() {
    _mpCnt = 0;
    RefreshUI(false);
}

void MpBar::SetMaxMp(int base) {
    _mpMaxCnt = base;
    RefreshUI(false);
}

void MpBar::SetAddMaxMp(int addition) {
    _addMaxMp = addition;
    RefreshUI(false);
}

void MpBar::SetMultiplyMaxMp(float factor) {
    _multiplyMaxMp = factor;
    RefreshUI(false);
}

void MpBar::RefreshUI(bool glides) {
    if (!_tsGauge || Application::IsHeadless) return;
    Tween::Kill(PulseId, this);
    Tween::Kill(FillId, this);
    const float fill = std::clamp(static_cast<float>(_mpCnt) / GetMaxMp(), 0.0F, 1.0F);
    if (glides) {
        Tween::Start(this).To(_tsGauge, &Sprite::Amount, fill, 0.15).Id(FillId);
    } else {
        _tsGauge->Amount = fill;
    }
    _trMpFullFx->SetActive(IsMaxMp());
    if (!IsMaxMp()) return;
    Tween::Start(this)
        .To(_trMpFullFx, &Transform::Scale, {1.18F, 1.18F, 1.18F}, 0.22)
        .To(_trMpFullFx, &Transform::Scale, {1, 1, 1}, 0.12)
        .Id(PulseId);
}

}  // namespace game
