#pragma once

#include "backend/BackendFaults.h"
#include "battle/Entity.h"
#include "core/text/Extensions.h"
#include "engine/time/Time.h"
#include "game/PlayTest.h"
#include "playerdata/KxUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/progress/HeroProgress.h"
#include "playerdata/progress/MissionUserData.h"
#include "shell/KxNoti.h"
#include "stats/Stat.h"

namespace game {

// A hero for whom all is unlocked, on a field that stands still, so that nothing drops.
class AlbumTest : public PlayTest {
protected:
    void Enter(ePopup screen, int level = 150) {
        KxUserData::AddHeroLevel(level - 1);
        KxUserData::GetMission()._missionLv = 30;
        StartGame();
        _pause = Time::Pause();
        Finger::BackToField();
        ASSERT_TRUE(Finger::Go(screen));
    }

    static const Stat& Stats() { return Hero().GetStats(); }

    // How many requests it sends to the service.
    static int RequestsOf(const std::function<void()>& deed) {
        const int before = BackendFaults::RequestCount();
        deed();
        Finger::Wait(0.5);
        return BackendFaults::RequestCount() - before;
    }

private:
    Token _pause;
};

}  // namespace game
