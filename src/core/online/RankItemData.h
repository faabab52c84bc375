#pragma once

#include "Prelude.h"

namespace game {

// One row of a ranking. The backend sends its numbers as texts.
struct RankItemData {
    DESCRIBE(RankItemData);
    FIELD(std::string, gamerInDate);
    FIELD(std::string, nickname);
    FIELD(std::string, score);
    FIELD(std::string, index);
    FIELD(std::string, rank);
    FIELD(std::string, extraData);
    FIELD(std::string, extraName);
    FIELD(std::string, totalCount);

    // Only the search for an opponent fills these.
    FIELD(int, heroLv) = 0;
    FIELD(int, calHeroLv) = 0;   // the player's level less this row's
    FIELD(int, levelPoint) = 0;  // the weight with which this row is drawn
};

}  // namespace game
