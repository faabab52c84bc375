#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/dev/Checks.h"

// The names of sounds, texts and the like that stand in the sources, for `--check`. Names that are
// put together while the game runs cannot be known and are left out.
namespace engine::CodeNames {

struct Use {
    std::string Name;
    std::string Place;    // file and line
    std::string Class;    // in whose body or operation it stands
    std::string Subject;  // the word just before the lead: `_title` of `_title->Key = "x"`
};

// The quoted words that an argument or value can be when it follows a lead such as `Play(`: itself,
// or the sides of a choice.
std::vector<Use> Find(std::string_view lead, const std::string& file, std::string_view code);
// In all sources. None in a build that does not have them.
std::vector<Use> Find(std::string_view lead);
bool HasSources();
bool Mentions(std::string_view text);

// A fault for each name after the lead that does not exist: "unknown `what` NAME".
void Demand(std::string_view lead, std::string_view what, bool (*exists)(std::string_view name),
            Checks::Faults& faults);

}  // namespace engine::CodeNames
