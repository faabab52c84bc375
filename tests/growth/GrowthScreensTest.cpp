#include "battle/Entity.h"
#include "core/KxEventHandler.h"
#include "engine/draw/Screen.h"
#include "engine/time/Time.h"
#include "engine/ui/input/Reach.h"
#include "engine/ui/input/Touches.h"
#include "engine/ui/layout/Canvas.h"
#include "game/PlayTest.h"
#include "game/stage/PopupFail.h"
#include "growth/runes/RuneDice.h"
#include "growth/skills/SkillActions.h"
#include "growth/training/BuyTrainingLevel.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/KxUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/growth/SkillUserData.h"
#include "playerdata/growth/TrainingUserData.h"
#include "playerdata/progress/MissionUserData.h"
#include "shell/KxNoti.h"
#include "shell/KxUi.h"
#include "shell/kinds/Tabs.h"
#include "stats/Stat.h"
#include "tables/hero/GrowthTables.h"
#include "tables/hero/SkillTables.h"

namespace game {
namespace {

class GrowthScreensTest : public PlayTest {
protected:
    // The field stands still, so that nothing drops meanwhile.
    Popup& Open(ePopup kind) {
        StartGame();
        _pause = Time::Pause();
        Popup& popup = *KxUi::OpenPopup(kind);
        Run(0.5);
        return popup;
    }

    static void Touch(std::string_view path) {
        GameObject* widget = Reach::Find(path);
        ASSERT_TRUE(widget && Reach::Tap(*widget)) << path;
    }

    static void SetGold(double gold) { KxUserData::AddGold(gold - KxUserData::GetGold()); }

    // The first skills of the dagger, in the order of their cells.
    static const SkillSpecData& Dagger(int place) {
        return *KxSpecData::GetSkills(eSkillType::dagger).at(place);
    }

    const TrainingSpecData& Attack = *KxSpecData::GetTraining(1);

private:
    Token _pause;
};

TEST_F(GrowthScreensTest, ExactlyThePriceBuysALevelThatReachesTheHero) {
    Open(ePopup::PopupTraining);
    const BigInt before = Hero().GetStats().attack_damage;
    SetGold(Attack.GetPrice(0));
    Touch("_goLevelUpBtn");
    Touch("_goLevelUpBtn");
    EXPECT_EQ(KxUserData::GetTrainingLevel(1), 1);
    EXPECT_EQ(KxUserData::GetGold(), 0);
    EXPECT_GT(Hero().GetStats().attack_damage, before);
    EXPECT_EQ(Alerts.size(), 1U);
}

TEST_F(GrowthScreensTest, HoldingBuysUntilTheGoldIsGoneAndTellsOnce) {
    Open(ePopup::PopupTraining);
    SetGold(Attack.GetPrice(0) + Attack.GetPrice(1) + Attack.GetPrice(2));
    int refreshes = 0;
    KxEventHandler::CallTrainingStatsRefresh.Add(&Hud(), [&] { ++refreshes; });
    GameObject& button = *Reach::Find("_goLevelUpBtn");
    Reach::Press(button);
    Run(3);
    Reach::Release(button);
    EXPECT_EQ(KxUserData::GetTrainingLevel(1), 3);
    EXPECT_EQ(Alerts.size(), 1U);
    EXPECT_EQ(refreshes, 1);
}

TEST_F(GrowthScreensTest, AHeldFingerStopsBuyingWhenTheScreenCloses) {
    Popup& popup = Open(ePopup::PopupTraining);
    SetGold(1e12);
    Canvas::LayOutAll();
    const GameObject& button = *Reach::Find("_goLevelUpBtn");
    Touches::Press(0, Screen::ToPixels() * button.WorldMatrix() * Vector2());
    Run(2);
    popup.ClosePopup();
    const int level = KxUserData::GetTrainingLevel(1);
    EXPECT_GT(level, 3);
    Run(1);
    EXPECT_EQ(KxUserData::GetTrainingLevel(1), level);
    Touches::Release(0, {});
    Run();
}

TEST_F(GrowthScreensTest, EachTypeShowsItsFirstUnfinishedGradeAndALockedOneSellsNothing) {
    const RowList<TrainingSpecData>& grades = KxSpecData::GetTrainings(Attack.type);
    for (const TrainingSpecData* grade : grades) {
        EXPECT_EQ(GetOpenTrainings().front(), grade);
        KxUserData::AddTrainingLevel(grade->rNo, grade->max_level);
    }
    EXPECT_EQ(GetOpenTrainings().front(), grades.back());

    SetGold(1e300);
    EXPECT_FALSE(BuyTrainingLevel(*grades.back()).Run());
    EXPECT_FALSE(BuyTrainingLevel(KxSpecData::GetTrainings().back()).Run());
}

TEST_F(GrowthScreensTest, OneButtonEquipsAndUnequipsAndAFullRowAsksForTheSlot) {
    KxUserData::GetMission()._missionLv = 7;  // the skill screen and its first slot are open
    KxUserData::AddSkill(Dagger(0).rNo, 1);
    KxUserData::AddSkill(Dagger(2).rNo, 1);
    Open(ePopup::PopupSkill);
    Touch("_btnEquip");
    EXPECT_EQ(GetSkillInSlot("dagger", 0), &Dagger(0));

    Touch("SkillListCell[2]");
    Touch("_btnEquip");
    Run(0.5);
    Touch("PopupSkillEquip/_slotCells[1]");  // locked
    EXPECT_TRUE(KxUi::IsPopupActive(ePopup::PopupSkillEquip));
    Touch("PopupSkillEquip/_slotCells[0]");
    Run(0.5);
    EXPECT_EQ(GetSkillInSlot("dagger", 0), &Dagger(2));

    Touch("_btnEquip");
    EXPECT_EQ(GetSkillInSlot("dagger", 0), nullptr);
}

TEST_F(GrowthScreensTest, TheSkillScreenKeepsItsTab) {
    Popup& screen = Open(ePopup::PopupSkill);
    const CommonTab& tabs = *screen.GetGameObject().GetComponentInChildren<CommonTab>();
    Touch("tab_passive");
    screen.ClosePopup();
    Run(0.5);
    KxUi::OpenPopup(ePopup::PopupSkill);
    EXPECT_EQ(tabs.Selected(), 2);
}

TEST_F(GrowthScreensTest, AllLevelUpClimbsInEachTabAsFarAsTheCopiesGo) {
    const SkillSpecData& bow = *KxSpecData::GetSkills(eSkillType::bow).front();
    const auto need = [](int level) {
        return KxSpecData::GetSkillLevelUp(Dagger(0).grade, level)->need_count;
    };
    KxUserData::AddSkill(Dagger(0).rNo, 1 + need(1) + need(2));
    KxUserData::AddSkill(Dagger(1).rNo, 1'000'000);
    KxUserData::AddSkill(bow.rNo, 1 + need(1));
    Open(ePopup::PopupSkill);
    Touch("_btnAllLevelUp");
    EXPECT_FALSE(KxNoti::IsShow(Format("tab_skill/subtab_bow/cell_level_up{0}", bow.rNo)));
    EXPECT_EQ(GetSkillLevel(Dagger(0)), 3);
    EXPECT_EQ(KxUserData::Mine().GetSkill(Dagger(0).rNo)._cnt, 0);
    EXPECT_EQ(LevelUpSkill(Dagger(1)).Refusal(), "max_level");
    EXPECT_EQ(GetSkillLevel(bow), 2);
}

TEST_F(GrowthScreensTest, ASingleLevelReachesTheStatsWhenTheScreenCloses) {
    KxUserData::AddSkill(Dagger(0).rNo, 100);
    Popup& screen = Open(ePopup::PopupSkill);
    int refreshes = 0;
    KxEventHandler::CallSkillStatsRefresh.Add(&Hud(), [&] { ++refreshes; });
    Touch("_btnLevelUp");
    EXPECT_EQ(refreshes, 0);
    screen.ClosePopup();
    Run(0.5);
    EXPECT_EQ(refreshes, 1);
    EXPECT_EQ(OpenRuneSlots(0), 0);
    EXPECT_EQ(OpenRuneSlots(1000), 5);
}

TEST_F(GrowthScreensTest, TheCountdownOfALostFightClosesOnlyItsOwnPopup) {
    StartGame();
    KxUi::OpenPopup<PopupFail>(ePopup::PopupFail)->Init(eStageType::StageBoss);
    Run(7.9);
    EXPECT_TRUE(KxUi::IsPopupActive(ePopup::PopupFail));
    Run(0.6);
    EXPECT_EQ(KxUi::GetPopupCount(), 0);

    KxUi::OpenPopup<PopupFail>(ePopup::PopupFail)->Init(eStageType::Stage);
    KxUi::CloseTopPopup();
    KxUi::OpenPopup(ePopup::PopupTraining);
    Run(9);
    EXPECT_TRUE(KxUi::IsPopupActive(ePopup::PopupTraining));
}

}  // namespace
}  // namespace game
