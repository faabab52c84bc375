#pragma once

#include <cstddef>

// How often this thread has called `new` so far.
std::size_t AllocationsSoFar();

template <class Work>
std::size_t AllocationsOf(const Work& work) {
    const std::size_t before = AllocationsSoFar();
    work();
    return AllocationsSoFar() - before;
}
