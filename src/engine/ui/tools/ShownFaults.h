#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

class GameObject;

// What is wrong with the screens as they are shown now, filled by code: "WIDGET: problem".
namespace ShownFaults {

// Keys in place of their texts, and places such as "{0}" that were not filled.
std::vector<std::string> InWords();
// Texts that do not fit, numbers that wrap, Japanese lines that begin with a particle, rows and
// columns that overflow, unknown pictures. It lays the canvases out, also without a display.
std::vector<std::string> InLayout();

// The first shown object of this name on any canvas, or null.
GameObject* FindShown(std::string_view name);
std::string PathOf(const GameObject& widget);  // its name and those above it that say something

}  // namespace ShownFaults
}  // namespace engine
