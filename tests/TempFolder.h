/*
 * Gives a test a directory of its own and removes it, with whatever was put in, when the object
 * goes. Names passed to its methods are relative to Path.
 */
#pragma once

#include <stdlib.h>

#include <filesystem>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/base/Files.h"

namespace engine {

// An empty folder that goes with this object.
class TempFolder {
public:
    explicit TempFolder(const std::filesystem::path& in = std::filesystem::temp_directory_path())
        : Path(in / "suns-long-nap-test-XXXXXX") {
        // mkdtemp replaces the six X in Path itself, so Path is the real name from here on; it
        // must end with them.
        if (!mkdtemp(Path.data())) throw std::runtime_error("cannot make " + Path);
    }
    // Two objects with one path would both remove the folder.
    TempFolder(const TempFolder&) = delete;
    ~TempFolder() { std::filesystem::remove_all(Path); }

    std::string operator/(const std::string& name) const { return Path + "/" + name; }

    void Write(const std::string& name, std::string_view text) const {
        // Lets a name such as "tables/Stage.csv" be written into a folder that is still empty.
        std::filesystem::create_directories(std::filesystem::path(*this / name).parent_path());
        WriteFile(*this / name, text);
    }

    // The paths of all files below it that contain the text.
    std::vector<std::string> FilesWith(std::string_view text) const {
        std::vector<std::string> paths;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(Path)) {
            if (!entry.is_regular_file()) continue;
            // Files are searched as plain bytes, databases included.
            if (ReadFile(entry.path())->find(text) != text.npos) paths.push_back(entry.path());
        }
        return paths;
    }

    std::string Path;
};

}  // namespace engine
