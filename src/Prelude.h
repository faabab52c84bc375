#pragma once

// What nearly every file of the game needs. It uses the engine's names as its own.

#include "engine/Precompiled.h"

namespace game {
using namespace engine;
}
