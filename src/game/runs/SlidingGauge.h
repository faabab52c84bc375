#pragma once

#include "game/ModeGauge.h"

namespace engine {
class Gauge;
class Rect;
}  // namespace engine

namespace game {

// A controller whose title comes in from the right and whose bars come in from the left.
class SlidingGauge : public ModeGauge {
public:
    DESCRIBE(SlidingGauge, ModeGauge);

    void SetActive(bool isActive) override;

protected:
    static void MoveBar(Gauge& bar, double share, double seconds);

private:
    // Both rest in the middle of their parent.
    FIELD(Ref<Rect>, _rtGaugeRoot, eRule::Optional);
    FIELD(Ref<Rect>, _rtTitle, eRule::Optional);
    FIELD(float, _slideWidths) = 0;  // how far they go, in screens; at 0 the whole fades in

    void ShowAway(double share);

    double _away = 0;
};

}  // namespace game
