#pragma once

#include <string>

// What was settled when the program was built.
namespace engine::Build {

extern const std::string Version;  // "1.04": always two decimals, since it is compared as a number
#ifdef RELEASE
inline constexpr bool IsDeveloper = false;
#else
inline constexpr bool IsDeveloper = true;
#endif
extern const std::string SourceFolder;  // "" outside a developer's build

}  // namespace engine::Build
