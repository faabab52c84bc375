#include "battle/Entity.h"
#include "core/KxEventHandler.h"
#include "game/PlayTest.h"

namespace game {

using NewcomerTest = PlayTest;

TEST_F(NewcomerTest, WhoOnlyWatchesSeesAMonsterFallAtOnceAndLastsAQuarterOfAnHour) {
    StartGame();
    int kills = 0;
    KxEventHandler::CallEnemyDeath.Add(&Hero(), [&](Enemy*, bool) { ++kills; });
    EXPECT_TRUE(RunUntil([&] { return kills > 0; }, 4));
    EXPECT_FALSE(RunUntil([] { return Hero().GetHpRate() <= 0; }, 15 * 60));
    KxEventHandler::CallEnemyDeath.Remove(&Hero());
}

}  // namespace game
