#pragma once

#include <functional>

namespace game {

enum class ePush { NeverSet, On, Off };

namespace KxUserData {

bool IsPush();

// The setting changes, and the callback runs, only when the service has agreed.
void SetPush(ePush push, std::function<void()> onDone = {});

// Switches notifications on for a player who has never chosen.
void PushSetting();

}  // namespace KxUserData
}  // namespace game
