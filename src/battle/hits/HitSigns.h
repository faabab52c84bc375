#pragma once

#include "battle/HitInfo.h"

// What the player sees and hears of a hit.
namespace game::HitSigns {

constexpr Color Yellow{1, 0.92156863F, 0.015686275F, 1};

void PlaySound(const HitInfo& hit);
void PlayCritical(const Entity& target);
void ShowEffect(const HitInfo& hit, const Entity& target);
void ShowNumber(const HitInfo& hit, const Entity& target);
void ShowMiss(const HitInfo& hit, const Entity& target);

}  // namespace game::HitSigns
