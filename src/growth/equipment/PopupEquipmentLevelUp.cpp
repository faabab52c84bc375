/*
 * Spends stones on the next level of one piece of equipment, or takes a chance at raising its
 * level cap. LevelCheck is the hub: Init and both buttons end there, and it reads the piece's
 * record afresh to choose between the two layouts or to close the popup. The click handlers run a
 * player action, celebrate what worked, and go through AfterAction, which announces the change
 * before the popup redraws.
 */
#include "game/dev/Showcase.h"
#include "growth/equipment/EquipmentInfo.h"
#include "growth/equipment/EquipmentPopups.h"
#include "playerdata/collection/CollectionUserData.h"
#include "shell/cells/CellEquipment.h"

namespace game {

// Levels for stones, and at each cap the breakthrough. It closes at the top level.
class PopupEquipmentLevelUp : public Popup {
public:
    DESCRIBE(PopupEquipmentLevelUp, Popup);

    // Keeps only the address of the row, so the row has to outlive the popup. A piece that is
    // already at its top level makes LevelCheck close the popup straight from here.
    void Init(const EquipmentSpecData& row) {
        _row = &row;
        _cellEquip->Init(&row);
        _txtName->Value = EquipmentName(row);
        LevelCheck();
    }

private:
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<CellEquipment>, _cellEquip);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtLevel);
    FIELD(Ref<CurrencyItem>, _money);
    FIELD(Ref<GameObject>, _goLevelUpRoot);
    FIELD(std::vector<Ref<Text>>, _txtLevels);  // now and next
    FIELD(std::vector<Ref<Text>>, _txtStats);
    FIELD(Ref<PriceButton>, _btnLevelUp);
    FIELD(Ref<GameObject>, _goOverLevelRoot);
    FIELD(Ref<StatLine>, _cap);
    FIELD(Ref<Text>, _txtSuccPer);
    FIELD(Ref<PriceButton>, _btnOverLevel);

    HANDLER(OnClickLevelUp) {
        if (!KxUi::Try(LevelUpEquipment(*_row))) return _btnLevelUp->Stop();
        Cheer(*_btnLevelUp, "eqLevelUp");
        AfterAction();
    }

    HANDLER(OnClickOverLevelUp) {
        // The attempt has a name because its outcome is read after the try. TryChance only tells
        // whether the attempt took place; a lost chance skips the celebration but still refreshes.
        OverLevelEquipment attempt(*_row);
        if (!KxUi::TryChance(attempt)) return;
        if (attempt.HasSucceeded()) Cheer(*_btnOverLevel, "");
        AfterAction();
    }

    void OnHidden() override {
        KxNoti::Check(eNoti::CheckCollectNoti, static_cast<int>(eCollectionType::equipment));
    }

    void Cheer(Component& button, std::string_view sound) {
        Celebrate({.Sparks = &button.GetGameObject(),
                   .Flash = &_cellEquip->GetGameObject(),
                   .Pop = &_txtLevel->GetGameObject(),
                   .Sound = sound});
    }

    void AfterAction() {
        KxEventHandler::CallEquipRefresh();
        LevelCheck();
    }

    void LevelCheck() {
        _txtLevel->Value = EquipmentLevelText(*_row);
        // Has to come before the rest: below, the stats of level + 1 are asked for, and a piece at
        // the top has no such level.
        if (IsAtTopLevel(*_row)) {
            _btnLevelUp->Stop();
            return ClosePopup();
        }
        const bool isAtCap = GetDueOverLevel(*_row) != nullptr;
        const int level = RecordOf(*_row)._level;
        _txtTitle->Key = isAtCap ? "over_level" : "btn_level_up";
        _money->Show(isAtCap ? eItemType::eqOverStone : eItemType::eqStone);
        _goLevelUpRoot->SetActive(!isAtCap);
        _goOverLevelRoot->SetActive(isAtCap);
        if (isAtCap) {
            const OverLevelEquipment attempt(*_row);
            _cap->Show({ToLocalizedString("equipment_level_cap"), "Lv." + ToText(level),
                        "Lv." + ToText(GetNextLevelCap(*_row))});
            _txtSuccPer->Value = attempt.ChanceText();
            return _btnOverLevel->Show(attempt);
        }
        // Step 0 fills the texts for now and step 1 those for next, so both lists need two
        // entries. At level 259 they read Lv.259 and Lv.260.
        for (const int step : {0, 1}) {
            _txtLevels[step]->Value = "Lv." + ToText(level + step);
            _txtStats[step]->Value = MainStatText(*_row, level + step);
        }
        _btnLevelUp->Show(LevelUpEquipment(*_row));
    }

    const EquipmentSpecData* _row = nullptr;
};
COMPONENT(PopupEquipmentLevelUp);

void OpenEquipmentLevelUp(const EquipmentSpecData& row) { KxUi::Open<PopupEquipmentLevelUp>(row); }

// Writes the record directly, without paying for levels. With _overLevelUp at 260, level 259 still
// shows the level-up layout and level 260 the breakthrough.
static void ShowLevelUpAt(int level) {
    const EquipmentSpecData& row = BestStarOf(*KxSpecData::GetEquipment(25));
    RecordOf(row)._level = level;
    RecordOf(row)._overLevelUp = 260;
    Showcase::Give("eqStone", 1e9);
    OpenEquipmentLevelUp(row);
}

static const bool isEquipmentLevelUpShown =
    Showcase::Add("PopupEquipmentLevelUp/level", {.Day = 365}, [] { ShowLevelUpAt(259); }) &&
    Showcase::Add("PopupEquipmentLevelUp/cap", {.Day = 365}, [] { ShowLevelUpAt(260); });

}  // namespace game
