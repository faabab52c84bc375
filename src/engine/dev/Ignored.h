#pragma once

namespace engine {

// What a release takes in place of all that is told to a developer's tools: names, values, and
// functions. Nothing refers to these then, so they are left out, with whatever only they use.
struct Ignored {
    constexpr Ignored() = default;
    template <class T>
    constexpr Ignored(const T&) {}

    constexpr void operator()() const {}
};

#ifdef RELEASE
template <class T>
using ForTools = Ignored;
#else
template <class T>
using ForTools = T;
#endif

}  // namespace engine
