#pragma once

#include <string_view>

// The templates of pages that lie inside other screens and so have no `ePopup`.
namespace game::Pages {

constexpr std::string_view Mastery = "MasteryUI";
constexpr std::string_view Awakening = "AwakeningUI";
constexpr std::string_view Wing = "WingUI";
constexpr std::string_view Costume = "CostumeUI";

}  // namespace game::Pages
