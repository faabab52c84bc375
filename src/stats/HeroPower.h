#pragma once

#include "engine/base/BigInt.h"

namespace game {

struct Stat;

namespace Utils {

// The combat power: one number for all that the hero has grown by. Buffs and clovers do not count.
engine::BigInt GetHeroPower();  // 0 outside the game scene
engine::BigInt GetHeroPower(const Stat& stats);

}  // namespace Utils
}  // namespace game
