#pragma once

#include <functional>

namespace engine {

// Work on another thread, one job after the other. All game code runs on one thread, so what comes
// of such work returns through one queue, which is emptied at one point of the frame, in order.
class Background {
public:
    // `work` runs elsewhere, then `done` on the game's thread. If `work` throws, the error is
    // reported and `done` runs all the same.
    static void Run(std::function<void()> work, std::function<void()> done = {});

    // From any thread: to be called on the game's thread in the next frame.
    static void Post(std::function<void()> call);

    // So that a run repeats, each `done` comes in the next frame, which waits for it. Only live
    // play switches that off.
    static void SetRepeatable(bool isRepeatable);

    // For a copy of this process, which has no other thread: `Run` does the work itself.
    static void WorkAtOnce();

    static void Finish();          // returns when all work is done; its results stay in the queue
    static void DeliverResults();  // the frame loop calls it
};

}  // namespace engine
