#pragma once

#include "BattleTest.h"
#include "battle/monsters/Enemy.h"
#include "engine/physics/Collider.h"
#include "tables/modes/StageTables.h"

namespace game {

// Stands in for the hero: does nothing, never falls and counts what happens to it.
class Scarecrow : public Entity {
public:
    DESCRIBE(Scarecrow, Entity);
    bool BeHit(const HitInfo&) override { return ++Hits, false; }
    void PositionReset() override { ++Resets; }
    BigInt GetMaxHp() const override { return 100; }

    int Hits = 0;
    int Resets = 0;
};

// A field with the real pathfinder, and a scarecrow at the origin.
class MonsterTest : public BattleTest {
protected:
    MonsterTest();

    Enemy& Spawn(std::string_view name, Vector2 place) {
        return *Ref(Enemy::Spawn(name, Row, WithZ(place)));
    }

    StageMonsterSpecData Row;
    Ref<Scarecrow> Hero;
    Lines Deaths;  // the names of the monsters, with a "!" after a forced death
};

}  // namespace game
