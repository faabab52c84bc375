/*
 * Draws effects where the shifted figures are seen, while their objects stay where the bodies are.
 * The functions of Aimed find or add one AimedPicture on the effect and give it an offset, Way,
 * and an angle, Turn. A picture either stands still, follows an actor or flies along a line, and
 * Stay clears the other two states before a new one is set. Offsets are measured from the effect's
 * world position, so the effect must be placed before At with a place, From or Flying is called.
 */
#include "battle/view/Aimed.h"

#include <algorithm>
#include <cmath>

#include "battle/Entity.h"
#include "battle/view/Crowd.h"
#include "core/scene/Places.h"
#include "engine/device/Application.h"
#include "engine/draw/DrawnAside.h"
#include "engine/time/Time.h"

namespace game {
namespace {

// By how many degrees the second way lies left of the first.
float TurnBetween(Vector2 one, Vector2 other) {
    if (IsZero(one) || IsZero(other)) return 0;
    // The remainder takes the shorter way round: from 350 to 10 degrees the plain difference is
    // -340, which becomes 20.
    return std::remainder(Utils::GetZangleFromTwoPosition({}, WithZ(other)) -
                              Utils::GetZangleFromTwoPosition({}, WithZ(one)),
                          360.0F);
}

class AimedPicture : public DrawnAside {
public:
    static AimedPicture* Of(GameObject* effect) {
        // Null here is what lets the callers accept a missing effect and do nothing when headless.
        if (!effect || Application::IsHeadless) return nullptr;
        return &effect->GetOrAddComponent<AimedPicture>();
    }

    // Forgets actor and flight, so Follow and Fly must call it before they set their own.
    void Stay(Vector2 way, float turn = 0) {
        Way = way;
        Turn = turn;
        _actor = {};
        _flight = {};
    }

    void Follow(const Entity& actor) {
        // The argument is worked out before Stay clears _actor. A picture that had an actor keeps
        // its offset and glides from there; a fresh one jumps straight to the new actor's shift.
        Stay(_actor.IsNone() ? Flat(actor.GetShownShift()) : Way);
        _actor = &actor;
    }

    void Fly(const Entity& shooter, const Entity& target) {
        Stay({});
        _actor = &target;
        _start = Flat(GetGameObject().WorldPosition());
        // If the shot starts right on the target this is zero, and OnLateUpdate then treats the
        // picture as one that follows the target.
        _flight = Flat(target.GetCenterPos()) - _start;
        _startShift = Flat(shooter.GetShownShift());
        _goalShift = Flat(target.GetShownShift());
        ShowFlight();
    }

private:
    static constexpr float Gliding = 14;  // shifts made up in a second

    // Clears offset and angle too, so an effect that is shown again does not start from its last
    // place.
    void OnDisable() override { Stay({}); }

    void OnLateUpdate() override {
        if (!IsZero(_flight)) return ShowFlight();
        if (!_actor || !_actor->IsTargetable()) return;
        // At 60 frames a second this makes up about 0.23 of the gap per frame. The limit of 1
        // keeps a long frame from overshooting.
        const float share = std::min(Gliding * static_cast<float>(Time::Delta()), 1.0F);
        Way = Way + (Flat(_actor->GetShownShift()) - Way) * share;
    }

    // The line between the two bodies becomes the line between the two figures.
    void ShowFlight() {
        if (IsZero(_flight)) return;
        const Vector2 gone = Flat(GetGameObject().WorldPosition()) - _start;
        // How much of the line is behind the shot, by projection: 0 at the start, 1 at the target
        // and beyond it.
        const float share = std::clamp(Dot(gone, _flight) / Dot(_flight, _flight), 0.0F, 1.0F);
        // Once the shot has passed, or the target can no longer be aimed at, the last shift is
        // kept, so the picture does not jerk after it.
        if (share < 1 && _actor && _actor->IsTargetable()) {
            _goalShift = Flat(_actor->GetShownShift());
        }
        const Vector2 bend = _goalShift - _startShift;
        const Vector2 offLine = gone - _flight * share;
        Turn = TurnBetween(_flight, _flight + bend);
        // With a flight of (10, 0) and shifts of (0, 1) and (0, 3), a shot half way has a bend of
        // (0, 2), is drawn (0, 2) off and turned by about 11 degrees. Any deviation from the line
        // is turned along with it; it is subtracted again because the object's position already
        // contains it.
        Way = _startShift + bend * share + Matrix::Turn(Turn) * offLine - offLine;
    }

    Ref<Entity> _actor;
    Vector2 _start;
    Vector2 _flight;  // from the start to the target's body; zero unless it flies
    Vector2 _startShift;
    Vector2 _goalShift;
};

}  // namespace

void Aimed::At(GameObject* effect, const Entity& actor) {
    if (auto* picture = AimedPicture::Of(effect)) picture->Stay(Flat(actor.GetShownShift()));
}

void Aimed::At(GameObject* effect, Vector3 shownPlace) {
    if (auto* picture = AimedPicture::Of(effect))
        picture->Stay(Flat(shownPlace - effect->WorldPosition()));
}

void Aimed::With(GameObject* effect, const Entity& actor) {
    if (auto* picture = AimedPicture::Of(effect)) picture->Follow(actor);
}

void Aimed::Towards(GameObject* effect, const Entity& attacker, const Entity& target) {
    auto* picture = AimedPicture::Of(effect);
    if (!picture) return;
    const Vector2 way = Flat(target.GetCenterPos() - attacker.GetCenterPos());
    const Vector2 bend = Flat(target.GetShownShift() - attacker.GetShownShift());
    // Worked out once, from the present shifts: with a way of (4, 0) and a bend of (0, 4) the
    // picture turns by 45 degrees.
    picture->Stay(Flat(attacker.GetShownShift()), TurnBetween(way, way + bend));
}

void Aimed::Along(GameObject* effect, const Entity& attacker, Vector3 way) {
    auto* picture = AimedPicture::Of(effect);
    if (!picture) return;
    const Entity* first =
        CrowdMember::FirstInTheWay(attacker, Flat(attacker.GetCenterPos()), Normalized(Flat(way)));
    // Who stands right upon him is hit whichever way it points.
    const Entity* near = attacker.GetTarget();
    if (!first && near && Distance(near->GetPosition(), attacker.GetPosition()) < 1.5F)
        first = near;
    // With nobody there both ways are the same, and the turn is 0.
    const Vector3 seen = first ? first->GetShownPosition() - attacker.GetShownPosition() : way;
    picture->Stay(Flat(attacker.GetShownShift()), TurnBetween(Flat(way), Flat(seen)));
}

void Aimed::From(GameObject* effect, Vector3 place, Vector3 way) {
    auto* picture = AimedPicture::Of(effect);
    if (!picture) return;
    // An unrotated effect points up its Y axis; the turn leads from where its rotation points it
    // to the wanted way.
    const Vector2 own = Matrix::Turn(effect->Rotation) * Vector2{0, 1};
    picture->Stay(Flat(place - effect->WorldPosition()), TurnBetween(own, Flat(way)));
}

void Aimed::Flying(GameObject* effect, const Entity& shooter, const Entity& target) {
    if (auto* picture = AimedPicture::Of(effect)) picture->Fly(shooter, target);
}

void Aimed::Like(GameObject* effect, const GameObject& other) {
    if (auto* picture = AimedPicture::Of(effect)) {
        picture->Stay(Flat(ShownPlace(other) - other.WorldPosition()));
    }
}

Vector3 Aimed::ShownPlace(const GameObject& effect) {
    return WithZ(DrawnAside::WarpOf(effect) * Flat(effect.WorldPosition()));
}

}  // namespace game
