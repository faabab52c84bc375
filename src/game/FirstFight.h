#pragma once

namespace engine {
class Preload;
}

namespace game {

// Adds what the scene "Game" shows first to this player: its screens, his hero, and the field of
// his stage with its monsters. Record and tables must be loaded.
void PreloadFirstFight(engine::Preload& preload);

}  // namespace game
