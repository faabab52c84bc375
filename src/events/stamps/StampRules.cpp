/*
 * Reads and changes the player's stamps in one event and settles a completed board. `StampBoard`
 * keeps nothing but the event and looks up the record, the row and the picture again at each call.
 * A move's obstacle must be asked first, as it rules out a board without a row, which `Do` would
 * use unchecked. `PlaceStamp` and `ShiftStamp` change the squares and then hand over to
 * `StampMove::Do`, which pays a complete picture and moves on to the next board.
 */
#include "events/stamps/StampRules.h"

#include <algorithm>

#include "core/rewards/Rewards.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "playerdata/events/EventUserData.h"
#include "playerdata/progress/QuestUserData.h"
#include "shell/KxNoti.h"
#include "shell/flows/EventLink.h"
#include "tables/OptionSpecData.h"

namespace game {

// clang-format off
constexpr EventAnswerMatchWordBoardData StampPictures[] = {
    {"sun",    "#.#.# .###. ##.## .###. #.#.# "},
    {"moon",   ".###. ##... ##... ##... .###. "},
    {"star",   "..#.. ##### .###. .#.#. #...# "},
    {"heart",  ".#.#. #.#.# #...# .#.#. ..#.. "},
    {"cloud",  "..... .##.. ####. ##### ..... "},
    {"cup",    "..... ####. #.### ###.. ..... "},
    {"bell",   "..#.. .###. .###. ##### ..#.. "},
    {"boot",   ".##.. .##.. .##.. .#### .#### "},
    {"fish",   "..... .##.# ##### .##.# ..... "},
    {"house",  "..#.. .###. ##### .#.#. .#.#. "},
    {"key",    "..... ##... ##### ##.#. ..... "},
    {"flower", ".###. .#.#. .###. ..#.. .###. "},
};
// clang-format on

StampCells EventAnswerMatchWordBoardData::Cells() const {
    constexpr int Side = 5;
    StampCells cells;
    // The blank after each row shifts the text by one: cell 7, in row 1, is read at 7 + 1 = 8.
    for (int cell = 0; cell < StampCellCount; ++cell)
        cells[cell] = _blockData.at(cell + cell / Side) == '#';
    return cells;
}

const EventAnswerMatchWordBoardData* EventAnswerMatchWordBoardData::Find(std::string_view key) {
    const auto found = std::ranges::find(StampPictures, key, &EventAnswerMatchWordBoardData::_key);
    return found == std::end(StampPictures) ? nullptr : found;
}

bool StampBoard::IsRunning() const { return IsRunningEvent(_event->rNo); }

EventMatchBoardData& StampBoard::Record() const {
    static EventMatchBoardData nobodys;
    EventMatchBoardData* record =
        IsRunning() ? KxUserData::GetEventMatchBoard(_event->rNo) : nullptr;
    // The assignment belongs to the last operand alone, so the board of nobody is emptied each
    // time it is handed out, and what was written to it before is lost.
    return record ? *record : nobodys = {};
}

bool StampBoard::IsPlayable() const {
    return IsRunning() && Row() && EventAnswerMatchWordBoardData::Find(Row()->board_key);
}

int StampBoard::GetEventBoardId() const {
    // Reading also stores: a record still at 0 is set to board 1.
    int& board = Record()._boardRno;
    return board = std::max(board, 1);
}

const EventMatchWordSpecData* StampBoard::Row() const {
    return KxSpecData::GetMatchWordBoard(_event->rNo, GetEventBoardId());
}

StampCells StampBoard::Stamps() const {
    const EventMatchBoardData::Cells& points = Record()._boardPickPoints;
    StampCells stamps;
    for (int cell = 0; cell < StampCellCount; ++cell) stamps[cell] = points[cell] != 0;
    return stamps;
}

StampCells StampBoard::Picture() const {
    // Without a picture this is empty, and `IsClearBoard` then holds, so `IsPlayable` has to be
    // asked first.
    const auto* picture = Row() ? EventAnswerMatchWordBoardData::Find(Row()->board_key) : nullptr;
    return picture ? picture->Cells() : StampCells();
}

const OptionSpecData* StampBoard::GetOptionSpecData() const {
    return KxSpecData::GetOption(Format("event_{0}_pick_reward", _event->rNo));
}

std::vector<RewardData> StampBoard::RewardsOf(const EventMatchWordSpecData& row) {
    std::vector<RewardData> rewards;
    const auto add = [&](const std::string& kind, int count) {
        if (kind.empty()) return;
        if (const auto reward = Utils::ReplaceRewardData(kind, count)) rewards.push_back(*reward);
    };
    add(row.reward_type_01, row.reward_count_01);
    add(row.reward_type_02, row.reward_count_02);
    add(row.reward_type_03, row.reward_count_03);
    return rewards;
}

// Changes the board, so a move calls it once. The square is drawn from the empty ones, on the
// picture or beside it.
int StampBoard::GetRandomPickPos() const {
    const StampCells stamps = Stamps();
    std::vector<int> empty;
    for (int cell = 0; cell < StampCellCount; ++cell) {
        if (!stamps[cell]) empty.push_back(cell);
    }
    if (empty.empty()) return NoStampCell;
    const int cell = Random::Pick(empty);
    SetStamp(cell, 1);
    return cell;
}

void StampBoard::SetStamp(int cell, int value) const {
    if (cell >= 0 && cell < StampCellCount) Record()._boardPickPoints[cell] = value;
}

void StampBoard::SetClearBoard() const {
    EventMatchBoardData& record = Record();
    // Finds the first board from `board` on that may be played: any in the first cycle, later only
    // a repeating one. It gives 0 on reaching a number without a row.
    const auto firstToPlayFrom = [&](int board) {
        for (; const auto* row = KxSpecData::GetMatchWordBoard(_event->rNo, board); ++board) {
            if (row->is_repeat != 0 || record._clearCycleCount <= 0) return board;
        }
        return 0;
    };
    int next = firstToPlayFrom(GetEventBoardId() + 1);
    if (next == 0) {
        // Counted before the second search, which depends on it. With rows 1 to 3 of which only 2
        // repeats, clearing 3 in the first cycle leads to 2, as 1 is now skipped. If none repeats,
        // the maximum below gives 1.
        ++record._clearCycleCount;
        next = firstToPlayFrom(1);
    }
    record._boardRno = std::max(next, 1);
    record._boardPickPoints.fill(0);
    KxUserData::AddQuestValue(eQuestCondiType::EventRepeat, 1);
    KxNoti::Check(eNoti::CheckQuestNoti);
}

std::string_view StampMove::Obstacle() const {
    return _board.IsPlayable() && _board.IsClearBoard() ? "" : Silent;
}

void StampMove::Do() {
    _outcome.Stamps = _board.Stamps();
    _outcome.IsCleared = _board.IsClearBoard();
    if (!_outcome.IsCleared) return;
    // Taken before `SetClearBoard`, after which `Row()` is that of the next board. The outcome
    // above keeps the old stamps for the same reason.
    const EventMatchWordSpecData& row = *_board.Row();
    _board.SetClearBoard();
    Give(StampBoard::RewardsOf(row));
}

std::string_view PlaceStamp::Obstacle() const {
    if (!_board.IsPlayable()) return Silent;
    // A full board is refused, so `Do` finds an empty square.
    return _board.Stamps().all() ? LackKey() : "";
}

std::vector<Price> PlaceStamp::Prices() const {
    return {{eItemType::event_draw, static_cast<double>(_board.Spec().need_cnt)}};
}

void PlaceStamp::Do() {
    _outcome.Stamped = _board.GetRandomPickPos();
    if (const OptionSpecData* option = _board.GetOptionSpecData())
        Give(option->desc2, option->value_0);
    StampMove::Do();
}

std::string_view ShiftStamp::Obstacle() const {
    if (!_board.IsPlayable()) return Silent;
    if (!Wallet::Has(Prices())) return LackKey();
    const StampCells stamps = _board.Stamps();
    if (stamps.none()) return "can_not_move_stamp";
    // Give both cells or neither: `test` throws on `NoStampCell`.
    if (_from == NoStampCell && _to == NoStampCell) return "";
    return stamps.test(_from) && !stamps.test(_to) ? "" : Silent;
}

std::vector<Price> ShiftStamp::Prices() const {
    return {{eItemType::event_draw, static_cast<double>(_board.Spec().need_cnt_up)}};
}

void ShiftStamp::Do() {
    _board.SetStamp(_outcome.Lifted = _from, 0);
    _board.SetStamp(_outcome.Stamped = _to, 1);
    StampMove::Do();
}

}  // namespace game
