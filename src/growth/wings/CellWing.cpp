// The row of a wing, and the two popups that tell more of it.

#include "growth/wings/CellWing.h"

#include "game/dev/Showcase.h"
#include "growth/essences/EssenceEquipping.h"
#include "growth/wings/BuyWing.h"
#include "growth/wings/WingButtons.h"
#include "growth/wings/WingedHero.h"
#include "playerdata/growth/WingUserData.h"
#include "shell/cells/CellWingEssence.h"
#include "tables/collection/EssenceTables.h"

namespace game {

// An essence in a wing, or the shadow of the kind that fits.
class CellWingEssenceSlot : public Component {
public:
    DESCRIBE(CellWingEssenceSlot);

    void Refresh(const WingSpecData& wing, const EssenceUserData* essence, bool isOpen) {
        const WingEssenceSpecData* row = essence ? essence->GetWingEssenceSpecData() : nullptr;
        _imgSlot->Sprite = KxRes::GetWingEssenceIconSprite(wing.equip_essence_type, false);
        _goAdd->SetActive(isOpen && !row);
        _tile->GetGameObject().SetActive(row != nullptr);
        if (!row) return;
        _tile->Show(CellWingEssence::LookOf(*row, false));
        _tile->SetLevel("Lv." + ToText(essence->_essenceLv));
    }

private:
    FIELD(Ref<Image>, _imgSlot);
    FIELD(Ref<GameObject>, _goAdd);
    FIELD(Ref<ItemTile>, _tile);
};
COMPONENT(CellWingEssenceSlot);

// Why it cannot be bought yet, or "".
static std::string StageLockText(const WingSpecData& row) {
    const BuyWing purchase(row);
    return !HasWing(row.wing_id) && purchase.IsStageLocked() ? purchase.RefusalText() : "";
}

// The hero tries a wing on.
class PopupWingPreview : public Popup {
public:
    DESCRIBE(PopupWingPreview, Popup);

    void Init(const WingSpecData& row) {
        _row = &row;
        RefreshUI();
    }

private:
    FIELD(Ref<WingedHero>, _hero);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtOption);
    FIELD(Ref<Text>, _txtStageLock);
    FIELD(Ref<GameObject>, _goEquipped);
    FIELD(Ref<WingButtons>, _buttons);

    HANDLER(RefreshUI) {
        const int id = _row->wing_id;
        const WingLevelSpecData* level = KxSpecData::GetWingLevel(id);
        _hero->ShowPreset();
        _hero->Wear(id);
        _txtName->Value = KxSpecData::GetWingNameToString(id);
        _txtOption->Value = level ? level->OptionToString() : "";
        const std::string stageLock = StageLockText(*_row);
        _txtStageLock->Value = stageLock;
        _txtStageLock->GetGameObject().SetActive(!stageLock.empty());
        _goEquipped->SetActive(KxUserData::IsWingEquiped(id));
        _buttons->Show(*_row);
    }

    const WingSpecData* _row = nullptr;
};
COMPONENT(PopupWingPreview);

class CellWingLevelInfo : public ListCell<const WingLevelSpecData*> {
public:
    DESCRIBE(CellWingLevelInfo);

    void Show(const WingLevelSpecData* const& row) override {
        _imgRow->Skin = row == KxSpecData::GetWingLevel(row->wing_id) ? "row-own" : "row";
        _txtLevel->Value = ToText(row->level);
        _txtEssence->Value = ToText(row->need_essence_level);
        _txtEffect->Value = row->OptionToString();
    }

private:
    FIELD(Ref<Image>, _imgRow);
    FIELD(Ref<Text>, _txtLevel);
    FIELD(Ref<Text>, _txtEssence);
    FIELD(Ref<Text>, _txtEffect);
};
COMPONENT(CellWingLevelInfo);

// What each level of a wing needs and gives.
class PopupWingLevelInfo : public Popup {
public:
    DESCRIBE(PopupWingLevelInfo, Popup);

    void Init(int wingId) {
        constexpr int RowsAbove = 2;
        _txtTitle->Value = KxSpecData::GetWingNameToString(wingId);
        _imgWing->Sprite = KxRes::GetWingIconSprite(wingId);
        _list->Show(KxSpecData::GetWingLevelList(wingId));
        _list->ScrollTo(std::max(_list->IndexOf(KxSpecData::GetWingLevel(wingId)) - RowsAbove, 0));
    }

private:
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Image>, _imgWing);
    FIELD(Ref<ItemList>, _list);
};
COMPONENT(PopupWingLevelInfo);

COMPONENT(CellWing);

void CellWing::Show(const int& wingId) {
    constexpr Color NotOwned{0.6F, 0.6F, 0.72F, 1};
    _row = KxSpecData::GetWing(wingId);
    if (!_row) return;
    const WingLevelSpecData* level = KxSpecData::GetWingLevel(wingId);
    const bool isOwned = HasWing(wingId);
    const bool isWorn = isOwned && KxUserData::IsWingEquiped(wingId) && !_isHideAllButton;
    const bool hasPreview = _isShowWingEssenceEquipPopup && !_isHideAllButton;
    _imgRow->Skin = isWorn ? "row-own" : "row";
    _imgWing->Sprite = KxRes::GetWingIconSprite(wingId);
    _imgWing->Tint = isOwned ? White : NotOwned;
    _imgEssence->Sprite = KxRes::GetWingEssenceIconSprite(_row->equip_essence_type, true);
    _txtName->Value = Format("{0} <color=yellow>Lv.{1}</color>",
                             KxSpecData::GetWingNameToString(wingId), level ? level->level : 1);
    _txtOption->Value = level ? level->OptionToString() : "";
    _goEquipped->SetActive(isWorn);
    _btnPreview->Interactable = hasPreview;
    _goPreviewMark->SetActive(hasPreview);

    const std::string stageLock = StageLockText(*_row);
    _txtStageLock->Value = stageLock;
    _goGauge->SetActive(stageLock.empty());
    RefreshGauge(isOwned ? level : nullptr);

    _btnEssence->Interactable = isOwned && !_isHideAllButton;
    for (int slot = 1; const Ref<CellWingEssenceSlot>& cell : _slots)
        cell->Refresh(*_row, GetEssenceInSlot(wingId, slot++), _btnEssence->Interactable);
    _buttons->GetGameObject().SetActive(!_isHideAllButton);
    _buttons->Show(*_row);
    _btnPlace->SetActive(isOwned && !_isShowWingEssenceEquipPopup);
    if (_btnPlace->IsActiveSelf()) _buttons->GetGameObject().SetActive(false);
}

void CellWing::RefreshGauge(const WingLevelSpecData* level) {
    const RowList<WingLevelSpecData>& levels = KxSpecData::GetWingLevelList(WingId());
    _progress->GetGameObject().SetActive(level != nullptr);
    if (!level) {
        _txtNextLevel->Value = "";
    } else if (level->level >= std::ssize(levels)) {
        _progress->ShowShare(1, "Max Lv");
        _txtNextLevel->Value = "Max";
    } else {
        const WingLevelSpecData& next = *levels.at(level->level);
        _progress->Show(GetWingEssenceLevel(WingId()), next.need_essence_level);
        _txtNextLevel->Value = "Lv." + ToText(next.level);
    }
}

void CellWing::OnClickPreview() { KxUi::Open<PopupWingPreview>(*_row); }
void CellWing::OnClickWingLevelInfo() { KxUi::Open<PopupWingLevelInfo>(WingId()); }

void CellWing::OnClickWingEssenceEquip() {
    _isShowWingEssenceEquipPopup ? ChooseEssenceForWing(WingId()) : AnswerWingChoice(WingId());
}

static const bool areWingPopupsShown =
    Showcase::Add("PopupWingPreview/locked",
                  [] { KxUi::Open<PopupWingPreview>(*KxSpecData::GetWing(7)); }) &&
    Showcase::Add("PopupWingPreview/owned", {.Day = 365},
                  [] { KxUi::Open<PopupWingPreview>(*KxSpecData::GetWing(4)); }) &&
    Showcase::Add("PopupWingLevelInfo", {.Day = 365}, [] { KxUi::Open<PopupWingLevelInfo>(6); });

}  // namespace game
