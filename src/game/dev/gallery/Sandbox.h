#pragma once

namespace game::Sandbox {

// A script that ends whatever runs and starts a game of its own: with a service and preferences in
// memory, and the player of that day (0 is a new one). It returns on the stage, with nothing open.
void Start(int day);

// Ends the game and starts it from what it has saved, as a player does who quits. It returns on the
// title.
void Restart();

}  // namespace game::Sandbox
