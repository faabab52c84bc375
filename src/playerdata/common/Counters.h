#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <limits>

#include "engine/base/Numbers.h"

namespace game {

// Every counter of the record changes through these, so that no gift is large enough to wrap it.
inline void AddTo(int& counter, std::int64_t amount) {
    constexpr std::int64_t Span = std::int64_t{1} << 32;
    counter = engine::Saturate<int>(counter + std::clamp(amount, -Span, Span));
}

// An amount that is no number is refused: the sum would pass every later price check.
inline void AddTo(double& counter, double amount) {
    constexpr double Largest = std::numeric_limits<double>::max();
    if (std::isfinite(amount)) counter = std::clamp(counter + amount, -Largest, Largest);
}

// The first copy of an item becomes the item itself; the others are spare. Negative counts spend.
inline void AddCopies(int& spareCopies, int count, bool isFirst) {
    AddTo(spareCopies, std::int64_t{count} - (isFirst ? 1 : 0));
}

}  // namespace game
