#include "growth/skills/PopupSkill.h"

#include "core/KxEventHandler.h"
#include "core/rewards/RewardData.h"
#include "core/rules/PlayRules.h"
#include "core/text/Extensions.h"
#include "engine/sound/Sound.h"
#include "engine/ui/layout/Canvas.h"
#include "growth/skills/PopupSkillEquip.h"
#include "growth/skills/SkillActions.h"
#include "growth/skills/SkillInfo.h"
#include "growth/skills/SkillMasterUI.h"
#include "growth/skills/SkillSlot.h"
#include "playerdata/KxUserData.h"
#include "playerdata/UserDataEntity.h"
#include "playerdata/collection/CollectionUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "shell/KxNoti.h"
#include "shell/KxUi.h"
#include "shell/cells/CellSkill.h"
#include "shell/guide/GuidContent.h"
#include "shell/widgets/CommonTab.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/hero/SkillTables.h"

namespace game {

COMPONENT(PopupSkill);

constexpr int CollectionTab = 3;
constexpr auto EquipStep = "btn_skill_equip";  // of the guide

static bool IsMergeOpen() { return !Utils::IsContentLock(eButtonUnlockType::btn_skill_merge); }

static bool CanLevelUp(const SkillSpecData* skill) {
    return LevelUpSkill(*skill).Refusal().empty();
}

static bool WaitsToBeEquipped(const SkillSpecData* skill) {
    return GetSkillLevel(*skill) > 0 && !IsSkillEquipped(*skill);
}

void PopupSkill::Opened() {
    Popup::Opened();
    const bool holdsBow = KxUserData::Mine().GetWeaponType() == eWeaponType::bow;
    _skillType = holdsBow ? eSkillType::bow : eSkillType::dagger;
    _selected = nullptr;
    RefreshUI();
}

void PopupSkill::AgainEnable(ePopup) { RefreshUI(true); }

// Single level-ups reach the stats only now.
void PopupSkill::OnDisablePopup() {
    Popup::OnDisablePopup();
    if (std::exchange(_isLevelUp, false)) {
        TitleUserData::RegisterHaveSkillLevel45Upper();
        KxEventHandler::CallWingStatsRefresh(true);
    }
    ClearNewDots();
    CellSkill::IsShowTranscendDungeonBanSkill = false;
}

void PopupSkill::ClearNewDots() const {
    KxNoti::ClearAll(Format("tab_skill/subtab_{0}/cell_new", ToName(_skillType)));
}

void PopupSkill::OnClickSkillType(int tab) {
    ClearNewDots();
    if (tab == CollectionTab) {
        KxUi::OpenPopup(ePopup::PopupSkillCollection);
        return;
    }
    _skillType = eSkillType{tab};
    _selected = nullptr;
    RefreshUI();
}

void PopupSkill::RefreshUI(bool isPunch) {
    const UserDataEntity& player = KxUserData::Mine();
    const eWeaponType weapon = _skillType == eSkillType::passive ? player.GetWeaponType()
                               : _skillType == eSkillType::bow   ? eWeaponType::bow
                                                                 : eWeaponType::dagger;
    _hero->ModelName = "costume_" + ToText(player.GetEquipCostumeId(weapon));
    _tabs->OnClickCell(static_cast<int>(_skillType));
    FillList();
    ShowSkillSlots(_slotCells, ToName(_skillType), isPunch);
    _skillMasterUI->GetGameObject().SetActive(IsMergeOpen());
    _skillMasterUI->RefreshUI();

    if (!_selected && !_skills.empty()) {
        const auto equipped =
            std::ranges::find_if(_skills, [](auto* skill) { return IsSkillEquipped(*skill); });
        _selected = equipped != _skills.end() ? *equipped : _skills.front();
    }
    SelectCell(_selected);
}

void PopupSkill::FillList() {
    _skills = KxSpecData::GetSkills(_skillType);
    if (!IsMergeOpen()) std::erase_if(_skills, [](auto* skill) { return skill->grade == "sss"; });
    for (std::size_t i = 0; const auto& cell : _cells.Show(_skills.size(), *_goCells)) {
        cell->Init(_skills[i++]);
    }
}

void PopupSkill::FollowCell(CellSkill& cell, std::size_t index) {
    Button& button = *cell.GetGameObject().GetComponent<Button>();
    button.Click.Add(this, [=, this] { SelectCell(_skills.at(index)); });
}

void PopupSkill::SelectCell(const SkillSpecData* skill) {
    _selected = skill;
    if (!skill) return;
    KxNoti::ClearNoti(Format("tab_skill/subtab_{0}/cell_new{1}", skill->weapon_type, skill->rNo));
    for (const Ref<CellSkill>& cell : _cells.Shown()) cell->SetSelected(cell->Row() == skill);
    _skillInfo->Init(*skill);
    RefreshBtn();
    PointToNextStep();
}

void PopupSkill::RefreshBtn() {
    const bool isEquipped = IsSkillEquipped(*_selected);
    _btnAllLevelUp->LooksEnabled = std::ranges::any_of(_skills, CanLevelUp);
    _btnLevelUp->LooksEnabled = CanLevelUp(_selected);
    _btnEquip->GetGameObject().SetActive(GetSkillLevel(*_selected) > 0);
    _btnEquip->LooksEnabled = !isEquipped;
    _txtEqBtn->Key = isEquipped ? "un_equip" : "equip";
}

// The way to equipping a skill leads over its tab, then its cell, then the button.
void PopupSkill::PointToNextStep() {
    const auto pointIf = [](bool isNext, GuidContent& guide) {
        guide.SetPath(isNext ? EquipStep : "");
    };
    const bool isHere = std::ranges::any_of(_skills, WaitsToBeEquipped);
    const bool isChosen = WaitsToBeEquipped(_selected);
    for (int tab = 0; tab < std::ssize(_tabGuides); ++tab) {
        pointIf(!isHere &&
                    std::ranges::any_of(KxSpecData::GetSkills(eSkillType{tab}), WaitsToBeEquipped),
                *_tabGuides[tab]);
    }
    for (const Ref<CellSkill>& cell : _cells.Shown()) {
        pointIf(!isChosen && WaitsToBeEquipped(cell->Row()),
                *cell->GetGameObject().GetComponent<GuidContent>());
    }
    pointIf(isChosen, *_equipGuide);
}

void PopupSkill::OnClickSlotCell(int slotIdx) {
    if (const SkillSpecData* skill = GetSkillInSlot(ToName(_skillType), slotIdx)) {
        SelectCell(skill);
    } else if (slotIdx < Utils::GetMaxSkillSlot()) {
        KxUi::ShowAlert(ToLocalizedString("skill_slot_empty_desc"));
    }
}

void PopupSkill::OnClickEquip() {
    if (!_selected) return;
    EquipSkill equip(*_selected);
    if (IsSkillEquipped(*_selected)) {
        UnEquipSkill(*_selected);
    } else if (equip.Run()) {
        Sound::Play("eq");
        Cheer();
    } else if (equip.Refusal() == EquipSkill::NoFreeSlot) {
        KxUi::OpenPopup<PopupSkillEquip>(ePopup::PopupSkillEquip)->Init(*_selected);
    } else {
        KxUi::ShowAlert(ToLocalizedString(equip.Refusal()));
    }
    RefreshUI(true);
}

void PopupSkill::OnClickLevelUp() {
    if (!_selected) return;
    LevelUpSkill step(*_selected);
    if (!step.Run()) return KxUi::ShowAlert(ToLocalizedString(step.Refusal()));
    Sound::Play("eqLevelUp");
    AfterLevelUp();
}

void PopupSkill::OnClickAllLevelUp() {
    std::vector<RewardData> risen;
    for (const SkillSpecData* skill : _skills) {
        if (!CanLevelUp(skill)) continue;
        while (LevelUpSkill(*skill).Run()) KxEventHandler::CallSkillStatsRefresh();
        RewardData& entry = risen.emplace_back();
        entry._eItemType = eItemType::skill;
        entry._id = skill->rNo;
        entry._skillSpecData = skill;
    }
    if (risen.empty()) return KxUi::ShowAlert(ToLocalizedString("skill_need_copies_desc"));
    KxUi::ShowRewards(risen, 1.5, "all_levelup");
    KxEventHandler::CallSkillStatsRefresh();
    KxNoti::Check(eNoti::SkillDiceNoti);
    AfterLevelUp();
}

void PopupSkill::AfterLevelUp() {
    _isLevelUp = true;
    KxNoti::Check(eNoti::CheckCollectNoti, static_cast<int>(eCollectionType::skill));
    KxNoti::Check(eNoti::ChecksssSkillMergeNoti);
    RefreshUI();
    Cheer();
}

void PopupSkill::OnClickRune() { KxUi::OpenPopup(ePopup::PopupSkillRune); }

void PopupSkill::Cheer() {
    _hero->Play("happy");
    Tween::Kill("Cheer", this);
    Tween::After(_hero->LengthOf("happy"), this, [this] { _hero->Play("idle"); })
        .RealTime()
        .Id("Cheer");
}

}  // namespace game
