#pragma once

#include <functional>
#include <optional>
#include <string>

namespace engine {
class JsonValue;
}

namespace game {

// One row of a ranking.
struct PVPRankData {
    std::string gamerInDate;
    int idx = 0;
    int rank = 0;
    std::string nickName;
    int point = 0;
    double score = 0;  // the same for a ranking whose scores are no whole numbers

    static PVPRankData Read(const engine::JsonValue& row);
    bool IsMine() const;
};

// The rows that were last found for our own player.
struct MyRanks {
    std::optional<PVPRankData> Pvp;
    std::optional<PVPRankData> PvpPet;
    std::optional<PVPRankData> Transcend;
    std::optional<PVPRankData> Crystal;
};

namespace KxUserData {

const MyRanks& GetMyRanks();

// Ask the rankings. The callback gets null when we have no row, and after a failure, which the
// player is told.
using RankCallback = std::function<void(const PVPRankData*)>;
void GetMyPvpRankData(RankCallback onResult);
void GetMyPvpPetRankData(RankCallback onResult);
void GetMyTranscendRankData(RankCallback onResult, bool showsError);
void GetMyCrystalRankData(RankCallback onResult, std::function<void()> onFailure);  // he tells it

}  // namespace KxUserData
}  // namespace game
