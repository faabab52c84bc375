#pragma once

#include "core/PlayerAction.h"
#include "tables/collection/WingTables.h"

namespace game {

bool HasWing(int wingId);
int GetWingEssenceLevel(int wingId);  // of the essences in it, together

// Only gems pay for a wing.
class BuyWing : public PlayerAction {
public:
    explicit BuyWing(const WingSpecData& row) : _row(row) {}

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;
    std::string RefusalText() const override;

    bool IsStageLocked() const;

private:
    void Do() override;
    std::string LogTag() const override { return "Purchase Wing_" + ToText(_row.wing_id); }
    eSave Saving() const override { return eSave::Upload; }

    const WingSpecData& _row;
};

}  // namespace game
