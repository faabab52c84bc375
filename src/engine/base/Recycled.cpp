#include "engine/base/Recycled.h"

#include <algorithm>
#include <bit>
#include <utility>

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/asan_interface.h>
#else
#define ASAN_POISON_MEMORY_REGION(begin, size) ((void)(begin), (void)(size))
#define ASAN_UNPOISON_MEMORY_REGION(begin, size) ((void)(begin), (void)(size))
#endif

namespace engine::Recycled {
namespace {

// Blocks have the sizes 32, 64 and so on up to 32,768. Larger ones are not kept.
constexpr std::size_t Smallest = 32;
constexpr std::size_t SizeCount = 11;

struct Block {
    Block* Next;
};

constinit thread_local Block* waiting[SizeCount] = {};
constinit thread_local bool hasEnded = false;

// What is given back after the end of its thread, as by static objects, goes to the system.
struct Sweeper {
    ~Sweeper() {
        hasEnded = true;
        for (Block*& first : waiting) {
            while (first) ::operator delete(std::exchange(first, first->Next));
        }
    }
};

std::size_t ClassOf(std::size_t size) {
    return std::bit_width((std::max(size, Smallest) - 1) / Smallest);
}

}  // namespace

void* Take(std::size_t size) {
    const std::size_t kind = ClassOf(size);
    if (kind >= SizeCount) return ::operator new(size);
    Block*& first = waiting[kind];
    if (!first) {
        thread_local const Sweeper sweeper;
        return ::operator new(Smallest << kind);
    }
    ASAN_UNPOISON_MEMORY_REGION(first, Smallest << kind);
    return std::exchange(first, first->Next);
}

void Give(void* block, std::size_t size) noexcept {
    const std::size_t kind = ClassOf(size);
    if (kind >= SizeCount || hasEnded) return ::operator delete(block);
    waiting[kind] = new (block) Block{waiting[kind]};
    ASAN_POISON_MEMORY_REGION(waiting[kind] + 1, (Smallest << kind) - sizeof(Block));
}

}  // namespace engine::Recycled
