#pragma once

#include <functional>

namespace game::Showcase {

// In milliseconds and without drawing, from `Showcase::Ready` on if the script calls it.
double LongestFrameOf(const std::function<void()>& script);

}  // namespace game::Showcase
