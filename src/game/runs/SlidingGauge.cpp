#include "game/runs/SlidingGauge.h"

#include "engine/draw/Screen.h"
#include "engine/ui/Widgets.h"

namespace game {

COMPONENT(SlidingGauge);

constexpr TweenId Slide = "Slide";
constexpr double SecondsBeforeEntry = 2;
constexpr double SecondsBeforeFade = 0.3;

void SlidingGauge::SetActive(bool isActive) {
    if (_slideWidths == 0) {
        ModeGauge::SetActive(isActive);
        return SetCgActive(isActive, SecondsBeforeFade);
    }
    if (isActive == IsShown()) return;
    _isLeaving = !isActive;
    Tween::Kill(Slide, this);
    Tween& slide = Tween::Start(this).Id(Slide);
    const auto show = [this](double share) { ShowAway(share); };
    slide.RealTime();  // or a dialogue would stop it halfway
    if (isActive) {
        slide.Wait(SecondsBeforeEntry).Animate(1, 0, 0.25, show);
        GetGameObject().SetActive(true);
        ShowAway(1);
    } else {
        slide.Animate(_away, 1, 0.35, show).Call([this] { GetGameObject().SetActive(false); });
    }
}

void SlidingGauge::ShowAway(double share) {
    _away = share;
    const float way = static_cast<float>(share) * _slideWidths * Screen::Units().X;
    _rtTitle->At = Vector2{way, 0};
    _rtGaugeRoot->At = Vector2{-way, 0};
}

void SlidingGauge::MoveBar(Gauge& bar, double share, double seconds) {
    Tween::Kill("", &bar);
    // In real time, since a choice may stop the game at once.
    Tween::Start(&bar).To(&bar, &Gauge::Value, static_cast<float>(share), seconds).RealTime();
}

}  // namespace game
