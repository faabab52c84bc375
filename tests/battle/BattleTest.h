#pragma once

#include <functional>

#include "GameTest.h"
#include "battle/KxEntity.h"
#include "core/KxEventHandler.h"
#include "engine/time/Time.h"
#include "game/GameState.h"
#include "stats/Stat.h"

namespace engine {
inline void PrintTo(const BigInt& number, std::ostream* out) { *out << number.ToText(); }
}  // namespace engine

namespace game {

// An actor with stats of its own that does only what a test tells it to.
class Puppet : public Entity {
public:
    DESCRIBE(Puppet, Entity);

    const Stat& GetStats() const override { return Stats; }
    const Stat& GetBuffStats() const override { return Stats; }
    void SetAddValueByKey(std::string_view key, double value) override {
        Stats.SetAddValueByKey(key, value);
    }
    eWeaponType GetWeaponType() const override { return Weapon; }
    bool IsWalkableTile(Vector3 place) const override { return place.X < WallAt; }
    void EntityUpdate() override;
    void Attack() override;

    void Become(eUnitType unit) { _unitType = unit; }

    Stat Stats;
    eWeaponType Weapon = NoWeapon;
    float WallAt = 1000;
    std::function<void()> OnStep;
    std::function<void()> OnAttack;
};

// An empty field in the stage mode, with the real pools, registry and buffs.
class BattleTest : public GameTest {
protected:
    BattleTest();

    // With 1000 hp, and in the battle.
    static Puppet& Add(eTeamType team, Vector2 place = {}, eUnitType unit = eUnitType::None);
    static Puppet& AddEnemy(Vector2 place = {1, 0}, eUnitType unit = eUnitType::None) {
        return Add(eTeamType::Enemy, place, unit);
    }

    static HitInfo Blow(const Entity& attacker, int damage);
    static void Buff(Entity& target, std::string_view id, std::string_view key, double value,
                     float seconds, int most = 1, const HitInfo* hit = nullptr) {
        KxEventHandler::CallAddBuffNesting(&target, id, key, value, seconds, most, hit);
    }

    static void Step(int count = 1);  // frames of one physics step each
    static int CountShown(std::string_view name);
};

}  // namespace game
