/*
 * Draws one skill slot and passes taps on to its skill. Init binds a skill or empties the slot,
 * OnUpdate redraws the bound skill at short intervals, and a tap either calls the skill's own
 * callback or, on an unlocked empty slot, opens the skill screen. The punch and the mission count
 * hang on the global CallUseSkill event, not on the tap, so they also follow skills used without
 * one.
 */
#include "shell/hud/ButtonSkill.h"

#include "core/KxEventHandler.h"
#include "core/looks/KxRes.h"
#include "engine/time/Time.h"
#include "engine/ui/Widgets.h"
#include "playerdata/KxUserData.h"
#include "playerdata/UserDataEntity.h"
#include "playerdata/progress/MissionUserData.h"
#include "shell/Popup.h"
#include "shell/hud/BottomButtons.h"
#include "shell/hud/CvsInGame.h"
#include "shell/kinds/Tabs.h"
#include "skills/SkillData.h"
#include "tables/guide/GuideTables.h"

namespace game {

COMPONENT(ButtonSkill);

namespace {

constexpr double RefreshSeconds = 0.05;
constexpr float DegreesPerSecond = -200;
constexpr double PunchSeconds = 0.1;
constexpr float PunchScales[] = {1.15F, 0.9F, 1};

}  // namespace

void ButtonSkill::OnCreate() {
    KxEventHandler::CallUseSkill.Add(this, &ButtonSkill::CallUseSkill);
    // Shows the slot as empty until a skill is handed in.
    Init(nullptr);
}

void ButtonSkill::Init(SkillData* skill) {
    _skillData = skill;
    _goIconRoot->SetActive(skill != nullptr);
    _goEmpty->SetActive(skill == nullptr);
    if (skill) {
        _imgSkillIcon->Sprite = KxRes::GetSkillSprite(skill->_skillIdx);
        Refresh();
    } else {
        _imgFrame->Skin = _sprOff;
    }
}

void ButtonSkill::OnUpdate() {
    if (!_skillData) return;
    _updateTime += Time::Delta();
    if (_updateTime < RefreshSeconds) return;
    if (_skillData->IsPlaying()) {
        // Turns by the time gathered since the last step, so the speed does not depend on the
        // frame rate: 0.05 s at -200 degrees per second gives -10 degrees.
        _tsFrame->Rotation =
            _tsFrame->Rotation + DegreesPerSecond * static_cast<float>(_updateTime);
    }
    _updateTime = 0;
    Refresh();
}

void ButtonSkill::Refresh() {
    const bool isPlaying = _skillData->IsPlaying();
    // A skill at work shows no cooling. Otherwise a progress of 0.3 leaves 0.7, which fills the
    // cover and selects the off frame.
    const float left = isPlaying ? 0 : static_cast<float>(1 - _skillData->GetSkillCoolPer());
    _goPlaying->SetActive(isPlaying);
    _imgFrame->Skin = left > 0 ? _sprOff : _sprOn;
    _imgCoolTime->Amount = left;
}

// The tabs are in the order of `eWeaponType`.
static void OpenSkillsOfWeapon() {
    // OpenPopup gives null when the tap closed the screen, and then there is no tab to select.
    if (const Popup* skills = BottomButtons::ins->OpenPopup(ePopup::PopupSkill)) {
        skills->GetGameObject().GetComponentInChildren<CommonTab>()->Select(
            static_cast<int>(KxUserData::Mine().GetWeaponType()));
    }
}

void ButtonSkill::OnClickUseSKill() {
    if (_skillData) {
        _skillData->CallBackUseSkill(_skillData.Get());
    } else if (_goAdd->IsActiveSelf() && RequireStageMode()) {
        OpenSkillsOfWeapon();
    }
}

// Every hero has skill objects of his own, so those of an opponent never match.
void ButtonSkill::CallUseSkill(Entity*, SkillData* skill) {
    if (!skill || skill != _skillData.Get()) return;
    Tween& punch = Tween::Start(this);
    for (const float scale : PunchScales) {
        punch.To(&GetGameObject(), &Transform::Scale, {scale, scale, 1}, PunchSeconds);
    }
    KxUserData::AddMission(eMissionCondition::skill_use, 1);
}

}  // namespace game
