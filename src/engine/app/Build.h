#pragma once

#include <string>

// What was settled when the program was built.
namespace engine::Build {

extern const std::string Version;  // "1.04": always two decimals, since it is compared as a number
extern const bool IsDeveloper;
extern const std::string SourceFolder;  // "" outside a developer's build

}  // namespace engine::Build
