#include "engine/device/Application.h"

#include <utility>

namespace engine {

void Application::SetPaused(bool isPaused) {
    if (std::exchange(_isPaused, isPaused) != isPaused) CallPause(isPaused);
}

void Application::Reset() {
    _isPaused = _isQuitting = false;
    FrameRate = 60;
    Notices.clear();
}

}  // namespace engine
