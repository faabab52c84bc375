#include "game/dev/Days.h"

#include "core/clock/KxTimer.h"
#include "game/PlayTest.h"
#include "playerdata/ProfileUserData.h"
#include "shell/Alerts.h"

namespace game {

class DaysTest : public PlayTest {
protected:
    static void Load(int day) {
        const int loading = Routines::Start(Days::Load(day));
        ASSERT_TRUE(RunUntil([&] { return !Routines::IsRunning(loading); }));
    }
};

TEST_F(DaysTest, APlayerTakesOverTheRunningGameOnHisDayAndNothingPopsUp) {
    StartGame();
    Load(30);
    EXPECT_EQ(KxTimer::ToStringDayFromYear(), "2027-02-02");
    EXPECT_FALSE(RunUntil([] { return KxUi::GetPopupCount() > 0; }, 2));
    EXPECT_EQ(KxUserData::GetDailyCount(), 30);

    Load(7);
    EXPECT_EQ(KxUserData::GetDailyCount(), 7);
    EXPECT_EQ(KxTimer::ToStringDayFromYear(), "2027-02-02");

    const int stage = KxUserData::GetBestStage();
    Scene::Load("Empty");
    Run();
    ASSERT_TRUE(SignInAndLoad());
    EXPECT_EQ(KxUserData::GetBestStage(), stage);
}

class PlayerOfDayTest : public PlayTest, public testing::WithParamInterface<int> {};

// The forecast, by which the monsters are fitted, is only a model of this fight.
TEST_P(PlayerOfDayTest, HeBeatsTheBossTwentyStagesBelowHisOwn) {
    Days::Adopt(GetParam());
    const int stage = KxUserData::Mine().Profile()._stage -= 20;
    StartGame();
    KxGame::ins->SetStageType(eStageType::StageBoss);
    EXPECT_TRUE(RunUntil([&] { return KxUserData::GetStage() > stage; }, 40));
}

INSTANTIATE_TEST_SUITE_P(, PlayerOfDayTest, testing::ValuesIn(Days::All),
                         testing::PrintToStringParamName());

}  // namespace game
