/*
 * Declares the popup for choosing a guild emblem; the callback gets the id only when the choice is
 * confirmed.
 */
#pragma once

#include "guild/cells/GuildEmblemUI.h"
#include "shell/Screen.h"

namespace game {

// `KxUi::Open<RootGuildEmblemSelect>(emblemId, onChosen)`
class RootGuildEmblemSelect : public Popup {
public:
    DESCRIBE(RootGuildEmblemSelect, Popup);

    void Init(int emblemId, std::function<void(int emblemId)> onChosen);

private:
    FIELD(Ref<ItemList>, _emblemScrollView);
    // Only notes the choice; the row's index serves as the id.
    HANDLER(OnChoose, int index) { _selectEmblemId = index; }
    HANDLER(OnClickSelectEmblem);

    void OnEnable() override;

    int _selectEmblemId = 0;
    std::function<void(int)> _callbackResult;
};

}  // namespace game
