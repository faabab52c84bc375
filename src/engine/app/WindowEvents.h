#pragma once

namespace engine {

// Hands what has happened to the window to `Touches` and `Application`.
void TakeWindowEvents();

}  // namespace engine
