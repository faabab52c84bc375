#pragma once

#include "Prelude.h"

// The game's side of the store. Screens use `buy-button` or `Purchase::Buy`, which stand on it.
namespace game::KxIap {

// The store has answered, or has been silent for too long.
bool IsStoreInitialized();
inline Event<> CallStoreInitialized;

std::string GetPrice(std::string_view productId);  // "" for what the store has not listed

// Whether it went to the store, which keeps the note with the payment. It grants nothing.
bool BuyProduct(const std::string& productId, const std::string& note,
                std::function<void()> onPaid);

}  // namespace game::KxIap
