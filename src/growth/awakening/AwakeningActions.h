#pragma once

#include "core/PlayerAction.h"
#include "tables/hero/AwakeningTables.h"

namespace game {

// The row of the grade that the player has; the last one for a grade beyond the table.
const AwakeningSpecData& GetMyAwakening();
const AwakeningSpecData* GetNextAwakening();  // null at the last grade

// One more level of a crystal.
class RaiseCrystal : public PlayerAction {
public:
    explicit RaiseCrystal(const AwakeningCrystalSpecData& row) : _row(row) {}

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;
    std::string_view LackKey() const override { return "awaken_desc_2"; }

    int Level() const;
    bool IsAtCap() const { return Level() >= GetMyAwakening().crystal_max_level; }

private:
    void Do() override;

    const AwakeningCrystalSpecData& _row;
};

// The next grade. It costs nothing, but needs all crystals at their cap and a hero level.
class Awaken : public PlayerAction {
public:
    std::string_view Obstacle() const override;

    static bool HasCrystals();
    static bool HasHeroLevel();

private:
    void Do() override;
};

}  // namespace game
