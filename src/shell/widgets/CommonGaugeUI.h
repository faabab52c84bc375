#pragma once

#include "Prelude.h"
#include "engine/ui/Widgets.h"

namespace game {

// A bar that code fills by a share.
class CommonGaugeUI : public Component {
public:
    DESCRIBE(CommonGaugeUI);

    void RefreshGauge(float per) { _rt->Value = per > 0 ? std::min(per, 1.0F) : 0; }

private:
    FIELD(Ref<engine::Gauge>, _rt);
};

}  // namespace game
