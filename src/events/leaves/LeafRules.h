#pragma once

#include "events/games/EventGame.h"
#include "playerdata/events/EventBoards.h"

// Leaf Cards without its screen: nine rewards and three Ringing Clocks lie under twelve leaves.
namespace game {

// How far the open rewards have come on the ladder of bonus tiers.
struct LeafBonus {
    double Percent = 100;  // the whole of what is paid: 150 is one and a half times
    double NextPercent = 100;
    int NextCount = 0;  // of open rewards
    double Share = 0;   // of the way to the next tier
    bool IsTop = false;
};

// The player's board in one event. While that does not run, the board is an empty one of nobody.
class LeafBoard {
public:
    static constexpr int Rows = 4, Columns = 3, CardCount = Rows * Columns;
    static constexpr int RewardCount = 9;
    static constexpr int Clock = -2;  // every other card is the index of its reward

    explicit LeafBoard(const EventSpecData& event) : _event(&event) {}

    EventMapleDatas& Record() const;
    bool IsDealt() const;  // false also for a record that is no board
    void Deal() const;

    int CardAt(int place) const { return IsDealt() ? Record()._cardList.at(place) : 0; }
    const EventDrawSpecData* RowOf(int card) const;  // null for a clock
    bool IsOpen(int place) const { return Holds(Record()._selectList, place); }
    bool HasClock(int row) const { return PlaceOfClock(row).has_value(); }
    bool HasOpenClock(int row) const { return HasClock(row) && IsOpen(*PlaceOfClock(row)); }
    std::vector<int> OpenCards() const;  // in the order of their turning
    int OpenRewards() const;
    bool IsBlown() const;  // a clock rings that no continue has silenced
    bool IsCleared() const { return Bonus().IsTop; }

    LeafBonus Bonus() const;
    std::vector<RewardData> Rewards() const;  // of the open cards, with the bonus
    std::optional<Price> CardPrice() const;
    std::optional<Price> ContinuePrice() const;

private:
    std::optional<int> PlaceOfClock(int row) const;
    const OptionSpecData* Option(std::string_view family, int number) const;

    const EventSpecData* _event;
};

class LeafMove : public EventMove {
public:
    explicit LeafMove(const EventSpecData& event) : EventMove(event), _leaves(event) {}

    std::string_view LackKey() const override { return "event_need_currency_desc1"; }

protected:
    LeafBoard _leaves;
};

// The first board of an event.
class DealLeaves : public LeafMove {
public:
    using LeafMove::LeafMove;

    std::string_view Obstacle() const override;

private:
    void Do() override { _leaves.Deal(); }
};

class TurnLeaf : public LeafMove {
public:
    static constexpr int Any = -1;  // to ask whether a leaf could be turned

    TurnLeaf(const EventSpecData& event, int place) : LeafMove(event), _place(place) {}

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;

private:
    void Do() override { _leaves.Record()._selectList.push_back(_place); }

    int _place;
};

class ContinueLeaves : public LeafMove {
public:
    using LeafMove::LeafMove;

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;

private:
    void Do() override { ++_leaves.Record()._continueCnt; }
};

// Pays the open cards and deals the next board.
class TakeLeaves : public LeafMove {
public:
    using LeafMove::LeafMove;

    std::string_view Obstacle() const override;

private:
    void Do() override;
    std::string LogTag() const override { return "maple_event_game"; }
};

}  // namespace game
