#pragma once

namespace game {

// What outlives the scenes: the loading overlay, the toasts with their pool, and the adverts. A
// second call does nothing.
void CreatePermanentObjects();

}  // namespace game
