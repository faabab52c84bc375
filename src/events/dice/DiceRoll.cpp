#include "events/dice/DiceRoll.h"

#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "playerdata/events/EventUserData.h"

namespace game {

DiceWalk DiceWalk::Of(const RowList<EventDrawSpecData>& board, int from, int steps) {
    const int squares = static_cast<int>(board.size());
    DiceWalk walk{.Legs = {}, .End = from};
    while (steps != 0 && std::ssize(walk.Legs) < squares) {
        walk.Legs.push_back(steps);
        if (steps > 0) walk.Laps += (walk.End + steps) / squares;
        walk.End = FloorModulo(walk.End + steps, squares);
        const EventDrawSpecData& square = *board[walk.End];
        steps = square.reward_type == "move" ? Truncate<int>(square.reward_count) : 0;
    }
    return walk;
}

std::string_view DiceRoll::Obstacle() const {
    return Board().empty() ? Silent : EventMove::Obstacle();
}

std::vector<Price> DiceRoll::Prices() const {
    return {{eItemType::event_draw, static_cast<double>(_event->need_cnt)}};
}

int DiceRoll::Position() const {
    const int last = std::max(static_cast<int>(Board().size()) - 1, 0);
    return std::clamp(KxUserData::GetEventBoardPos(), 0, last);
}

void DiceRoll::Do() {
    for (int& face : _faces) face = Random::Range(1, 7);
    _walk = DiceWalk::Of(Board(), Position(), _faces[0] + _faces[1]);
    KxUserData::SetEventBoardPos(_walk.End);
    const EventDrawSpecData& square = *Board()[_walk.End];
    if (square.reward_type != "start" && square.reward_type != "move") {
        Give(square.reward_type, square.reward_count);
    }
    if (_walk.Laps > 0) {
        GiveAs("event_exchange", _event->need_cnt_up * _walk.Laps, "cellReward_sub_event_reward");
    }
    if (IsDouble()) GiveAs("event_draw", 1, "dice_double_reward_sub");
}

void DiceRoll::GiveAs(std::string_view itemType, double count, std::string_view captionKey) {
    RewardData reward = Utils::ReplaceRewardData(itemType, count).value();
    reward._subText = ToLocalizedString(captionKey);
    Give(reward);
}

}  // namespace game
