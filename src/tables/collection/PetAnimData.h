#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Prelude.h"

namespace game {

// How a kind of pet moves, and with what it fights.
struct PetAnimData {
    // A state lays a clip of the figure over a number of frames, which give the fight its beat.
    struct PetAnimationData {
        std::string_view State;
        std::string_view Clip;
        int Frames = 0;
        float AnimDelay = 0;  // seconds a frame; 0 is one frame of the display
        int LoopCount = 1;    // below 0 for ever
        std::string_view NextState{};
        float BeginDelay = 0;
        float EndDelay = 0;
    };

    struct HitCollData {
        Vector3 Pos{0, 1, 0};
        float Radius = 0.5F;
    };

    // For an unknown key a pet that cannot fight, which is reported once.
    static const PetAnimData& Of(std::string_view petKey);

    std::string Model;
    std::vector<PetAnimationData> _petAnimData;
    std::string NormalAttackTemplate{};  // "" for none, like the next
    std::string Skill1Template{};
    int NormalAttackTimingIdx = 0;  // the frame of "skill" in which the normal attack begins
    HitCollData HitColl{};
};

}  // namespace game
