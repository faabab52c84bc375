#pragma once

#include <string>

#include "Prelude.h"
#include "engine/base/Color.h"
#include "engine/base/Token.h"

namespace engine {
class Sprite;
}

namespace game {

class Entity;

// The hp over an actor's head, in the colour of its side.
class HpBar : public Component {
public:
    DESCRIBE(HpBar);

    void Init(const Entity& entity);
    void RefreshHpBar();

    // The bars of the actor, who may be null, are not seen while the token is held.
    static Token Conceal(const Entity* actor);

private:
    void OnCreate() override;

    FIELD(Ref<Sprite>, _track);
    FIELD(Ref<Sprite>, _spr);
    FIELD(std::string, _sprMyHP);
    FIELD(std::string, _sprEnemyHP);
    Ref<Entity> _entity;
};

}  // namespace game
