/*
 * Holds the rules of a board of twelve face-down cards: dealing, turning, the bonus and the
 * payout. LeafBoard keeps no state beyond its event and reads the player's saved record at each
 * call, so the moves and a screen see the same cards. In a move, Obstacle decides whether it may
 * run, Prices names the cost and Do writes the record. A board goes from Deal through turned
 * leaves, with paid continues after clocks, to TakeLeaves, which pays and deals again.
 */
#include "events/leaves/LeafRules.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "core/rewards/Grants.h"
#include "core/rewards/Rewards.h"
#include "engine/base/Random.h"
#include "playerdata/events/EventUserData.h"
#include "shell/flows/EventLink.h"
#include "tables/OptionSpecData.h"

namespace game {

static std::optional<Price> TicketsOf(const OptionSpecData* option) {
    if (!option) return std::nullopt;
    return Price{eItemType::event_draw, std::trunc(option->value_1)};
}

static std::vector<Price> ListOf(const std::optional<Price>& price) {
    return price ? std::vector{*price} : std::vector<Price>();
}

EventMapleDatas& LeafBoard::Record() const {
    static EventMapleDatas nobodys;
    // Without a running event or a record, callers share one blank that is wiped at each such
    // call, so what they write to it is soon lost and reaches no player.
    auto* record = IsRunningEvent(_event->rNo) ? KxUserData::GetEventMapleDatas() : nullptr;
    return record ? *record : nobodys = {};
}

bool LeafBoard::IsDealt() const {
    const EventMapleDatas& record = Record();
    // OpenCards uses the saved places as indexes without a check of its own, so one bad place or
    // card makes the whole record count as not dealt.
    const auto isCard = [](int card) { return card == Clock || (card >= 0 && card < RewardCount); };
    const auto isPlace = [](int place) { return place >= 0 && place < CardCount; };
    return std::ssize(record._cardList) == CardCount &&
           std::ranges::all_of(record._cardList, isCard) &&
           std::ranges::all_of(record._selectList, isPlace);
}

void LeafBoard::Deal() const {
    std::vector<int> cards(RewardCount);
    std::iota(cards.begin(), cards.end(), 0);
    Random::Shuffle(cards);
    const int safeRow = Random::Range(0, Rows);
    // Rows go from the top because each insertion pushes the later cards along: the clock of row 1
    // cannot move that of row 0, but it could in the other order. Nine rewards and three clocks
    // fill the twelve places.
    for (int row = 0; row < Rows; ++row) {
        if (row == safeRow) continue;
        cards.insert(cards.begin() + (row * Columns + Random::Range(0, Columns)), Clock);
    }
    EventMapleDatas& record = Record();
    record._cardList = std::move(cards);
    record._selectList.clear();
    record._continueCnt = 0;
}

const EventDrawSpecData* LeafBoard::RowOf(int card) const {
    const auto& rows = KxSpecData::GetEventDrawList(_event->rNo);
    return card >= 0 && card < std::ssize(rows) ? rows[card] : nullptr;
}

std::optional<int> LeafBoard::PlaceOfClock(int row) const {
    for (int place = row * Columns; place < (row + 1) * Columns; ++place) {
        if (CardAt(place) == Clock) return place;
    }
    return {};
}

std::vector<int> LeafBoard::OpenCards() const {
    if (!IsDealt()) return {};
    const EventMapleDatas& record = Record();
    std::vector<int> cards;
    for (const int place : record._selectList) cards.push_back(record._cardList[place]);
    return cards;
}

int LeafBoard::OpenRewards() const {
    return static_cast<int>(
        std::ranges::count_if(OpenCards(), [](int card) { return card != Clock; }));
}

bool LeafBoard::IsBlown() const {
    // One open clock and no continue give 1 > 0, which ends the play. A paid continue makes it 1 >
    // 1, until a second clock is turned.
    return std::ranges::count(OpenCards(), Clock) > Record()._continueCnt;
}

LeafBonus LeafBoard::Bonus() const {
    const int open = OpenRewards();
    LeafBonus bonus;
    int reached = 0;
    for (int number = 1; number <= RewardCount; ++number) {
        const OptionSpecData* tier = Option("reward_diff", number);
        if (!tier) continue;
        bonus.NextPercent = tier->value_1;
        bonus.NextCount = Truncate<int>(tier->value_0);
        if (open < bonus.NextCount) {
            // With tiers at 3 and 6 and four rewards open, reached is 3 and the share is (4 - 3) /
            // (6 - 3), a third. The divisor stays above zero, since reached is at most open and
            // open is below NextCount.
            bonus.Share = 1.0 * (open - reached) / (bonus.NextCount - reached);
            return bonus;
        }
        bonus.Percent = tier->value_1;
        reached = bonus.NextCount;
    }
    bonus.Share = 1;
    // Without a single tier reached stays 0, so such a board does not count as cleared.
    bonus.IsTop = reached > 0;
    return bonus;
}

std::vector<RewardData> LeafBoard::Rewards() const {
    std::vector<RewardData> rewards;
    for (const int card : OpenCards()) {
        const EventDrawSpecData* row = RowOf(card);
        if (!row) continue;
        if (const auto reward = Utils::ReplaceRewardData(row->reward_type, row->reward_count))
            rewards.push_back(*reward);
    }
    rewards = MergeRewards(rewards);
    const double percent = Bonus().Percent;
    for (RewardData& reward : rewards) reward._cnt = reward._cnt * percent / 100;
    return rewards;
}

std::optional<Price> LeafBoard::CardPrice() const {
    // Open clocks do not raise the price: with three rewards and a clock open, tier 4 is asked
    // for. A missing tier gives no price, which also stops TurnLeaf.
    return TicketsOf(Option("need_ticket", OpenRewards() + 1));
}

std::optional<Price> LeafBoard::ContinuePrice() const {
    return TicketsOf(Option("continue_need_ticket", Record()._continueCnt + 1));
}

const OptionSpecData* LeafBoard::Option(std::string_view family, int number) const {
    return KxSpecData::GetOption(Format("event_{0}_maple_{1}_{2}", _event->rNo, family, number));
}

std::string_view DealLeaves::Obstacle() const {
    return _leaves.IsDealt() ? Silent : EventMove::Obstacle();
}

std::string_view TurnLeaf::Obstacle() const {
    if (!_leaves.IsDealt() || _leaves.IsBlown() || _leaves.IsCleared() || !_leaves.CardPrice())
        return Silent;
    return _leaves.IsOpen(_place) ? "maple_card_touch_desc2" : "";
}

std::vector<Price> TurnLeaf::Prices() const { return ListOf(_leaves.CardPrice()); }

std::string_view ContinueLeaves::Obstacle() const {
    return _leaves.IsBlown() && _leaves.ContinuePrice() ? "" : Silent;
}

std::vector<Price> ContinueLeaves::Prices() const { return ListOf(_leaves.ContinuePrice()); }

std::string_view TakeLeaves::Obstacle() const {
    if (!_leaves.IsDealt()) return Silent;
    return _leaves.OpenCards().empty() ? "maple_event_not_reset_desc" : "";
}

void TakeLeaves::Do() {
    // The rewards are worked out first, because Deal clears the turned places they are read from.
    const std::vector<RewardData> rewards = _leaves.Rewards();
    _leaves.Deal();
    Give(rewards);
}

}  // namespace game
