// How the stand-in follows the guide missions.

#include "game/dev/Errands.h"
#include "game/dev/Visits.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/progress/MissionUserData.h"
#include "shell/guide/GuidHands.h"
#include "shell/guide/UIMission.h"

namespace game {
namespace {

constexpr int MostTapsByHand = 40;

bool IsMissionDone() { return UIMission::ins->IsComplete() && Finger::CanTap("btnMission"); }

bool IsMissionOpen() {
    return UIMission::ins->GetMission() && !UIMission::ins->IsComplete() &&
           Finger::CanTap("btnMission");
}

// Where the hand points at something that cannot be done yet, he looks again later.
void FollowTheHand() {
    if (!GuidHands::Target()) Finger::TryTap("btnMission");
    for (int taps = 0; taps < MostTapsByHand && !UIMission::ins->IsComplete(); ++taps) {
        Finger::ClearTheWay();
        if (!Finger::TryTap(GuidHands::Target())) return;
    }
}

const bool hasMissionErrands =
    Errands::Add({.Name = "mission-claim",
                  .Rest = 0,
                  .IsDue = &IsMissionDone,
                  .Do = [] { Finger::TryTap("btnMission"); }}) &&
    Errands::Add({.Name = "mission-way",
                  .Kind = eErrand::Spend,
                  .Rest = 180,
                  .IsDue = &IsMissionOpen,
                  .Do = &FollowTheHand}) &&
    Visits::AddFigure("mission", [] { return KxUserData::GetMission()._missionLv; });

}  // namespace
}  // namespace game
