#pragma once

#include "core/PlayerAction.h"

namespace game {

enum class eWheel { Free, Ticket };  // the `spin_type` of the table

struct SpinItem {
    RewardData Reward;
    int Chance = 1;
};

// Pays for one turn, draws its slice and grants the prize. Gems reach their counters when
// `CallGemCntRefresh` is raised, once the wheel stands.
class Spin final : public PlayerAction {
public:
    explicit Spin(eWheel wheel) : _wheel(wheel), _items(ItemsOf(wheel)) {}

    // With the player's bonus. None for rows that make no wheel.
    static std::vector<SpinItem> ItemsOf(eWheel wheel);
    static constexpr int Draws = 1000;
    static int SliceOf(const std::vector<SpinItem>& items, int draw);  // from 0, below `Draws`

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;
    std::string_view LackKey() const override { return "spin_7"; }
    std::string RefusalText() const override;

    int Slice() const { return _slice; }
    const RewardData& Prize() const { return _items[_slice].Reward; }  // as it was granted

private:
    void Do() override;
    eSave Saving() const override { return eSave::UploadSoon; }

    eWheel _wheel;
    std::vector<SpinItem> _items;
    int _slice = 0;
};

}  // namespace game
