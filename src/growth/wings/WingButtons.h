#pragma once

#include "shell/Screen.h"
#include "shell/guide/GuidContent.h"
#include "tables/collection/WingTables.h"

namespace game {

// `WingButtons change=`: the one thing that can be done with a wing now, in its row and in its
// preview. That is to buy it, to go to its event, to put it on or to take it off.
class WingButtons : public Component {
public:
    DESCRIBE(WingButtons);

    void Show(const WingSpecData& row);

private:
    FIELD(Event<>, Change);
    FIELD(bool, LeadsToEvent) = true;
    FIELD(Ref<PriceButton>, _btnPurchase);
    FIELD(Ref<GuidContent>, _guidContent);
    FIELD(Ref<GameObject>, _goStageLock);
    FIELD(Ref<GameObject>, _btnEvent);
    FIELD(Ref<GameObject>, _btnEquip);
    FIELD(Ref<GameObject>, _btnUnequip);

    HANDLER(OnClickWingPurchase);
    HANDLER(OnClickWingEquip);
    HANDLER(OnClickWingUnequip);
    HANDLER(OnClickGoEventPopup);

    void Wear(int wingId);

    const WingSpecData* _row = nullptr;
};

}  // namespace game
