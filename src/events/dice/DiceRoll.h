#pragma once

#include <array>

#include "events/games/EventGame.h"

namespace game {

// The way of the piece for one roll.
struct DiceWalk {
    // The steps of the dice, then those of each square that sends the piece on; negative is back.
    std::vector<int> Legs;
    int End = 0;
    int Laps = 0;

    // Squares that send the piece round in a circle let it go after as many legs as there are
    // squares.
    static DiceWalk Of(const RowList<EventDrawSpecData>& board, int from, int steps);
};

// Rolls both dice, moves the piece and pays for all that it meets.
class DiceRoll : public EventMove {
public:
    using EventMove::EventMove;

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;

    int Position() const;  // of the piece in the record, always on the board
    const std::array<int, 2>& Faces() const { return _faces; }
    bool IsDouble() const { return _faces[0] == _faces[1]; }
    const DiceWalk& Walk() const { return _walk; }

private:
    void Do() override;
    void GiveAs(std::string_view itemType, double count, std::string_view captionKey);

    std::array<int, 2> _faces{};
    DiceWalk _walk;
};

}  // namespace game
