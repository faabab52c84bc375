#pragma once

#include <string>

#include "draw/Image.h"

namespace bake {

std::string ToPng(const Image& image);

}  // namespace bake
