#pragma once

#include "Prelude.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

namespace game {

// The wall that a circle meets on its way. Another obstacle before it hides it.
inline std::optional<Physics::Hit> FindWall(Vector3 start, float radius, Vector3 direction,
                                            float length) {
    const std::optional<Physics::Hit> hit = Physics::CircleCast(
        Flat(start), radius, Flat(direction), length, Layers::MaskOf(Layers::Wall));
    return hit && hit->Target->GetGameObject().Name == "Wall" ? hit : std::nullopt;
}

}  // namespace game
