#pragma once

#include <string_view>

namespace engine {

// Effects and music by name. Each belongs to a group with a volume of its own: "Music1", "ui",
// "ingame" or "hit". An unknown name is silence, and so is everything before `Open` or without a
// sound card. Pauses of the game do not concern it.
class Sound {
public:
    static bool Open();  // false without a sound card
    static void Close();

    // Effects play several at a time; those that loop go on until they are stopped. A tune is
    // handed to `PlayMusic`.
    static void Play(std::string_view name, float volume = 1);
    static void Stop(std::string_view name);

    // Takes the place of the present tune, which fades out first, unless it is the same.
    static void PlayMusic(std::string_view name, float volume = 1);
    static void StopMusic();
    static void Advance(double seconds);  // once a frame

    static void SetVolume(std::string_view group, float volume);  // 0 to 1, also for what plays
    static float Volume(std::string_view group);

    static void PauseAll();  // effects that are asked for meanwhile are left out
    static void ResumeAll();

    static int PlayedCount();                // effects that were heard so far
    static bool Has(std::string_view name);  // also without `Open`
};

}  // namespace engine
