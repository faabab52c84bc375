#pragma once

#include "collection/cards/CardActions.h"

namespace game {

enum class eSynergyPay { Copies, Voucher };  // only SSS cards take a voucher

// Draws another synergy for one slot of a card. Whoever runs it uploads the result.
class ChangeSynergy : public PlayerAction {
public:
    ChangeSynergy(CardUserData& card, int slotIdx, eSynergyPay pay)
        : _card(card), _slotIdx(slotIdx), _pay(pay) {}

    std::vector<int> Candidates() const;

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;
    std::string_view LackKey() const override { return "EquipSSSMerge_desc1"; }

private:
    void Do() override;

    CardUserData& _card;
    int _slotIdx;
    eSynergyPay _pay;
};

}  // namespace game
