#pragma once

#include "engine/figure/States.h"

namespace game {

// The end of any boss. His coins burst out early, so that they have fallen when the field fades, a
// second after the last blow. He fades with it.
inline engine::State BossDeath() {
    return {
        .Name = "BossDeath",
        .Clip = "die",
        .Seconds = 1.25F,
        .Cues = {
            {"", "EventBossPop", 0.1F}, {"", "EventFade", 0.84F}, {"gone", "EventDeathEnd", 1.0F}}};
}

}  // namespace game
