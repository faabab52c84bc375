#pragma once

#include <deque>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Atlas.h"
#include "engine/draw/Model.h"
#include "engine/draw/Scenery.h"

namespace engine {

// What one reading of the table holds. Its entries point to each other, so it never moves.
struct AtlasContents {
    template <class Entry>
    using ByName = std::map<std::string, Entry, std::less<>>;

    std::deque<Page> Pages;
    std::deque<Skeleton> Skeletons;
    ByName<Picture> Pictures;
    ByName<Skin> Skins;
    ByName<Model> Models;
    ByName<Scenery> Sceneries;
    std::vector<Atlas::Sound> Sounds;
};

// Reads the text of the "atlas.txt" of a folder. Throws a DataError that names line and word.
std::unique_ptr<AtlasContents> ReadAtlas(std::string_view text, const std::string& folder);

}  // namespace engine
