// What the first hour of a process costs the player of a year: the way into the fight, and each
// screen and battle mode when it is first opened. Only a process of its own opens them for the
// first time.

#include <ctime>

#include "engine/app/FrameLoop.h"
#include "engine/dev/Bench.h"
#include "engine/dev/Script.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "engine/draw/BareLoop.h"
#include "engine/draw/Display.h"
#include "game/KxGame.h"
#include "game/dev/LongestFrame.h"
#include "game/dev/Shortcuts.h"
#include "game/dev/Showcase.h"
#include "shell/KxUi.h"
#include "shell/hud/CvsInGame.h"

namespace game {
namespace {

constexpr char Command[] = "first-openings";
constexpr double SecondsToOpen = 0.6;

class FirstOpenings {
public:
    void Run() {
        ReachFight();
        for (const EnumNames::Member& popup : NamesOf<ePopup>().Members()) {
            if (Templates::Has(popup.Name))
                Open(popup.Name, [&] { Showcase::Open(ePopup{popup.Value}); });
        }
        for (const EnumNames::Member& mode : NamesOf<eStageType>().Members()) {
            const eStageType type{mode.Value};
            if (type == eStageType::Stage || !CvsInGame::ins->GetGauge(type)) continue;
            Open(mode.Name, [=] { Showcase::StartMode(type); });
        }
        _report.Set("slowest_open_ms", _slowest.first);
        _report.Set("slowest_open_screen", _slowest.second);
        _report.Set("memory_mb", Device::UsedMemoryMB());
        std::puts(_report.ToJson().c_str());
    }

private:
    // Each frame has its picture, which is no part of the program's own time.
    void ReachFight() {
        double longest = 0, drawing = 0;
        const Token driving = Script::Drive([&] {
            const double frame = Bench::CpuMilliseconds(&FrameLoop::RunFrame);
            const double picture = Bench::CpuMilliseconds(&Draw);
            drawing += picture;
            if (KxGame::ins) longest = std::max(longest, frame + picture);
        });
        Script::Await(Shortcuts::ReachFight());
        timespec used{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &used);
        const double seconds = static_cast<double>(used.tv_sec) + used.tv_nsec / 1e9;
        _report.Set("longest_opening_frame_ms", longest);
        _report.Set("start_to_fight_s", seconds - drawing / 1000);
    }

    static void Draw() {
        if (Display::IsOpen()) Display::ReadPixel(0, 0);
    }

    void Open(std::string_view name, const std::function<void()>& open) {
        const double longest = Showcase::LongestFrameOf([&] {
            Guard(open);
            Finger::Wait(SecondsToOpen);
        });
        _slowest = std::max(_slowest, {longest, std::string(name)});
        Draw();
        KxUi::AllClosePopup();
        Finger::Wait(SecondsToOpen);
    }

    JsonValue _report = JsonValue::Object();
    std::pair<double, std::string> _slowest;
};

const bool areOpeningsKnown =
    Commands::Add(Command, "opens each screen and mode, and tells what that costs",
                  &Script::Command<[](const Commands::Words&) { FirstOpenings().Run(); }>);

// Of each time the best round counts: other programs only ever slow one down.
void MeasureStart() {
    constexpr int Rounds = 3;
    const std::string folder = Folders::Data() + "/year";
    const auto run = [&](std::string_view words) {
        return Bench::InOwnProcess(Format("--data {0} --do {1}", folder, words));
    };
    run("'day 365; wait 2s; record'");
    std::vector<JsonValue> rounds;
    while (std::ssize(rounds) < Rounds) rounds.push_back(run(Command));
    const auto best = [&](const char* name) -> const JsonValue& {
        return *std::ranges::min_element(
            rounds, {}, [=](const JsonValue& costs) { return costs[name].ToDouble(); });
    };
    for (const char* name : {"start_to_fight_s", "longest_opening_frame_ms", "slowest_open_ms"})
        Bench::Report(name, best(name)[name].ToDouble());
    Bench::Report("slowest_open_screen", best("slowest_open_ms")["slowest_open_screen"].ToText());
    const JsonValue bare = Bench::InOwnProcess(Format("--bench {0}", BareLoop::BenchName));
    Bench::Report("memory_above_bare_mb",
                  rounds.front()["memory_mb"].ToDouble() - bare["memory_mb"].ToDouble());
}

const bool isStartMeasured = Bench::Add("start", &MeasureStart);

}  // namespace
}  // namespace game
