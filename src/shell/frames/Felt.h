#pragma once

#include <string_view>

#include "Prelude.h"

namespace game {

// What answers a purchase, a merge or an unlock. Each part may be left out.
struct Felt {
    GameObject* Sparks = nullptr;  // they rise from it: the button
    GameObject* Flash = nullptr;   // lights up: the row or the cell
    GameObject* Pop = nullptr;     // swells for a moment: the number that has grown
    std::string_view Sound = "useCurrency";
};

// `Celebrate({.Sparks = &button, .Flash = &row, .Pop = &level})`; also in every frame.
void Celebrate(const Felt& felt);

}  // namespace game
