#include "battle/Flinch.h"

#include <cmath>
#include <numbers>

#include "engine/device/Application.h"
#include "engine/figure/Figure.h"
#include "engine/time/Time.h"

namespace game {

static constexpr float FlashSeconds = 0.14F;
static constexpr float BounceSeconds = 0.26F;
static constexpr float Brightest = 0.8F;
static constexpr float Flattest = 0.16F;

void Flinch::Begin(bool isCritical, bool isSturdy) {
    if (Application::IsHeadless) return;
    if (!_figure) _figure = GetGameObject().GetComponent<Figure>();
    _strength = (isCritical ? 1.4F : 1) * (isSturdy ? 0.45F : 1);
    _seconds = 0;
    SetEnabled(true);
    Show(1, 1);
}

// Flat at first, then a little too tall, then as before.
void Flinch::OnUpdate() {
    _seconds += static_cast<float>(Time::Delta());
    if (_strength == 0 || _seconds >= BounceSeconds) return SetEnabled(false);
    const float share = _seconds / BounceSeconds;
    Show(std::max(1 - _seconds / FlashSeconds, 0.0F),
         std::cos(share * 1.5F * std::numbers::pi_v<float>) * (1 - share));
}

void Flinch::OnDisable() {
    _strength = 0;
    Show(0, 0);
}

void Flinch::Show(float flash, float squash) {
    if (!_figure) return;
    _figure->Flash = std::min(flash * _strength, 1.0F) * Brightest;
    _figure->Squash = squash * _strength * Flattest;
}

}  // namespace game
