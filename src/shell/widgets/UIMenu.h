#pragma once

#include "Prelude.h"
#include "engine/base/Token.h"
#include "engine/ui/Widgets.h"

namespace game {

// The panel that unfolds below the menu button.
class UIMenu : public Component {
public:
    DESCRIBE(UIMenu);

    HANDLER(SetActive, bool isActive);
    bool IsOpen() const { return _isOpen; }

private:
    FIELD(Ref<Group>, _cg);
    FIELD(Ref<GameObject>, _root);

    void OnUpdate() override;
    void OnEnable() override;
    void OnDisable() override;

    Token _backKey;
    bool _isOpen = false;
};

}  // namespace game
