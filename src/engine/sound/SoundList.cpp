#include "engine/sound/SoundList.h"

#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>

#include "engine/device/Folders.h"

namespace engine {

using SoundEntries = std::map<std::string, SoundEntry, std::less<>>;

// The lines "sound NAME FILE loop|once" among all that the baking tool has listed.
static SoundEntries ReadSounds() {
    SoundEntries sounds;
    std::ifstream atlas(Folders::Assets() + "/atlas.txt");
    for (std::string line; std::getline(atlas, line);) {
        if (!line.starts_with("sound ")) continue;
        std::string word, name, file, repeat;
        std::istringstream(line) >> word >> name >> file >> repeat;
        sounds[name] = {Folders::Assets() + "/" + file,
                        std::filesystem::path(file).parent_path().filename(),
                        repeat == "loop" || name.starts_with("[loop]")};
    }
    return sounds;
}

const SoundEntry* FindSound(std::string_view name) {
    static const SoundEntries sounds = ReadSounds();
    const auto found = sounds.find(name);
    return found == sounds.end() ? nullptr : &found->second;
}

}  // namespace engine
