/*
 * Plays the guidance of a new player: the mission bar, the pointing hand, the tutorial dialogues
 * and the hero's remarks. Tests that need certain missions replace the table before Show builds
 * the main screen; the others start at a level of the real table. Dialogues pause the game and
 * hold back hand and remarks, so several tests step through them line by line to see what follows.
 */
#include "engine/time/Time.h"
#include "engine/ui/input/Touches.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/progress/HeroProgress.h"
#include "shell/HudTest.h"
#include "shell/guide/GuidContent.h"
#include "shell/guide/GuidHands.h"
#include "shell/guide/GuideRules.h"
#include "shell/guide/TutorialDialogue.h"
#include "shell/guide/UIMission.h"
#include "shell/guide/UISpeech.h"
#include "tables/guide/GuideTables.h"

namespace game {
namespace {

class GuideTest : public HudTest {
protected:
    // Condition, need and whether the hand shows by itself; each pays 10 gems.
    static void SetMissions(const std::vector<Lines>& missions) {
        std::vector<Lines> table = {{"condition_id", "mission_condition_cnt", "show_hands", "rNo",
                                     "isReset", "reward_type", "reward_count"}};
        for (Lines row : missions) {
            // The header already counts as one row, so the missions are numbered from 1.
            row.insert(row.end(), {std::to_string(table.size()), "1", "gem", "10"});
            table.push_back(row);
        }
        LoadTable<GuideMissionSpecData>("GuideMission", table);
    }

    // Lines of other dialogues under the same condition are dropped, so that a test can play a
    // single one.
    static TutorialDialogue::Lines Dialogue(eTutorialCondition condition, int id) {
        TutorialDialogue::Lines lines = KxSpecData::GetTutorials(condition);
        std::erase_if(lines, [=](const auto* line) { return line->dialogue_id != id; });
        return lines;
    }

    static int Level() { return KxUserData::GetMission()._missionLv; }
};

TEST_F(GuideTest, AMissionPaysOnceAndOnlyWhenItIsComplete) {
    SetMissions({{"monster_kill", "10", "0"}, {"monster_kill", "3", "0"}});
    Show();
    const auto gems = KxUserData::GetGem();
    // One kill short, so the tap must not pay.
    KxUserData::AddMission(eMissionCondition::monster_kill, 9);
    Tap("btnMission");
    EXPECT_EQ(Level(), 1);

    // 9 and 16 kills make 25, yet the bar stops at 10/10. The surplus is not carried into the next
    // mission, which counts the same thing and still starts at 0/3.
    KxUserData::AddMission(eMissionCondition::monster_kill, 16);
    EXPECT_EQ(TextOf("UIMission", "_txtProgress"), "10/10");
    Tap("btnMission");
    Run(2);
    ASSERT_TRUE(Tap("btnMission"));
    EXPECT_EQ(KxUserData::GetGem(), gems + 10);
    EXPECT_EQ(TextOf("UIMission", "_txtProgress"), "0/3");
}

TEST_F(GuideTest, AMissionWithoutAConditionIsPassedOverUnpaidAndTheBarEndsWithTheTable) {
    // The first mission is skipped as soon as the screen shows, which gives level 2. The second
    // needs no kills, so a tap pays its 10 gems; the third is skipped as well, and level 4 lies
    // past the table, so the bar disappears.
    SetMissions({{"None", "0", "0"}, {"monster_kill", "0", "0"}, {"None", "0", "0"}});
    Show();
    const auto gems = KxUserData::GetGem();
    EXPECT_EQ(Level(), 2);
    Tap("btnMission");
    Run(2);
    EXPECT_EQ(Level(), 4);
    EXPECT_EQ(KxUserData::GetGem(), gems + 10);
    EXPECT_FALSE(Reach::Find("btnMission"));
}

TEST_F(GuideTest, AWaitingRewardIsRecalledEveryMinute) {
    SetMissions({{"monster_kill", "1", "0"}});
    Show();
    int reminders = 0;
    gameState.ShowSpeech.Add(UIMission::ins.Get(), [&](eSpeechType type, int) {
        reminders += type == eSpeechType::mission_dont_clear;
    });
    // The reward waits from the first kill on. Two reminders in 125 seconds show that further
    // kills do not restart the minute.
    for (int second = 0; second < 125; ++second) {
        KxUserData::AddMission(eMissionCondition::monster_kill, 1);
        Run(1);
    }
    EXPECT_EQ(reminders, 2);
}

TEST_F(GuideTest, EveryShippedMissionCanBeRead) {
    for (int level = 1; const GuideMissionSpecData* mission = KxSpecData::GetMission(level);
         ++level) {
        // A brace left in the text would be a placeholder that was not filled in, and an
        // underscore a key without a translation.
        for (const std::string& text :
             {GuideRules::GetDesc(*mission), GuideRules::GetHint(*mission)}) {
            EXPECT_FALSE(text.empty() || text.find_first_of("{_") != text.npos) << level << text;
        }
    }
    // Only certain levels have a name, padded with zeros to five digits; 65 and 160 have none.
    for (const auto& [level, name] :
         {std::pair{5, "00005"}, {60, "00060"}, {65, ""}, {150, "00150"}, {160, ""}}) {
        EXPECT_EQ(GuideRules::MissionFunnelName(level), name);
    }
}

TEST_F(GuideTest, TheHandShowsTheWayForAWhile) {
    Show(11);
    ASSERT_EQ(UIMission::ins->GetMission()->condition_id, eMissionCondition::auto_btn_click);
    EXPECT_EQ(GuidHands::Target(), Reach::Find("btnAuto"));
    // The hand leaves by itself although the mission is still open.
    Run(16);
    EXPECT_FALSE(GuidHands::Target());

    // A tap on the unfinished mission calls the hand back, and following it completes the mission.
    Tap("btnMission");
    ASSERT_TRUE(GuidHands::Target());
    Reach::Tap(*GuidHands::Target());
    EXPECT_TRUE(UIMission::ins->IsComplete());
    EXPECT_FALSE(GuidHands::Target());
}

TEST_F(GuideTest, TheHandGoesFurthestAlongThePathAndComesBack) {
    Show(11);
    GameObject& slot = *Reach::Find("btnAuto");
    slot.GetComponent<GuidContent>()->SetPath("btn_training1");
    // btn_training1 is only the beginning of btn_training12, so the slot is no match and the hand
    // stays at the tab. Path parts have to be compared as a whole.
    UIMission::ins->SetGuidPath("tab_training/btn_training12");
    EXPECT_EQ(GuidHands::Target(), Reach::Find("tab_training"));
    UIMission::ins->SetGuidPath("tab_training/btn_training1");
    EXPECT_EQ(GuidHands::Target(), &slot);
    // With the furthest step hidden the hand falls back to the one before it.
    slot.SetActive(false);
    EXPECT_EQ(GuidHands::Target(), Reach::Find("tab_training"));
}

TEST_F(GuideTest, DialoguesStopTheGameUntilTheLastLineOfTheLast) {
    Show();
    const auto first = Dialogue(eTutorialCondition::start, 1);
    const auto second = Dialogue(eTutorialCondition::mission, 3);
    // The first dialogue is handed in twice, but the loop below passes each only once, so the
    // repeat must be dropped.
    for (const auto& lines : {first, second, first}) Get<TutorialDialogue>().Init(lines);

    for (std::size_t line = 0; line < first.size() + second.size(); ++line) {
        EXPECT_TRUE(Time::IsPaused());
        Tap("TutorialDialogue/OnClickNext");  // too early
        Run(4);
        ASSERT_TRUE(Tap("btnTutorialNext"));
    }
    EXPECT_FALSE(Time::IsPaused());
    EXPECT_EQ(KxUserData::GetTutorialClearList(), std::vector({1, 3}));
}

TEST_F(GuideTest, HeTalksOverScreensAndTheHandPointsWhenHeHasFinished) {
    Show(11);
    KxUi::OpenPopup(ePopup::PopupTraining);
    UIMission::ins->ClearGuidPath();
    const auto lines = Dialogue(eTutorialCondition::mission, 3);
    Get<TutorialDialogue>().Init(lines);
    // Setting the mission again makes the hand due in the middle of the dialogue, where it has to
    // stay away until the last line is done.
    UIMission::ins->SetMission();
    for (std::size_t line = 0; line < lines.size(); ++line) {
        Run(5);
        EXPECT_TRUE(Time::IsPaused());
        EXPECT_FALSE(GuidHands::Target());
        ASSERT_TRUE(Tap("btnTutorialNext"));
    }
    KxUi::AllClosePopup();
    Run(14);
    EXPECT_TRUE(GuidHands::Target());
}

TEST_F(GuideTest, NodkinHoldsTheGameOnlyWhileSomebodyIsThere) {
    Show();
    Get<TutorialDialogue>().Init(Dialogue(eTutorialCondition::level, 10));
    // Without a touch the pause holds for 50 seconds but not for 70. The second round shows that a
    // new touch brings it back.
    for (int visit = 0; visit < 2; ++visit) {
        Touches::CountAsTouch();
        Run(50);
        EXPECT_TRUE(Time::IsPaused());
        Run(20);
        EXPECT_FALSE(Time::IsPaused());
    }
}

TEST_F(GuideTest, ARemarkWaitsForAFrozenFieldAndForNodkinAndOutlastsTheOneBeforeIt) {
    Show();
    UISpeech& speech = Get<UISpeech>();
    const auto isShown = [&] {
        return Find<Rect>(speech, "_goRoot").GetGameObject().IsActiveSelf();
    };
    // While the field is frozen a remark is kept waiting instead of being shown or lost.
    gameState.IsAllEntityStop = true;
    speech.ShowSpeech(eSpeechType::none);
    speech.ShowSpeech(eSpeechType::boss_win);
    Run();
    EXPECT_FALSE(isShown());
    gameState.IsAllEntityStop = false;
    Run(1.75);
    EXPECT_TRUE(isShown());

    // The second remark starts while the first is still up, and the end of the first must not take
    // it down.
    speech.ShowSpeech(eSpeechType::hero_die);
    Run(1.75);
    EXPECT_TRUE(isShown());
    Run(3);
    EXPECT_FALSE(isShown());

    const auto lines = Dialogue(eTutorialCondition::start, 1);
    Get<TutorialDialogue>().Init(lines);
    // This remark has to wait through every line of the dialogue and appears within a second after
    // the last.
    speech.ShowSpeech(eSpeechType::boss_win);
    for (std::size_t line = 0; line < lines.size(); ++line) {
        Run(4);
        EXPECT_FALSE(isShown());
        ASSERT_TRUE(Tap("btnTutorialNext"));
    }
    Run(1);
    EXPECT_TRUE(isShown());
}

}  // namespace
}  // namespace game
