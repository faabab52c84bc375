/*
 * Holds the rules of a game in which pairs are found among hidden cards, with hints and a bonus
 * for few turns. PairsBoard works straight on the saved record, where a positive number is a
 * hidden picture and its negative the same picture found. The moves check Obstacle, name their
 * Prices and change the record in Do. DealPairs starts a board, picks and hints act on it, and the
 * pick that completes it pays through ClearBoard and ends the game.
 */
#include "events/pairs/PairsRules.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "core/rewards/Rewards.h"
#include "engine/base/Random.h"
#include "playerdata/common/Search.h"
#include "playerdata/events/EventUserData.h"
#include "playerdata/progress/QuestUserData.h"
#include "shell/flows/EventLink.h"

namespace game {

constexpr std::string_view BonusRow = "remain_count";
// Fewer than four hidden cards means one last pair, where a hint has nothing left to tell.
constexpr int FewestCardsForHint = 4;

bool PairsBoard::IsRunning() const { return IsRunningEvent(_event->rNo); }

EventFindingSamePicturesUserData& PairsBoard::Record() const {
    static EventFindingSamePicturesUserData nobodys;
    auto* record = IsRunning() ? KxUserData::GetEventFindingSamePicture(_event->rNo) : nullptr;
    // The blank is emptied each time it is handed out, so a change made to it does not leak into
    // later reads.
    return record ? *record : nobodys = {};
}

int PairsBoard::GetAnswerCount() const {
    // This counts cards, not pairs, so callers halve it.
    return static_cast<int>(
        std::ranges::count_if(Record()._answerBoardNums, [](int card) { return card < 0; }));
}

int PairsBoard::GetRemainCardCount() const {
    return static_cast<int>(
        std::ranges::count_if(Record()._answerBoardNums, [](int card) { return card > 0; }));
}

int PairsBoard::GetCardIdx(int cell) const { return std::abs(Record()._answerBoardNums.at(cell)); }

bool PairsBoard::IsHintCard(int cell) const { return Holds(Record()._hintList, cell); }

// With a card open, its partner is what the player wants to know.
std::pair<int, int> PairsBoard::GetHintIdxs() const {
    const EventFindingSamePicturesUserData& record = Record();
    const auto& cards = record._answerBoardNums;
    int first = record._lastPickCardIdx;
    // A stored index outside the board counts as no open card, which keeps the lookup of
    // cards[first] in range.
    if (first < 0 || first >= CardCount) first = NoCard;
    // The search runs from the last cell down. For the hidden cards 1, 1, 2, 2 with none open it
    // takes cell 3 and finds cell 2; with cell 0 open it keeps that and finds cell 1.
    for (int cell = CardCount - 1; cell >= 0; --cell) {
        if (cards[cell] <= 0 || cell == first) continue;
        if (first == NoCard) {
            first = cell;
        } else if (cards[cell] == cards[first]) {
            return {first, cell};
        }
    }
    return {first, NoCard};
}

eHint PairsBoard::GetHintState() const {
    // With three hints a board, 3 remaining means none used and the advert is offered, 2 or 1
    // means the next is paid, and 0 means used up. More remaining than the event grants makes this
    // negative, an error.
    const int used = _event->need_cnt_up - Record()._remainAdsCount;
    if (!Record()._hintList.empty()) return eHint::ShowingHint;
    if (GetRemainCardCount() < FewestCardsForHint) return eHint::LastCard;
    if (used < 0) return eHint::Error;
    if (used >= _event->need_cnt_up) return eHint::UseUp;
    return used == 0 ? eHint::Ads : eHint::NeedDraw;
}

int PairsBoard::GetHintPrice() const {
    const int used = _event->need_cnt_up - Record()._remainAdsCount;
    // The first paid hint has used == 1 and costs resource1 alone; each later one adds resource2.
    // With 10 and 5 the prices go 10, 15, 20. Text that is no number counts as 0.
    return std::atoi(_event->resource1.c_str()) + std::atoi(_event->resource2.c_str()) * (used - 1);
}

PairsBonus PairsBoard::GetBonusInfo() const {
    if (!IsRunning()) return {0, 0};
    std::vector<const EventDrawSpecData*> steps;
    for (const EventDrawSpecData* row : KxSpecData::GetEventDrawList(_event->rNo)) {
        if (row->reward_type == BonusRow) steps.push_back(row);
    }
    if (steps.empty()) return {100, 0};
    // In these rows prob holds a number of turns. Take the steps 0 for 100 percent, 20 for 200 and
    // 30 for 150: after 12 turns the bonus is 200 with 8 left, after 20 it is 150 with 10 left,
    // and from 30 on the first step's 100 applies.
    std::ranges::stable_sort(steps, {}, &EventDrawSpecData::prob);
    const int turns = Record()._reverseCount;
    for (std::size_t step = 1; step < steps.size(); ++step) {
        if (steps[step]->prob > turns)
            return {steps[step]->reward_count, steps[step]->prob - turns};
    }
    return {steps.front()->reward_count, 0};
}

std::vector<RewardData> PairsBoard::RewardsAt(double percent) const {
    using Sum = std::pair<std::string_view, double>;
    std::vector<Sum> sums;
    for (const EventDrawSpecData* row : KxSpecData::GetEventDrawList(_event->rNo)) {
        if (row->reward_type == BonusRow) continue;
        const std::string_view kind = row->reward_type;
        auto sum = std::ranges::find(sums, kind, &Sum::first);
        // Inserting may move the vector's contents, so the iterator is replaced by the one that
        // insert returns.
        if (sum == sums.end()) sum = sums.insert(sum, {kind, 0});
        sum->second += row->reward_count;
    }
    std::vector<RewardData> rewards;
    for (const auto& [kind, sum] : sums) {
        // Rounding down comes after summing: two rows of 5 at 150 percent give 15, while rounding
        // each would give 7 + 7 = 14.
        if (const auto reward = Utils::ReplaceRewardData(kind, std::floor(percent * 0.01 * sum)))
            rewards.push_back(*reward);
    }
    return rewards;
}

void PairsBoard::ResetBoard() const {
    EventFindingSamePicturesUserData& record = Record();
    auto& cards = record._answerBoardNums;
    // The pairs are numbered 1, 1, 2, 2 and so on. They start at 1 because a found card is marked
    // by its minus sign, which 0 could not carry.
    for (int cell = 0; cell < CardCount; ++cell) cards[cell] = cell / 2 + 1;
    for (int& card : cards) std::swap(card, cards[Random::Range(0, CardCount)]);
    record._lastPickCardIdx = NoCard;
    record._reverseCount = 0;
    record._isStart = true;
    record._hintList.clear();
    record._remainAdsCount = _event->need_cnt_up;
}

ePickState PairsBoard::CardPick(int cell) const {
    EventFindingSamePicturesUserData& record = Record();
    auto& cards = record._answerBoardNums;
    const int picture = cards.at(cell);
    // The cell must not be the open card itself, which would match with itself;
    // PickPairsCard::Obstacle refuses that pick.
    const int first = record._lastPickCardIdx;
    if (picture < 0) return ePickState::Answer;
    if (first < 0 || first >= CardCount) {
        record._lastPickCardIdx = cell;
        return ePickState::OnePick;
    }
    // A turn is counted at the second card, so two picks make one turn.
    ++record._reverseCount;
    // A miss leaves the first card recorded as open; PickPairsCard::Do closes it.
    if (picture != cards[first]) return ePickState::NotSame;
    cards[cell] = cards[first] = -picture;
    std::erase(record._hintList, first);
    std::erase(record._hintList, cell);
    RevertCard();
    return ePickState::Same;
}

void PairsBoard::ApplyHint() const {
    const auto [first, second] = GetHintIdxs();
    // The second place can be NoCard when no partner is found, so TakePairsHint::Obstacle rules
    // that out beforehand.
    Record()._hintList = {first, second};
    --Record()._remainAdsCount;
}

void PairsMove::ClearBoard() {
    EventFindingSamePicturesUserData& record = _board.Record();
    // The pick that completes the board does not count against the bonus.
    record._reverseCount = std::max(record._reverseCount - 1, 0);
    record._answerBoardNums.fill(1);
    // The game is marked as over before the prize is given, so SettlePairs will not pay for this
    // board again.
    record._isStart = false;
    // The bonus is read after the count was lowered: with a step at 20 turns, a board completed on
    // turn 20 is still paid as 19.
    Give(_board.RewardsAt(_board.GetBonusInfo().Percent));
    KxUserData::AddQuestValue(eQuestCondiType::EventNewYearRepeat, 1);
}

std::string_view DealPairs::Obstacle() const {
    return _board.IsRunning() && !_board.Record()._isStart ? "" : Silent;
}

std::vector<Price> DealPairs::Prices() const {
    return {{eItemType::event_draw, static_cast<double>(_board.Spec().need_cnt)}};
}

void DealPairs::Do() { _board.ResetBoard(); }

std::string_view PickPairsCard::Obstacle() const {
    if (!_board.IsRunning()) return Silent;
    if (!_board.Record()._isStart) return "event_find_same_picture_toast_start";
    return _board.IsAnswerCard(_outcome.Cell) || _board.IsLastPickCard(_outcome.Cell) ? Silent : "";
}

void PickPairsCard::Do() {
    // Both fields are read before the pick, since CardPick changes the open card and ClearBoard
    // overwrites the pictures.
    _outcome.First = _board.Record()._lastPickCardIdx;
    _outcome.Picture = _board.GetCardIdx(_outcome.Cell);
    _outcome.State = _board.CardPick(_outcome.Cell);
    if (_outcome.State == ePickState::NotSame) _board.RevertCard();
    _outcome.IsCleared = _outcome.State == ePickState::Same && _board.IsClearBoard();
    if (_outcome.IsCleared) ClearBoard();
}

std::string_view TakePairsHint::Obstacle() const {
    if (!_board.IsRunning() || !_board.Record()._isStart) return Silent;
    const eHint state = _board.GetHintState();
    if (state == eHint::UseUp) return "event_find_same_picture_no_hint";
    if (state == eHint::ShowingHint) return "event_find_same_picture_hint_toast";
    // The kind was fixed at the tap. If the free hint has been used since, the state is NeedDraw
    // and a request for Ads is turned down instead of giving a second one for nothing.
    const bool isOffered = state == _kind && (state == eHint::Ads || state == eHint::NeedDraw);
    return isOffered && _board.GetHintIdxs().second != PairsBoard::NoCard ? "" : Silent;
}

std::vector<Price> TakePairsHint::Prices() const {
    // A hint for an advert costs no tickets.
    if (_kind != eHint::NeedDraw) return {};
    return {{eItemType::event_draw, static_cast<double>(_board.GetHintPrice())}};
}

std::string_view SettlePairs::Obstacle() const {
    // A game that ended in the usual way is no longer started, so this applies just to a complete
    // board that was left unpaid.
    return _board.Record()._isStart && _board.IsClearBoard() ? "" : Silent;
}

}  // namespace game
