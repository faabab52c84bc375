#include "battle/projectiles/CircleRange.h"

#include "core/pools/PushObject.h"
#include "core/scene/Effects.h"

namespace game {

void CircleRange::CreateRange(Vector3 position, float seconds, float size) {
    GameObject* circle = Utils::CreateFx("CircleRange", nullptr, position);
    if (!circle) return;
    circle->Scale = Vector3{size, size, size};
    circle->GetComponent<PushObject>()->SetDestroyDelay(seconds);
}

}  // namespace game
