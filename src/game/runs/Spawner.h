#pragma once

#include <functional>
#include <limits>
#include <string_view>
#include <vector>

#include "Prelude.h"

namespace game {

class Enemy;
class Entity;

// Brings monsters onto the field of its map. What the cap or the pool refuses now comes in a later
// physics step. A change of mode drops the order.
class Spawner : public Component {
public:
    DESCRIBE(Spawner);

    using Summon = std::function<Enemy*()>;  // answers as `Enemy::Spawn` does
    static constexpr int Endless = std::numeric_limits<int>::max();

    FIELD(std::vector<Vector2>, _tsMonsterPos);

    Event<Entity*> CallDeath;  // of one of its monsters; not after a forced death

    void Order(int count, Summon summon);  // in place of an order that is still open
    void Stop() { _owed = 0; }
    bool IsFull() const;
    bool IsCleared() const { return _owed == 0 && _alive == 0; }
    Vector3 PickPoint() const;

    // Has the pool make its copies now, behind the fade, and not in the frame of a wave.
    static void Stock(std::string_view name, int count);

private:
    FIELD(int, _maxMonsterCnt) = Endless;  // on the field at once
    FIELD(int, _perStep) = Endless;

    void OnCreate() override;
    void OnFixedUpdate() override { SummonOwed(); }
    void SummonOwed();

    Summon _summon;
    int _owed = 0;
    int _alive = 0;
};

}  // namespace game
