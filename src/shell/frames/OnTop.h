#pragma once

namespace engine {
class Canvas;
}  // namespace engine

namespace game {

// The orders of what is lifted, above the bottom bar and below the guide.
constexpr int LowestLifted = 30;
constexpr int HighestLifted = 39;

// Lifts a canvas above all popups and lifted pages that show now, with what is lifted inside it.
// The guide and what else is above popups stays in front.
//
// `OnTop` on the canvas of a page in a screen does that whenever the page appears, unless its
// template gives it an `order=`.
void PutOnTop(engine::Canvas& canvas);

}  // namespace game
