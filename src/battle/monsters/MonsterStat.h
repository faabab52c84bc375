#pragma once

#include <memory>

#include "Prelude.h"
#include "engine/base/Recycled.h"
#include "stats/Stat.h"

namespace game {

// The stats of a monster. They are the larger part of it, and the pools keep hundreds of monsters
// that are not on the field. Those hold only what is their own, until somebody asks for the rest: a
// bomb outlives its thrower.
class MonsterStat {
public:
    Stat& operator*() const { return _whole ? *_whole : Wake(); }
    Stat* operator->() const { return &**this; }

    void Rest() {  // when no buff is left
        if (!_whole) return;
        _own = {_whole->hp, _whole->attack_damage, _whole->evasion, _whole->move_speed};
        _whole.reset();
    }

private:
    struct Own {
        BigInt Hp;
        BigInt AttackDamage;
        double Evasion = 0;
        double MoveSpeed = 0;
    };
    struct Whole : Recycled::Base, Stat {};

    Stat& Wake() const {
        _whole = std::make_unique<Whole>();
        _whole->hp = _own.Hp;
        _whole->attack_damage = _own.AttackDamage;
        _whole->evasion = _own.Evasion;
        _whole->move_speed = _own.MoveSpeed;
        return *_whole;
    }

    mutable std::unique_ptr<Whole> _whole;
    Own _own;
};

}  // namespace game
