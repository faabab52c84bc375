#pragma once

#include <cstddef>
#include <cstdint>
#include <iterator>
#include <typeinfo>

namespace engine {

// A `dynamic_cast` that remembers its answer for each class, since the plain one compares the names
// of all bases whenever it fails. For the game's thread only.
template <class To, class From>
To* Cast(From& object) {
    struct Answer {
        const std::type_info* Class;
        bool IsOne;
        std::int32_t Offset;
    };
    static constinit Answer answers[127] = {};

    const std::type_info* type = &typeid(object);
    Answer& answer = answers[reinterpret_cast<std::uintptr_t>(type) % std::size(answers)];
    char* const place = reinterpret_cast<char*>(&object);
    if (answer.Class != type) {
        const auto* found = reinterpret_cast<const char*>(dynamic_cast<To*>(&object));
        answer = {type, found != nullptr, found ? static_cast<std::int32_t>(found - place) : 0};
    }
    return answer.IsOne ? reinterpret_cast<To*>(place + answer.Offset) : nullptr;
}

}  // namespace engine
