#pragma once

#include "shell/Screen.h"

namespace game {

struct EquipmentSpecData;

// Lets the player choose the SSS piece that a voucher gives.
class PopupEquipExchange : public Popup {
public:
    DESCRIBE(PopupEquipExchange, Popup);

    // Takes the voucher away. It runs once, right after the grant, and is dropped at a close.
    std::function<void()> CallBackReward;

    void Take(const EquipmentSpecData& row);

private:
    FIELD(Ref<ItemList>, _list);

    void OnEnable() override;
    void OnClosed() override { CallBackReward = nullptr; }
};

}  // namespace game
