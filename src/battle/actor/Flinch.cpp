#include "battle/actor/Flinch.h"

#include <cmath>
#include <numbers>

#include "engine/device/Application.h"
#include "engine/figure/Figure.h"
#include "engine/time/Time.h"

namespace game {

static constexpr float FlashSeconds = 0.14F;
static constexpr float BounceSeconds = 0.3F;
static constexpr float Brightest = 0.8F;
static constexpr float Flattest = 0.12F;

void Flinch::Begin(bool isCritical, bool isSturdy) {
    if (Application::IsHeadless || (isSturdy && _strength > 0)) return;
    if (!_figure) _figure = GetGameObject().GetComponent<Figure>();
    _strength = (isCritical ? 1.4F : 1) * (isSturdy ? 0.3F : 1);
    _winces = !isSturdy;
    _seconds = 0;
    SetEnabled(true);
    Show();
}

void Flinch::OnUpdate() {
    _seconds += static_cast<float>(Time::Delta());
    _strength == 0 || _seconds >= BounceSeconds ? SetEnabled(false) : Show();
}

void Flinch::OnDisable() {
    _strength = 0;
    _winces = false;
    Show();
}

// Flat at first, then a little too tall, then as before.
void Flinch::Show() {
    if (!_figure) return;
    const float share = _seconds / BounceSeconds;
    const float light = std::max(1 - _seconds / FlashSeconds, 0.0F);
    const float bounce = std::cos(share * 1.5F * std::numbers::pi_v<float>) * (1 - share);
    _figure->Flash = std::min(light * _strength, 1.0F) * Brightest;
    _figure->Squash = bounce * _strength * Flattest;
    _figure->ShowInstead(_winces && !_figure->StateName().ends_with("Death") ? "hit" : "", share);
}

}  // namespace game
