#pragma once

#include <span>

namespace engine {

// How loud people find a sound, in LUFS: 0 is the loudest that fits, -18 a calm piece of music.
struct Loudness {
    float Mean = 0;     // pauses do not count
    float Loudest = 0;  // of its loudest moment
};

// Of samples from -1 to 1, `rate` a second; both sides have as many.
Loudness MeasureLoudness(std::span<const float> left, std::span<const float> right, int rate);

}  // namespace engine
