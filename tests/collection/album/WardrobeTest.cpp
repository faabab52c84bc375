/*
 * Plays through the costumes, collections and titles of a hero and checks what each step does to
 * the wallet, the stats, the badges and the requests sent. The WardrobeTest cases prepare the
 * player's data, enter a popup and tap its buttons by name, then read the same data back. The
 * WardrobeRulesTest cases load small tables of their own and ask for the sorted lists directly.
 * Data set up by hand generally comes before the popup is entered, and the figures to compare with
 * are taken just before the tap that should change them.
 */
#include "collection/album/AlbumTest.h"
#include "collection/costumes/CostumeActions.h"
#include "collection/costumes/CostumePreview.h"
#include "collection/profile/CellUserTitle.h"
#include "collection/sets/LevelUpCollection.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/collection/CardUserData.h"
#include "playerdata/growth/SkillUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "tables/live/EventTables.h"

namespace game {
namespace {

const CostumeSpecData& Baker() { return *KxSpecData::GetCostume(1); }

// Writes the level and the grade straight into the player's record, without paying for them. The
// reference is to that record, so a test that keeps it sees what later taps change.
CostumeUserData& OwnBaker(int level, int grade = 1) {
    KxUserData::AddCostume(1);
    CostumeUserData& costume = *KxUserData::Mine().GetCostume(1);
    costume._level = level;
    costume._transcendGrade = grade;
    return costume;
}

class WardrobeTest : public AlbumTest {
protected:
    // Only the cells of the open list know their place.
    static void TapListed(const std::string& cell, int index) {
        Finger::Tap(Finger::Find<AnyListCell>([&](AnyListCell& it) {
            return it.GetGameObject().Name == cell && it.Index() == index;
        }));
    }

    void EnterAtBaker() {
        Enter(ePopup::PopupTraining);
        Finger::Tap("tabCostume");
        TapListed("CellCostume", 1);
    }
};
using WardrobeRulesTest = GameTest;

TEST_F(WardrobeTest, ExactlyThePriceBuysACostumeForTheFightAndTheProfile) {
    EnterAtBaker();
    // Receives just the difference, which leaves exactly the price: with 120 gems in hand and a
    // price of 500 it adds 380. The zero checked below then shows that the whole price was taken.
    Wallet::Receive(eItemType::gem, Baker().purchase_amount - Wallet::Count(eItemType::gem), "", 0);
    for (const char* name : {"btnBuyCostume", "btnWear"}) Finger::Tap(name);
    EXPECT_EQ(Wallet::Count(eItemType::gem), 0);
    EXPECT_GT(Stats().costume_attack_damage_per, 0);
    const auto figures = Hero().GetGameObject().GetComponentsInChildren<Figure>();
    EXPECT_TRUE(
        std::ranges::any_of(figures, [](Figure* it) { return it->ModelName == "costume_1"; }));
    // The costume is already worn, so a second tap only brings the alert.
    Finger::Tap("btnWear");
    EXPECT_TRUE(WasTold("costume_equipped_alert"));
    // The purse is empty now, so the next costume cannot be bought.
    TapListed("CellCostume", 2);
    Finger::Tap("btnBuyCostume");
    EXPECT_TRUE(WasTold("need_currency_desc"));

    EXPECT_TRUE(KxNoti::IsShow("btn_profile/main_profile_icon"));
    ASSERT_TRUE(Finger::Go(ePopup::PopupProfile));
    Finger::Tap("btnProfileIcon");
    // Cell 1 comes last, so the saved icon checked below is the outcome of its tap.
    for (const auto& [index, told] : {std::pair{5, "profile_desc_2"}, {1, "profile_desc_3"}}) {
        TapListed("CellProfile", index);
        Finger::Tap("btnSaveIcon");
        EXPECT_TRUE(WasTold(told));
    }
    EXPECT_EQ(KxUserData::GetProfileIcon(), 1);
    EXPECT_FALSE(KxNoti::IsShow("btn_profile/main_profile_icon"));
}

TEST_F(WardrobeTest, AHoldEndsAtTheTopOfTheGradeAndTranscendingOpensTheSpecialEffect) {
    const CostumeUserData& costume = OwnBaker(27);
    Wallet::Receive(eItemType::costume_dagger_level_up_mat, 1e6);
    Wallet::Receive(eItemType::costume_transcend_mat, 1e4);
    EnterAtBaker();
    const double attack = Stats().costume_attack_damage_per, gold = Stats().gold_drop_per;
    Finger::Tap("btnCostumeLevelUp");
    // The hold could go on longer than the grade allows: from 27 the level stops at 30, the top of
    // grade 1, though plenty of material is left.
    Finger::Hold("btnLevelUp", 3);
    EXPECT_EQ(std::pair(costume._level, costume._transcendGrade), std::pair(30, 1));
    EXPECT_FALSE(LevelUpCostume(Baker()).Run());
    // Leaving the popup sends nothing more after the hold.
    EXPECT_EQ(RequestsOf(&Finger::Back), 0);
    EXPECT_GT(Stats().costume_attack_damage_per, attack);

    Finger::Tap("btnCostumeTranscend");
    // Taps until the button no longer takes a tap and then leaves. RequestsOf runs all of it and
    // expects one request in total, however many taps there were.
    const auto transcend = [] {
        while (Finger::TryTap("btnTranscend")) continue;
        Finger::Back();
    };
    EXPECT_EQ(RequestsOf(transcend), 1);
    EXPECT_EQ(costume.GetMaxLevel(), 60);
    EXPECT_GT(Stats().gold_drop_per, gold);
}

TEST_F(WardrobeTest, TheCostumeOfARunningEventLeadsThereInsteadOfSellingForGems) {
    Enter(ePopup::PopupTraining);
    const auto& rows = KxSpecData::GetCostumeList();
    const auto row =
        std::ranges::find(rows, KxSpecData::GetEvent()->rNo, &CostumeSpecData::event_id);
    // Stops the test here when no costume belongs to the running event, since the row is
    // dereferenced from the next line on.
    ASSERT_NE(row, rows.end());
    EXPECT_EQ(BuyCostume(*row).Obstacle(), "impossible_purchase_item");
    Finger::Tap("tabCostume");
    Finger::Tap(row->weapon_type == eWeaponType::bow ? "tabBowCostumes" : "tabDaggerCostumes");
    const std::vector<Costume> listed = GetWardrobe(row->weapon_type);
    // The place in the list is worked out from GetWardrobe for the same weapon, because it depends
    // on the sorting. The search compares addresses, so both lists must point at the same table
    // rows.
    TapListed("CellCostume", static_cast<int>(std::ranges::find(listed, &*row) - listed.begin()));
    Finger::Tap("btnCostumeEvent");
    EXPECT_EQ(Finger::TopPopup(), ePopup::PopupEvent);
}

TEST_F(WardrobeTest, APreviewWithoutAKnownClipComesToRest) {
    EnterAtBaker();
    // Static, so the names are still there during the wait after Play has returned.
    static constexpr std::string_view Unknown[] = {"waltz", "tango"};
    auto& preview = *Scene::Root().GetComponentInChildren<CostumePreview>();
    preview.Play({"costume_1", Unknown}, false);
    Finger::Wait(1.5);
    EXPECT_EQ(preview.GetGameObject().GetComponentInChildren<Figure>()->StateName(), "idle");
}

TEST_F(WardrobeRulesTest, TheDefaultLeadsThenTheNewOnesAndNoneBeforeItsDay) {
    // The expected order holds only while the game's clock stands before this moment: it keeps
    // costumes 2 and 3 new and costume 4 closed.
    const std::string later = "2030-01-01 00:00:00";
    LoadTable<CostumeSpecData>("Costume",
                               {{"rNo", "costume_id", "sorting_idx", "end_new_date", "open_date"},
                                {"1", "1", "1", "", ""},
                                {"2", "2", "3", later, ""},
                                {"3", "3", "2", later, ""},
                                {"4", "4", "0", "", later},
                                {"5", "0", "9", "", ""}});
    std::vector<int> ids;
    for (const Costume row : GetWardrobe(eWeaponType::dagger)) ids.push_back(row->costume_id);
    // Costume 0 leads in spite of its sorting index 9. The new ones follow by index, 3 with 2 and
    // then 2 with 3, and costume 1 comes after them although its index is 1. Costume 4 is left
    // out, even with the lowest index.
    EXPECT_EQ(ids, (std::vector{0, 3, 2, 1}));
}

TEST_F(WardrobeTest, ACollectionRisesForFreeWhileAllItsItemsKeepUp) {
    const CollectionSpecData& set = *KxSpecData::GetCollection("skill").back();
    const int need = KxSpecData::GetCollectionStats(set.rNo)[1]->level;
    for (const int id : set.GetNeedIds()) {
        KxUserData::AddSkill(id, 1);
        // All items reach the level of the second step except the first, which stays one short:
        // with a need of 10 it stands at 9. The set can therefore rise by one step only, which is
        // why a single tap is counted below.
        KxUserData::Mine().GetSkill(id)._level = need - (id == set.need_01);
    }
    Enter(ePopup::PopupCollect);
    const LevelUpCollection step(set);
    const double before = Stats().GetPlainValue(step.StatKey());
    EXPECT_TRUE(KxNoti::IsShow("btn_collect/subtab_skill"));
    Finger::Tap("tabSkillSets");
    EXPECT_EQ(Finger::TapAll("btnSetLevelUp"), 1);
    EXPECT_DOUBLE_EQ(Stats().GetPlainValue(step.StatKey()) - before, step.StatAt(1));
    EXPECT_FALSE(KxNoti::IsShow("btn_collect/subtab_skill"));
    EXPECT_EQ(KxUserData::GetTitleProgressData(eTitleCondiType::CollectLevel_Skill)._value, 1);
}

TEST_F(WardrobeRulesTest, ReadyCardCollectionsLeadAndOneOfUnknownCardsIsNeverReady) {
    LoadTable<CollectionSpecData>("Collection", {{"rNo", "collection_type", "need_01"},
                                                 {"1", "card", "9999"},
                                                 {"2", "card", "1"},
                                                 {"3", "card", "9"},  // the third star of card 7
                                                 {"4", "card", "8"},
                                                 {"5", "card", "1"}});
    LoadTable<CollectionStatsSpecData>(
        "CollectionStat",
        {{"collection_id", "level"}, {"1", "1"}, {"2", "1"}, {"3", "1"}, {"4", "1"}});
    KxUserData::AddCard(1, 1);
    KxUserData::AddCard(7, 1)._star = 2;
    std::vector<int> order;
    for (const auto* row : GetCollections(eCollectionType::card)) order.push_back(row->rNo);
    // Sets 4 and 2 are ready, as card 1 is owned and card 7 has two stars. Set 3 wants a third
    // star and set 1 a card that does not exist, so they come last. Set 5 has no row in
    // CollectionStat and is not listed.
    EXPECT_EQ(order, (std::vector{4, 2, 1, 3}));
    LevelUpCollection single(*KxSpecData::GetCollection(2));
    EXPECT_TRUE(single.Run());
    // The set has a single level, so there is nothing left to raise.
    EXPECT_FALSE(single.Run());
}

TEST_F(WardrobeTest, AnEarnedTitleIsClaimedWornAndMadePublicOnce) {
    Enter(ePopup::PopupProfile);
    Finger::Tap("btnTitleStats");
    EXPECT_TRUE(WasTold("popup_profile_have_not_title"));
    Finger::Tap("tabObtainable");
    const TitleSpecData& title = *KxSpecData::GetTitle(1);
    // Sets the progress to exactly the count the title asks for, which is enough to earn it.
    TitleUserData::SetValueProgress(title.title_condition_type, title.title_condition_cnt);
    EXPECT_TRUE(KxNoti::IsShow("btn_profile"));
    Finger::Tap({Finger::Find<CellUserTitle>([&](auto& cell) { return cell.Row() == &title; }),
                 "btnAcquire"});
    EXPECT_EQ(Stats().GetPlainValue(title.stat_type), title.stat_value);
    // Claims whatever else can be claimed, since the badge stays on as long as one title waits.
    Finger::TapAll("btnAcquire");
    EXPECT_FALSE(KxNoti::IsShow("btn_profile"));

    Finger::Tap("tabHave");
    // A tap on the cell chooses the title and another lets it go. The odd number of taps leaves it
    // chosen for the button below.
    for (const bool isChosen : {true, false, true}) {
        Finger::Tap(Finger::Find<CellUserTitle>([&](auto& cell) { return cell.Row() == &title; }));
        EXPECT_EQ(Finger::CanTap("btnWearTitle"), isChosen);
    }
    Finger::Tap("btnWearTitle");
    EXPECT_TRUE(title.IsEquiped());
    // The worn title is sent once, on leaving the popup. The second visit changes nothing, so
    // leaving it sends no request.
    EXPECT_EQ(RequestsOf(&Finger::Back), 1);
    Finger::Go(ePopup::PopupProfile);
    Finger::Tap("btnNickname");
    EXPECT_EQ(Finger::TopPopup(), ePopup::PopupNickChange);
    EXPECT_EQ(RequestsOf(&Finger::BackToField), 0);
}

}  // namespace
}  // namespace game
