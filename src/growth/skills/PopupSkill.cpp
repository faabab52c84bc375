/*
 * Runs the skill screen, where the player browses skills by tab, equips them, levels them up and
 * goes on to their runes. `_skillType` and `_selected` are the state that everything else is drawn
 * from: `ShowTab` sets the type and drops the selection, `RefreshUI` fills the list and picks a
 * skill if none is selected, and `SelectCell` updates the details, the buttons and the guide.
 * Click handlers change the player's data and then call `RefreshUI`. Stats after single level-ups
 * wait until the popup closes, with `_isLevelUp` as the reminder.
 */
#include "core/KxEventHandler.h"
#include "core/rules/PlayRules.h"
#include "growth/runes/RunePopups.h"
#include "growth/skills/PopupSkillEquip.h"
#include "growth/skills/SkillActions.h"
#include "growth/skills/SkillInfo.h"
#include "growth/skills/SkillMasterUI.h"
#include "growth/skills/SkillMerge.h"
#include "growth/skills/SkillSlot.h"
#include "playerdata/KxUserData.h"
#include "playerdata/UserDataEntity.h"
#include "playerdata/collection/CollectionUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "shell/Screen.h"
#include "shell/cells/CellSkill.h"
#include "shell/guide/UiUnlockBtn.h"
#include "shell/widgets/UIRedDot.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/hero/SkillTables.h"

namespace game {

// The hero's skills, a tab for each weapon and one for the passive ones: equipping and levelling.
class PopupSkill : public Popup {
public:
    DESCRIBE(PopupSkill, Popup);

    void Opened() override;
    void AgainEnable(ePopup closedAbove) override;
    void OnDisablePopup() override;
    void OnCreate() override {
        // The screen starts on the tab of the weapon in hand; any weapon but the bow leaves the
        // dagger tab.
        if (KxUserData::Mine().GetWeaponType() == eWeaponType::bow) _skillType = eSkillType::bow;
    }
    // The flag is static and shared by all skill cells, so it would mark skills on other screens
    // if it stayed set.
    void OnDestroy() override { CellSkill::IsShowTranscendDungeonBanSkill = false; }

private:
    FIELD(Ref<Stand>, _hero);
    FIELD(Ref<SkillInfo>, _skillInfo);
    FIELD(Ref<SkillMasterUI>, _skillMasterUI);
    FIELD(Ref<CommonTab>, _tabs);
    FIELD(std::vector<Ref<GameObject>>, _goHaveToGo);  // on the tabs
    FIELD(std::vector<Ref<SkillSlot>>, _slotCells);
    FIELD(Ref<ItemList>, _list);
    FIELD(Ref<Text>, _txtResting);
    FIELD(Ref<Button>, _btnAllLevelUp);
    FIELD(Ref<Button>, _btnLevelUp);
    FIELD(Ref<Button>, _btnRune);
    FIELD(Ref<UIRedDot>, _redDotDice);
    FIELD(Ref<GameObject>, _btnEquip);
    FIELD(Ref<Image>, _imgEquip);
    FIELD(Ref<Text>, _txtEqBtn);
    FIELD(Ref<GuidContent>, _equipGuide);
    HANDLER(OnClickSkillType, int tab);
    HANDLER(OnClickCell, int index) { SelectCell(Skills().at(index)); }
    HANDLER(OnClickSlotCell, int slotIdx);
    HANDLER(OnClickEquip);
    HANDLER(OnClickLevelUp);
    HANDLER(OnClickAllLevelUp);
    HANDLER(OnClickRune);
    HANDLER(ClearNewDots);

    // A new level of the hero may open a slot.
    void OnEnable() override {
        // Only the slots are drawn again here, so the selection and the list stay as they are.
        KxEventHandler::CallHeroLevelUp.Add(
            this, [this] { ShowSkillSlots(_slotCells, ToName(_skillType), false); },
            eSpan::Enabled);
    }

    // Reads back the rows that the list shows, so a cell index always fits the filtered order.
    const std::vector<const SkillSpecData*>& Skills() const {
        return _list->Items<const SkillSpecData*>();
    }
    void ShowTab(eSkillType type);
    void RefreshUI(bool isPunch = false);
    void SelectCell(const SkillSpecData* skill);
    void RefreshBtn();
    void PointToNextStep();
    void AfterLevelUp();

    eSkillType _skillType = eSkillType::dagger;
    const SkillSpecData* _selected = nullptr;
    bool _isLevelUp = false;  // since it opened
};
COMPONENT(PopupSkill);

constexpr int SkillTypeCount = 3;
constexpr auto EquipStep = "btn_skill_equip";  // of the guide

static bool IsMergeOpen() { return !Utils::IsContentLock(eButtonUnlockType::btn_skill_merge); }

static bool CanLevelUp(const SkillSpecData& skill) { return LevelUpSkill(skill).IsAllowed(); }

// Owned but in no slot. The pointer must not be null.
static bool WaitsToBeEquipped(const SkillSpecData* skill) {
    return GetSkillLevel(*skill) > 0 && !IsSkillEquipped(*skill);
}

// Keeps the hero out of the transcend dungeon.
static bool HasToGo(const SkillSpecData* skill) {
    // Null is allowed, because `Opened` asks about the selection, which is empty on a tab without
    // skills.
    return skill && CellSkill::IsResting(*skill) && IsSkillEquipped(*skill);
}

static bool HoldsOneToGo(eSkillType type) {
    return std::ranges::any_of(KxSpecData::GetSkills(type), HasToGo);
}

// Opens the usual tab first, then moves to the first tab with a skill that has to be taken off.
// `ShowTab` selects such a skill by itself, which ends the loop; if there is none, the usual tab
// stays.
void PopupSkill::Opened() {
    Popup::Opened();
    ShowTab(_skillType);
    for (int tab = 0; tab < SkillTypeCount && !HasToGo(_selected); ++tab) {
        if (HoldsOneToGo(eSkillType{tab})) ShowTab(eSkillType{tab});
    }
}

void PopupSkill::AgainEnable(ePopup closedAbove) {
    // The runes may have changed in that popup, so the stats and the dice dots are brought up to
    // date before the screen is drawn again.
    if (closedAbove == ePopup::PopupSkillRune) {
        KxEventHandler::CallSkillStatsRefresh();
        KxNoti::Check(eNoti::SkillDiceNoti);
    }
    RefreshUI(true);
}

// Single level-ups reach the stats only now.
void PopupSkill::OnDisablePopup() {
    Popup::OnDisablePopup();
    // Reading and resetting the flag in one step keeps a second close from repeating the refresh
    // without a new level-up.
    if (std::exchange(_isLevelUp, false)) {
        TitleUserData::RegisterHaveSkillLevel45Upper();
        KxEventHandler::CallSkillStatsRefresh();
    }
    ClearNewDots();
    CellSkill::IsShowTranscendDungeonBanSkill = false;
}

void PopupSkill::ClearNewDots() {
    KxNoti::ClearAll(Format("tab_skill/subtab_{0}/cell_new", ToName(_skillType)));
}

void PopupSkill::OnClickSkillType(int tab) {
    // Must come before `ShowTab`, since the path is built from the tab being left.
    ClearNewDots();
    ShowTab(eSkillType{tab});
}

void PopupSkill::ShowTab(eSkillType type) {
    _skillType = type;
    // With the selection empty, `RefreshUI` chooses a skill of the new tab; otherwise the details
    // would keep showing one from the old tab.
    _selected = nullptr;
    _tabs->OnClickCell(static_cast<int>(type));
    RefreshUI();
    _list->ScrollTo(0);
}

void PopupSkill::RefreshUI(bool isPunch) {
    _hero->Show(HeroModelFor(ToName(_skillType)));
    std::vector<const SkillSpecData*> skills = KxSpecData::GetSkills(_skillType);
    // Skills of grade SSS stay hidden until merging is unlocked. The vector is a copy, so the
    // table keeps them.
    if (!IsMergeOpen()) std::erase_if(skills, [](auto* skill) { return skill->grade == "sss"; });
    _list->Show(skills);
    _txtResting->GetGameObject().SetActive(CellSkill::IsShowTranscendDungeonBanSkill);
    CellSkill::TellOfResting(*_txtResting);
    for (int tab = 0; tab < SkillTypeCount; ++tab)
        _goHaveToGo[tab]->SetActive(HoldsOneToGo(eSkillType{tab}));
    ShowSkillSlots(_slotCells, ToName(_skillType), isPunch);
    _skillMasterUI->GetGameObject().SetActive(IsMergeOpen());
    _skillMasterUI->RefreshUI();

    // A selection that exists is kept, so a refresh after equipping or levelling stays on the same
    // skill. Otherwise the choice is a skill that has to go, then an equipped one, then the first
    // in the list.
    if (!_selected && !skills.empty()) {
        const auto isEquipped = [](auto* skill) { return IsSkillEquipped(*skill); };
        auto first = std::ranges::find_if(skills, HasToGo);
        if (first == skills.end()) first = std::ranges::find_if(skills, isEquipped);
        _selected = first != skills.end() ? *first : skills.front();
    }
    SelectCell(_selected);
}

// Choosing a skill counts as having seen it, so its dot for new skills goes out. With null, the
// details and buttons are left alone, which also spares `RefreshBtn` a null selection.
void PopupSkill::SelectCell(const SkillSpecData* skill) {
    _selected = skill;
    if (!skill) return;
    KxNoti::ClearNoti(Format("tab_skill/subtab_{0}/cell_new{1}", skill->weapon_type, skill->rNo));
    _list->Select(_list->IndexOf(skill));
    for (const Ref<SkillSlot>& slot : _slotCells) slot->MarkIf(*skill);
    _skillInfo->Init(*skill);
    RefreshBtn();
    PointToNextStep();
}

// Needs a selection. `LooksEnabled` is set for appearance, while the click handlers test the
// conditions again and can tell the player why not.
void PopupSkill::RefreshBtn() {
    const bool isEquipped = IsSkillEquipped(*_selected);
    // Looks at the skills of all tabs, as the button levels all of them.
    _btnAllLevelUp->LooksEnabled = std::ranges::any_of(KxSpecData::GetSkills(), CanLevelUp);
    _btnLevelUp->LooksEnabled = CanLevelUp(*_selected);
    _btnRune->LooksEnabled = GetSkillLevel(*_selected) > 0;
    _redDotDice->SetPath(
        Format("tab_skill/subtab_{0}/cell_dice{1}", _selected->weapon_type, _selected->rNo));
    _btnEquip->SetActive(GetSkillLevel(*_selected) > 0);
    _imgEquip->Skin = isEquipped ? "slot" : "button-green";
    _txtEqBtn->Key = isEquipped ? "un_equip" : "equip";
}

// The way to equipping a skill leads over its tab, then its cell, then the button.
void PopupSkill::PointToNextStep() {
    // An empty path takes the guide off an element, so each one is set on every call, not just the
    // one to point at.
    const auto pathIf = [](bool isNext) { return isNext ? EquipStep : ""; };
    // Tabs are pointed at only if this one has no skill waiting, and cells only if the selected
    // skill isn't waiting itself. With a waiting bow skill and none on the dagger tab, the bow tab
    // is marked first, then the cell, then the button.
    const bool isHere = std::ranges::any_of(Skills(), WaitsToBeEquipped);
    const bool isChosen = WaitsToBeEquipped(_selected);
    for (int tab = 0; tab < SkillTypeCount; ++tab) {
        const auto& skills = KxSpecData::GetSkills(eSkillType{tab});
        _tabs->Tab(tab).SetGuidePath(
            pathIf(!isHere && std::ranges::any_of(skills, WaitsToBeEquipped)));
    }
    for (const CellSkill* cell : _list->Cells<CellSkill>()) {
        cell->GetGameObject().GetComponent<GuidContent>()->SetPath(
            pathIf(!isChosen && WaitsToBeEquipped(cell->Row())));
    }
    _equipGuide->SetPath(pathIf(isChosen));
}

// Three cases: a filled slot selects its skill, an open but empty one says so, and a locked one
// gives the reason for its lock.
void PopupSkill::OnClickSlotCell(int slotIdx) {
    if (const SkillSpecData* skill = GetSkillInSlot(ToName(_skillType), slotIdx)) {
        SelectCell(skill);
    } else if (slotIdx < Utils::GetMaxSkillSlot()) {
        KxUi::ShowAlert(ToLocalizedString("skill_slot_empty_desc"));
    } else {
        KxUi::ShowAlert(UiUnlockBtn::ReasonOf(SkillSlot::LockOf(slotIdx)));
    }
}

void PopupSkill::OnClickEquip() {
    if (!_selected) return;
    // The action is kept in a variable because its refusal is read after `Run` fails.
    EquipSkill equip(*_selected);
    if (IsSkillEquipped(*_selected)) {
        UnEquipSkill(*_selected);
    } else if (equip.Run()) {
        Sound::Play("eq");
        _hero->Cheer();
    } else if (equip.Refusal() == EquipSkill::NoFreeSlot) {
        KxUi::OpenPopup<PopupSkillEquip>(ePopup::PopupSkillEquip)->Init(*_selected);
    } else {
        KxUi::ShowAlert(ToLocalizedString(equip.Refusal()));
    }
    RefreshUI(true);
}

// The stats are not refreshed here; `AfterLevelUp` sets the flag and `OnDisablePopup` catches up.
void PopupSkill::OnClickLevelUp() {
    if (!_selected) return;
    if (!KxUi::Try(LevelUpSkill(*_selected))) return;
    Celebrate({.Sparks = &_btnLevelUp->GetGameObject(),
               .Flash = &_skillInfo->GetGameObject(),
               .Pop = &_skillInfo->Icon(),
               .Sound = "eqLevelUp"});
    AfterLevelUp();
}

// Those of the other tabs, too.
void PopupSkill::OnClickAllLevelUp() {
    std::vector<RewardData> risen;
    for (const SkillSpecData& skill : KxSpecData::GetSkills()) {
        // Skills that can't rise are left out of the result. The others rise until refused, and
        // each appears once with its final level: from 3 to 6 gives a single "Lv.6".
        if (!CanLevelUp(skill)) continue;
        while (LevelUpSkill(skill).Run()) KxEventHandler::CallSkillStatsRefresh();
        risen.push_back(RewardOf(skill, 0));
        risen.back()._subText = "Lv." + ToText(GetSkillLevel(skill));
    }
    if (risen.empty()) return KxUi::ShowAlert(ToLocalizedString("skill_need_copies_desc"));
    KxUi::ShowRewards(risen, 1.5, "all_levelup");
    KxEventHandler::CallSkillStatsRefresh();
    // A higher level may open another rune slot, so the dice dots are checked again.
    KxNoti::Check(eNoti::SkillDiceNoti);
    AfterLevelUp();
}

void PopupSkill::AfterLevelUp() {
    _isLevelUp = true;
    KxNoti::Check(eNoti::CheckCollectNoti, static_cast<int>(eCollectionType::skill));
    RefreshUI();
    _hero->Cheer();
}

// A skill at level 0 has no runes to roll, so the tap explains this instead of opening the popup.
void PopupSkill::OnClickRune() {
    if (!_selected) return;
    if (GetSkillLevel(*_selected) > 0) return OpenSkillRune(*_selected);
    KxUi::ShowAlert(ToLocalizedString("skill_not_owned_desc"));
}

}  // namespace game
