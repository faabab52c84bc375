#pragma once

#include <optional>

#include "Prelude.h"
#include "engine/object/Manager.h"

namespace engine {
class Gauge;
class Group;
class Text;
}  // namespace engine

namespace game {

// The power-saving screen. It comes on after a while without a touch, and a long swipe ends it.
class CvsSafeMode : public Manager<CvsSafeMode> {
public:
    DESCRIBE(CvsSafeMode);

    void SetActiveSafeMode(bool isOn);
    bool IsSafeMode() const;
    void StayOff() { _safeTime = 0; }  // for now: somebody is watching

    // For screens that cover the whole field: it is not drawn, and frames come half as often.
    void SetActiveCam(bool isOn);

private:
    FIELD(Ref<GameObject>, _goRoot);
    FIELD(Ref<Group>, _cg);
    FIELD(Ref<GameObject>, _goCharge);
    FIELD(Ref<Gauge>, _gaugeBattery);
    FIELD(Ref<Text>, _txtTime);
    FIELD(Ref<Text>, _txtBattery);
    FIELD(Ref<Text>, _txtStageName);
    FIELD(double, _safeMaxTime) = 90;

    void OnUpdate() override;
    void OnDisable() override;
    void CountIdleTime();
    void FollowSwipe();
    void ShowSwipe(float share, bool isGameSeen);
    Routine ShowStatus();

    double _safeTime = 0;  // since the last touch
    double _lastTouchTime = 0;
    std::optional<Vector2> _firstTouchPosition;
};

}  // namespace game
