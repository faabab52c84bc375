#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// What a figure plays under a name.
struct State {
    // Raises an event under the name by which the game knows it.
    struct Cue {
        std::string Mark;  // event of the clip, "hit" or "hit 2"; "" for one that only `At` places
        std::string Event;
        // Share of the state's length at which it is raised when no mark of the clip raises this
        // event, or the clip is missing. Without one it is left out then.
        std::optional<float> At{};
        std::optional<int> Value{};  // in place of the mark's own
    };

    std::string Name;
    std::string Clip;
    // 0 is the clip's length. In a longer state a clip that does not loop lies at the start and
    // keeps its last pose; in a shorter one it is hurried.
    float Seconds = 0;
    std::optional<bool> Loops{};  // as the clip does, unless it is said
    std::string Speed{};          // the parameter that is a factor on its pace
    std::string Next{};           // follows when it ends
    std::vector<Cue> Cues{};      // marks without a cue keep their names
    std::string Rest{};           // a clip that is shown once `Clip` is over, without its events
};

// The sets of states by name, for `Figure::StateSet`:
//   static const bool isDefined = States::Define("monster", {{.Name = "Idle", .Clip = "idle"},
//       {.Name = "Death", .Clip = "die", .Cues = {{"gone", "EventDeathEnd", 1}}}});
class States {
public:
    // Adds to a set; a state of the same name is replaced.
    static bool Define(const std::string& set, std::vector<State> states);

    // An unknown name that ends in "_" and a number stands for that with "_0". Null if none.
    static const State* Find(std::string_view set, std::string_view name);

    // For checks: whether any set or any model has a state or clip, or an event, of this name.
    static bool IsPlayable(std::string_view name);
    static bool IsRaised(std::string_view event);

    static void ForEach(const std::function<void(const std::string& set, const State&)>& visit);
};

}  // namespace engine
