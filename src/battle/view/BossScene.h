#pragma once

#include "Prelude.h"

// How the boss of a stage and the hero share the picture.
namespace game::BossScene {

// From the hero's feet to those of a boss who enters on his right.
constexpr Vector2 Apart{3.9F, 2};

}  // namespace game::BossScene
