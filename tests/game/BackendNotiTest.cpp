#include "backend/BackendFaults.h"
#include "backend/Operator.h"
#include "core/online/MyGuildData.h"
#include "engine/device/Application.h"
#include "game/PlayTest.h"
#include "shell/CvsLoading.h"
#include "shell/KxNoti.h"

namespace game {
namespace {

class BackendNoti : public PlayTest {
protected:
    BackendNoti() {
        Backend::ChangeNickname("Alice");
        StartGame();
        Run(0.5);
    }

    static void Command(const std::string& title) {
        Operator::SendRealtime("event", title);
        Run(2.2);
    }
};

TEST_F(BackendNoti, OnlyTheNamedPlayerQuits) {
    for (const char* title : {"quit_Bob", "quit_Al_ice", "xquit_Alice", "exit_now"}) Command(title);
    EXPECT_FALSE(Application::IsQuitting() || CvsLoading::IsForceError());
    Command("quit_Alice");
    EXPECT_TRUE(Application::IsQuitting());
}

TEST_F(BackendNoti, ATableThatIsNamedIsAskedFor) {
    Run(15);  // the start's own questions
    const int before = BackendFaults::RequestCount();
    for (const char* title : {"aspec_HeroLevel", "spec_a_b_c"}) Command(title);
    EXPECT_EQ(BackendFaults::RequestCount(), before);
    Command("spec_Unknown");
    EXPECT_EQ(BackendFaults::RequestCount(), before + 1);
}

TEST_F(BackendNoti, ExitStopsTheGameAndQuitsTenSecondsLater) {
    Operator::SendRealtime("event", "exit");
    ASSERT_TRUE(RunUntil(&CvsLoading::IsForceError, 3));
    Run(9.5);
    EXPECT_FALSE(Application::IsQuitting());
    Run(1);
    EXPECT_TRUE(Application::IsQuitting());
}

TEST_F(BackendNoti, APausedGameMissesWhatAResumedOneHears) {
    struct Guild : MyGuildData {
        void OnApprovedGuildJoin() override { ++TotalStarCount; }
    };
    MyGuildData::Set(std::make_unique<Guild>());
    Application::SetPaused(true);
    Command("quit_Alice");
    Application::SetPaused(false);
    Run(15);  // the start's own questions about mail and notices
    KxNoti::ClearAll("btn_menu");
    Operator::SendMail("Gift", "", {{"gem", 5}});
    Operator::PostNotice("News", "");
    Operator::SendRealtime("approved");
    Run(2.2);
    EXPECT_TRUE(KxNoti::IsShow("btn_menu/btn_post") && KxNoti::IsShow("btn_menu/btn_notice"));
    EXPECT_EQ(MyGuildData::Get().TotalStarCount, 1);
    EXPECT_FALSE(Application::IsQuitting());

    Operator::SetMaintenance(true);
    EXPECT_TRUE(RunUntil(&Application::IsQuitting, 13));
}

}  // namespace
}  // namespace game
