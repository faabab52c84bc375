/*
 * Shows the worn cards slot by slot and lets the player pick a slot for a card. Refresh reads the
 * worn cards and decides which slots look free; PointAtFreeSlot then goes by those looks, so it
 * has to come second. The popup at the end uses both and leaves the equipping to the EquipCard
 * action.
 */
#include "collection/cards/CardSlots.h"

#include "collection/cards/CardPopup.h"
#include "shell/cells/CellCard.h"

namespace game {

COMPONENT(CardSlots);

void ShowLeaderIcon(Image& icon, bool isActive) {
    icon.Tint = isActive ? White : ItemTile::Unowned;
}

void CardSlots::Refresh() {
    const std::vector<CardUserData*> worn = KxUserData::Mine().GetEquipCards();
    for (int slot = 0; slot < std::ssize(worn); ++slot) {
        // A worn card that the tables do not know is drawn as an empty slot.
        const CardSpecData* row = worn[slot] ? worn[slot]->GetCardSpecData() : nullptr;
        _slotCells[slot]->Init(row ? worn[slot] : nullptr);
        _goFree[slot]->SetActive(!row && !IsCardSlotLocked(slot));
        if (slot < FirstLeaderSlot) continue;
        // The icons exist for leader slots only: slot 3 has icon 0.
        ShowLeaderIcon(*_imgLeaderIcons[slot - FirstLeaderSlot], row && row->leader_value != 0);
    }
}

void CardSlots::PointAtFreeSlot(const std::string& guidePath) {
    const auto free = std::ranges::find_if(_goFree, [](auto& it) { return it->IsActiveSelf(); });
    // With slots 0 and 1 taken and 2 free this is 2; the other guides lose their path.
    const std::size_t wanted = free == _goFree.end() ? 0 : free - _goFree.begin();
    for (std::size_t slot = 0; slot < _guides.size(); ++slot) {
        _guides[slot]->SetPath(slot == wanted ? guidePath : "");
    }
}

void CardSlots::CelebrateSlot(int slot) {
    GameObject* card = &_slotCells.at(slot)->GetGameObject();
    Celebrate({.Sparks = card, .Flash = card, .Pop = card, .Sound = "eq"});
}

// Asks into which slot a card goes.
class PopupCardEquip : public CardPopup {
public:
    DESCRIBE(PopupCardEquip, CardPopup);

private:
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<CellCard>, _cellEquip);
    FIELD(Ref<CardSlots>, _slots);

    void Init() override {
        _txtTitle->Key = "creature_" + _card->GetCardSpecData()->card_title;
        _cellEquip->Init(_card);
        _slots->Refresh();
        _slots->PointAtFreeSlot("btn_card_slot");
    }

    HANDLER(OnClickSlot, int slot) {
        // A refusal leaves the popup open for another slot.
        if (KxUi::Try(EquipCard(*_card, slot))) ClosePopup();
    }
};
COMPONENT(PopupCardEquip);

}  // namespace game
