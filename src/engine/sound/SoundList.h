#pragma once

#include <string>
#include <string_view>

namespace engine {

// One baked effect or tune.
struct SoundEntry {
    std::string Path;
    std::string Group;  // the folder that its file lies in
    bool IsLoop = false;

    bool IsMusic() const { return Group == "Music1"; }
};

// Null for an unknown name. The list is read when it is first asked; entries never move.
const SoundEntry* FindSound(std::string_view name);

}  // namespace engine
