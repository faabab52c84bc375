/*
 * Checks when the rules behind the notification dots run: at the start of the game, where one that
 * throws must not keep the others from running, and after changes to the wallet, where the run is
 * put off until the dots are asked for.
 */
#include "Allocations.h"
#include "game/PlayTest.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/Wallet.h"
#include "shell/KxNoti.h"

namespace game {
namespace {

TEST_F(PlayTest, ADotIsLitAtTheStartEvenIfAnotherRuleFails) {
    static bool isOn = true;  // rules stay until the process ends
    const auto fail = [](int) {
        if (isOn) throw std::logic_error("a broken rule");
    };
    const auto light = [](int subject) {
        if (isOn) KxNoti::SetNoti(Format("btn_test/{0}", subject));
    };
    KxNoti::AddRule(eNoti::AddEssenceNoti, fail);
    // Two subjects mean one call each for 0 and 1.
    KxNoti::AddRule(eNoti::SkillNewNoti, light, {.Subjects = 2});
    KxNoti::AddRule(eNoti::SkillNewNoti,
                    [](int) {
                        // A rule marked TellsNew must not run at the start.
                        if (isOn) KxNoti::SetNoti("btn_test/unasked");
                    },
                    {.TellsNew = true});
    StartGame();
    isOn = false;
    EXPECT_TRUE(KxNoti::IsShow("btn_test/0") && KxNoti::IsShow("btn_test/1"));
    EXPECT_FALSE(KxNoti::IsShow("btn_test/unasked"));
    EXPECT_FALSE(std::exchange(Errors, {}).empty());
}

class DotRulesTest : public GameTest {};

TEST_F(DotRulesTest, ARuleRunsOnceForManyChangesOfItsCurrencies) {
    // Static because the rule outlives this test.
    static int runs = 0;
    KxNoti::AddRule(eNoti::CheckSpinNoti, [](int) { ++runs; },
                    {.Currencies = {eItemType::gold, eItemType::dice}});
    const struct : Object {
    } listener;
    KxNoti::FollowWallet(&listener);
    const auto fight = [] {
        for (int kill = 0; kill < 10; ++kill) KxUserData::AddGold(1);
    };
    // Gold can change with every kill, so noting a change must not allocate.
    EXPECT_EQ(AllocationsOf(fight), 0U);
    Wallet::Receive(eItemType::dice, 1);
    EXPECT_EQ(runs, 0);
    // Eleven changes and five reads together lead to one run.
    for (int dot = 0; dot < 5; ++dot) KxNoti::Version();
    EXPECT_EQ(runs, 1);
}

}  // namespace
}  // namespace game
