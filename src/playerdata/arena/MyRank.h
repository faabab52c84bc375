#pragma once

#include <functional>
#include <optional>
#include <string>

namespace game {

// One row of a ranking.
struct PVPRankData {
    std::string gamerInDate;
    int idx = 0;
    int rank = 0;
    std::string nickName;
    int point = 0;
};

// The rows that were last found for our own player.
struct MyRanks {
    std::optional<PVPRankData> Pvp;
    std::optional<PVPRankData> PvpPet;
    std::optional<PVPRankData> Transcend;
};

namespace KxUserData {

const MyRanks& GetMyRanks();

// Ask the rankings. The callback gets null after a failure, which the player is told; it is not
// called when the ranking answers without our row.
using RankCallback = std::function<void(const PVPRankData*)>;
void GetMyPvpRankData(RankCallback onResult);
void GetMyPvpPetRankData(RankCallback onResult);
void GetMyTranscendRankData(RankCallback onResult, bool showsError);

}  // namespace KxUserData
}  // namespace game
