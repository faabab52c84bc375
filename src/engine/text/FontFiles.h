#pragma once

#include <string>

#include "engine/device/Folders.h"

namespace engine {

// Where the fonts are. One in the folder "fonts" of the game's assets comes before the system's, so
// a phone has only to bundle the two files.
struct FontFile {
    const char* Name;
    const char* SystemFolder;
    int Index;  // among the faces of the file

    std::string BundledPath() const { return Folders::Assets() + "/fonts/" + Name; }
    std::string SystemPath() const { return std::string(SystemFolder) + "/" + Name; }
};

// That for Korean and Latin, then one for each `eScript`.
constexpr FontFile FontFiles[] = {{"NanumSquareRoundB.ttf", "/usr/share/fonts/truetype/nanum", 0},
                                  {"NotoSansCJK-Bold.ttc", "/usr/share/fonts/opentype/noto", 1},
                                  {"NotoSansCJK-Bold.ttc", "/usr/share/fonts/opentype/noto", 0},
                                  {"NotoSansCJK-Bold.ttc", "/usr/share/fonts/opentype/noto", 3}};

}  // namespace engine
