#pragma once

#include <string>
#include <vector>

#include "Prelude.h"

namespace game {

class Enemy;

// A camp of monsters, its children, who sleep until the hero enters the area on its object. Those
// who are killed come back together, some seconds after the first of them fell.
class EnemySummonGroup : public Component {
public:
    DESCRIBE(EnemySummonGroup);
    FIELD(bool, _isHitWakeUp) = false;  // a hit wakes the one who is hit
    FIELD(float, _summonCoolTime) = 7;

    void SummonEnemy();  // brings the dead back now
    void StopSummon() { _summonCool = Stopped; }
    void RestartSummon(float delay) { _summonCool = _summonCoolTime - delay; }
    void WakeUp();

private:
    static constexpr float Idle = -1;
    static constexpr float Stopped = -2;

    struct Slot {
        std::string Name;  // in the pool
        Vector3 Position;
        Ref<Enemy> Member;  // none while it is dead
    };

    void OnStart() override;
    void OnUpdate() override;
    void Adopt(Enemy& member, int slot);

    std::vector<Slot> _slots;
    std::vector<int> _deadMonsterIndex;  // in the order of their deaths
    float _summonCool = Idle;            // from 0 on it counts seconds
};

}  // namespace game
