#include "core/KxEventHandler.h"

#include "playerdata/Resets.h"

namespace game {

COMPONENT(KxEventHandler);

constexpr auto UPDATE_ONE_SECOND_METHOD_NAME = "OnUpdateOneSecond";
constexpr auto UPDATE_ONE_HOUR_METHOD_NAME = "OnUpdateOneHour";

void KxEventHandler::ClearEvent() {
    for (EventBase* event : _sceneEvents) event->Clear();
}

void KxEventHandler::OnPublished() { ClearEvent(); }

void KxEventHandler::OnEnable() {
    const auto raiseEvery = [this](double seconds, const Event<>& event, const char* id) {
        Tween::Every(seconds, this, [&event] { event(); }).RealTime().Id(id);
    };
    CallOneHour.Add(this, [] { KxUserData::Check5HourPass(); });
    raiseEvery(1, CallOneSecend, UPDATE_ONE_SECOND_METHOD_NAME);
    raiseEvery(3600, CallOneHour, UPDATE_ONE_HOUR_METHOD_NAME);
}

void KxEventHandler::OnDisable() {
    ClearEvent();
    Tween::Kill(UPDATE_ONE_SECOND_METHOD_NAME, this);
    Tween::Kill(UPDATE_ONE_HOUR_METHOD_NAME, this);
}

}  // namespace game
