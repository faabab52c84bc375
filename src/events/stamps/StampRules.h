#pragma once

#include <bitset>

#include "core/PlayerAction.h"
#include "playerdata/events/EventBoards.h"
#include "tables/live/EventTables.h"

// The Stamp Board without its screen. Every move is refused once its event is not the running one.
namespace game {

struct OptionSpecData;

constexpr int StampCellCount = std::tuple_size_v<EventMatchBoardData::Cells>;
constexpr int NoStampCell = -1;
using StampCells = std::bitset<StampCellCount>;

// The picture that a board asks for.
struct EventAnswerMatchWordBoardData {
    std::string_view _key;
    std::string_view _blockData;  // five rows of five, each followed by a blank; '#' belongs to it

    StampCells Cells() const;
    static const EventAnswerMatchWordBoardData* Find(std::string_view key);  // or null
};

// The player's board in one event. While that does not run, the board is an empty one of nobody.
class StampBoard {
public:
    explicit StampBoard(const EventSpecData& event) : _event(&event) {}

    const EventSpecData& Spec() const { return *_event; }
    EventMatchBoardData& Record() const;
    bool IsPlayable() const;  // its event runs, and it has a row and a picture

    int GetEventBoardId() const;
    const EventMatchWordSpecData* Row() const;
    StampCells Stamps() const;
    StampCells Picture() const;
    bool IsClearBoard() const { return (Picture() & ~Stamps()).none(); }
    const OptionSpecData* GetOptionSpecData() const;  // what each random stamp brings, or null
    static std::vector<RewardData> RewardsOf(const EventMatchWordSpecData& row);

    int GetRandomPickPos() const;  // stamps it; `NoStampCell` on a full board
    void SetStamp(int cell, int value) const;
    void SetClearBoard() const;

private:
    bool IsRunning() const;

    const EventSpecData* _event;
};

// A move that completes the picture also pays the board and lays out the next one. As it stands it
// does only that, for a save that holds a complete board.
class StampMove : public PlayerAction {
public:
    struct Outcome {
        int Stamped = NoStampCell;
        int Lifted = NoStampCell;
        StampCells Stamps;  // after the move, on the board on which it was made
        bool IsCleared = false;
    };

    explicit StampMove(StampBoard board) : _board(board) {}
    std::string_view Obstacle() const override;
    const Outcome& Result() const { return _outcome; }

protected:
    void Do() override;

    StampBoard _board;
    Outcome _outcome;
};

class PlaceStamp : public StampMove {
public:
    using StampMove::StampMove;
    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;

private:
    void Do() override;
};

// Without cells it only answers whether a move may begin.
class ShiftStamp : public StampMove {
public:
    explicit ShiftStamp(StampBoard board, int from = NoStampCell, int to = NoStampCell)
        : StampMove(board), _from(from), _to(to) {}
    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;

private:
    void Do() override;

    int _from;
    int _to;
};

}  // namespace game
