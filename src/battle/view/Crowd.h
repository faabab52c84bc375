#pragma once

#include "Prelude.h"

namespace game {

class Entity;

// On the stance of an actor, who is one of the crowd for as long as it is shown.
class CrowdMember : public Component {
public:
    bool KeepsPlace = false;  // it is drawn where its body is, and the others make way

    // The first of the owner's opponents whose body lies along that way; null if there is none.
    static const Entity* FirstInTheWay(const Entity& owner, Vector2 from, Vector2 direction);

    const Entity& Actor() const { return *_actor; }

private:
    void OnEnable() override;
    void OnDisable() override;

    const Entity* _actor = nullptr;  // above this object
};

}  // namespace game
