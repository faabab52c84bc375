#pragma once

#include <cstddef>
#include <unordered_map>
#include <unordered_set>

#include "engine/object/GameObject.h"

namespace game {

// What a player can see of the screens at a moment: texts, pictures, marks and their places.
// Objects are known by their place in the tree, so it may be compared with a later one.
class Sight {
public:
    // What `without` holds is left out.
    static Sight Now(const engine::GameObject* without = nullptr);

    using Places = std::unordered_set<std::size_t>;
    // Also those that are new, or gone.
    Places ChangedSince(const Sight& before) const;

private:
    void Visit(const engine::GameObject& object, std::size_t place);

    std::unordered_map<std::size_t, std::size_t> _looks;
    const engine::GameObject* _without = nullptr;
};

}  // namespace game
