#pragma once

#include <map>
#include <set>
#include <string>
#include <utility>

#include "engine/object/Object.h"
#include "game/dev/worth/Yields.h"

namespace game {

class Entity;
struct HitInfo;

// What our hero deals to those whom it follows, by kinds of blows.
class Blows : engine::Object {
public:
    void Follow(Entity& target);

    Yields Tell() const;
    int CountOf(int number) const;  // that a skill's blows bear
    int CountNormal() const { return _normalCount; }

private:
    struct Sum {
        double Damage = 0;
        int Count = 0;
    };

    void Note(const HitInfo& hit, const Entity& target);

    std::set<std::pair<const Entity*, int>> _followed;  // and which of their lives
    std::map<std::string, Sum> _kinds;
    std::map<std::string, double> _damage;
    std::map<int, int> _counts;
    int _normalCount = 0;
};

}  // namespace game
