#pragma once

#include <string>
#include <string_view>

namespace engine {

// Loads a file anew and brings the copies that are there up to date. Changed values are set in
// place; anything else starts the scene again. Copies are known only in a developer's build, and
// only while a display is open. A file with faults throws and changes nothing.
void ReloadTemplates(const std::string& file, std::string_view text);

}  // namespace engine
