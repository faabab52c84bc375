#pragma once

#include "Prelude.h"

namespace engine {
class Figure;
}

namespace game {

class AtkColl;
class Enemy;

// What a thrower throws. Where it lands it hurts everybody but the thrower.
class ProjectileBomb : public Component {
public:
    DESCRIBE(ProjectileBomb);

    static void ShowBlast(Vector3 place, float radius);

    void Init(const Enemy& thrower, Vector3 start, Vector3 end);

private:
    void OnBomb();

    FIELD(Ref<AtkColl>, _atkColl);  // its radius is that of the blast
    FIELD(Ref<Figure>, _figure);
    Ref<Enemy> _entity;
};

}  // namespace game
