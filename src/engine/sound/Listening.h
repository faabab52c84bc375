#pragma once

#include <functional>

#include "engine/sound/Loudness.h"

namespace engine {

struct Heard {
    Loudness Level;
    float Peak = 0;  // of its samples; at 1 it clips
    double SoundsASecond = 0;
};

// For measurements: the sound goes into memory instead of to a loudspeaker. It takes as long as it
// sounds, since the mixer keeps its own pace.
class Listening {
public:
    Listening();
    ~Listening();
    Listening(const Listening&) = delete;
    Listening& operator=(const Listening&) = delete;

    Heard Listen(double seconds, const std::function<void()>& runFrame);
};

}  // namespace engine
