#pragma once

#include <string_view>

#include "battle/Entity.h"
#include "stats/Stat.h"

namespace game {

// An actor that neither walks nor strikes, and whose life its map decides.
class StillTarget : public Entity {
public:
    DESCRIBE(StillTarget, Entity);

    // Null when the pool has none left.
    static StillTarget* Spawn(std::string_view name, const BigInt& hp, Vector3 place);

    void Remove();  // at once, alive or not

    const Stat& GetStats() const override { return _stats; }
    const Stat& GetBuffStats() const override { return _stats; }

protected:
    Stat _stats;
};

}  // namespace game
