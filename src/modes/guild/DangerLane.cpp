#include "modes/guild/DangerLane.h"

#include "battle/Walls.h"
#include "core/pools/KxPool.h"
#include "core/scene/Effects.h"
#include "core/scene/Places.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Sprite.h"

namespace game {

COMPONENT(DangerLane);

DangerLane* DangerLane::Show(Vector3 start, Vector3 direction, float width, float seconds) {
    constexpr float Farthest = 40;
    GameObject* object = Utils::CreateFx("DangerLane", nullptr, start);
    if (!object) return nullptr;
    const auto wall = FindWall(start, 0.1F, direction, Farthest);
    object->Rotation = Utils::GetZangleFromTwoPosition({}, direction) + 90;
    auto* lane = object->GetComponent<DangerLane>();
    lane->Stretch((wall ? wall->Distance : Farthest) + width / 4, width, seconds);
    return lane;
}

void DangerLane::Stretch(float length, float width, float seconds) {
    for (Sprite* sprite : {_strip.Get(), _filling.Get()}) {
        sprite->Width = length * CanvasUnits;
        sprite->Height = width * CanvasUnits;
        sprite->GetGameObject().Position = Vector3{length / 2, 0, 0};
    }
    _strip->Alpha = 0;
    _filling->Amount = 0;
    Tween::Start(this)
        .To(_strip, &Sprite::Alpha, 1, 0.1)
        .At(0)
        .To(_filling, &Sprite::Amount, 1, seconds, eEase::Linear);
}

void DangerLane::Return() { GetGameObject().GetComponent<Pooled>()->Return(); }

}  // namespace game
