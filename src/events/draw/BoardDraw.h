#pragma once

#include "events/games/EventGame.h"

namespace game {

// Wins one of the squares that are left, by their weights. The last one brings a new board.
class BoardDraw : public EventMove {
public:
    using EventMove::EventMove;

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;
    std::string_view LackKey() const override { return "event_need_currency_desc1"; }

    std::vector<int> SquaresLeft() const;
    int Pick() const { return _pick; }

private:
    void Do() override;
    std::string LogTag() const override { return "이벤트 뽑기 보상"; }
    eSave Saving() const override { return eSave::Upload; }

    int _pick = 0;
};

// Gives up a board on which something is won for a new one.
class BoardReset : public EventMove {
public:
    BoardReset(const EventSpecData& event, std::string untouchedKey)
        : EventMove(event), _untouchedKey(std::move(untouchedKey)) {}

    std::string_view Obstacle() const override;

private:
    void Do() override;
    eSave Saving() const override { return eSave::Upload; }

    std::string _untouchedKey;
};

}  // namespace game
