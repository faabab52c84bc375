#pragma once

#include <functional>

namespace game::KxUserData {

bool IsPush();

// The setting changes, and the callback runs, only when the service has agreed.
void SetPush(bool isOn, std::function<void()> onDone = {});

// Switches notifications on for a player who has never chosen.
void PushSetting();

}  // namespace game::KxUserData
