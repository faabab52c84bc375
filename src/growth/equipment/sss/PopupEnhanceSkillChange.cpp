/*
 * Lists the power attacks of one weapon, equips an opened one and unlocks further ones. Init pairs
 * the weapon with each skill of its group and runs again after an unlock, so that the locks and
 * the unlock button follow the record. Equipping is done by the cell itself, which writes to the
 * record, saves and reports the change.
 */
#include "game/dev/Showcase.h"
#include "growth/equipment/EquipmentPopups.h"
#include "growth/equipment/sss/SssActions.h"
#include "shell/Screen.h"
#include "tables/hero/SkillTables.h"

namespace game {

namespace {

struct SkillOfWeapon {
    const EquipmentSpecData* Weapon = nullptr;
    const EnhanceSkillSpecData* Skill = nullptr;

    // Compares the two addresses, not the contents. OnClickUnlock needs it to find the opened
    // skill in the list, which works as long as a skill is always handed out as the same row.
    bool operator==(const SkillOfWeapon&) const = default;
};

class CellEnhanceChange : public ListCell<SkillOfWeapon> {
public:
    DESCRIBE(CellEnhanceChange);

    void Show(const SkillOfWeapon& item) override {
        _item = item;
        const bool isOpen = IsUnlocked(*item.Weapon, *item.Skill);
        // A cell is in one of three states: closed shows the lock, open and in use shows the mark,
        // and open but unused shows the equip button.
        const bool isInUse =
            isOpen && RecordOf(*item.Weapon).GetEnhanceSkillSpecData() == item.Skill;
        _imgRow->Skin = isInUse ? "row-ready" : "inset";
        _imgIcon->Sprite = KxRes::GetEnhanceSkillIconSprite(item.Skill->ability_type);
        _txtDesc->Value = item.Skill->StatToString();
        _goLock->SetActive(!isOpen);
        _goEq->SetActive(isInUse);
        _btnEquip->SetActive(isOpen && !isInUse);
    }

    void Cheer(std::string_view sound) {
        GameObject* icon = &_imgIcon->GetGameObject();
        Celebrate({.Sparks = icon, .Flash = &GetGameObject(), .Pop = icon, .Sound = sound});
    }

private:
    FIELD(Ref<Image>, _imgRow);
    FIELD(Ref<Image>, _imgIcon);
    FIELD(Ref<Text>, _txtDesc);
    FIELD(Ref<GameObject>, _goLock);
    FIELD(Ref<GameObject>, _goEq);
    FIELD(Ref<GameObject>, _btnEquip);
    HANDLER(OnClickEq) {
        EquipmentUserData& weapon = RecordOf(*_item.Weapon);
        // The choice is held twice, on the weapon and in its active preset, and both must be
        // written together. The cell reads its state back through GetEnhanceSkillSpecData.
        weapon._enhanceSkillId = weapon.GetEquipEnhancePreset()._enhanceSkillId = _item.Skill->rNo;
        KxUserData::SaveData();
        Cheer("eq");
        TellOfChange();
    }

    SkillOfWeapon _item;
};
COMPONENT(CellEnhanceChange);

}  // namespace

// The power attacks of an SSS weapon: opening one, and choosing that of the active preset.
class PopupEnhanceSkillChange : public Popup {
public:
    DESCRIBE(PopupEnhanceSkillChange, Popup);

    // Also serves as the redraw after an unlock, so it must stay fit to run more than once on an
    // open popup.
    void Init(const EquipmentSpecData& row) {
        _row = &row;
        std::vector<SkillOfWeapon> items;
        for (const auto* skill : KxSpecData::GetEnhanceSkills(row.enhanced_attack_group_id))
            items.push_back({&row, skill});
        _list->Show(std::move(items));
        _btnUnlock->Show(UnlockEnhanceSkill(row));
        // An obstacle hides the unlock part altogether instead of being explained on the button.
        _goUnlock->SetActive(UnlockEnhanceSkill(row).Obstacle().empty());
    }

private:
    FIELD(Ref<ItemList>, _list);
    FIELD(Ref<GameObject>, _goUnlock);
    FIELD(Ref<PriceButton>, _btnUnlock);
    HANDLER(OnClickUnlock) {
        if (!KxUi::Try(UnlockEnhanceSkill(*_row))) return;
        // The list is rebuilt first, so that the cell cheered below already shows its skill as
        // open.
        Init(*_row);
        // Relies on a new unlock being added at the end of _enhanceSkills. The try has succeeded
        // by now, so the list is not empty.
        const auto* opened = KxSpecData::GetEnhanceSkill(RecordOf(*_row)._enhanceSkills.back());
        const int index = _list->IndexOf(SkillOfWeapon{_row, opened});
        _list->ScrollTo(index);
        // Cells are taken to stand in the order of the items, so one index serves for both.
        _list->Cells<CellEnhanceChange>().at(index)->Cheer("eqOver1");
    }

    const EquipmentSpecData* _row = nullptr;
};
COMPONENT(PopupEnhanceSkillChange);

void OpenEnhanceSkillChange(const EquipmentSpecData& row) {
    KxUi::Open<PopupEnhanceSkillChange>(row);
}

static void ShowPowerAttacks(int equipId, int unlocks) {
    KxUserData::AddEquipment(equipId, 1);
    Showcase::Give("gem", 10'000);
    // Makes a new action each time, because every unlock changes the record that the next one
    // starts from.
    for (int i = 0; i < unlocks; ++i) UnlockEnhanceSkill(*KxSpecData::GetEquipment(equipId)).Run();
    OpenEnhanceSkillChange(*KxSpecData::GetEquipment(equipId));
}

static const bool arePowerAttacksShown =
    Showcase::Add("PopupEnhanceSkillChange/dagger", [] { ShowPowerAttacks(25, 1); }) &&
    Showcase::Add("PopupEnhanceSkillChange/all-open", [] { ShowPowerAttacks(61, 5); });

}  // namespace game
