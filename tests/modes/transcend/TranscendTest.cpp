/*
 * Plays the transcend dungeon and what surrounds it: waves, the gifts offered between them, record
 * and rank, quests, the entry with its banned skills, and the exchange. Most tests go through
 * Begin, ClearWaves and FallAndReturn, since a fallen hero ends this run as a win. Record, tickets
 * and wallet are then read back on the stage or through the entry page. The last fixture checks
 * that ticket, reward and record move together.
 */
#include "backend/BackendFaults.h"
#include "battle/KxEntity.h"
#include "core/clock/GameDay.h"
#include "core/enums/ShopEnums.h"
#include "engine/time/Time.h"
#include "engine/ui/input/Touches.h"
#include "game/PowerCutTest.h"
#include "game/dev/Days.h"
#include "game/dev/Errands.h"
#include "growth/presets/CellPreset.h"
#include "modes/dungeons/StillTarget.h"
#include "modes/runs/RunTest.h"
#include "modes/transcend/TranscendRecord.h"
#include "modes/transcend/entry/TranscendBuffs.h"
#include "modes/transcend/run/Augments.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/Resets.h"
#include "playerdata/arena/MyRank.h"
#include "playerdata/growth/SkillUserData.h"
#include "playerdata/modes/DungeonUserData.h"
#include "playerdata/progress/QuestUserData.h"
#include "shop/exchange/ExchangePage.h"
#include "stats/Stat.h"
#include "tables/live/QuestTables.h"
#include "tables/modes/DungeonTables.h"
#include "tables/modes/TranscendTables.h"

namespace game {
namespace {

constexpr eStageType Transcend = eStageType::DungeonTranscend;

// Here the clock and the hero's death both end in a win, as the run is scored by how far it got.
INSTANTIATE_TEST_SUITE_P(Transcend, EveryRunTest,
                         testing::Values(ModeCase{Transcend, &RunTest::RunOutOfTime, eOutcome::Won,
                                                  eOutcome::Won}));

class TranscendTest : public RunTest {
protected:
    // No skill is worn: some rest this week, and others raise his health for seconds.
    TranscendTest() {
        Days::Adopt(120);
        for (const eSkillType type : {eSkillType::dagger, eSkillType::bow, eSkillType::passive}) {
            // Zero marks an empty slot, so the slots keep their number and only lose their skills.
            std::ranges::fill(KxUserData::GetEquipSkills(type), 0);
        }
    }

    void SetUp() override {
        KxUserData::SetCountryCode("US");
        RunTest::SetUp();
        // Has to follow the base SetUp, which gives each dungeon 5 seconds. Several waves, or the
        // long waits below, would not fit into that.
        SetOptions({{"transcendence_dungeon_time", 300}});
    }

    // The wave after them has begun.
    static void ClearWaves(int count) {
        // Waits for a wave to appear before killing it, because the list is also empty between two
        // waves. The short run at the end gives the next wave, or an offer, time to begin.
        for (int wave = 0; wave < count; ++wave) {
            ASSERT_TRUE(RunUntil([] { return !KxEntity::GetEnemyList().empty(); }));
            while (!KxEntity::GetEnemyList().empty()) Kill(*KxEntity::GetEnemyList().front());
        }
        Run(0.1);
    }

    static void FallAndReturn() {
        Kill(Hero());
        AwaitStage();
        // Closes what the run's end has opened, so that it does not lie over the next page or run.
        KxUi::AllClosePopup();
    }

    static void OpenEntry() {
        ASSERT_TRUE(Finger::Go(ePopup::PopupDungeon));
        Finger::Tap("tabTranscend");
    }

    static bool IsOfferOpen() { return KxUi::IsPopupActive(ePopup::PopupTranscendDungeonSelect); }
    static double Coins() { return Wallet::Count(eItemType::trans_exchange); }
};

TEST_F(TranscendTest, AnOfferHoldsTheRunUntilAGiftIsTakenWhichEndsWithTheRun) {
    // Taken before the run, to be compared at the end, when no gift may have left a trace in the
    // hero's health.
    const BigInt hp = Hero().GetMaxHp();
    Begin(Transcend);
    ClearWaves(3);
    ASSERT_TRUE(IsOfferOpen() && Time::IsPaused());
    // Neither the back key nor a confirmation without a choice may close the offer, as the run
    // would go on without its gift.
    Finger::Back();
    Tap("btnConfirm");
    EXPECT_EQ(Alerts.back(), ToLocalizedString("popup_transcend_dungeon_select"));
    ASSERT_TRUE(IsOfferOpen() && Time::IsPaused());

    Errands::GiveAnswer(ePopup::PopupTranscendDungeonSelect);
    EXPECT_EQ(Augments::Chosen().size(), 1u);
    EXPECT_FALSE(Time::IsPaused());
    Augments::AddAgumentation(401);
    ClearWaves(3);
    ASSERT_TRUE(IsOfferOpen());
    // Closing the offer from outside has to lift the pause too, or the run would stand still with
    // nothing left to answer.
    KxUi::AllClosePopup();
    EXPECT_FALSE(Time::IsPaused());

    FallAndReturn();
    EXPECT_TRUE(Augments::Chosen().empty());
    EXPECT_EQ(Hero().GetMaxHp(), hp);
    EXPECT_EQ(Hero().GetStats().transcend_dungeon_move_speed, 0);
}

TEST_F(TranscendTest, TheRunOfAPlayerWhoHasLeftGoesOn) {
    Begin(Transcend);
    ClearWaves(3);
    // Starts the count of idle time anew. After 290 seconds the offer is still open; by 305 one
    // gift has been taken without the player, so the limit lies between the two.
    Touches::CountAsTouch();
    Run(290);
    EXPECT_TRUE(IsOfferOpen());
    Run(15);
    EXPECT_EQ(Augments::Chosen().size(), 1u);
}

TEST_F(TranscendTest, EveryGiftIsOfferedOnceAndInItsOrderAndThenTheRunGoesOnWithout) {
    Begin(Transcend);
    // Takes the first gift of each draw until there is none left. No gift may come twice, and one
    // that names a requirement may come only after that other gift was chosen; 0 means that it
    // requires nothing.
    for (int rNo; (rNo = Augments::DrawRandomAugmentationId()[0]) != Augments::None;) {
        const int before = KxSpecData::GetAugmentation(rNo)->requirement_rNo;
        ASSERT_EQ(std::ranges::count(Augments::Chosen(), rNo), 0);
        ASSERT_TRUE(before == 0 || std::ranges::count(Augments::Chosen(), before) == 1);
        Augments::AddAgumentation(rNo);
    }
    EXPECT_EQ(Augments::Chosen().size(), KxSpecData::GetAugmentations().size());
    // Three waves would normally bring an offer. With all gifts taken there is nothing to choose
    // from, and an empty offer would hold the run for good.
    ClearWaves(3);
    EXPECT_FALSE(IsOfferOpen() || Time::IsPaused());
}

TEST_F(TranscendTest, TheWaterHitsOnceASweepAndTheFireOnceABurst) {
    for (const auto& [rNo, expected] : {std::pair(3001, 1), std::pair(3004, 3)}) {
        Begin(Transcend);
        Run(0.2);
        Entity* target = StillTarget::Spawn("BossCrystal", BigInt::PowerOfTen(900),
                                            Hero().GetPosition() + Vector3{2, 0, 0});
        int hits = 0;
        // Hits with another _idx add 0, so other damage to the target does not count. The counter
        // is captured by reference, which is why the run is left and the stage reached before it
        // goes out of scope.
        target->CallBackBeHit.Add(target,
                                  [&](Entity*, const HitInfo* hit) { hits += hit->_idx == 10000; });
        Augments::AddAgumentation(rNo);
        Run(15);
        EXPECT_EQ(hits, expected) << rNo;
        Leave();
        AwaitStage();
    }
}

TEST_F(TranscendTest, AShorterRunKeepsRecordRankAndQuestsWhichAreClaimedOnce) {
    Begin(Transcend);
    ClearWaves(3);
    KxUi::AllClosePopup();
    ClearWaves(1);
    FallAndReturn();
    const TranscendRecord best = TranscendRecord::Mine();
    // Four waves were cleared, 3 and then 1, and the fifth had begun when the hero fell; the begun
    // wave counts.
    EXPECT_EQ(best.Wave, 5);
    // This run ends at once with a lower score, which must not replace the record or the rank.
    Begin(Transcend);
    FallAndReturn();
    EXPECT_EQ(TranscendRecord::Mine().Kills, best.Kills);

    OpenEntry();
    EXPECT_EQ(KxUserData::GetMyRanks().Transcend.value_or(PVPRankData()).point, best.Kills);
    const double stones = Wallet::Count(eItemType::trans_upgrade_mat);
    Finger::Tap("btnQuest");
    Finger::Tap("btnClaimAll");
    // Claims a second time on purpose: the stones may grow by the reward of one quest only.
    Finger::Tap("btnClaimAll");
    EXPECT_EQ(Wallet::Count(eItemType::trans_upgrade_mat) - stones,
              KxSpecData::GetQuests(eQuestType::dungeon_transcend)[0]->reward_count);
    EXPECT_FALSE(KxNoti::IsShowContains("transcend_dungeon/btn_quest"));
}

TEST_F(TranscendTest, AScoreThatWasNotHeardIsSentAgain) {
    // Clears the old record, so that points can only come from this run.
    KxUserData::GetDungeonRecordData(Transcend).SetRecordValue1(0);
    Begin(Transcend);
    ClearWaves(2);
    // Makes three requests fail, so that the score does not get through when the run ends. The
    // faults are cleared before the page is opened, so the 0 there comes from the lost score and
    // not from a failed reading.
    for (const int request : {1, 2, 3}) BackendFaults::Fail(request, eFailure::Client);
    FallAndReturn();
    BackendFaults::Clear();
    OpenEntry();
    const auto points = [] {
        return KxUserData::GetMyRanks().Transcend.value_or(PVPRankData()).point;
    };
    EXPECT_EQ(points(), 0);
    Finger::BackToField();
    KxUserData::Check5HourPass();  // as at each start and waking
    Run(0.5);
    OpenEntry();
    EXPECT_EQ(points(), TranscendRecord::Mine().Kills);
}

TEST_F(TranscendTest, ARunAcrossTheClosedHoursAndTheNewWeekPaysOnce) {
    Begin(Transcend);
    ClearWaves(1);
    // One second past the weekly reset, while the run is still going on.
    SetNow(ToDateString(Utils::GetNext5HourWeek() + std::chrono::seconds(1)));
    KxUserData::Check5HourPass();
    // Counted after the reset, so the one ticket of the run is not mixed up with those the new
    // week brings.
    const int tickets = KxUserData::GetTicketCnt(Transcend);
    FallAndReturn();
    EXPECT_EQ(RewardsShown, 1);
    EXPECT_EQ(KxUserData::GetTicketCnt(Transcend), tickets - 1);
}

TEST_F(TranscendTest, TheEntryRefusesARestingSkillAndASweepBeforeTheFirstRun) {
    // Makes sure that neither refusal is due to a lack of tickets. The count is taken before both,
    // so the final difference of 1 also shows that they cost nothing.
    KxUserData::AddTicketCnt(Transcend, 2);
    const int tickets = KxUserData::GetTicketCnt(Transcend);
    KxUserData::GetEquipSkills(eSkillType::dagger)[0] =
        KxSpecData::GetTranscendDungeonBanSkillIds()[0];
    OpenEntry();
    Tap("btnEnter");
    EXPECT_EQ(Alerts.back(), ToLocalizedString("popup_transcend_dungeon_enter_error"));
    Tap("btnClear");
    EXPECT_EQ(Alerts.back(), ToLocalizedString("transcend_dungeon_skip_alert"));

    DungeonRecordData& record = KxUserData::GetDungeonRecordData(Transcend);
    // Gives the player a record by hand, which is what the sweep was refused for; now it pays
    // without entering the run.
    record.SetRecordValue1(15);
    record._recordValue2 = 2;
    const double coins = Coins();
    Tap("btnClear");
    EXPECT_GT(Coins(), coins);
    EXPECT_EQ(KxUserData::GetTicketCnt(Transcend), tickets - 1);
    EXPECT_NE(gameState.StageType, Transcend);
}

TEST_F(TranscendTest, TheWayToTheSkillsLeadsToTheOneThatHasToGo) {
    const int resting = KxSpecData::GetTranscendDungeonBanSkillIds()[3];
    // The skill must be owned before it can be worn and then taken off through the page.
    KxUserData::AddSkill(resting, 1);
    KxUserData::GetEquipSkills(eSkillType::bow) = {13, resting};
    OpenEntry();
    Finger::Tap("btnSkills");
    Finger::Tap("_btnEquip");
    // Only the resting skill goes and leaves an empty slot, 0. The allowed one keeps its place.
    EXPECT_EQ(KxUserData::GetEquipSkills(eSkillType::bow), (std::vector{13, 0}));
}

TEST_F(TranscendTest, NoPresetBringsARestingSkillIntoTheRun) {
    // Presets count from 0, so index 1 is the one behind btnPreset2. Both ways to it, the button
    // and the popup, must be shut during the run.
    KxUserData::GetEquipSkills(eSkillType::bow,
                               1) = {KxSpecData::GetTranscendDungeonBanSkillIds()[3]};
    ASSERT_TRUE(Finger::CanTap("btnPreset2"));
    Begin(Transcend);
    EXPECT_FALSE(Finger::CanTap("btnPreset2"));

    ASSERT_TRUE(KxUi::OpenFromHud(ePopup::PopupPreset));
    Finger::Tap(Finger::Find<CellPreset>([](CellPreset& cell) { return cell.Index() == 1; }));
    EXPECT_EQ(KxUserData::Mine().GetPresetIdx(), 0);
}

TEST_F(TranscendTest, TheLastWaveEndsTheRunAndIsTheRecord) {
    // Leaves the dungeon a single row, so the run ends after its first wave. The record is then 1,
    // since no further wave begins that could count as in a run cut short by a fall.
    LoadTable<DungeonRewardSpecData>(
        "DungeonReward", {{"dungeon_type", "difficulty", "balance_stage_id", "need_power"},
                          {"DungeonTranscend", "1", "30", "2"}});
    Begin(Transcend);
    ClearWaves(1);
    AwaitStage();
    EXPECT_EQ(TranscendRecord::Mine().Wave, 1);
}

TEST_F(TranscendTest, ABuffCostsItsStonesAndThePackageLowersTheExchangesPrices) {
    const UpgradeTranscendBuff buff(1);
    const int level = buff.Level();
    // Grants exactly what is missing: with a price of 30 and 12 stones held, 18 are added. After
    // one upgrade too little is left for the next, which explains the refusal and the dark dot.
    Grant({*Utils::ReplaceRewardData(
        "trans_upgrade_mat", buff.Now().Value1 - Wallet::Count(eItemType::trans_upgrade_mat))});
    EXPECT_TRUE(KxNoti::IsShowContains("btn_upgrade/1"));
    EXPECT_TRUE(UpgradeTranscendBuff(1).Run());
    // The raise was made through another object, so this one has to read the level from the
    // player's data and not from a copy of its own.
    EXPECT_EQ(buff.Level(), level + 1);
    EXPECT_EQ(buff.Refusal(), "need_currency_desc");
    EXPECT_FALSE(KxNoti::IsShowContains("btn_upgrade/1"));

    OpenEntry();
    Finger::Tap("btnPack");
    Finger::Tap("btnBuy");
    Finger::Tap("btnStoreYes");
    Finger::Tap("tabExchange");
    const Popup& hub = *KxUi::GetOpenPopup(ePopup::PopupDungeon);
    // With the package bought, a price of 96 has to come out as 77.
    EXPECT_EQ(hub.GetGameObject().GetComponentInChildren<ExchangePage>()->Shop().Discount(96), 77);
}

using TranscendCutTest = PowerCutTest;

TEST_F(TranscendCutTest, TicketRewardAndRecordMoveTogether) {
    StartGame();
    KxUserData::Mine().Dungeon().GetDungeonResetTime(true);
    KxUserData::AddTicketCnt(Transcend, 1);
    RunTest::Begin(Transcend);
    // A few kills give the run a score, so that the record has something to move to when the hero
    // falls.
    KillMonsters(3);
    // The fall is the whole action, as it ends this run as a win; ticket, coins and kills are then
    // compared as one set.
    ExpectOnce([] { Kill(Hero()); },
               [] {
                   return Goods{1.0 * KxUserData::GetTicketCnt(Transcend),
                                Wallet::Count(eItemType::trans_exchange),
                                1.0 * TranscendRecord::Mine().Kills};
               });
}

}  // namespace
}  // namespace game
