#pragma once

#include <vector>

#include "engine/draw/Picture.h"

namespace engine {

// The one texture from which a screen is drawn, but for the layers of a field. Pages come onto it
// when they are first drawn. When it is full it starts empty, so that only what is still in use
// comes back, copied from the old texture; it grows when that alone nearly fills it.
class Sheet {
public:
    // Changes whenever pages have moved: every `DrawList` that was kept must be filled anew.
    static int Version();

    // Makes sure that the page has a place.
    static void Lay(const Page& page);
    static const Picture& Plain();  // white

    // Runs `draw` until all that it has drawn lies on the sheet together.
    static void Gather(const std::function<void()>& draw);

    // For the display: the pages whose pixels the texture still lacks.
    static const std::vector<const Page*>& NewPages();
    static std::vector<const Page*> TakeNewPages();
    static int Width();
    static int Height();
    static int UsedRows();
    static void Clear();
    static void Reset();  // empty and of its first size
};

}  // namespace engine
