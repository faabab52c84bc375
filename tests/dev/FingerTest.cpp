#include "core/rewards/Rewards.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/widgets/ListView.h"
#include "game/PlayTest.h"
#include "game/dev/Days.h"
#include "game/dev/StandIn.h"
#include "shell/CvsLoading.h"
#include "shell/KxNoti.h"
#include "shell/KxUi.h"
#include "shell/guide/TutorialDialogue.h"
#include "shell/widgets/UIRedDot.h"
#include "tables/guide/GuideTables.h"

namespace game {
namespace {

constexpr std::string_view LongList = R"(
canvas #FingerSheet order=35
  blocker bleed
  row top=0 h=80
    button #Tab0 fill
      reddot _myPath=sheet/tab0
    button #Tab1 fill
      reddot _myPath=sheet/tab1
  list #List top=100 h=400 cell=FingerRow

box #FingerRow h=100
  button #Claim
    reddot
)";

// Two tabs of 60 rows. A tap on a row is logged, and puts out its dot.
class FingerTest : public PlayTest, ListSource {
protected:
    void OpenList() {
        StartGame();
        Templates::Load("finger", LongList);
        GameObject& popup = KxUi::OpenPopup(ePopup::PopupExit)->GetGameObject();
        GameObject& sheet = Templates::Create("FingerSheet", &popup);
        ListView& list = Find<ListView>(sheet, "List");
        for (const int tab : {0, 1}) {
            Find<Button>(sheet, "Tab" + ToText(tab)).Click.Add(nullptr, [this, tab, &list] {
                _tab = tab;
                list.Reload(*this, ListView::Top);
            });
        }
        list.Reload(*this);
        Run(0.5);
    }

private:
    int GetDataCount() const override { return 60; }

    void SetData(GameObject& row, int index) override {
        const std::string path = Format("sheet/tab{0}/row{1}_", _tab, index);
        row.GetComponentInChildren<UIRedDot>()->SetPath(path);
        Button& button = Find<Button>(row, "Claim");
        button.Click.Clear();
        button.Click.Add(nullptr, [this, path] {
            Log.push_back(path);
            KxNoti::ClearNoti(path);
        });
    }

    int _tab = 0;
};

TEST_F(FingerTest, RowsOutOfViewAreFoundAndDotsAreFollowedThroughTabs) {
    OpenList();
    const auto isRow = [](const char* end) {
        return [end](GameObject& widget) {
            const auto* dot = widget.GetComponentInChildren<UIRedDot>();
            return dot && dot->Path().ends_with(end);
        };
    };
    EXPECT_TRUE(Finger::TryTap(Finger::Search(isRow("row59_"))));
    EXPECT_FALSE(Finger::TryTap(Finger::Search(isRow("row60_"))));
    EXPECT_EQ(TakeLog(), Lines{"sheet/tab0/row59_"});

    const Lines lit{"sheet/tab0/row2_", "sheet/tab0/row41_", "sheet/tab1/row17_"};
    for (const std::string& path : lit) KxNoti::SetNoti(path);
    Run();
    Finger::FollowDots();
    EXPECT_EQ(TakeLog(), lit);
}

TEST_F(FingerTest, HeGetsPastOverlaysRewardsDialoguesAndPopupsButNotLocks) {
    StartGame();
    EXPECT_FALSE(Finger::Go(ePopup::PopupSkill));
    EXPECT_FALSE(Finger::TryTap("tab_skill"));

    KxUi::OpenPopup(ePopup::PopupReview);
    KxUi::ShowRewards({*Utils::ReplaceRewardData("gem", 1)}, 0);
    Hud().GetComponentInChildren<TutorialDialogue>()->Init(
        {KxSpecData::GetTutorials(eTutorialCondition::start).front()});
    Tween::After(3, nullptr, [block = CvsLoading::Block("slow")] {}).RealTime();
    EXPECT_TRUE(Finger::Go(ePopup::PopupSettings));

    KxUi::SetButtonLock(true);
    EXPECT_THROW(Finger::Settle(), DataError);
    KxUi::SetButtonLock(false);

    KxUi::OpenPopup(ePopup::PopupReview);
    Finger::Tap("btnCoupon");
    EXPECT_EQ(shellState.OpenPopups, std::vector{ePopup::PopupSettings});
    EXPECT_THROW(Finger::Tap("btnMissing"), DataError);
}

TEST_F(FingerTest, ARunIsSeenThroughToTheStage) {
    Days::Adopt(7);
    StartGame();
    EXPECT_FALSE(Finger::SeeRunThrough());
    KxGame::ins->SetStageType(eStageType::DungeonGold);
    EXPECT_TRUE(Finger::SeeRunThrough());
    EXPECT_NE(gameState.StageType, eStageType::DungeonGold);
}

TEST_F(FingerTest, AnErrandThatFailsIsReportedAndHeFindsBackToTheField) {
    StartGame();
    StandIn standIn;
    standIn.Run({.Name = "lost", .Screen = ePopup::PopupSettings, .Do = [] { Finger::Tap("x"); }});
    ASSERT_EQ(Errors.size(), 1U);
    EXPECT_TRUE(Contains(std::exchange(Errors, {})[0], "the errand lost failed"));
    EXPECT_TRUE(standIn.SecondsOfErrands.empty());
    EXPECT_TRUE(Finger::CanTap("btnMission"));
}

}  // namespace
}  // namespace game
