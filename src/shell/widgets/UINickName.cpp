#include "Prelude.h"
#include "backend/Backend.h"
#include "core/KxEventHandler.h"
#include "engine/ui/Widgets.h"

namespace game {

// Shows the player's nickname in the text of its object.
class UINickName : public Component {
public:
    DESCRIBE(UINickName);

private:
    void OnEnable() override {
        KxEventHandler::CallNickNameRefresh.Add(this, &UINickName::RefreshUI, eSpan::Enabled);
        RefreshUI(Backend::Nickname());
    }

    void RefreshUI(const std::string& nickname) {
        Text& text = *Ref(GetGameObject().GetComponent<Text>());
        text.Tags = false;
        text.Value = nickname;
    }
};
COMPONENT(UINickName);

}  // namespace game
