// What the best player in the world could get out of the events' games.

#include <bit>
#include <functional>
#include <map>
#include <set>

#include "GameTest.h"
#include "events/dice/DiceRoll.h"
#include "events/leaves/LeafRules.h"
#include "events/pairs/PairsRules.h"
#include "events/stamps/StampRules.h"
#include "tables/OptionSpecData.h"

namespace game {
namespace {

constexpr double PlannedCoins = 4;  // for a ticket

// Rewards other than event coins count as 0, so the gains below measure coins alone.
double CoinsOf(std::string_view kind, double count) { return kind == "event_exchange" ? count : 0; }

// Each of these answers what the best play of a board still gains when a ticket is worth so many
// coins. Where that is nothing, a ticket brings just as many.
using Gain = double (*)(const EventSpecData& event, double ticket);

// Works backwards over the sets of squares won, one bit for each square. Winning a square gives a
// larger number, so counting down finds the gains of the following sets ready; the full board
// keeps its 0. Time and memory double with each square, and the bits have to fit into an unsigned.
double DrawGain(const EventSpecData& event, double ticket) {
    const auto& board = KxSpecData::GetEventDrawList(event.rNo);
    const unsigned all = (1U << board.size()) - 1;
    std::vector<double> gains(all + 1);
    // The test comes before the decrement, so the body runs from all - 1 down to 0 and ends
    // without using the wrapped value.
    for (unsigned won = all; won-- > 0;) {
        double gain = 0, weights = 0;
        for (std::size_t square = 0; square < board.size(); ++square) {
            if (won >> square & 1) continue;
            const EventDrawSpecData& row = *board[square];
            weights += row.prob;
            gain +=
                row.prob * (CoinsOf(row.reward_type, row.reward_count) + gains[won | 1U << square]);
        }
        const double price = event.need_cnt + std::popcount(won) * event.need_cnt_up;
        // Dividing by the weights still on the board turns the sum into a mean over the squares
        // that are left. The price rises with the squares won: the third draw costs need_cnt + 2 *
        // need_cnt_up tickets.
        gains[won] = gain / weights - price * ticket;
        // Where going on would lose, he starts a new board, which is worth 0 at the ticket price
        // that breaks even. The empty board has no such way out, so its loss stays visible.
        if (won != 0) gains[won] = std::max(gains[won], 0.0);  // a reset is free
    }
    return gains[0];
}

// There is nothing to decide, so it is the mean of a long walk.
double DiceGain(const EventSpecData& event, double ticket) {
    const auto& board = KxSpecData::GetEventDrawList(event.rNo);
    // The chance of standing on each square, evenly spread at first. The many rolls carry it
    // towards the spread of a long game.
    std::vector<double> chances(board.size(), 1.0 / static_cast<double>(board.size()));
    double gain = 0;
    for (int roll = 0; roll < 200; ++roll) {
        std::vector<double> next(board.size());
        // Set anew for each roll, so what is returned is the mean of the last roll and not a sum
        // over the walk.
        gain = -event.need_cnt * ticket;
        for (int from = 0; from < std::ssize(board); ++from) {
            for (int faces = 0; faces < 36; ++faces) {
                // The numbers 0 to 35 stand for the pairs of faces: 8 gives 2 and 3. Pairs rather
                // than sums are needed because a double gives back a ticket.
                const int first = faces / 6 + 1, second = faces % 6 + 1;
                const DiceWalk walk = DiceWalk::Of(board, from, first + second);
                const EventDrawSpecData& square = *board[walk.End];
                next[walk.End] += chances[from] / 36;
                gain += chances[from] / 36 *
                        (CoinsOf(square.reward_type, square.reward_count) +
                         walk.Laps * event.need_cnt_up + (first == second ? ticket : 0));
            }
        }
        chances = std::move(next);
    }
    return gain;
}

// No turn is lost, so every board pays the best bonus.
double PairsGain(const EventSpecData& event, double ticket) {
    double best = 0, coins = 0;
    for (const EventDrawSpecData* row : KxSpecData::GetEventDrawList(event.rNo)) {
        // The best bonus is a percentage of the coins on the board: 40 coins at 150 make 60, less
        // the price of the board. A board without such a row would count as paying nothing.
        if (row->reward_type == "remain_count") best = std::max(best, row->reward_count);
        coins += CoinsOf(row->reward_type, row->reward_count);
    }
    return coins * best / 100 - event.need_cnt * ticket;
}

double StampsGain(const EventSpecData& event, double ticket) {
    const OptionSpecData& pick = *KxSpecData::GetOption(Format("event_{0}_pick_reward", event.rNo));
    double sum = 0;
    // Boards are numbered from 1, and the first number without a row ends the loop. The gains of
    // the boards are added up, as each is played once.
    for (int id = 1; const auto* row = KxSpecData::GetMatchWordBoard(event.rNo, id); ++id) {
        const int wanted =
            static_cast<int>(EventAnswerMatchWordBoardData::Find(row->board_key)->Cells().count());
        double prize = 0;
        for (const RewardData& reward : StampBoard::RewardsOf(*row))
            prize += CoinsOf(reward._itemType, reward._cnt);
        std::map<std::pair<int, int>, double> known;
        // The best gain from here on, given the stamps that hit and missed so far. It is a
        // std::function because a lambda can't call itself by name.
        const std::function<double(int, int)> gain = [&](int hits, int misses) {
            if (hits == wanted) return prize;
            // This puts a 0 in place before the value is known. It isn't read too early, since
            // each call below has more hits, or as many hits and more misses.
            const auto [place, isNew] = known.try_emplace({hits, misses});
            if (!isNew) return place->second;
            const int empty = StampCellCount - hits - misses;
            // With 9 cells, 3 of them wanted, 1 hit and 2 misses, 6 cells are empty and 2 of those
            // are wanted, so the chance is 2/6.
            const double hit = 1.0 * (wanted - hits) / empty;
            double best = CoinsOf(pick.desc2, pick.value_0) - event.need_cnt * ticket +
                          hit * gain(hits + 1, misses);
            // When just wanted cells are left a miss can't happen, and following it would run out
            // of empty cells.
            if (hit < 1) best += (1 - hit) * gain(hits, misses + 1);
            if (misses > 0)
                best = std::max(best, gain(hits + 1, misses - 1) - event.need_cnt_up * ticket);
            return known[{hits, misses}] = best;
        };
        sum += gain(0, 0);
    }
    return sum;
}

// A board of leaves as far as its player knows it.
struct Leaves {
    unsigned Coins = 0;  // the rewards in coins that are open
    int Others = 0;      // the other open rewards
    int SafeLeaves = 3;  // still closed, in the row without a clock
    std::array<std::pair<int, bool>, 3> Rows{{{3, true}, {3, true}, {3, true}}};  // closed; clock?
    int Clocks = 0;                                                               // silenced

    // Makes the board a key of the map. It compares all fields, so a new one is taken into account
    // by itself.
    auto operator<=>(const Leaves&) const = default;
};

// Finds the best play of the leaves by trying each choice from each board and remembering the
// results. They hold for one event and one ticket price, so another price needs a new player.
class LeafPlayer {
public:
    LeafPlayer(const EventSpecData& event, double ticket) : _rNo(event.rNo), _ticket(ticket) {
        for (const EventDrawSpecData* row : KxSpecData::GetEventDrawList(event.rNo)) {
            if (const double coins = CoinsOf(row->reward_type, row->reward_count); coins > 0)
                _coins.push_back(coins);
        }
    }

    double Gain(Leaves board) {
        // The order of the rows makes no difference to the gain, so sorting the copy lets equal
        // boards share one entry.
        std::ranges::sort(board.Rows);
        if (const auto known = _known.find(board); known != _known.end()) return known->second;
        const int open = std::popcount(board.Coins) + board.Others;
        const double taken = Taken(board, open);
        // He may stop with what he has once a leaf is turned. The untouched board gets a huge loss
        // instead, so that a bad price shows as a negative gain and not as 0.
        double best = open + board.Clocks > 0 ? taken : -1e9;
        if (open < LeafBoard::RewardCount) {
            const double price = Price("need_ticket", open + 1);
            if (board.SafeLeaves > 0) {
                Leaves next = board;
                --next.SafeLeaves;
                best = std::max(best, Find(next, open) - price);
            }
            for (std::size_t row = 0; row < board.Rows.size(); ++row) {
                const auto [closed, hasClock] = board.Rows[row];
                if (closed == 0) continue;
                // One of the closed leaves hides the clock: 1/3 with three closed, and a certainty
                // with one, in which case there is no reward to look for.
                const double risk = hasClock ? 1.0 / closed : 0;
                Leaves next = board;
                next.Rows[row].first = closed - 1;
                double gain = risk < 1 ? (1 - risk) * Find(next, open) : 0;
                if (hasClock) {
                    next.Rows[row].second = false;
                    ++next.Clocks;
                    const double goOn = Gain(next) - Price("continue_need_ticket", next.Clocks);
                    // A clock ends the game with the open rewards paid, or he pays to go on with
                    // one clock more silenced. He takes the better of the two.
                    gain += risk * std::max(taken, goOn);
                }
                best = std::max(best, gain - price);
            }
        }
        return _known[board] = best;
    }

private:
    double Price(const char* family, int number) const {
        const auto* option =
            KxSpecData::GetOption(Format("event_{0}_maple_{1}_{2}", _rNo, family, number));
        return option->value_1 * _ticket;
    }

    double Taken(const Leaves& board, int open) const {
        double coins = 0, percent = 100;
        for (std::size_t reward = 0; reward < _coins.size(); ++reward)
            coins += board.Coins >> reward & 1 ? _coins[reward] : 0;
        for (const OptionSpecData* tier :
             KxSpecData::GetOptionFamily(Format("event_{0}_maple_reward_diff_", _rNo))) {
            // The last tier that is reached wins, so this relies on the family being in rising
            // order. Below the first tier he gets the plain 100 percent.
            if (tier->value_0 <= open) percent = tier->value_1;
        }
        return coins * percent / 100;
    }

    // One of the rewards that are left, all equally likely.
    double Find(const Leaves& board, int open) {
        // Rewards in coins are followed one by one, the others as a group with its weight. Of 10
        // rewards with 4 in coins, 1 coin reward and 2 others open, that is 3 branches plus 4
        // times one branch, divided by 7.
        double sum = 0;
        for (std::size_t reward = 0; reward < _coins.size(); ++reward) {
            if (board.Coins >> reward & 1) continue;
            Leaves next = board;
            next.Coins |= 1U << reward;
            sum += Gain(next);
        }
        const int others = LeafBoard::RewardCount - static_cast<int>(_coins.size()) - board.Others;
        if (others > 0) {
            Leaves next = board;
            ++next.Others;
            sum += others * Gain(next);
        }
        return sum / (LeafBoard::RewardCount - open);
    }

    int _rNo;
    double _ticket;
    std::vector<double> _coins;
    std::map<Leaves, double> _known;
};

double LeavesGain(const EventSpecData& event, double ticket) {
    return LeafPlayer(event, ticket).Gain({});
}

// Halves the range from 0 to 40 coins sixteen times, which leaves less than 0.001. It needs a gain
// that falls as the ticket gets dearer; the price where it reaches 0 is what a ticket brings.
double BestCoinsForATicket(const EventSpecData& event, Gain gain) {
    double least = 0, most = 10 * PlannedCoins;
    for (int step = 0; step < 16; ++step) {
        const double middle = (least + most) / 2;
        (gain(event, middle) > 0 ? least : most) = middle;
    }
    return least;
}

class BestPlayTest : public GameTest {};

TEST_F(BestPlayTest, NoWayOfPlayingPaysTwiceWhatATicketIsWorth) {
    const std::map<std::string, Gain> games = {{"dice", &DiceGain},
                                               {"draw", &DrawGain},
                                               {"same_picture", &PairsGain},
                                               {"match_word", &StampsGain},
                                               {"maple", &LeavesGain}};
    std::set<int> seen;
    for (const EventSpecData& event : KxSpecData::GetEvents()) {
        // An event comes back many times in the calendar, so its number is judged once. Special
        // events are left out before they can enter the set.
        if (!event.IsRegular() || !seen.insert(event.rNo).second) continue;
        // An event_type without a game in the map throws here, so a new kind of game needs its own
        // gain function.
        const double coins = BestCoinsForATicket(event, games.at(event.event_type));
        RecordProperty(event.event_key, ToText(coins));
        EXPECT_GT(coins, PlannedCoins) << event.event_key;
        EXPECT_LT(coins, 2 * PlannedCoins) << event.event_key;
    }
    EXPECT_EQ(seen.size(), 6U);
}

}  // namespace
}  // namespace game
