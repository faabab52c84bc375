#pragma once

#include <cstdint>
#include <iterator>
#include <typeinfo>

namespace engine {

// Which of some classes an object is of, in one look: the first of them is bit 0. It remembers its
// answers as `Cast` does, and is for the game's thread only, too.
template <class... Classes, class From>
unsigned KindsOf(const From& object) {
    struct Answer {
        const std::type_info* Class;
        unsigned Kinds;
    };
    static constinit Answer answers[1021] = {};

    const std::type_info* type = &typeid(object);
    Answer& answer = answers[reinterpret_cast<std::uintptr_t>(type) % std::size(answers)];
    if (answer.Class != type) {
        unsigned kinds = 0, bit = 1;
        ((kinds |= dynamic_cast<const Classes*>(&object) ? bit : 0, bit *= 2), ...);
        answer = {type, kinds};
    }
    return answer.Kinds;
}

}  // namespace engine
