#pragma once

#include <vector>

#include "engine/draw/Picture.h"

namespace engine {

// The one texture from which a screen is drawn. Pages come onto it when they are first drawn. When
// it is full, those that the picture does not show give up their room and the others stay where
// they are, so that hardly anything is read or painted again.
class Sheet {
public:
    static constexpr int FirstWidth = 2048;

    // Changes whenever pages may have left: every `DrawList` that was kept must be filled anew.
    static int Version();

    // Gives the page a place. False if it must be left out for now: `Gather` makes room when there
    // is none, and a later picture has what takes long to paint.
    static bool Lay(const Page& page);
    static const Picture& Plain();  // white

    // Runs `draw` until all that it has drawn lies on the sheet together.
    enum class ePace {
        Complete,
        Fluent,  // pages that would hold up the frame are painted on other threads, for a later one
    };
    static void Gather(const std::function<void()>& draw, ePace pace = ePace::Complete);

    // While `draw` only tells what must stay: also what will be seen again when a screen closes.
    static bool IsSweeping();

    // Fills `Painted` of those that lack it, side by side, since each may be a file to read.
    static void Paint(std::vector<const Page*> pages);

    // For the display: the pages whose pixels the texture still lacks.
    static const std::vector<const Page*>& NewPages();
    static std::vector<const Page*> TakeNewPages();
    static int Width();
    static int Height();
    static int UsedRows();  // as many as its pages would fill
    static void Clear();
    static void Reset();  // empty and of its first size
};

}  // namespace engine
