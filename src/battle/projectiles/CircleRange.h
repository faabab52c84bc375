#pragma once

#include "Prelude.h"

namespace game::CircleRange {

// Marks the ground where something is about to land.
void CreateRange(Vector3 position, float seconds, float size);

}  // namespace game::CircleRange
