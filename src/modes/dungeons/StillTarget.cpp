/*
 * Takes actors from the monster pool, gives them life and a place before they are switched on and
 * initialised, and removes them again by a forced death.
 */
#include "modes/dungeons/StillTarget.h"

#include "core/pools/KxPool.h"

namespace game {

COMPONENT(StillTarget);

StillTarget* StillTarget::Spawn(std::string_view name, const BigInt& hp, Vector3 place) {
    GameObject* object = KxMonsterPool::instance->PopFromPool(name);
    if (!object) return nullptr;
    auto* target = object->GetComponent<StillTarget>();
    target->_stats.hp = hp;
    object->SetWorldPosition(place);
    object->SetActive(true);
    target->Init();
    return target;
}

void StillTarget::Remove() {
    ForceDeath();
    DeathEnd();
}

}  // namespace game
