/*
 * Checks cards on two levels: the screens, worked with a simulated finger in a started game, and
 * the actions behind them, run directly on the user data. Most tests first give the hero cards
 * with OwnCard, then open the album or run an action, and compare copies, stars, material, stats
 * and red dots. Cards and wallets are set up before Enter, because the game starts there and the
 * screens show what is owned then. A few rules load small tables of their own, so that they do not
 * depend on the shipped ones.
 */
#include "collection/album/AlbumTest.h"
#include "collection/synergies/CardSynergyInfo.h"
#include "collection/synergies/ChangeSynergy.h"
#include "collection/transcend/TranscendActions.h"
#include "game/dev/Days.h"
#include "shell/cells/CellCard.h"
#include "shell/guide/GuidContent.h"
#include "shell/guide/GuideRules.h"
#include "shell/hud/CvsInGame.h"
#include "tables/guide/GuideTables.h"

namespace game {
namespace {

// The ids of one chain of the shipped table. Four copies make the next card, two a star.
constexpr int CardD = 1, CardC = 2, CardB = 3, CardS = 5, CardSS = 6, CardSSS = 7;

// The first copy is the card itself and does not count as a spare, hence the one added. A star of
// 0 leaves the card with the star it starts with.
CardUserData& OwnCard(int id, int spare = 0, int star = 0, int transcended = 0) {
    CardUserData& card = KxUserData::AddCard(id, spare + 1);
    if (star > 0) card._star = star;
    card._transcendStar = transcended;
    return card;
}

void TapCard(int id) {
    Finger::Tap(Finger::Find<CellCard>([=](CellCard& cell) { return cell.Card()->_id == id; }));
}

using CardScreensTest = AlbumTest;
using CardRulesTest = GameTest;

TEST_F(CardScreensTest, ACardLeadsOnlyFromTheLowerRowAndLeavesWithItsStats) {
    OwnCard(CardS);
    Enter(ePopup::PopupCard);
    // The bonus for health comes from either row, the one for attack only from the lower. Taking
    // the card off must remove it entirely before the next slot is tried.
    for (const auto& [slot, leads] : {std::pair{"slot2", false}, {"slot5", true}}) {
        TapCard(CardS);
        Finger::Tap("btnEquip");
        Finger::Tap(std::string("PopupCardEquip/") + slot);
        EXPECT_GT(Stats().card_hp_per, 0);
        EXPECT_EQ(Stats().attack_damage_per > 0, leads);
        Finger::Tap(slot);
        Finger::Tap("btnEquip");
        EXPECT_EQ(Stats().card_hp_per, 0);
        Finger::Tap("btnDeck");
    }
    EXPECT_FALSE(KxNoti::IsShow("tab_card"));
}

TEST_F(CardScreensTest, APresetChosenInTheAlbumIsMarkedOverTheFightToo) {
    Days::Adopt(7);
    StartGame();
    ASSERT_TRUE(Finger::Go(ePopup::PopupCard));
    Finger::Tap("PopupCard/btnPreset2");
    // Presets count from 0, so the second button gives 1.
    ASSERT_EQ(KxUserData::Mine().GetPresetIdx(), 1);
    const auto* strip = CvsInGame::ins->GetGameObject().GetComponentInChildren<PresetStrip>();
    EXPECT_TRUE(strip->GetGameObject().Find("btnPreset2/_goMarks")->IsActiveSelf());
}

TEST_F(CardScreensTest, TheGuideLeadsIntoAnOpenSlot) {
    OwnCard(CardD);
    Enter(ePopup::PopupCard, 85);
    GuideMissionSpecData mission;
    mission.condition_id = eMissionCondition::card_equip;
    // Each tap goes to the furthest step of the path that is on the screen, so three taps lead
    // from the album into the slot.
    for (int taps = 0; taps < 3; ++taps) {
        Finger::Tap(GuidContent::FurthestOn(GuideRules::GetGuidPath(mission)));
    }
    EXPECT_TRUE(KxUserData::IsEquipCard(CardD));
    // At this level some slots are still closed, to the finger as well as to an action called
    // directly.
    EXPECT_FALSE(Finger::CanTap("slot3"));
    EXPECT_FALSE(EquipCard(OwnCard(CardC), 2).Run());
}

TEST_F(CardScreensTest, MergesTakeTheChosenNumberOrOneStar) {
    const CardUserData &plain = OwnCard(CardD, 13), &top = OwnCard(CardSSS, 7);
    Enter(ePopup::PopupCard);
    TapCard(CardD);
    for (const char* name : {"btnMerge", "btnMore", "btnLess", "btnDoMerge"}) Finger::Tap(name);
    // Thirteen copies allow three merges; after one tap on more and one on less, two are made: 13
    // - 2 * 4 = 5.
    EXPECT_EQ(plain._cnt, 5);
    EXPECT_EQ(KxUserData::GetCard(CardC)._cnt, 1);  // the first copy is the card itself
    // Only the first tap finds the four copies it needs, so one is left and the second changes
    // nothing.
    for (const char* name : {"btnDoMerge", "btnDoMerge"}) Finger::Tap(name);
    EXPECT_EQ(plain._cnt, 1);
    EXPECT_FALSE(KxNoti::IsShow("tab_card/cell_level_up1"));

    Finger::Back();
    TapCard(CardSSS);
    for (const char* name : {"btnMerge", "btnDoMerge"}) Finger::Tap(name);
    // The top card has no next one, so two copies buy it a star instead, and a single merge takes
    // just one: 7 - 2 = 5. Merging all then turns four of the five into two more stars.
    EXPECT_EQ(std::pair(top._star, top._cnt), std::pair(2, 5));
    EXPECT_EQ(Finger::TopPopup(), ePopup::PopupCard);
    Finger::Tap("btnMergeAll");
    EXPECT_EQ(std::pair(top._star, top._cnt), std::pair(4, 1));
}

TEST_F(CardRulesTest, MergeAllFollowsAChainAndReportsItsEnd) {
    OwnCard(CardD, 20);
    MergeAllCards merge;
    ASSERT_TRUE(merge.Run());
    // Twenty copies make five of the next card: one is the card itself, and the other four make
    // one more step. The results name only the end of the chain, not the card passed on the way.
    EXPECT_EQ(KxUserData::GetCard(CardC)._cnt, 0);
    ASSERT_EQ(merge.Results().size(), 1U);
    EXPECT_EQ(merge.Results()[0]._id, CardB);
    EXPECT_FALSE(merge.IsAllowed());
}

TEST_F(CardRulesTest, NothingComesOfAMergeWithoutPriceOrResultAndAKindIsWornOnce) {
    // The first card has a next one but a price of 0, the second has a price but nothing after it.
    // Both are of the same kind.
    LoadTable<CardSpecData>("Card", {{"rNo", "card_type", "grade", "star", "need_upgrade_count"},
                                     {"1", "7", "d", "1", "0"},
                                     {"2", "7", "c", "1", "4"}});
    KxUserData::AddHeroLevel(150);
    CardUserData &free = OwnCard(1, 9), &last = OwnCard(2, 9);
    EXPECT_FALSE(MergeCard(free).Run() || MergeCard(last).Run() || MergeAllCards().Run());
    ASSERT_TRUE(EquipCard(free, 1).Run());
    EXPECT_EQ(EquipCard(last, 4).Refusal(), "same_card_eq_desc");
    // In the slot of its own kind the card takes the place of the other, where a second slot was
    // refused.
    EXPECT_TRUE(EquipCard(last, 1).Run());
    EXPECT_EQ(GetAlbum(), (std::vector{&last, &free}));
}

TEST_F(CardScreensTest, AChangedSynergyIsUploadedAndBreaksItsSet) {
    CardUserData &card = OwnCard(CardSSS, 1), &other = OwnCard(CardSS);
    // Both cards carry 20 in their third line, which completes a set while they are worn together.
    card._synergy = {2, 6, 20};
    other._synergy = {1, 7, 20};
    KxUserData::SetEquipCard(CardSSS, ActivePreset, 1);
    KxUserData::SetEquipCard(CardSS, ActivePreset, 2);
    Wallet::Receive(eItemType::cardVoucherSSS, 1);
    Enter(ePopup::PopupCard);
    EXPECT_EQ(GetWornSynergies().front()._synergyType, 20);
    const double withSet = Stats().monster_damage_per;

    for (const char* name : {"slot1", "btnSynergy"}) Finger::Tap(name);
    Finger::Tap(Finger::Find<CellSynergy>([](CellSynergy& cell) { return cell.Id() == 20; }));
    // The change has to reach the service at once, and in one request.
    EXPECT_EQ(RequestsOf([] { Finger::Tap("btnChange"); }), 1);
    EXPECT_NE(card._synergy[2], 20);
    EXPECT_LT(Stats().monster_damage_per, withSet);
    // The only spare copy was spent on the first change, so this one is refused with a message.
    // The voucher then pays for the last change.
    Finger::Tap("btnChange");
    EXPECT_TRUE(WasTold("EquipSSSMerge_desc1"));
    const int before = card._synergy[2];
    Finger::Tap("btnVoucher");
    EXPECT_NE(card._synergy[2], before);
    // Neither count can be below zero, so a sum of 0 means that both are used up.
    EXPECT_EQ(card._cnt + Wallet::Count(eItemType::cardVoucherSSS), 0);
}

TEST_F(CardScreensTest, AFailedUploadOfASynergyLeavesNoOverlayBehind) {
    OwnCard(CardB, 1);
    Enter(ePopup::PopupCard);
    TapCard(CardB);
    Finger::Tap("btnSynergy");
    // One answer gets lost, so the overlay comes up and must still go away by itself.
    BackendFaults::LoseAnswer(1);
    Tap("btnChange");
    EXPECT_TRUE(CvsLoading::IsActive("cardChange"));
    EXPECT_TRUE(RunUntil([] { return !CvsLoading::IsActive("cardChange"); }));
}

TEST_F(CardRulesTest, ASynergyShowsWhatItGivesAndOneWithoutAnotherIsNotPaidFor) {
    LoadTable<CardSynergySpecData>(
        "CardSynergy", {{"rNo", "synergy_type", "slot", "value_0"}, {"20", "7", "1", "0.03"}});
    SetOptions({{"card_master_1", 1}});
    CardUserData& card = OwnCard(CardB, 5);
    // The table holds a single synergy, so there is nothing to change to, and the copies must
    // stay.
    EXPECT_FALSE(ChangeSynergy(card, 0, eSynergyPay::Copies).Run());
    EXPECT_EQ(card._cnt, 5);
    EXPECT_TRUE(Contains(GetSynergyText(*KxSpecData::GetCardSynergysType(7)[0]), ">0.03"));
}

TEST_F(CardRulesTest, ASynergyPromisesOnlyWholeSkillLevels) {
    SetOptions({{"card_master_1", 1}});
    OwnCard(CardB);
    // Without this bonus the level would be whole anyway and the test would prove nothing.
    ASSERT_GT(KxSpecData::GetCardMasterInfo(KxUserData::Mine().Data()).Value, 0);
    EXPECT_FALSE(Contains(GetSynergyText(*KxSpecData::GetCardSynergysType(9).back()), "."));
}

TEST_F(CardScreensTest, ReleasedCopiesPayForTranscendingAndOptions) {
    CardUserData& card = OwnCard(CardSSS, 60, 4);
    const CardUserData& lower = OwnCard(17, 1, 3);
    KxUserData::SetEquipCard(CardSSS, ActivePreset, 1);
    Enter(ePopup::PopupCard);
    for (const char* name : {"btnReleaseAll", "btnRelease"}) Finger::Tap(name);
    EXPECT_EQ(KxUserData::GetCardUpgradeMat(), 60);
    // The card with 4 stars gives all its copies, one material each. The one with 3 can still use
    // its copy and keeps it.
    EXPECT_EQ(std::pair(card._cnt, lower._cnt), std::pair(0, 1));
    EXPECT_TRUE(KxNoti::IsShow("tab_card/cell_new7/btn_upgrade/btn_transcend"));

    const double plain = Stats().card_hp_per;
    // Options cannot be rolled before the card has been transcended, so the first roll only brings
    // a message.
    for (const char* name : {"slot1", "btnUpgrade", "btnRoll"}) Finger::Tap(name);
    EXPECT_TRUE(WasTold("card_transcend_upgrade_desc3"));
    for (const char* name : {"btnToTranscend", "btnTranscend"}) Finger::Tap(name);
    const double transcended = Stats().card_hp_per;
    EXPECT_GT(transcended, plain);
    // Closing the popup sends what was done in it as one request. The same holds for the roll
    // below.
    EXPECT_EQ(RequestsOf(&Finger::Back), 1);
    EXPECT_TRUE(KxNoti::IsShow("tab_card/cell_new7/btn_upgrade/btn_reroll"));

    Finger::Tap("btnRoll");
    EXPECT_GT(Stats().card_hp_per, transcended);
    EXPECT_EQ(card._upgradeInfo[3]._level, 0);
    // One step of transcending and one roll cost exactly the 60 released, so the dots go out as
    // well.
    EXPECT_EQ(KxUserData::GetCardUpgradeMat(), 0);
    EXPECT_FALSE(KxNoti::IsShow("tab_card/cell_new7/btn_upgrade"));
    EXPECT_EQ(RequestsOf(&Finger::Back), 1);
}

TEST_F(CardScreensTest, OptionsReachTheHeroWhenThePopupClosesUnderTheFinger) {
    OwnCard(CardSSS, 0, 1, 1);
    KxUserData::SetEquipCard(CardSSS, ActivePreset, 1);
    KxUserData::AddCardUpgradeMat(1000);
    Enter(ePopup::PopupCard);
    const double before = Stats().card_hp_per;
    for (const char* name : {"slot1", "btnUpgrade"}) Finger::Tap(name);
    // The condition closes the popup while the finger is still down and never asks the hold to
    // end. The options rolled until then must reach the stats all the same.
    Finger::HoldUntil("btnRoll", [] {
        shellState.ClosePopup(ePopup::PopupCardTranscendUpgrade);
        return false;
    });
    Finger::Wait(0.5);
    EXPECT_GT(Stats().card_hp_per, before);
}

TEST_F(CardRulesTest, RefusedAttemptsAndReleasesCostNothing) {
    // There is plenty of material, so the refusals below have other reasons: too few stars for the
    // next step, and the last step reached.
    KxUserData::AddCardUpgradeMat(1000);
    EXPECT_EQ(TranscendCard(OwnCard(CardSSS, 0, 2, 2)).Refusal(), "card_transcend_need_star");
    EXPECT_EQ(TranscendCard(OwnCard(17, 3, 4, 4)).Refusal(), "card_transcend_max");
    SetOptions({{"card_release_mat_count", 0}});
    EXPECT_FALSE(ReleaseCards().Run());
    EXPECT_EQ(KxUserData::GetCard(17)._cnt, 3);
}

TEST_F(CardRulesTest, LocksRaiseThePriceOfOptionsAndKeepThem) {
    CardUserData& card = OwnCard(CardSSS, 0, 1, 1);
    KxUserData::AddCardUpgradeMat(100);
    CardDice dice(card);
    for (const int line : {0, 5}) dice.SetLock(line, true);  // the last is not open yet
    EXPECT_EQ(dice.PayAndRoll(), (std::vector{1, 2}));
    EXPECT_EQ(KxUserData::GetCardUpgradeMat(), 100 - KxSpecData::GetCardUpgradeNeedMat(1));
    for (const int line : {1, 2}) dice.SetLock(line, true);
    EXPECT_EQ(dice.Refusal(), "card_upgrade_all_lock");
}

TEST_F(CardRulesTest, AHoldStopsAtItsGradeAndGathersPace) {
    CardUserData& card = OwnCard(CardSSS, 0, 1, 1);
    KxUserData::AddCardUpgradeMat(1e6);
    CardDice dice(card);
    const CardUpgradeInfo& option = card._upgradeInfo[0];
    int best = 0;
    for (int roll = 0; roll < 5000; ++roll) {
        dice.PayAndRoll();
        const bool isBest = option._grade == eGrade::ss && option._level == 5;
        best += isBest;
        // Until another stop is chosen, only the best grade at the highest level ends a hold.
        // Choosing 2 lowers this to grade a, and 5 brings the strict rule back for the next round.
        ASSERT_EQ(dice.StopsAt(0), isBest);
        dice.ChooseStop(2);
        ASSERT_EQ(dice.StopsAt(0), option._grade >= eGrade::a);
        dice.ChooseStop(5);
    }
    // Rolls are random, so this makes sure that the strict rule was seen to stop at least once.
    EXPECT_GT(best, 0);
    // The pace is even up to step 101, jumps from 1 roll to 11 with the next, and has reached 100
    // by step 999.
    for (const auto& [step, rolls] : {std::pair{101, 1}, {102, 11}, {136, 21}, {999, 100}}) {
        EXPECT_EQ(dice.RollsInStep(step), rolls);
    }
}

}  // namespace
}  // namespace game
