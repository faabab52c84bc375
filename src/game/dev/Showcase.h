#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/enums/StageType.h"
#include "engine/dev/Ignored.h"
#include "game/dev/Finger.h"

// The states in which a screen is shown, photographed and inspected. They stand beside its class:
//   const bool areShown = Showcase::Add("PopupQuest/new") &&
//                         Showcase::Add("PopupQuest/weekly", {.Day = 30}, [] {
//                             Showcase::Open(ePopup::PopupQuest);
//                             Finger::Tap("tabWeekly");
//                         });
namespace game::Showcase {

struct Player {
    int Day = 0;  // as for the command `day`; 0 is a new player
};

// A name begins with that of the popup, else with that of the battle mode or template. The function
// is a `Script` and begins on the stage of a game of its own, with nothing open. It may change the
// record, ask the service, tap and wait. Without one the popup is just opened.
#ifdef RELEASE
constexpr bool Add(Ignored, Ignored = {}) { return true; }
constexpr bool Add(Ignored, Player, Ignored = {}) { return true; }
#else
bool Add(std::string name, std::function<void()> show = {});
bool Add(std::string name, Player player, std::function<void()> show = {});
#endif

// For those functions.
void Open(ePopup popup);  // also a locked one; one of the bottom bar with its tab raised
void Give(const std::string& kind, double count);  // as the command `give`
void StartMode(eStageType mode, int level = 0);  // as the command `mode`; ends when the field moves
void Ready();  // what came before was preparation, and is not measured

// A figure of `--bench`: the longest frame, without drawing, in which these states open for the
// first time. It also names the slowest: Showcase::Measure("growth_open_ms",
// "PopupSkill,PopupCard").
#ifdef RELEASE
constexpr bool Measure(Ignored, Ignored, Ignored = {}) { return true; }
#else
bool Measure(std::string figure, std::string prefixes);
// The same for what is done in one state: `[] { Finger::Tap("btnMergeAll"); }`.
bool Measure(std::string figure, std::string state, std::function<void()> act);
#endif

struct State {
    std::string Name;
    Player Who{};
    std::function<void()> Show{};
};

// Those whose name begins in one of these ways, such as "PopupPet,PopupShop/gems"; "" is all.
std::vector<State> Select(const std::string& prefixes);
// In a game that has just started; ends when the screen has settled.
void Enter(const State& state);

}  // namespace game::Showcase
