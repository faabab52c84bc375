#pragma once

#include <string>
#include <string_view>

namespace game {

enum class eElemental : int;

// What things are called in the player's language; "" for what has no row.
namespace Utils {

std::string GetStageName(int stage);  // "Easy 2-7"

// In the colour of the title's grade. `isEnter` adds a line break.
std::string GetTitleName(int titleRno, bool isBrackets, bool isEnter);
std::string GetMyTitleName(bool isBrackets);

std::string GetElementalName(eElemental element);

}  // namespace Utils
}  // namespace game
