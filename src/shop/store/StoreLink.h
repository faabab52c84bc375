#pragma once

#include "Prelude.h"

// The game's side of the store. Screens use `buy-button` or `Purchase::Buy`, which stand on it.
namespace game::KxIap {

// The store has answered, or has been silent for too long.
bool IsStoreInitialized();
inline Event<> CallStoreInitialized;

// Arenas and guilds are made for groups of countries, and the store settles the player's. Blocks
// input meanwhile.
Routine WaitForCountry();

std::string GetPrice(std::string_view productId);  // "" for what the store has not listed

// Whether it went to the store, which keeps the note with the payment. It grants nothing.
bool BuyProduct(const std::string& productId, const std::string& note,
                std::function<void()> onPaid);

}  // namespace game::KxIap
