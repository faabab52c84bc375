#pragma once

#include "shell/Screen.h"

namespace game {

class CellCard;
class GuidContent;

// `card-slots choose=Handler`, which gets the slot, from 0: the six cards of the active preset.
class CardSlots : public Component {
public:
    DESCRIBE(CardSlots);

    void Refresh();
    void PointAtFreeSlot(const std::string& guidePath);  // or at the first, if all are taken
    void CelebrateSlot(int slot);

private:
    FIELD(Event<int>, Choose);
    FIELD(std::vector<Ref<CellCard>>, _slotCells);
    FIELD(std::vector<Ref<GameObject>>, _goFree);
    FIELD(std::vector<Ref<GuidContent>>, _guides);
    FIELD(std::vector<Ref<Image>>, _imgLeaderIcons);
    HANDLER(OnClickSlot, int slot) { Choose(slot); }
};

// Whether a leader's flag flies.
void ShowLeaderIcon(Image& icon, bool isActive);

}  // namespace game
