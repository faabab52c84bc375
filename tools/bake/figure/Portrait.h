#pragma once

#include <string>
#include <vector>

#include "figure/Art.h"
#include "project/Bundle.h"

namespace bake {

// Still pictures of a figure for the cells of screens, each on a page of its own and with its
// origin in the middle: NAME/portrait of every figure that can stand idle, and NAME/profile of
// those that have a bone "head". `parts` are its baked parts, in the colours of `parts.Name`.
std::vector<Page> PaintPortraits(const Art& art, const Page& parts, float density);

}  // namespace bake
