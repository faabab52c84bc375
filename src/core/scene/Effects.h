#pragma once

#include <string_view>

#include "Prelude.h"

// What the player sees and hears beside the game itself.
namespace game::Utils {

// An effect from the object pool, in its own size and shown at a place in the world. Null when
// there is none to be had; the caller then goes without.
GameObject* CreateFx(std::string_view name, GameObject* parent, Vector3 position);

// The same at the place of its parent, and hidden if the caller has more to set first.
GameObject* CreateFx(std::string_view name, GameObject* parent, bool showActive);

// Shakes the view by up to half of `factor`, unless the player has switched that off. The camera
// itself stays where it is.
Routine NewEarthQuake(float duration, float delay, float factor);

// Applies the player's volume. The field is half as loud behind any popup but the settings.
void RefreshSound();

}  // namespace game::Utils
