#pragma once

#include "shell/Screen.h"

namespace game {

struct EventSpecData;

// A popup that counts down to the festival's end, and closes then.
class FestivalPopup : public Popup {
public:
    DESCRIBE(FestivalPopup, Popup);

    void OnEnablePopup() override;

protected:
    // Both only while a festival runs: at each showing, and then and every second after it.
    virtual void Begin(const EventSpecData&) {}
    virtual void Tick() {}

private:
    FIELD(Ref<Countdown>, _endTime, eRule::Optional);

    void OnEnable() override;
    void OnCallOneSec();
};

// For states and tests: on to the next festival unless one runs, with today's stamps taken and so
// many of the warm-ups.
void VisitFestival(int warmingUps);

}  // namespace game
