#include <csignal>
#include <cstdio>

#include "engine/app/FrameLoop.h"
#include "engine/app/PlayerFolder.h"
#include "engine/dev/Commands.h"
#include "engine/device/Device.h"

namespace engine {

static Routine WaitFor(Commands::Words words) {
    co_await RealSeconds(Commands::ToSeconds(words[0]));
}

static Routine Skip(Commands::Words words) {
    FrameLoop::Sleep(Commands::ToSeconds(words[0]));
    co_return;
}

template <bool IsReachable>
static Routine SetNetwork(Commands::Words) {
    Device::SetNetworkReachable(IsReachable);
    co_return;
}

static Routine Kill(Commands::Words) {
    PlayerFolder::NoteClock();
    std::fflush(stdout);
    std::raise(SIGKILL);
    co_return;
}

static const bool areKnown =
    Commands::Add("wait TIME", "lets the game run: 2s, 10m", &WaitFor) &&
    Commands::Add("skip TIME", "moves the clock, as if the device had slept: 8h", &Skip) &&
    Commands::Add("offline", "takes the network away", &SetNetwork<false>) &&
    Commands::Add("online", "gives it back", &SetNetwork<true>) &&
    Commands::Add("kill", "ends the process without a word, as a phone may", &Kill);

}  // namespace engine
