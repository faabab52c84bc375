/*
 * Makes a closing offer shrink into the button that opens it again. Listeners enter their objects
 * in one shared map by kind, where a later one replaces an earlier, and StartBlackHole looks up
 * its target there.
 */
#include "shell/widgets/KxUIBlackHole.h"

namespace game {

COMPONENT(BlackHoleListener);

constexpr double FlightSeconds = 0.3;

static std::map<eBlackHole, Ref<GameObject>> anchors;

void KxUIBlackHole::Set(eBlackHole type, GameObject& anchor) { anchors[type] = &anchor; }

// A kind that was never set gets an empty entry here, which reads as null.
GameObject* KxUIBlackHole::Get(eBlackHole type) { return anchors[type].Get(); }

eBlackHole KxUIBlackHole::OfProductType(std::string_view productType) {
    if (productType == "limit_mission") return eBlackHole::missionButton;
    if (productType == "limit_stage") return eBlackHole::stageButton;
    return productType == "package" ? eBlackHole::shopButton : eBlackHole::none;
}

void KxUIBlackHole::StartBlackHole(GameObject& popup, GameObject& body, eBlackHole type,
                                   std::function<void()> done) {
    const GameObject* anchor = type == eBlackHole::none ? nullptr : Get(type);
    if (!anchor) return done();
    // The place is copied before the flight, so that the body can be put back at full size for the
    // next opening. The popup and the body are held by reference and must outlive the 0.3 seconds.
    const auto arrive = [&popup, &body, place = *body.Position, done = std::move(done)] {
        done();
        popup.SetActive(false);
        body.Position = place;
        body.Scale = {1, 1, 1};
    };
    Tween::Start(&body)
        .MoveInWorld(body, anchor->WorldPosition(), FlightSeconds)
        .Join()
        .To(&body, &Transform::Scale, {}, FlightSeconds)
        .Call(arrive);
}

void BlackHoleListener::ChangeType(eBlackHole type) {
    _type = type;
    KxUIBlackHole::Set(type, GetGameObject());
}

void BlackHoleListener::OnStart() {
    if (_type != eBlackHole::none) ChangeType(_type);
}

}  // namespace game
