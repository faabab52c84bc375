#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <vector>

// Memory for what comes and goes all the time, as in a battle. A block that is given back waits for
// the next taker of its size, so the system is asked only when more is needed than ever before.
namespace engine::Recycled {

void* Take(std::size_t size);
void Give(void* block, std::size_t size) noexcept;

template <class T>
struct Allocator {
    using value_type = T;

    Allocator() = default;
    template <class Other>
    Allocator(const Allocator<Other>&) {}

    T* allocate(std::size_t count) { return static_cast<T*>(Take(count * sizeof(T))); }
    void deallocate(T* block, std::size_t count) noexcept { Give(block, count * sizeof(T)); }
    bool operator==(const Allocator&) const = default;
};

template <class T>
using Vector = std::vector<T, Allocator<T>>;
using String = std::basic_string<char, std::char_traits<char>, Allocator<char>>;

template <class T, class... Args>
std::shared_ptr<T> MakeShared(Args&&... args) {
    return std::allocate_shared<T>(Allocator<T>(), std::forward<Args>(args)...);
}

// A base for classes whose `new` takes such memory.
struct Base {
    static void* operator new(std::size_t size) { return Take(size); }
    static void operator delete(void* block, std::size_t size) noexcept { Give(block, size); }
};

}  // namespace engine::Recycled
