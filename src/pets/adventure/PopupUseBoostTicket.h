#pragma once

#include "shell/Screen.h"

namespace game {

struct AdventurePetData;

// Shortens an adventure for an advert or a ticket. It closes as soon as the party is back.
class PopupUseBoostTicket : public Popup {
public:
    DESCRIBE(PopupUseBoostTicket, Popup);

    void Init(AdventurePetData& party);
    void OnHidden() override;

private:
    FIELD(Ref<Text>, _txtRemaining);
    FIELD(Ref<ItemList>, _scrollView);

    void OnEnable() override;
    void RefreshRows();
    void RefreshTime();

    AdventurePetData* _party = nullptr;
};

}  // namespace game
