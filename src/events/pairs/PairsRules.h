#pragma once

#include "core/PlayerAction.h"
#include "playerdata/events/EventBoards.h"
#include "tables/live/EventTables.h"

// Find the Pairs without its screen. Every move is refused once its event is not the running one.
namespace game {

enum class ePickState { OnePick, NotSame, Same, Answer };
enum class eHint { Ads, NeedDraw, UseUp, ShowingHint, LastCard, Error };

struct PairsBonus {
    double Percent;
    int TurnsLeft;  // until it falls
};

// The player's board in one event. While that does not run, the board is an empty one of nobody.
class PairsBoard {
public:
    static constexpr int CardCount = std::tuple_size_v<EventFindingSamePicturesUserData::Cells>;
    static constexpr int NoCard = -1;

    explicit PairsBoard(const EventSpecData& event) : _event(&event) {}

    const EventSpecData& Spec() const { return *_event; }
    bool IsRunning() const;
    EventFindingSamePicturesUserData& Record() const;

    bool IsClearBoard() const { return GetRemainCardCount() == 0; }
    int GetAnswerCount() const;
    int GetRemainCardCount() const;
    int GetCardIdx(int cell) const;  // its picture, from 1
    bool IsAnswerCard(int cell) const { return Record()._answerBoardNums.at(cell) < 0; }
    bool IsHintCard(int cell) const;
    bool IsLastPickCard(int cell) const { return Record()._lastPickCardIdx == cell; }
    std::pair<int, int> GetHintIdxs() const;
    eHint GetHintState() const;
    int GetHintPrice() const;
    PairsBonus GetBonusInfo() const;
    std::vector<RewardData> RewardsAt(double percent) const;

    void ResetBoard() const;
    ePickState CardPick(int cell) const;
    void RevertCard() const { Record()._lastPickCardIdx = NoCard; }
    void ApplyHint() const;

private:
    const EventSpecData* _event;
};

class PairsMove : public PlayerAction {
public:
    explicit PairsMove(PairsBoard board) : _board(board) {}

protected:
    void ClearBoard();  // pays a complete board and closes it

    PairsBoard _board;
};

class DealPairs : public PairsMove {
public:
    using PairsMove::PairsMove;
    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;
    std::string_view LackKey() const override { return "event_find_same_picture_toast_start_fail"; }

private:
    void Do() override;
};

// The pick that finds the last pair also pays the board.
class PickPairsCard : public PairsMove {
public:
    struct Outcome {
        ePickState State = ePickState::Answer;
        int Cell = PairsBoard::NoCard;
        int First = PairsBoard::NoCard;  // the card that lay open before
        int Picture = 0;
        bool IsCleared = false;
    };

    PickPairsCard(PairsBoard board, int cell) : PairsMove(board), _outcome{.Cell = cell} {}
    std::string_view Obstacle() const override;
    const Outcome& Result() const { return _outcome; }

private:
    void Do() override;
    eSave Saving() const override { return _outcome.IsCleared ? eSave::Upload : eSave::Local; }

    Outcome _outcome;
};

// The first hint of a board costs nothing: its caller shows an advert before it.
class TakePairsHint : public PairsMove {
public:
    TakePairsHint(PairsBoard board, eHint kind) : PairsMove(board), _kind(kind) {}
    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;
    std::string_view LackKey() const override { return "event_find_same_picture_toast_hint_fail"; }

private:
    void Do() override { _board.ApplyHint(); }

    eHint _kind;
};

// For a save that holds a complete board which was never paid.
class SettlePairs : public PairsMove {
public:
    using PairsMove::PairsMove;
    std::string_view Obstacle() const override;

private:
    void Do() override { ClearBoard(); }
    eSave Saving() const override { return eSave::Upload; }
};

}  // namespace game
