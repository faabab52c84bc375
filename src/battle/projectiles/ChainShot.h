#pragma once

#include "battle/KxEntity.h"

namespace game {

// One hop of chain lightning: strikes its target, and a moment later the nearest other one.
class ChainShot : public Component {
public:
    DESCRIBE(ChainShot);

    // `struck` are those whom the chain has had, and `limit` is how many it strikes in all. Null
    // when the pool has no hop to give.
    static ChainShot* CreateChainShot(Vector3 position, const Entity* owner, Entity* target,
                                      const HitInfo& hit, EntityList struck, int limit);

private:
    void Stretch(const Entity& struck, const Entity* next);

    FIELD(Ref<GameObject>, _tsChain);
};

}  // namespace game
