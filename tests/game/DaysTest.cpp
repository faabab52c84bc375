#include "game/dev/Days.h"

#include "core/clock/KxTimer.h"
#include "engine/device/Application.h"
#include "engine/time/Clock.h"
#include "game/PlayTest.h"
#include "playerdata/CurrencyUserData.h"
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

// The reward is paid before the hero has entered the field.
TEST_F(DaysTest, ANightIsWorthTheSameWhetherTheGameSleptOrWasEnded) {
    constexpr double Night = 8 * 3600;
    Days::Adopt(365);
    KxTimer::TimeCheck(false);
    StartGame();
    const auto goldOf = [](void (*pass)()) {
        const double before = KxUserData::GetGold();
        pass();
        return KxUserData::GetGold() - before;
    };
    const double slept = goldOf([] {
        Application::SetPaused(true);
        Clock::Skip(Night);
        Application::SetPaused(false);
        Run(1);
    });
    EXPECT_NEAR(goldOf([] { Restart(Night); }) / slept, 1, 0.05);
}

class PlayerOfDayTest : public PlayTest, public testing::WithParamInterface<int> {};

// He was kept under the balance of his time; a later one may ask a little more of him.
TEST_P(PlayerOfDayTest, HeBeatsTheBossFortyStagesBelowHisOwn) {
    Days::Adopt(GetParam());
    const int stage = KxUserData::Mine().Profile()._stage -= 40;
    StartGame();
    KxGame::ins->SetStageType(eStageType::StageBoss);
    EXPECT_TRUE(RunUntil([&] { return KxUserData::GetStage() > stage; }, 40));
}

INSTANTIATE_TEST_SUITE_P(, PlayerOfDayTest, testing::ValuesIn(Days::All),
                         testing::PrintToStringParamName());

}  // namespace game
