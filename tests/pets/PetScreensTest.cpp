/*
 * Plays the pet screens by finger, from the tap on a button to what the record, the hero and the
 * notification dots show afterwards. StartWith sets up the player and starts the game, Finger
 * finds and taps the widgets, and helpers open the pages that several tests need. Tests of merging
 * and of adventure rewards hand their action to ExpectOnce, because a gain must come exactly once
 * even when the game is interrupted. Taps depend on the page that the step before has opened, so
 * their order matters.
 */
#include "battle/hero/HeroEntity.h"
#include "battle/pets/PetEntity.h"
#include "collection/summon/CellSummon.h"
#include "core/clock/KxTimer.h"
#include "game/PowerCutTest.h"
#include "game/dev/Days.h"
#include "pets/adventure/AdventureActions.h"
#include "pets/common/PetPage.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/arena/PvpUserDatas.h"
#include "shell/cells/CellPet.h"
#include "stats/Stat.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {
namespace {

class PetScreensTest : public PowerCutTest {
protected:
    static constexpr int Fox = 403;

    // A player who may take all pets but a sixth with him, and has only these.
    static void StartWith(std::vector<int> petIds) {
        // The record is prepared before StartGame, so the game comes up with these pets. One level
        // below the unlock keeps the sixth slot shut, and emptying the pets first removes those
        // that the adopted day may have brought.
        Days::Adopt(7);
        const auto& lastSlot = *KxSpecData::GetContentsUnlock(eButtonUnlockType::pet_slot_6);
        KxUserData::Mine().Profile()._level = lastSlot.unlock_codition_cnt - 1;
        MyPets() = {};
        for (const int petId : petIds) MyPets().AddPet(petId, 1);
        StartGame();
    }

    static void Taps(std::vector<std::string> names) {
        for (const std::string& name : names) Finger::Tap(name);
    }

    // Taps the cell that shows this pet. Cells may have no pet, hence the check before its id is
    // read.
    static void OpenInfo(int petId) {
        Finger::Tap(Finger::Find<CellPet>(
            [=](CellPet& cell) { return cell.Pet() && cell.Pet()->_petId == petId; }));
    }

    static void OpenAdventures() {
        // A failed ASSERT leaves this helper but not the test that called it, so later steps still
        // run and may fail as well.
        ASSERT_TRUE(Finger::Go(ePopup::PopupPet));
        Finger::Tap("tabAdventure");
    }

    static AdventurePetData& FirstParty() {
        return MyPets().GetPetAdventureData(eElemental::fire, 1);
    }
    static double Treats() { return Wallet::Count(eItemType::pet_levelup_mat_fire); }
};

TEST_F(PetScreensTest, SummonedPetsFollowTheHeroAndStrengthenHim) {
    StartWith({});
    Wallet::Receive(eItemType::pet_summon_ticket, 1000);
    ASSERT_TRUE(Finger::Go(ePopup::PopupShop));
    Finger::Tap(Finger::Search([](GameObject& widget) {
        // The name of the button alone does not tell which row it belongs to, so the row's type is
        // asked as well.
        const CellSummon* row = widget.GetComponentInParent<CellSummon>();
        return row && row->Type() == eSummonType::pet_char && widget.Name == "btnSummon2";
    }));
    const std::vector<CellPetData> fiery = PetScroll::Owned(eElemental::fire);
    ASSERT_GE(fiery.size(), 2U);
    EXPECT_TRUE(KxNoti::IsShowContains("cell_pet_new"));

    // Taken after the summoning, so that the gain measured below comes from equipping and not from
    // owning the pets.
    const double before = Hero().GetStats().fighting_attack_damage_per;
    ASSERT_TRUE(Finger::Go(ePopup::PopupPet));
    OpenInfo(fiery[0].Pet->_petId);
    Taps({"btnEquip", "slot1"});
    OpenInfo(fiery[1].Pet->_petId);
    Finger::Tap("btnEquip");
    // The slots are open for choosing at this point, so a slot6 that cannot be tapped is really a
    // locked one.
    EXPECT_FALSE(Finger::CanTap("slot6"));
    Finger::Tap("slot3");
    Finger::BackToField();
    Finger::Wait(0.5);

    const auto& followers = dynamic_cast<HeroEntity&>(Hero()).GetPets();
    // The buttons count from 1 and the followers from 0: slot1 is followers[0] and slot3 is
    // followers[2]. The gap between them has to stay empty.
    EXPECT_TRUE(followers[0] && !followers[1] && followers[2]);
    EXPECT_GT(Hero().GetStats().fighting_attack_damage_per, before);
    EXPECT_FALSE(KxNoti::IsShowContains("cell_pet_new"));
}

TEST_F(PetScreensTest, TheLastLevelClosesItsPageAndTheBackKeyTheScreen) {
    StartWith({Fox});
    PetInfo& fox = *MyPets().GetPet(Fox);
    // Three levels below the top, so that holding the button has to feed more than once and then
    // stop by itself.
    fox._level = fox.GetSpecData()->max_level - 3;
    Wallet::Receive(eItemType::pet_levelup_mat_fire, 100'000);
    ASSERT_TRUE(Finger::Go(ePopup::PopupPet));
    OpenInfo(Fox);
    Finger::Tap("btnLevelUp");
    Finger::Hold("btnFeed");
    EXPECT_TRUE(fox.IsMaxLevel());

    Wallet::Receive(eItemType::dice, 100);
    // btnDice can be tapped only if the feeding page has closed at the top level. The single Back
    // below then has to leave the pet screen altogether.
    Taps({"btnDice", "btnRoll"});
    EXPECT_NE(fox.GetDiceStats()[1]._id, 0);
    Finger::Back();
    EXPECT_EQ(Finger::TopPopup(), ePopup::None);
}

TEST_F(PetScreensTest, AnAdventureGoesOnOverARestartAndPaysOnce) {
    StartWith({Fox});
    OpenAdventures();
    Taps({"party", "btnJoin", "btnSetOff"});
    EXPECT_FALSE(KxNoti::IsShow("btn_pet/tab_adventure/fire/1"));
    // The first stretch ends while the party is still away and the second brings it home, so the
    // end time has to survive both restarts.
    Restart(3600);
    EXPECT_TRUE(FirstParty().IsAdventuring());
    Restart(3600);
    EXPECT_TRUE(KxNoti::IsShow("btn_pet/tab_adventure/fire/1"));

    const double before = Treats();
    // Finds its own way to the page, since it may run again after a restart. TryTap is used
    // because btnReceive need not be there once the treats are paid.
    const auto receive = [] {
        OpenAdventures();
        Finger::TryTap("btnReceive");
    };
    ExpectOnce(
        receive, [] { return Goods{Treats()}; }, receive);
    EXPECT_EQ(Treats() - before, FirstParty().GetSpecData()->reward_count_01);
    // The same button sends the party off again, without another visit to btnJoin.
    Finger::Tap("btnAll");
    EXPECT_TRUE(FirstParty().IsAdventuring());
}

TEST_F(PetScreensTest, ATicketThatSavesTooMuchAsksFirstAndEndsTheAdventure) {
    StartWith({Fox});
    FirstParty().EquipPet(Fox);
    // Puts the party on its way with two minutes left, less than the ticket saves, so that using
    // it would waste time.
    FirstParty()._endDateTime = ToDateString(KxTimer::GetTime() + std::chrono::minutes(2));
    Wallet::Receive(eItemType::boost_ticket_1, 1);
    // Read from the wallet and not taken to be 1, as the player may have had tickets before.
    const int tickets = Wallet::Count(eItemType::boost_ticket_1);
    OpenAdventures();
    Taps({"btnBoost", "btnUse"});
    EXPECT_EQ(Wallet::Count(eItemType::boost_ticket_1), tickets);
    Finger::Tap("_txtYes");
    EXPECT_EQ(Wallet::Count(eItemType::boost_ticket_1), tickets - 1);
    EXPECT_EQ(Finger::TopPopup(), ePopup::PopupPet);
    EXPECT_TRUE(Finger::CanTap("btnReceive"));
}

TEST_F(PetScreensTest, AStarReachesTheSaveAndTheArenasDeckTogether) {
    constexpr int StarBear = 107;
    // One bear and two spares, which is enough for one star.
    StartWith({StarBear, StarBear, StarBear});
    KxUserData::Mine().Arena()._pvpPet.GetPresetData(0)._petIds[0] = StarBear;
    // Saves the deck before the merge, so that the state to fall back on has the old id in both
    // places.
    KxUserData::SaveAllServerData();
    ASSERT_TRUE(Finger::Go(ePopup::PopupPet));
    ExpectOnce([] { Finger::Tap("_btnMergeAll"); },
               [] {
                   const int inDeck =
                       KxUserData::Mine().Arena()._pvpPet.GetPresetData(0)._petIds[0];
                   // Both ids are looked at together, so a save with the new pet and the old deck
                   // would show. The factor 1.0 makes doubles, as braces refuse to narrow an int.
                   // FindPet still finds the bear by its old id after the star.
                   return Goods{1.0 * MyPets().FindPet(StarBear)->_petId, 1.0 * inDeck};
               });
    EXPECT_EQ(MyPets().FindPet(StarBear)->_star, 2);
}

}  // namespace
}  // namespace game
