// The skills that costumes give in the hero arena, and their slots in a preset.

#include "core/Constants.h"
#include "modes/heroarena/PvpHero.h"
#include "modes/heroarena/lobby/HeroArenaPages.h"
#include "playerdata/collection/CostumeUserData.h"
#include "tables/collection/CostumeTables.h"

namespace game {

COMPONENT(CellPVPSkill);
COMPONENT(PVPSkillSettingUI);

// Number of the arena item that opens the last slot, not a slot index.
static constexpr int LastSlotItem = 3;
static constexpr std::size_t ArenaSlots = Utils::MAX_PVP_SKILL_SLOT;

static PvpSkillPresetData& MyArenaSkills() { return KxUserData::Mine().GetPvpSkillPresetData(); }

// A costume the player has no record of counts as level 0, the same value by which Owned() leaves
// a costume out.
static int LevelOfCostume(int costumeId) {
    const CostumeUserData* costume = KxUserData::Mine().GetCostume(costumeId);
    return costume ? costume->_level : 0;
}

// The result is a bound for slot indices: a slot is locked when its index is not below it. With
// item 3 off, that is the last slot alone.
std::size_t OpenArenaSlots(const UserDataEntity& owner) {
    return owner.IsOnPVPItem(LastSlotItem) ? ArenaSlots : ArenaSlots - 1;
}

// Level, not _isHave, decides what is owned. The two starting outfits, costumes without a spec row
// and rows with special_stat_type 0 are left out. Entries keep both flags false, and the lookups
// by equality in PVPSkillSettingUI rely on that.
std::vector<ArenaSkill> ArenaSkill::Owned() {
    std::vector<ArenaSkill> skills;
    for (const CostumeUserData& costume : KxUserData::Mine().Costume()._costumeList) {
        const int id = costume._costumeId;
        const bool isFirstOutfit =
            id == CostumeUserData::DefaultDaggerId || id == CostumeUserData::DefaultBowId;
        const CostumeSpecData* row = costume.GetSpecData();
        if (costume._level != 0 && !isFirstOutfit && row && row->special_stat_type != 0)
            skills.push_back({id});
    }
    return skills;
}

// The result has ArenaSlots entries however short the equipped list is; places past its end hold
// None. The lock depends on the index alone, so a skill already in the last slot is still listed
// when that slot is locked.
std::vector<ArenaSkill> ArenaSkill::Slots() {
    const std::vector<int>& equipped = MyArenaSkills()._equipList;
    std::vector<ArenaSkill> slots;
    for (std::size_t slot = 0; slot < ArenaSlots; ++slot) {
        slots.push_back({.CostumeId = slot < equipped.size() ? equipped[slot] : None,
                         .IsSlot = true,
                         .IsLocked = slot >= OpenArenaSlots(KxUserData::Mine())});
    }
    return slots;
}

// Costumes 1 to 12 must have a level before Owned() is read, or it would skip them. A higher level
// they already have is kept.
void EquipSampleArenaSkills() {
    for (int id = 1; id <= 12; ++id) {
        CostumeUserData& costume = KxUserData::Mine().Costume()._costumeList.Get(id);
        costume._isHave = true;
        costume._level = std::max(costume._level, 1);
    }
    for (const ArenaSkill& skill : ArenaSkill::Owned()) {
        // The size is read again for each skill, so equipping stops as soon as the list is full.
        if (MyArenaSkills()._equipList.size() < ArenaSlots) MyArenaSkills().Equip(skill.CostumeId);
    }
    for (const int item : {1, LastSlotItem}) PvpHero::Rules().SwitchItem(item, true);
}

// A null row stands for both an empty slot and an id without a spec row, and hides the icon and
// level. An empty open slot gets the plus; an empty locked one gets the lock instead. The equipped
// mark is left to the list of owned skills, since a filled slot already says as much.
void CellPVPSkill::Show(const ArenaSkill& skill) {
    _skill = skill;
    const CostumeSpecData* row =
        skill.CostumeId != ArenaSkill::None ? KxSpecData::GetCostume(skill.CostumeId) : nullptr;
    _imgSkillIcon->GetGameObject().SetActive(row != nullptr);
    if (row) _imgSkillIcon->Sprite = KxRes::GetPVPSkillIcon(row->special_stat_type);
    _txtLevel->Value = row ? "Lv." + ToText(LevelOfCostume(skill.CostumeId)) : "";
    _goEquip->SetActive(!skill.IsSlot && MyArenaSkills().IsEquip(skill.CostumeId));
    _goPlus->SetActive(!row && !skill.IsLocked);
    _goLock->SetActive(skill.IsLocked);
}

// Reads the skill kept by the last Show(), so a cell must be filled before it is selected. Slot
// cells stay without a highlight.
void CellPVPSkill::SetSelected(bool isSelected) {
    _goSelect->SetActive(isSelected && !_skill.IsSlot);
}

// A cell outside a list can also show an unequipped skill with IsSlot false, so a negative index
// is turned away first.
bool CellPVPSkill::IsSpare() const {
    return Index() >= 0 && !_skill.IsSlot && !MyArenaSkills().IsEquip(_skill.CostumeId);
}

// Asks which of four skills makes way for another.
class PopupPvpSkillEquip : public Popup {
public:
    DESCRIBE(PopupPvpSkillEquip, Popup);

    void Init(int costumeId, std::function<void()> onSwapped) {
        _costumeId = costumeId;
        _onSwapped = std::move(onSwapped);
        _selectCell->Show({costumeId});
        if (const CostumeSpecData* costume = KxSpecData::GetCostume(costumeId))
            _txtTitle->Value = costume->GetCostumeSkillName(false);
        _slotCells->Show(ArenaSkill::Slots());
    }

private:
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<CellPVPSkill>, _selectCell);
    FIELD(Ref<ItemList>, _slotCells);

    // Taking the callback out first makes the swap happen once: a second tap before the popup has
    // closed finds it empty and returns. The local copy is then called after the new skill is in
    // its slot and saved, so the page redraws from the changed preset.
    HANDLER(OnClickSlot, int slot) {
        const auto onSwapped = std::exchange(_onSwapped, {});
        if (!onSwapped) return;
        MyArenaSkills().Equip(_costumeId, slot);
        KxUserData::SavePvpData({}, true);
        onSwapped();
        ClosePopup();
    }

    int _costumeId = ArenaSkill::None;
    std::function<void()> _onSwapped;
};
COMPONENT(PopupPvpSkillEquip);

// RefreshUI() reads _chosen, so it is set first. It is the first skill in wardrobe order, which
// need not be the top cell once equipped skills have moved up.
void PVPSkillSettingUI::Open() {
    const std::vector<ArenaSkill> owned = ArenaSkill::Owned();
    _chosen = owned.empty() ? ArenaSkill::None : owned.front().CostumeId;
    ShowPage();
    RefreshUI();
    _cells->ScrollTo(0);
}

void PVPSkillSettingUI::RefreshUI() {
    std::vector<ArenaSkill> owned = ArenaSkill::Owned();
    // Equipped skills come first, and a stable partition keeps wardrobe order within both groups.
    // With 2, 5 and 7 owned and 7 equipped, the list reads 7, 2, 5.
    std::stable_partition(owned.begin(), owned.end(), [](const ArenaSkill& skill) {
        return MyArenaSkills().IsEquip(skill.CostumeId);
    });
    _cells->Show(std::move(owned));
    // Equality compares the flags too; this matches because owned entries have both false. The
    // index is looked up after Show(), as equipping moves cells.
    _cells->Select(_cells->IndexOf(ArenaSkill{_chosen}));
    _cellPVPSkillEquips->Show(ArenaSkill::Slots());

    _goInfo->SetActive(_chosen != ArenaSkill::None);
    if (_chosen == ArenaSkill::None) return;
    _cell->Show({_chosen});
    _txtName->Value = KxSpecData::GetCostume(_chosen)->GetCostumeSkillName(false);
    const auto* level = KxSpecData::GetCostumeLevelInfo(_chosen, LevelOfCostume(_chosen));
    _txtDesc->Value = level ? level->GetSkillOptionToString() : "";
    _goEquipButton->SetActive(!MyArenaSkills().IsEquip(_chosen));
    _goUnEquipButton->SetActive(MyArenaSkills().IsEquip(_chosen));
}

// The index belongs to the sorted list on screen, so the skill is read from there and not from
// Owned(), whose order can differ.
void PVPSkillSettingUI::OnClickCell(int index) {
    _chosen = _cells->Items<ArenaSkill>().at(index).CostumeId;
    RefreshUI();
}

void PVPSkillSettingUI::OnClickMyEquipCell(int slot) {
    // Built anew from the id alone: the slot's own entry has IsSlot true and would equal nothing
    // in the owned list. An empty slot gives None, which is not found either and leads to the
    // alert.
    const ArenaSkill held{_cellPVPSkillEquips->Items<ArenaSkill>().at(slot).CostumeId};
    const int index = _cells->IndexOf(held);
    if (index == ItemList::None) return KxUi::ShowAlert(ToLocalizedString("skill_slot_empty_desc"));
    OnClickCell(index);
}

void PVPSkillSettingUI::OnClickEquip() {
    // Compared with the full number of slots, not with OpenArenaSlots(). When the list is full,
    // the popup does the equipping and calls back.
    if (MyArenaSkills()._equipList.size() >= ArenaSlots) {
        // The page is held by a Ref and tested, since it may be gone by the time a slot is picked.
        KxUi::Open<PopupPvpSkillEquip>(_chosen, [page = Ref(this)] {
            if (page) page->ShowChange();
        });
        return;
    }
    MyArenaSkills().Equip(_chosen);
    ShowChange();
}

void PVPSkillSettingUI::OnClickUnEquip() {
    MyArenaSkills().UnEquip(_chosen);
    ShowChange();
}

void PVPSkillSettingUI::ShowChange() {
    RefreshUI();
    Celebrate({.Pop = &_cellPVPSkillEquips->GetGameObject(), .Sound = "eq"});
}

}  // namespace game
