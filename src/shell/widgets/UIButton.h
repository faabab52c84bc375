#pragma once

#include "Prelude.h"
#include "engine/ui/Widgets.h"

namespace game {

// Tells by its look whether the button on its object would do something. Clicks arrive either way.
class UIButton : public Component {
public:
    DESCRIBE(UIButton);

    void SetEnable(bool enable);
    bool IsEnable() const { return _enable; }

private:
    FIELD(Ref<GameObject>, _goObj, eRule::Optional);  // shown only while it looks enabled

    bool _enable = true;
};

}  // namespace game
