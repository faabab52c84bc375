#pragma once

#include <vector>

#include "stats/Stat.h"

namespace game {

// What one block gives to a total: only its stats that are not 0, which are few.
class StatShare {
public:
    void CopyFrom(const Stat& block);
    void AddTo(Stat& total) const;  // as `Stat::Sum` would add the block

private:
    struct Number {
        double Stat::*Field;
        double Value;
    };

    std::vector<Number> _numbers;
    std::vector<Number> _caps;  // of which the largest counts
    engine::BigInt _attackDamage;
    engine::BigInt _hp;
};

}  // namespace game
