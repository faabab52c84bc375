#pragma once

#include <array>

#include "Prelude.h"

// What one event keeps in its slot of the player's record.
namespace game {

struct EventCurrencyData {
    SAVED(EventCurrencyData);
    FIELD(int, _eventRno) = 0;
    FIELD(int, _drawCurrency) = 0;
    FIELD(int, _exchangeCurrency) = 0;
    FIELD(int, _specialExchangeCurrent) = 0;  // also the tickets of the special event's buff
};

// The cells of the draw board that are gone, in the order of drawing.
struct EventDrawUserData {
    SAVED(EventDrawUserData);
    FIELD(std::vector<int>, _idxList);
};

// How often one offer of an exchange shop was bought in its period.
struct EventExchangeUserData {
    SAVED(EventExchangeUserData);
    FIELD(int, _rNo) = 0;
    FIELD(int, _buyCnt) = 0;
};

// The game of turning cards.
struct EventMapleDatas {
    SAVED(EventMapleDatas);
    FIELD(int, _rNo) = 0;
    FIELD(std::vector<int>, _cardList);  // -1 is the special card
    FIELD(std::vector<int>, _selectList);
    FIELD(int, _specialCardCnt) = 0;
    FIELD(int, _continueCnt) = 0;
};

// The game of stamping a word.
struct EventMatchBoardData {
    using Cells = std::array<int, 25>;

    SAVED(EventMatchBoardData);
    FIELD(int, _eventRno) = 0;
    FIELD(int, _boardRno) = 0;  // 0 counts as the first board
    FIELD(Cells, _boardPickPoints) = {};
    FIELD(int, _clearCycleCount) = 0;
    FIELD(std::vector<EventDrawUserData>, _drawList);
    FIELD(std::vector<EventExchangeUserData>, _exchangeList);
};

// The game of finding pairs.
struct EventFindingSamePicturesUserData {
    using Cells = std::array<int, 16>;

    SAVED(EventFindingSamePicturesUserData);
    FIELD(int, _eventRno) = 0;
    FIELD(bool, _isStart) = false;
    FIELD(int, _reverseCount) = 0;
    FIELD(int, _clearCount) = 0;
    // The picture of each card: negative once it is found, 0 before the first deal.
    FIELD(Cells, _answerBoardNums) = {};
    FIELD(int, _lastPickCardIdx) = -1;
    FIELD(std::vector<int>, _hintList);
    FIELD(int, _remainAdsCount) = 0;
};

}  // namespace game
