#pragma once

#include "core/PlayerAction.h"
#include "tables/hero/AwakeningTables.h"

namespace game {

// All that a level names, also with an amount of 0.
std::vector<Price> PricesOfAltarLevel(const AltarOfDeitySpecData& level);
std::string AltarDotPath(std::string_view key);

class LevelUpAltar : public PlayerAction {
public:
    explicit LevelUpAltar(std::string key) : _key(std::move(key)) {}

    const AltarOfDeitySpecData* Next() const;  // null at the top level

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;
    std::string_view LackKey() const override { return "altar_insufficient_material"; }

private:
    void Do() override;

    std::string _key;
};

}  // namespace game
