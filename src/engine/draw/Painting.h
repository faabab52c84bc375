#pragma once

#include <cstdint>
#include <future>
#include <utility>
#include <vector>

#include "engine/draw/Picture.h"

namespace engine {

// A page with its pixels, or none if it has failed: only the game's thread may report an error.
using Painting = std::pair<const Page*, std::vector<std::uint8_t>>;

// Side by side, since each may be a file to read.
std::vector<Painting> PaintAll(const std::vector<const Page*>& pages);

// Paints while the game goes on.
class PaintedAside {
public:
    bool IsBusy() const { return _paintings.valid(); }  // also until they are taken
    // As many of them, in this order, as a texture takes in one frame. They may come up repeatedly.
    void Begin(const std::vector<const Page*>& pages);
    std::vector<Painting> Take();  // none before all are there
    void Stop() { _paintings = {}; }

private:
    std::future<std::vector<Painting>> _paintings;
};

}  // namespace engine
