#pragma once

#include "growth/essences/EssenceStats.h"
#include "growth/essences/FirstRows.h"
#include "shell/cells/CellWingEssence.h"

namespace game {

// The chosen essence, and all that can be done with it.
class WingEssenceInfo : public Component {
public:
    DESCRIBE(WingEssenceInfo);

    // With a wing, "equip" sets the essence into it; without, the player chooses one.
    void RefreshUI(std::optional<int> rNo, int wingId);

private:
    FIELD(Event<>, Change);
    FIELD(Ref<CellWingEssence>, _cell);
    FIELD(Ref<GameObject>, _goLight);
    FIELD(Ref<UIEssenceStats>, _stats);
    FIELD(Ref<Text>, _txtDesc);
    FIELD(Ref<Image>, _imgEquipWing);
    FIELD(Ref<Image>, _imgLock);
    FIELD(Ref<GameObject>, _btnAppraise);
    FIELD(Ref<GameObject>, _btnEquip);
    FIELD(Ref<GameObject>, _btnUnequip);
    FIELD(Ref<GameObject>, _btnLevel);
    FIELD(Ref<GameObject>, _btnOptionChange);
    FIELD(Ref<Button>, _btnDisassemble);

    HANDLER(OnClickLock);
    HANDLER(OnClickAppraise);
    HANDLER(OnClickEquip);
    HANDLER(OnClickUnequip);
    HANDLER(OnClickLevel);
    HANDLER(OnClickOptionChange);
    HANDLER(OnClickDisassemble);

    EssenceUserData* Essence() const { return _cell->Record(); }
    void SaveAndTell();

    int _wingId = 0;
};

// A list of essences with that panel for the chosen one: all of them, or those for one wing.
class WingEssenceScroll : public Component {
public:
    DESCRIBE(WingEssenceScroll);

    static constexpr int AnyWing = 0;

    void Init(int wingId);  // with the first one chosen
    HANDLER(RefreshUI);     // sorts the inventory; the chosen one stays chosen

private:
    FIELD(Event<>, Refreshed);
    FIELD(Ref<WingEssenceInfo>, _info);
    FIELD(Ref<ItemList>, _list);

    HANDLER(OnClickWingEssenceCell, int index);

    void OnUpdate() override {
        if (_list->Count() > 0 && _firstRows.Grow()) RefreshUI();
    }

    FirstRows _firstRows;
    int _wingId = AnyWing;
};

}  // namespace game
