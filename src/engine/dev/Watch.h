#pragma once

#include <functional>
#include <string>

#include "engine/dev/Ignored.h"

namespace engine {

// While a developer's build runs in a window, looks once a second for changed source files.
class Watch {
public:
    // For the files with an ending (".ui") in a folder of the repository ("src") and below. An
    // error of `changed` is reported, and the game goes on with what it had.
#ifdef RELEASE
    static constexpr bool Add(Ignored, Ignored, Ignored) { return true; }
#else
    static bool Add(std::string folder, std::string ending,
                    std::function<void(const std::string& path)> changed);
#endif

    static void Start();
};

}  // namespace engine
