#pragma once

#include <functional>

namespace engine {

// Work on other threads. All game code runs on one thread, so what comes of such work returns
// through one queue, which is emptied at one point of the frame, in order of arrival.
class Background {
public:
    // `work` runs elsewhere, then `done` on the game's thread. In a seeded run `done` comes a fixed
    // number of frames later, however long the work takes.
    static void Run(std::function<void()> work, std::function<void()> done = {});

    // From any thread: to be called on the game's thread in the next frame.
    static void Post(std::function<void()> call);

    static void DeliverResults();  // the frame loop calls it
};

}  // namespace engine
