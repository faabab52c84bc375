#pragma once

#include "shell/Popup.h"
#include "shell/kinds/ItemList.h"
#include "shell/kinds/Readouts.h"

namespace game {

// Chooses one of the five loadouts, and shows what is in it.
class PopupPreset : public Popup {
public:
    DESCRIBE(PopupPreset, Popup);

    enum class ePresetType { Battle, GuildDungeon };

    // `KxUi::OpenPopup<PopupPreset>()->Open(PopupPreset::ePresetType::GuildDungeon)`
    void Open(ePresetType type);
    void OnEnablePopup() override;  // for the battle, until `Open` says otherwise

private:
    FIELD(Ref<ItemList>, _cellPresets);
    FIELD(Ref<GameObject>, _goContents);
    FIELD(Ref<ItemList>, _equips);
    FIELD(std::vector<Ref<ItemList>>, _skills);  // by their type
    FIELD(Ref<ItemList>, _cards);
    FIELD(Ref<ItemList>, _pet);
    FIELD(std::vector<Ref<Text>>, _txtMasterys);  // by their type

    HANDLER(OnClickSlot, int index);

    int CurrentPreset() const;
    void ShowContents();

    ePresetType _presetType = ePresetType::Battle;
};

}  // namespace game
