#pragma once

#include <vector>

#include "Prelude.h"
#include "battle/HitInfo.h"

namespace game {

class Arrow;
class ColliderAttack;

// A bed of daggers that turns around the hero and grows. Its arrows hit whom they pass.
class FX_Enhance6 : public Component {
public:
    DESCRIBE(FX_Enhance6);

    void Init(const Entity& attacker, const HitInfo& hit);

private:
    FIELD(Ref<GameObject>, _goWheel);  // carries the arrows
    FIELD(std::vector<Ref<Arrow>>, _arrow);
    FIELD(float, _turnSeconds) = 1;
};

// A beam that hits everybody in its way again and again, until its template returns it.
class FX_ArrowEnhance2 : public Component {
public:
    DESCRIBE(FX_ArrowEnhance2);

    void Init(const Entity& attacker, const HitInfo& hit);

private:
    FIELD(Ref<ColliderAttack>, _collAttack);
};

}  // namespace game
