/*
 * Works the dungeon popup as a player would and checks where its buttons lead: into a run, to a
 * sweep of a won level, to another level, or to an advert. The notice dots and the guide are
 * covered as well. OpenPage prepares record and tickets and taps the dungeon's page open, then
 * each test presses what it finds there. Entering starts a real run, which the helpers of RunTest
 * bring back to the stage.
 */
#include "core/KxEventHandler.h"
#include "core/text/Extensions.h"
#include "engine/device/Device.h"
#include "engine/ui/input/Reach.h"
#include "game/dev/Days.h"
#include "game/dev/Finger.h"
#include "modes/dungeons/LevelRun.h"
#include "modes/runs/RunTest.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/Wallet.h"
#include "playerdata/modes/DungeonUserData.h"
#include "shell/KxNoti.h"
#include "shell/KxUi.h"
#include "shell/guide/GuidContent.h"
#include "tables/modes/DungeonTables.h"

namespace game {
namespace {

using enum eStageType;
using KxUserData::GetAdsTicketCnt;
using KxUserData::GetTicketCnt;

class DungeonScreensTest : public RunTest {
protected:
    // The constructor runs before SetUp, so the game already starts with these days adopted.
    DungeonScreensTest() { Days::Adopt(30); }

    static void OpenPage(eStageType dungeon, int record, int tickets) {
        KxUserData::GetDungeonRecordData(dungeon).SetRecordValue1(record);
        ASSERT_TRUE(Finger::Go(ePopup::PopupDungeon));
        // Set after the popup has opened, so that nothing the opening does to the tickets can
        // change the number the page starts with.
        KxUserData::AddTicketCnt(dungeon, tickets - GetTicketCnt(dungeon));
        Finger::Tap(dungeon == DungeonTower ? "tabTower" : "btn" + std::string(ToName(dungeon)));
    }
};

TEST_F(DungeonScreensTest, EveryPageLeadsIntoItsDungeonAndKeepsTheTicket) {
    for (const eStageType dungeon :
         {DungeonGold, DungeonEq, DungeonCrystal, DungeonCard, DungeonSkill, DungeonTower}) {
        SCOPED_TRACE(ToName(dungeon));
        OpenPage(dungeon, 3, 1);
        Tap("btnEnter");
        EXPECT_EQ(gameState.StageType, dungeon);
        EXPECT_EQ(KxUi::GetPopupCount(), 0);
        // Not each of these runs is a LevelRun. The cast of a pointer gives null for the others,
        // which have no chosen level to compare.
        if (const auto* run = dynamic_cast<LevelRun*>(&RunOf(dungeon))) {
            EXPECT_EQ(run->_curDiff, 3);
        }
        RunOf(dungeon).ExitStage(true);
        AwaitStage();
        // OpenPage asked for one ticket, and leaving must not spend it. The tower reads 0 all the
        // same, so there is none to keep.
        EXPECT_EQ(GetTicketCnt(dungeon), dungeon == DungeonTower ? 0 : 1);
    }
}

TEST_F(DungeonScreensTest, OnlyLevelsThatAreWonCanBeSweptAndASweepPaysTheHighest) {
    KxUserData::Mine().Profile()._vipLv = 2;
    OpenPage(DungeonEq, 30, 1);
    // A page opens on the level after the record, which is not won yet and so can be entered but
    // not swept. One level further, neither is possible.
    EXPECT_FALSE(Reach::Find("btnClear"));
    EXPECT_TRUE(Reach::Find("btnAutoNext"));
    Finger::Tap("btnMore");
    EXPECT_FALSE(Reach::Find("btnEnter") || Reach::Find("btnAutoNext"));
    // Twenty steps down end well below the record. The sweep still has to pay entry 29, the
    // thirtieth reward, which belongs to the record of 30.
    for (int i = 0; i < 20; ++i) Finger::Tap("btnLess");

    const double stones = Wallet::Count(eItemType::eqOverStone);
    Finger::Tap("btnClear");
    EXPECT_EQ(Wallet::Count(eItemType::eqOverStone) - stones,
              KxSpecData::GetDungeonRewardList(DungeonEq)[29]->reward_count_01);
    EXPECT_EQ(GetTicketCnt(DungeonEq), 0);
}

TEST_F(DungeonScreensTest, ASweepWaitsForTheVipLevelThatPromisesIt) {
    KxUserData::Mine().Profile()._vipLv = 1;
    OpenPage(DungeonCard, 3, 1);
    Finger::Tap("btnLess");
    Finger::Tap("btnClear");
    EXPECT_TRUE(Contains(Alerts.back(), ToLocalizedString("vip_title_card_dungeon_clear")));
    EXPECT_EQ(GetTicketCnt(DungeonCard), 1);

    KxUserData::Mine().Profile()._vipLv = 2;
    // The level was written straight into the field, which tells no one, so the event is raised by
    // hand for the page that is already open.
    KxEventHandler::CallVipLevelRefresh();
    Finger::Tap("btnClear");
    EXPECT_EQ(GetTicketCnt(DungeonCard), 0);
}

TEST_F(DungeonScreensTest, ReplayingALevelSwitchesTheAutomaticNextOneOff) {
    OpenPage(DungeonCard, 3, 1);
    Finger::Tap("btnAutoNext");
    EXPECT_TRUE(KxGame::ins->_autoChallengerNextLevel);
    // With a record of 3 the page starts at _curDiff 3, and one step down gives 2, a level already
    // won. The switch turned on above must be off once that level is entered.
    Finger::Tap("btnLess");
    Tap("btnEnter");
    EXPECT_FALSE(KxGame::ins->_autoChallengerNextLevel);
    EXPECT_EQ(DungeonRun::Of<LevelRun>(DungeonCard)._curDiff, 2);
}

TEST_F(DungeonScreensTest, WithoutATicketAnAdvertGivesOneAndThenThePlayerIsToldWhenToComeBack) {
    OpenPage(DungeonGold, 0, 0);
    // Leaves exactly one advert and no ticket, whatever the day had given.
    KxUserData::AddAdsTicketCnt(DungeonGold, 1 - GetAdsTicketCnt(DungeonGold));
    // Without a network the attempt may only raise the alert. The advert must survive it, since
    // the next tap depends on it.
    Device::SetNetworkReachable(false);
    Tap("btnClear");
    EXPECT_EQ(Alerts.back(), ToLocalizedString("network_error_desc1"));
    Device::SetNetworkReachable(true);

    Tap("btnClear");
    EXPECT_TRUE(RunUntil([this] { return RewardsShown == 1; }));
    // Both counts are 0 after one reward: the advert is used up, and no ticket from it is left
    // over.
    EXPECT_EQ(GetTicketCnt(DungeonGold) + GetAdsTicketCnt(DungeonGold), 0);
    Finger::Tap("btnEnter");
    // Only the beginning is compared, so the part that follows it may differ from run to run.
    EXPECT_TRUE(Alerts.back().starts_with(ToLocalizedStringFormat("need_ticket_alert", "")));
    EXPECT_NE(gameState.StageType, DungeonGold);
}

TEST_F(DungeonScreensTest, TheBackKeyClosesTheHubWithItsPageAndItsDotsStayDarkUntilTheNextCheck) {
    constexpr const char* Dot = "tab_dungeon/tab_1/subtab_DungeonGold";
    KxUserData::AddAdsTicketCnt(DungeonGold, 1);
    EXPECT_TRUE(KxNoti::IsShow(Dot));
    OpenPage(DungeonGold, 0, 1);
    Finger::Back();
    EXPECT_EQ(Finger::TopPopup(), ePopup::None);
    // The advert that lit the dot is still there, so it is the visit that darkens it. CheckAll
    // judges anew and lights it again.
    EXPECT_FALSE(KxNoti::IsShow(Dot));
    KxNoti::CheckAll();
    EXPECT_TRUE(KxNoti::IsShow(Dot));
}

TEST_F(DungeonScreensTest, TheGuideOpensThePageOfItsDungeonAndPointsAtEnter) {
    for (const std::string path : {"tab_dungeon/tab_1/subtab_dungeon_clear_4/btn_enter",
                                   "tab_dungeon/tab_3/subtab_dungeon_clear_5/btn_enter"}) {
        ASSERT_TRUE(Finger::Go(ePopup::PopupDungeon));
        GuideStop::LeadThrough(KxUi::GetOpenPopup(ePopup::PopupDungeon)->GetGameObject(), path);
        Finger::Wait(0.5);
        // Must hold before the next line, which follows the pointer.
        ASSERT_TRUE(GuidContent::FurthestOn(path)) << path;
        EXPECT_EQ(GuidContent::FurthestOn(path)->GetGameObject().Name, "btnEnter");
    }
}

}  // namespace
}  // namespace game
