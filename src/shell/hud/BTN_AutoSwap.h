#pragma once

#include "Prelude.h"
#include "engine/object/Manager.h"

namespace engine {
class Slider;
}

namespace game {

// The switch that lets the hero change weapons by himself.
class BTN_AutoSwap : public Manager<BTN_AutoSwap> {
public:
    DESCRIBE(BTN_AutoSwap);

    void RefreshUI();

private:
    FIELD(Ref<Slider>, _switch);

    HANDLER(OnClickBtn);

    void OnEnable() override { RefreshUI(); }
};

}  // namespace game
