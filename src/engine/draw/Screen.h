#pragma once

#include "engine/base/Geometry.h"

namespace engine {

// The size of what the player looks at. 720 x 1280 units always fit; a longer or wider screen shows
// more.
class Screen {
public:
    static void SetSize(int pixelsWide, int pixelsHigh);
    // The widths in pixels of the edges that a notch or a bar of the system covers.
    static void SetUnsafeEdges(Box widths);

    static Vector2 Pixels();
    static Vector2 Units();
    static Box SafeArea();  // in canvas units around the middle, free of notches
    static float PixelsPerUnit();
    static Matrix ToPixels();  // from canvas units around the middle
    static int Version();      // changes with size and edges
};

}  // namespace engine
