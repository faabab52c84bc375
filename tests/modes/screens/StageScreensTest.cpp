/*
 * Checks the way back to earlier stages, the drop chances with the hero's bonuses, and the tally
 * of a fight. Two of the tests press the buttons of a running game, the drop rates are asked for
 * directly, and DamageTally is also tested alone, without a game.
 */
#include "battle/Entity.h"
#include "core/KxEventHandler.h"
#include "engine/ui/input/Reach.h"
#include "engine/ui/widgets/Text.h"
#include "game/PlayTest.h"
#include "game/dev/Finger.h"
#include "game/stage/StageGauge.h"
#include "modes/meter/DamageTally.h"
#include "modes/stage/DropRates.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/progress/HeroProgress.h"
#include "playerdata/progress/MissionUserData.h"
#include "shell/KxUi.h"
#include "shell/kinds/ItemList.h"
#include "tables/modes/StageTables.h"

namespace game {
namespace {

using StageScreensTest = PlayTest;

TEST_F(StageScreensTest, TwoQuickTapsMoveAtMostFiftyStagesBack) {
    KxUserData::SetBestStage(52);
    KxUserData::SetStage(10);
    StageGauge::SetAutoBoss(true);
    StartGame();
    Hero().SetUpdateLock(true);
    Finger::Tap("OnClickStageInfo");
    const auto canMove = [](AnyListCell& cell) { return Finger::CanTap({&cell, "btnMove"}); };
    const AnyListCell* first = Finger::Find<AnyListCell>(canMove);
    ASSERT_TRUE(first);
    Finger::Tap({first, "btnMove"});
    // The pause is long enough for the first tap to be forgotten, so the second counts as a new
    // first one and the stage stays 10. The third follows at once and moves. The lowest stage on
    // offer is 52 - 50 = 2, counted from the best stage and not from the current one.
    Finger::Wait(2.1);
    Finger::Tap({first, "btnMove"});
    EXPECT_EQ(KxUserData::GetStage(), 10);
    Finger::Tap({first, "btnMove"});
    EXPECT_EQ(KxUserData::GetStage(), 2);
    EXPECT_FALSE(StageGauge::IsAutoBoss());
    EXPECT_EQ(KxUi::GetPopupCount(), 0);
}

TEST_F(StageScreensTest, DropRatesShowWhatTheHerosStatsAdd) {
    StartGame();
    LoadTable<StageDropSpecData>(
        "StageItemDrop", {{"stage_id", "drop_item_type", "drop_item_count", "drop_item_prob"},
                          {"1", "gold", "7", "897"},
                          {"1", "essence_random_d", "1", "100"},
                          {"1", "eqMatSSS_random", "1", "1"}});
    // The bonuses are shares of the base chance. The essence has 100, shown as 10.00%, and 50
    // percent of that adds 5.00%; the material has 1, shown as 0.1%, and 150 percent adds 0.15%.
    // The refresh is needed before the new stats are asked for.
    Hero().SetAddValueByKey("essence_drop_per", 50);
    Hero().SetAddValueByKey("eq_mat_sss_drop_per", 150);
    KxEventHandler::CallHeroTotalStatsRefresh();
    Lines chances;
    for (const DropRate& drop : GetDropRates(1)) chances.push_back(drop.Chance);
    EXPECT_EQ(chances,
              (Lines{"", "89.50%", "10.00%\n<color=orange>5.00%", "0.1%\n<color=orange>+(0.15%)"}));
}

TEST_F(StageScreensTest, TheTallyFollowsTheFightUntilItIsReset) {
    KxUserData::GetMission()._missionLv = 14;
    StartGame();
    Hero().SetUpdateLock(true);
    Finger::Tap("btnRewardList");
    // The text is looked up once and read twice, so the popup has to stay open between the two.
    const Text& kills = Find<Text>(*KxUi::GetOpenPopup(ePopup::PopupStageRewards), "_txtKillCnt");
    KillMonsters(2);
    Run(4);
    EXPECT_EQ(*kills.Value, "2");
    Finger::Tap("btnReset");
    EXPECT_EQ(*kills.Value, "0");
}

TEST(DamageTallyTest, SortsItsSourcesAndCountsOnlySecondsOfAFight) {
    // Ids 0 and 5000 leave no source, so the second that passes after them is not counted. A
    // source with damage 0 must give 0 percent although the total is 0 as well. Then 1 and 2 make
    // 3: id 1000 comes first with 66 and id 7 follows with 33, both rounded down, in one counted
    // second.
    DamageTally tally;
    tally.Add(0, 5);
    tally.Add(5000, 5);
    tally.PassSecond();
    tally.Add(7, 0);
    EXPECT_EQ(tally.Sorted().at(0).Percent, 0);
    tally.Add(7, 1);
    tally.Add(1000, 2);
    tally.PassSecond();

    const std::vector<DamageTally::Source> sources = tally.Sorted();
    ASSERT_EQ(sources.size(), 2U);
    EXPECT_EQ(std::pair(sources[0].Id, sources[0].Percent), std::pair(1000, 66));
    EXPECT_EQ(sources[1].Percent, 33);
    EXPECT_EQ(tally.Seconds(), 1);
}

}  // namespace
}  // namespace game
