#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Picture.h"

namespace engine {

struct Model;
struct Scenery;

// All that was baked, by name. The table is read at the first question and pixels only when they
// are shown. Answers are null for unknown names and stay valid for ever.
class Atlas {
public:
    struct Sound {
        std::string Name;
        std::string Group;  // of volumes: "Music1", "ui", "ingame" or "hit"
        std::string Path;   // of its file
        bool Loops = false;
    };

    // By its whole name ("effects/glow"). Icons and the small pieces of screens are also found by
    // their last word alone ("star", "arrow").
    static const Picture* FindPicture(std::string_view name);
    static const Skin* FindSkin(std::string_view name);
    static const Model* FindModel(std::string_view name);
    static const Scenery* FindScenery(std::string_view name);
    static std::vector<const Model*> Models();
    static const std::vector<Sound>& Sounds();

    // Begins to read the table on another thread, before the first question.
    static void ReadAhead();

    // Reads the table anew. Throws a DataError with file and line; the last good one stays then.
    static void Reload();
    static int Version();  // changes with each reading
};

}  // namespace engine
