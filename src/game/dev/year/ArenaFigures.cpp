// How the stand-in fares in the arenas.

#include "core/clock/KxTimer.h"
#include "game/dev/Visits.h"
#include "modes/arenas/Arena.h"
#include "playerdata/arena/MyRank.h"
#include "playerdata/arena/PvpUserDatas.h"

namespace game {
namespace {

constexpr int LastDayOfWeek = 0;  // the arenas' week ends in the night after Sunday

struct ArenaDiary {
    explicit ArenaDiary(eStageType mode) : Place(mode) {}

    Arena Place;
    int Entries = 0;  // in the record
    int Matches = 0;  // of the run
    int Wins = 0;
    std::vector<double> WeeklyPoints;
    std::vector<double> WeeklyRanks;

    // The history holds more matches than a day has tickets.
    void EndDay(int entries, const std::optional<PVPRankData>& rank) {
        const PvpHistory& history = Place.History();
        const int played =
            std::min(entries - std::exchange(Entries, entries), static_cast<int>(history.size()));
        Matches += played;
        Wins += static_cast<int>(
            std::ranges::count(history.end() - played, history.end(), 1, &PvpResultData::_myWin));
        if (DayOfWeek(KxTimer::GetTime()) != LastDayOfWeek || Place.Score() == 0) return;
        WeeklyPoints.push_back(Place.Score());
        if (rank) WeeklyRanks.push_back(rank->rank);
    }

    JsonValue WinsPercent() const {
        return Matches == 0 ? JsonValue() : Visits::Rounded(100.0 * Wins / Matches);
    }
};

ArenaDiary heroDiary(eStageType::Pvp);
ArenaDiary petDiary(eStageType::PvpPet);

const bool areArenasCounted = [] {
    Visits::CallBegun.Add(nullptr, [] {
        heroDiary.Entries = KxUserData::Mine().Arena()._pvp._pvpEnterCnt;
        petDiary.Entries = KxUserData::Mine().Arena()._pvpPet._enterCnt;
    });
    Visits::CallDayLived.Add(nullptr, [](int) {
        const PvpUserDatas& arena = KxUserData::Mine().Arena();
        heroDiary.EndDay(arena._pvp._pvpEnterCnt, KxUserData::GetMyRanks().Pvp);
        petDiary.EndDay(arena._pvpPet._enterCnt, KxUserData::GetMyRanks().PvpPet);
    });
    return Visits::AddToSum("arena_matches", [] { return heroDiary.Matches; }) &&
           Visits::AddToSum("arena_wins", [] { return heroDiary.Wins; }) &&
           Visits::AddToSum("arena_wins_percent", [] { return heroDiary.WinsPercent(); }) &&
           Visits::AddToSum("arena_points_a_week",
                            [] { return Visits::Median(heroDiary.WeeklyPoints); }) &&
           Visits::AddToSum("arena_rank", [] { return Visits::Median(heroDiary.WeeklyRanks); }) &&
           Visits::AddToSum("pet_arena_matches", [] { return petDiary.Matches; }) &&
           Visits::AddToSum("pet_arena_wins", [] { return petDiary.Wins; }) &&
           Visits::AddToSum("pet_arena_wins_percent", [] { return petDiary.WinsPercent(); });
}();

}  // namespace
}  // namespace game
