#pragma once

#include "Prelude.h"
#include "engine/ui/Widgets.h"

namespace game {

// What the levels of all SSS skills together give, and how far it is to the next step.
class SkillMasterUI : public Component {
public:
    DESCRIBE(SkillMasterUI);

    void RefreshUI();

private:
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtDesc);
    FIELD(Ref<Text>, _txtGauge);
    FIELD(Ref<engine::Gauge>, _sldGauge);
};

}  // namespace game
