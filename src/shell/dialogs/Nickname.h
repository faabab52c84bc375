#pragma once

#include <functional>

namespace engine {
class InputField;
}

namespace game {

// Checks the name in the field, asks the service for it and tells the player how that went.
// `onAccepted` runs even when the field is gone by then.
void SubmitNickname(engine::InputField& input, std::function<void()> onAccepted);

}  // namespace game
