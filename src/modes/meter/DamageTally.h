#pragma once

#include <vector>

#include "engine/base/BigInt.h"

namespace game {

// What our side has dealt in this fight, by the index of the hit.
class DamageTally {
public:
    struct Source {
        int Id = 0;
        engine::BigInt Damage;
        int Percent = 0;  // of the total, rounded down
    };

    void Add(int id, const engine::BigInt& damage);  // ids outside 1 to 4000 do not count
    void PassSecond() { _damageTotalSec += !_damageDic.empty(); }

    std::vector<Source> Sorted() const;  // the strongest first
    const engine::BigInt& Total() const { return _damageTotalValue; }
    int Seconds() const { return _damageTotalSec; }

private:
    std::vector<Source> _damageDic;  // in the order of their first hit
    engine::BigInt _damageTotalValue;
    int _damageTotalSec = 0;
};

}  // namespace game
