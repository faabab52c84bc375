/*
 * Checks how the main screen follows the player's progress, gold, buffs and offers. Writing to the
 * data is often not enough: the tests then send the event that makes the screen look again, such
 * as CallMissionClear or CallOneSecend, and run a frame before they read dots. The dots keep their
 * state apart from the buttons, so a locked button can hide a lit one.
 */
#include "shell/HudTest.h"
#include "game/ModeGauge.h"

#include "core/clock/KxTimer.h"
#include "core/text/Extensions.h"
#include "engine/time/Time.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/events/EventUserData.h"
#include "playerdata/progress/HeroProgress.h"
#include "shell/KxNoti.h"
#include "shell/guide/UiUnlockBtn.h"
#include "shell/hud/BottomButtons.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {
namespace {

TEST_F(HudTest, ButtonsAppearAndUnlockAsThePlayerGrows) {
    Show(10);
    EXPECT_FALSE(Reach::Find("btnAuto"));
    Tap("btnSkill2");
    EXPECT_EQ(Alerts, Lines{"Opens at hero level 15."});

    const UiUnlockBtn& slot = Find<UiUnlockBtn>(*CvsInGame::ins, "btnSkill2");
    // The hero starts at level 1, so 13 more make 14, one short of the 15 that the alert names.
    // The next level opens the slot.
    KxUserData::AddHeroLevel(13);
    EXPECT_TRUE(slot.IsLocked());
    KxUserData::AddHeroLevel(1);
    // btnAuto depends on the mission instead of the hero, and the screen looks at it only when
    // told of a cleared mission.
    ++KxUserData::GetMission()._missionLv;
    KxEventHandler::CallMissionClear();
    EXPECT_FALSE(slot.IsLocked());
    EXPECT_TRUE(Reach::Find("btnAuto"));
}

TEST_F(HudTest, EveryTabOpensItsScreen) {
    KxUserData::AddHeroLevel(99);
    Show(100);
    using enum ePopup;
    for (const auto& [tab, screen] : {std::pair{"tab_shop", PopupShop},
                                      {"tab_skill", PopupSkill},
                                      {"tab_training", PopupTraining},
                                      {"tab_equip", PopupEquipment},
                                      {"tab_card", PopupCard},
                                      {"tab_dungeon", PopupDungeon}}) {
        ASSERT_TRUE(Tap(tab)) << tab;
        Run(0.5);
        // The list holds exactly one screen each time, so a tab replaces the screen of the tab
        // before it.
        EXPECT_EQ(shellState.OpenPopups, std::vector{screen});
    }
}

TEST_F(HudTest, TheMenuButtonShowsTheDotsOfAllThatItHolds) {
    Show(100);
    const GameObject& dot =
        Find<Image>(Find<Rect>(*CvsInGame::ins, "btnMenu"), "_goRedDot").GetGameObject();
    // The first path lies under the button's own, the second does not, yet its button is inside
    // the menu. Both have to light the same dot.
    for (const char* path : {"btn_menu/btn_post", "btn_spin"}) {
        KxNoti::SetNoti(path);
        Run();
        EXPECT_TRUE(dot.IsActiveSelf()) << path;
        KxNoti::ClearAll("");
        Run();
        EXPECT_FALSE(dot.IsActiveSelf()) << path;
    }
    // Back at the first mission the wheel is locked, and a dot that the player cannot reach must
    // not light the menu.
    KxUserData::GetMission()._missionLv = 1;
    KxEventHandler::CallMissionClear();
    KxNoti::SetNoti("btn_spin");
    Run();
    EXPECT_FALSE(dot.IsActiveSelf()) << "the wheel is locked";
}

TEST_F(HudTest, ALockedTabHidesItsDotUntilItOpens) {
    Show(12);
    const GameObject& dot =
        Find<Image>(Find<Rect>(*CvsInGame::ins, "tab_equip"), "_goRedDot").GetGameObject();
    KxNoti::SetNoti("tab_equip/subtab_bow");
    Run();
    EXPECT_FALSE(dot.IsActiveSelf());
    // The dot was set while the tab was locked. It must appear with the unlocking, without being
    // set again.
    ++KxUserData::GetMission()._missionLv;
    KxEventHandler::CallMissionClear();
    Run();
    EXPECT_TRUE(dot.IsActiveSelf());
}

TEST_F(HudTest, OtherModesHideWhatBelongsToTheStage) {
    Show(11);
    gameState.StageType = eStageType::StageBoss;
    CvsInGame::ins->GetGauge(gameState.StageType)->_hidesBars = true;
    CvsInGame::ins->HidUI(true);
    EXPECT_TRUE(shellState.IsUiMode);
    EXPECT_FALSE(Reach::Find("btnMission") || Reach::Find("btnMenu") || Reach::Find("tab_skill"));
    // Fighting goes on in this mode, so the automatic button stays.
    EXPECT_TRUE(Reach::Find("btnAuto"));

    gameState.StageType = eStageType::Stage;
    CvsInGame::ins->HidUI(false);
    EXPECT_FALSE(shellState.IsUiMode);
    EXPECT_TRUE(Reach::Find("btnMission") && Reach::Find("btnMenu") && Reach::Find("tab_skill"));
}

TEST_F(HudTest, PresetsChangeOnlyAfterTheirCoolDownAndTellThatTheyAreEmpty) {
    Show(42);
    // The index counts from 0, so 1 is the second button. The first tap brings no alert, the
    // second switches and tells that preset 2 is empty, and the third comes too soon and brings
    // only the other alert.
    for (const char* button : {"btnPreset1", "btnPreset2", "btnPreset3"}) {
        ASSERT_TRUE(Tap(button));
    }
    EXPECT_EQ(KxUserData::Mine().GetPresetIdx(), 1);
    ASSERT_EQ(Alerts.size(), 2U);
    EXPECT_EQ(Alerts[0], ToLocalizedStringFormat("preset_empty_desc", 2));
}

TEST_F(HudTest, EveryGoldCounterFollowsEvenAnEndlessStream) {
    Show();
    Text& second = Find<Text>(Templates::Create("TextGold"), "_txtCnt");
    // Spends everything so that the counters start from 0.
    KxUserData::UseGold(KxUserData::GetGold());
    Run(0.5);
    for (int coin = 1; coin <= 30; ++coin) {
        KxUserData::AddGold(1);
        // A coin in every frame keeps putting the new text off, but not forever: with the 22nd
        // coin the counter shows 22, then waits again. Only the quiet after the last coin brings
        // the 30.
        EXPECT_EQ(TextOf("TextGold", "_txtCnt"), coin < 22 ? "0" : "22");
        Run();
    }
    Run(0.25);
    EXPECT_EQ(TextOf("TextGold", "_txtCnt"), "30");
    EXPECT_EQ(second.Value, "30");
}

TEST_F(HudTest, ABuffShowsItsWholeMinutesUntilItEnds) {
    Show();
    const Text& minutes = Find<Text>(*CvsInGame::ins, "_txtRemainTime");
    // At nine o'clock an end at 10:01:59 is 61 minutes and 59 seconds away and reads 61m, as part
    // minutes are dropped. Less than a minute reads 0m, while a time that is reached, unreadable
    // or empty hides the text.
    for (const auto& [end, shown] : {std::pair{"2027-01-04 10:01:59", "61m"},
                                     {"2027-01-04 09:00:30", "0m"},
                                     {"2027-01-04 09:00:00", ""},
                                     {"soon", ""},
                                     {"", ""}}) {
        KxUserData::Mine().Event()._specialBuffEndTime = end;
        KxEventHandler::CallOneSecend();
        EXPECT_EQ(minutes.GetGameObject().IsActive() ? std::string(minutes.Value) : "", shown)
            << end;
    }
}

TEST_F(HudTest, AdvertOffersComeOneByOneAndRunOutInRealTime) {
    Show();
    std::vector<int>& queue = KxUserData::Mine().Profile()._stageClearAdsData._noShowStepQ;
    queue = {1, 2};
    gameState.IsOfflineInit = true;
    // While either mode is on, the tick must leave both offers in the queue.
    for (bool* isAway : {&shellState.IsUiMode, &shellState.IsSafeMode}) {
        *isAway = true;
        KxEventHandler::CallOneSecend();
        Run(3);
        EXPECT_EQ(queue.size(), 2U);
        *isAway = false;
    }
    Run(0.5);
    KxEventHandler::CallOneSecend();
    EXPECT_EQ(queue, std::vector{2});
    // The game stands still from here on, yet the popup closes after about a minute, so its time
    // does not depend on game time.
    const Token pause = Time::Pause();
    Run(59);
    EXPECT_TRUE(KxUi::IsPopupActive(ePopup::PopupStageClearAD));
    Run(2);
    EXPECT_EQ(KxUi::GetPopupCount(), 0);
}

}  // namespace
}  // namespace game
