#pragma once

#include <optional>

#include "battle/HitInfo.h"

namespace game {

// One running buff of an actor: a share of a stat that stacks and ends after a time.
struct BuffNesting {
    Recycled::String _id;
    Recycled::String _statKey;
    int _serial = 0;  // tells its timer from those of all other buffs
    int _curCnt = 0;
    int _maxCnt = 0;
    double _useValue = 0;  // the share that is applied now

    // Of damage over time: what each tick deals, and the seconds gathered towards the next.
    std::optional<HitInfo> _hit{};
    float _duration = 0;

    bool IsMaxCount() const { return _curCnt >= _maxCnt; }
};

}  // namespace game
