#pragma once

#include "engine/draw/Picture.h"

namespace engine {

// The picture for a place that is so many pixels wide: below half its own width it is a copy with
// fewer pixels, since drawing would skip some and break its lines.
Picture FitFor(const Picture& picture, float pixelsWide);

}  // namespace engine
