#pragma once

#include <string>

#include "engine/app/Options.h"

namespace engine {

// The folder that a run keeps the player's files in, with the preferences open and the clock set.
// Scripted runs never touch the usual one unless they are told to.
class PlayerFolder {
public:
    explicit PlayerFolder(const Options& options);
    PlayerFolder(const PlayerFolder&) = delete;
    ~PlayerFolder();

    // A clock that follows the frames goes on from here in the next run with this folder.
    static void NoteClock();

private:
    std::string _temporary;
};

}  // namespace engine
