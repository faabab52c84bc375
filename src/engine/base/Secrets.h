#pragma once

#include <string>
#include <string_view>

namespace engine {

// 128 bits that nobody can guess, as 32 hex digits. Also in a seeded run, so they must never have a
// say in the game.
std::string MakeSecret();

// Slow on purpose; as hex digits.
std::string HashPassword(std::string_view password, std::string_view salt);

// Takes as long wherever the two differ.
bool IsSameSecret(std::string_view a, std::string_view b);

}  // namespace engine
