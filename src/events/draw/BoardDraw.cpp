#include "events/draw/BoardDraw.h"

#include "playerdata/events/EventUserData.h"

namespace game {

// A record that holds every square, as after a change of the table, counts as a new board.
std::vector<int> BoardDraw::SquaresLeft() const {
    const EventDrawUserData* record = KxUserData::GetEventDrawUserDatas();
    std::vector<int> all, left;
    for (int square = 0; square < std::ssize(Board()); ++square) {
        all.push_back(square);
        if (!record || std::ranges::count(record->_idxList, square) == 0) left.push_back(square);
    }
    return left.empty() ? all : left;
}

std::string_view BoardDraw::Obstacle() const {
    return Board().empty() ? Silent : EventMove::Obstacle();
}

std::vector<Price> BoardDraw::Prices() const {
    const auto won = static_cast<double>(Board().size() - SquaresLeft().size());
    return {{eItemType::event_draw, _event->need_cnt + won * _event->need_cnt_up}};
}

void BoardDraw::Do() {
    const std::vector<int> left = SquaresLeft();
    if (left.size() == Board().size()) KxUserData::GetEventDrawUserDatas()->_idxList.clear();
    std::vector<int> weights;
    for (const int square : left) weights.push_back(Board()[square]->prob);
    _pick = left[Utils::GetRandomIdx(weights)];
    KxUserData::SetEventDraw(_pick);
    Give(Board()[_pick]->reward_type, Board()[_pick]->reward_count);
}

std::string_view BoardReset::Obstacle() const {
    if (const std::string_view over = EventMove::Obstacle(); !over.empty()) return over;
    if (KxUserData::GetEventDrawUserDatas()->_idxList.empty()) return _untouchedKey;
    return "";
}

void BoardReset::Do() {
    KxUserData::ResetEventDrawList();
    KxNoti::Check(eNoti::CheckEventDraw);
}

}  // namespace game
