/*
 * Keeps a register of named screen states, filled before main by the files that declare them, and
 * opens, lists or measures them. Entering a state runs its function, or opens the popup its name
 * begins with, and then waits for the screen to settle. The measurements run in a fresh sandbox
 * game and drive the frames themselves, while one shared stopwatch keeps the longest frame.
 * Because that stopwatch is shared, a state's function can call Ready to discard what its
 * preparation cost.
 */
#include "game/dev/Showcase.h"

#include <ctime>

#include "core/pools/KxPool.h"
#include "core/rewards/Rewards.h"
#include "engine/dev/Bench.h"
#include "engine/dev/Script.h"
#include "engine/device/Application.h"
#include "engine/object/Scene.h"
#include "game/GameState.h"
#include "game/dev/LongestFrame.h"
#include "game/dev/gallery/Sandbox.h"
#include "playerdata/AddItem.h"
#include "shell/KxUi.h"
#include "shell/hud/BottomButtons.h"
#include "shell/overlay/Toasts.h"

namespace game::Showcase {

namespace {

constexpr double SecondsToOpen = 0.6;

// Filled before `main` runs, so it is made by its first use.
std::multimap<std::string, State>& Known() {
    static std::multimap<std::string, State> states;
    return states;
}

// The present frame and the longest so far, by the time that this thread has worked.
struct Stopwatch {
    static double Now() {
        timespec now{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
        // In milliseconds: 2 s and 5,000,000 ns give 2005.
        return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
    }

    double Start = Now();
    double Longest = 0;
} stopwatch;

std::vector<State> Demand(const std::string& prefixes) {
    std::vector<State> states = Select(prefixes);
    if (states.empty()) throw DataError("the name of no state begins with " + prefixes);
    return states;
}

void ShowByName(const Commands::Words& words) {
    const State state = Demand(words[0]).front();
    Sandbox::Start(state.Who.Day);
    Enter(state);
}

void PrintNames(const Commands::Words& words) {
    for (const State& state : Select(words.empty() ? "" : words[0])) std::puts(state.Name.c_str());
}

const bool areKnown =
    Commands::Add("show STATE", "opens a state of a screen, in a game that is not saved",
                  &Script::Command<&ShowByName>) &&
    Commands::Add("states [PREFIX]", "lists them", &Script::Command<&PrintNames>);

}  // namespace

bool Add(std::string name, std::function<void()> show) {
    return Add(std::move(name), {}, std::move(show));
}

bool Add(std::string name, Player player, std::function<void()> show) {
    // The map is ordered by name, so the states come out sorted whatever order the files register
    // them in. A name added twice is kept twice.
    Known().emplace(name, State{name, player, std::move(show)});
    return true;
}

void Open(ePopup popup) {
    // A popup that is already active goes straight to KxUi. Otherwise the bottom bar is asked
    // first, so that its tab is raised, and KxUi opens what the bar does not handle.
    if (KxUi::IsPopupActive(popup) || !BottomButtons::ins->OpenPopup(popup)) KxUi::OpenPopup(popup);
}

void Give(const std::string& kind, double count) {
    std::optional<RewardData> reward = Utils::ReplaceRewardData(kind, count);
    if (!reward) throw DataError("no item is called " + kind);
    KxUserData::AddItem(*reward);
}

void StartMode(eStageType mode, int level) {
    Script::Await(Commands::Run(Format("mode {0} {1}", ToName(mode), level)));
    // The type alone is not enough, since it can be set while the actors are still held. The wait
    // ends when both conditions are met.
    const auto moves = [mode] { return gameState.StageType == mode && !gameState.IsAllEntityStop; };
    if (!Finger::WaitUntil(moves)) throw DataError(Format("{0} did not start", ToName(mode)));
}

// Assigning {} runs the member initialisers again, so Start becomes the present time and Longest
// 0.
void Ready() { stopwatch = {}; }

// What a script does between two frames counts to the second, as a tap would.
double LongestFrameOf(const std::function<void()>& script) {
    const Token driving = Script::Drive([] {
        Scene::RunFrame(1.0 / Application::FrameRate);
        // The end of one frame is the start of the next, so no work in between is lost: from 100
        // to 108 ms counts as 8, whether the script or the frame used it.
        const double start = std::exchange(stopwatch.Start, Stopwatch::Now());
        stopwatch.Longest = std::max(stopwatch.Longest, stopwatch.Start - start);
    });
    Ready();
    script();
    return stopwatch.Longest;
}

bool Measure(std::string figure, std::string prefixes) {
    return Bench::AddLast(figure, [=] {
        std::pair<double, std::string> slowest;
        for (const State& state : Demand(prefixes)) {
            Sandbox::Start(state.Who.Day);
            // The time comes first in the pair, so it decides, and the name travels with it.
            slowest = std::max(slowest, {LongestFrameOf([&] { Enter(state); }), state.Name});
        }
        Bench::Report(figure, slowest.first);
        // The figure growth_open_ms is thus joined by growth_open_screen, which names the slowest
        // state.
        Bench::Report(ReplaceAll(figure, "_ms", "") + "_screen", slowest.second);
    });
}

bool Measure(std::string figure, std::string state, std::function<void()> act) {
    return Bench::AddLast(figure, [=] {
        // Only the first state that matches is used. It is entered before the stopwatch starts, so
        // the act alone is measured.
        const State shown = Demand(state).front();
        Sandbox::Start(shown.Who.Day);
        Enter(shown);
        Bench::Report(figure, LongestFrameOf(act));
    });
}

std::vector<State> Select(const std::string& prefixes) {
    std::vector<State> states;
    for (const auto& [name, state] : Known()) {
        const auto begins = [&name = name](std::string_view prefix) {
            return name.starts_with(prefix);
        };
        // Asks whether any prefix fits, so a state that matches two of them is still listed once.
        // The order is that of the names, not of the prefixes.
        if (std::ranges::any_of(Split(prefixes, ','), begins)) states.push_back(state);
    }
    return states;
}

void Enter(const State& state) {
    if (state.Show) {
        state.Show();
    } else if (const auto popup = NamesOf<ePopup>().Find(Split(state.Name, '/').front())) {
        Open(ePopup{*popup});
    }
    Finger::Settle();
    // The wait between the two calls gives opening animations time, and the second Settle deals
    // with what began meanwhile.
    Finger::Wait(SecondsToOpen);
    Finger::Settle();
    if (Toasts::ins) Pooled::ReturnAllBelow(Toasts::ins->GetGameObject());  // they hide the screen
}

}  // namespace game::Showcase
