#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "engine/app/Build.h"
#include "engine/base/Background.h"
#include "engine/dev/Watch.h"
#include "engine/device/Folders.h"
#include "engine/draw/Atlas.h"

namespace engine {

// As the build does it. The tool bakes only what has changed, and names faults itself.
static void Bake() {
    const std::string sources = Build::SourceFolder + "/assets/";
    std::vector<std::string> words{Folders::Assets() + "/../tools/bake/bake",
                                   "--icon-set",
                                   sources + "icons.json",
                                   Folders::Assets(),
                                   sources + "art",
                                   sources + "skins",
                                   sources + "sounds"};
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    pid_t tool = 0;
    int status = 0;
    if (posix_spawn(&tool, arguments[0], nullptr, nullptr, arguments.data(), environ) != 0 ||
        waitpid(tool, &status, 0) != tool || status != 0) {
        throw std::runtime_error("The changed art could not be baked; the last good one stays.");
    }
}

// Files that change together are baked once.
static void BakeAndShow(const std::string&) {
    static bool isWaiting = false;
    if (std::exchange(isWaiting, true)) return;
    Background::Post([] {
        isWaiting = false;
        Background::Run(&Bake, &Atlas::Reload);
    });
}

[[maybe_unused]] static const bool isWatched = Watch::Add("assets", ".art", &BakeAndShow) &&
                                               Watch::Add("assets", ".skin", &BakeAndShow) &&
                                               Watch::Add("assets", ".icon", &BakeAndShow);

}  // namespace engine
