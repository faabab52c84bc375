/*
 * Ties the battle screen to the game's state. OnPublished creates the stage gauges, subscribes to
 * the events and waits for a hero whose skills are initialized; FollowHero then links the skill
 * slots to that hero. Until that point the hero pointer is null, and the methods that use it
 * return early. Stage changes dim groups for a boss, while HidUI combines the wish to hide the
 * interface with what the current mode's gauge asks for.
 */
#include "shell/hud/CvsInGame.h"

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "core/KxEventHandler.h"
#include "core/rules/PlayRules.h"
#include "core/text/Extensions.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/layout/Canvas.h"
#include "game/GameState.h"
#include "game/ModeGauge.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "playerdata/progress/MissionUserData.h"
#include "shell/CvsSafeMode.h"
#include "shell/KxUi.h"
#include "shell/hud/ButtonSkill.h"
#include "shell/hud/PopupStageClearAds.h"
#include "shell/kinds/Controls.h"
#include "shell/widgets/UIMenu.h"
#include "skills/HeroSkillEntity.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/guide/GuideTables.h"
#include "tables/live/EventTables.h"

namespace game {

COMPONENT(CvsInGame);

namespace {

constexpr float AlphaAgainstBoss = 0.4F;
constexpr double DimSeconds = 0.3;

// Null while the hero, his skill entity or its initialization is missing, so callers need a single
// check.
HeroSkillEntity* FindReadyHero() {
    const HeroEntity* hero = KxEntity::GetHeroEntity();
    HeroSkillEntity* skills = hero ? hero->GetSkillEntity() : nullptr;
    return skills && skills->IsInitialized() ? skills : nullptr;
}

void ShowGroups(const std::vector<Ref<Group>>& groups, bool isShown) {
    for (const Ref<Group>& group : groups) {
        group->Alpha = isShown ? 1 : 0;
        // Zero alpha alone hides a group but would leave it catching touches, so both are switched
        // together.
        group->BlocksTouches = isShown;
    }
}

}  // namespace

bool IsStageMode() {
    const auto isOfStage = [](eStageType mode) {
        return mode == eStageType::Stage || mode == eStageType::StageBoss;
    };
    // Modes still to come count too: with Stage running and a dungeon waiting, the result is
    // false. An empty queue passes.
    return isOfStage(gameState.StageType) && std::ranges::all_of(gameState.ComingModes, isOfStage);
}

bool RequireStageMode() {
    if (!IsStageMode()) KxUi::ShowAlert(ToLocalizedString("dungeon_lock_desc1"));
    return IsStageMode();
}

void CvsInGame::OnPublished() {
    // Called for the side effect: a gauge that does not exist yet is created and subscribed here,
    // before a stage change needs it.
    GetGauge(eStageType::Stage);
    GetGauge(eStageType::StageBoss);
    KxEventHandler::CallStageChange.Add(this, &CvsInGame::DimForBoss);
    shellState.RefreshEventButtons.Add(this, &CvsInGame::RefreshEventBtn);
    shellState.RefreshEventButtons.Add(this, &CvsInGame::RefreshSpecialEventBtn);
    _menu->GetGameObject().Prepare();  // its buttons have work to do when they open, seen or not
    // With no canvas alive, the answer is true.
    shellState.IsHudDrawn = [] { return !ins || ins->_cvs->IsEnabled(); };
    KxEventHandler::CallChangePreset.Add(this, &CvsInGame::RefreshPreset);
    RefreshPreset();
    WhenReady([] { return FindReadyHero() != nullptr; }, [this] { FollowHero(); });
}

void CvsInGame::OnEnable() {
    KxEventHandler::CallOneSecend.Add(this, &CvsInGame::OfferStageClearAd, eSpan::Enabled);
}

// HidUI keeps its flag in shellState, so it is cleared here lest it stay set after this canvas is
// gone.
void CvsInGame::OnDestroy() { shellState.IsUiMode = false; }

void CvsInGame::FollowHero() {
    // Used without a null check below, so this may run only once FindReadyHero has succeeded.
    _heroSkillEntity = FindReadyHero();
    _heroSkillEntity->CallBackSwap.Add(this, &CvsInGame::CallBackSwap);
    _heroSkillEntity->CallBackSkillButtons.Add(this, &CvsInGame::RefreshSkillButtons);
    _heroSkillEntity->CallBackSkillButtons.Add(this, &CvsInGame::RefreshPreset);
    // The callbacks report later changes; the skills the hero already has must be drawn by hand.
    RefreshSkillButtons();
}

// Finds the gauge of a mode or creates it on first request. Null means that the mode has no
// template, which callers must allow for.
ModeGauge* CvsInGame::GetGauge(eStageType type) {
    for (const Ref<ModeGauge>& gauge : _gaugeUiList) {
        if (gauge->_stageType == type) return gauge.Get();
    }
    const TemplateName name{std::string(ToName(type)) + "Gauge"};
    if (!Templates::Has(name.Name)) return nullptr;
    ModeGauge* gauge = &name.Create<ModeGauge>(_gaugeRoot.Get(), false);
    // The search above goes by this type; without it the next request would build a second gauge.
    gauge->_stageType = type;
    KxEventHandler::CallStageChange.Add(gauge, &ModeGauge::CallBackStageChange);
    KxEventHandler::CallHeroDeath.Add(gauge, &ModeGauge::CallBackHeroDeath);
    _gaugeUiList.push_back(gauge);
    return gauge;
}

HeroSkillEntity* CvsInGame::GetHeroSkills() const { return _heroSkillEntity.Get(); }

// The gauge of the current mode decides about bars, skills and presets, whatever isHidden says;
// the flag governs _hideUiList and the UI mode. A mode without a gauge hides none of the former.
void CvsInGame::HidUI(bool isHidden) {
    const ModeGauge* gauge = GetGauge(gameState.StageType);
    ShowGroups(_pvpNoShow, !gauge || !gauge->_hidesBars);
    ShowGroups(_pvpPetNoShow, !gauge || !gauge->_hidesSkills);
    // A gauge with _lowersSkills of 30 puts the buttons at y = -30; without a gauge they return to
    // 0.
    _battleButtons->At = Vector2{0, gauge ? -gauge->_lowersSkills : 0};
    _goPresets->SetActive(!gauge || !gauge->_hidesPresets);
    for (const Ref<GameObject>& object : _hideUiList) object->SetActive(!isHidden);
    shellState.IsUiMode = isHidden;
}

void CvsInGame::BackBottomRootHidUI(bool isHidden) { _goBackBottomRoot->SetActive(!isHidden); }

void CvsInGame::DimForBoss(eStageType type) {
    // Any other mode restores full alpha, so leaving the boss undoes the dimming.
    const float alpha = type == eStageType::StageBoss ? AlphaAgainstBoss : 1;
    for (const Ref<Group>& group : _bossDimmed) {
        Tween::Start(this).To(group, &Group::Alpha, alpha, DimSeconds).RealTime();
    }
}

void CvsInGame::RefreshEventBtn() {
    if (Utils::IsContentLock(eButtonUnlockType::btn_event)) return;
    _goEventBtn->SetActive(KxSpecData::GetEvent() != nullptr);
    // Raised also when no event runs, so that listeners can drop the old picture.
    KxEventHandler::CallChangeEvent();
}

void CvsInGame::RefreshSpecialEventBtn() {
    if (Utils::IsContentLock(eButtonUnlockType::btn_special_event)) return;
    _goSpecialEventBtn->SetActive(KxSpecData::GetSpecialEvent() != nullptr);
}

void CvsInGame::RefreshPreset() {
    _presets->Show(KxUserData::Mine().GetPresetIdx(), &Utils::IsEmptyPreset);
}

void CvsInGame::RefreshSkillButtons() {
    if (!_heroSkillEntity) return;
    const HeroSkillEntity::SkillList& skills = _heroSkillEntity->GetCurrentSkillList();
    for (std::size_t i = 0; i < _buttonSkills.size(); ++i) {
        // Slots beyond the list are emptied: with four skills, the slots at index 4 and up get
        // null and lose what they showed before.
        _buttonSkills[i]->Init(i < skills.size() ? skills[i] : nullptr);
    }
}

void CvsInGame::CallBackSwap() {
    RefreshSkillButtons();
    KxUserData::AddMission(eMissionCondition::swap_cnt, 1);
}

void CvsInGame::OfferStageClearAd() {
    if (KxUserData::Mine().Profile()._stageClearAdsData._noShowStepQ.empty()) return;
    // The step is popped when the popup's turn comes, not when it is reserved, so it stays queued
    // while waiting. Saving afterwards stores the shortened queue.
    KxUi::ReservePopup(ePopup::PopupStageClearAD, [] {
        KxUi::Open<PopupStageClearAds>(
            KxUserData::Mine().Profile()._stageClearAdsData.PopNoShowStep());
        KxUserData::SaveData();
    });
}

void CvsInGame::OnClickPresetIdx(int index) { Utils::TryChangePreset(index); }

void CvsInGame::OnClickMenu() { _menu->SetActive(true); }

void CvsInGame::OnClickSafeMode() {
    if (CvsSafeMode::ins) CvsSafeMode::ins->SetActiveSafeMode(true);
}

void CvsInGame::OnClickSwap() {
    if (_heroSkillEntity) _heroSkillEntity->SetWeapon();
}

}  // namespace game
