#pragma once

#include "Prelude.h"
#include "battle/ColliderAttack.h"

namespace game {

// A hitbox of the pool, for as long as it carries the attack that it was taken for. Removing it a
// second time leaves its next user alone.
class OwnHitbox {
public:
    OwnHitbox() = default;
    explicit OwnHitbox(const ColliderAttack* hitbox)
        : _hitbox(hitbox), _arming(hitbox ? hitbox->GetArming() : 0) {}

    // One that goes along with an object.
    static OwnHitbox Below(GameObject& parent, const Entity& owner, const HitInfo& hit,
                           AreaAttack attack) {
        ColliderAttack* hitbox =
            ColliderAttack::CreateCollider(&owner, hit, parent.WorldPosition(), std::move(attack));
        if (hitbox) hitbox->SetParentColl(parent);
        return OwnHitbox(hitbox);
    }

    void Remove() const {
        if (_hitbox && _hitbox->GetArming() == _arming) _hitbox->RemoveCollider();
    }

private:
    Ref<ColliderAttack> _hitbox;
    int _arming = 0;
};

}  // namespace game
