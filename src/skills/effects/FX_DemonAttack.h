#pragma once

#include "Prelude.h"
#include "battle/ColliderAttack.h"
#include "battle/hero/HeroEntity.h"

namespace game {

// The burst of a demon mark, or of a monster that was hushed.
class FX_DemonAttack : public Component {
public:
    DESCRIBE(FX_DemonAttack);

    // Hits around the place where it stands, if a hero is behind the hit.
    void Init(const HitInfo& hit, Function<void(Entity*)> onHit = {}) {
        if (!hit._heroEntity) return;
        ColliderAttack::CreateCollider(hit._heroEntity.Get(), hit, GetGameObject().WorldPosition(),
                                       {.Radius = 2.45F, .OnHit = std::move(onHit)});
        GetGameObject().SetActive(true);
    }
};

}  // namespace game
