/*
 * Checks the pet rules straight on the player's record, without opening a screen: merging, levels,
 * dice, list order, skill texts and adventures. A test puts pets and goods into the record, runs
 * an action object such as MergeAllPets or BoostAdventure, and then compares the record, the
 * wallet or the notification dots. Refused actions are told apart by the text key that Refusal()
 * gives. Many expected amounts are computed from the loaded tables, so they follow a changed price
 * or count. Adventures reach their end by moving the game clock.
 */
#include "GameTest.h"
#include "core/clock/KxTimer.h"
#include "engine/data/Json.h"
#include "pets/adventure/AdventureActions.h"
#include "pets/adventure/RootPetAdventureSetting.h"
#include "pets/common/PetActions.h"
#include "pets/common/PetPage.h"
#include "pets/common/PetTexts.h"
#include "pets/details/PetDice.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/UserData.h"
#include "playerdata/arena/PvpUserDatas.h"
#include "shell/cells/CellPet.h"
#include "tables/hero/EquipmentTables.h"

namespace game {
namespace {

// The ids of a kind run from D (1) to SS (6), and on through the four stars of SSS.
constexpr int Bear = 100, Dino = 200, Dragon = 300, Fox = 400, Slime = 1300, Bee = 1500;

class PetRulesTest : public GameTest {
protected:
    // The first copy becomes the pet itself and the others are its spares, so Own(id, 1 + n) on a
    // new pet leaves n to merge with.
    static PetInfo& Own(int petId, int count = 1) {
        MyPets().AddPet(petId, count);
        return *MyPets().GetPet(petId);
    }

    // The pets are put into the inventory first and then join the fire party of that difficulty.
    // The adventure is not started here.
    static AdventurePetData& Party(int difficulty, std::vector<int> petIds) {
        AdventurePetData& party = MyPets().GetPetAdventureData(eElemental::fire, difficulty);
        for (const int petId : petIds) party.EquipPet(Own(petId)._petId);
        return party;
    }

    static void Wait(TimeSpan span) { KxTimer::SetTime(KxTimer::GetTime() + span); }
    // The number stands in the row of the pet that is made: Need(Bear + 2) is how many spares of
    // Bear + 1 go into one Bear + 2.
    static int Need(int petId) { return KxSpecData::GetPet(petId)->need_upgrade_count; }
};

TEST_F(PetRulesTest, MergingClimbsAsFarAsItCanAndReportsTheBestOfEachKind) {
    // The spares make 1 + Need(Bear + 3) of Bear + 2 and one is left over. The first Bear + 2
    // becomes that pet, and the others make exactly one Bear + 3.
    PetInfo& bear = Own(Bear + 1, 1 + Need(Bear + 2) * (1 + Need(Bear + 3)) + 1);
    Own(Slime + 4, 1 + Need(Slime + 5) * 2);
    Own(Fox + 1, Need(Fox + 2));  // one of them is the pet itself
    // These spares make Need(Bee + 3) of Bee + 2. With as many spares already there, Bee + 2 can
    // give two Bee + 3, which needs the lower grade to be merged before the higher one.
    Own(Bee + 1, 1 + Need(Bee + 2) * Need(Bee + 3));
    Own(Bee + 2, 1 + Need(Bee + 3));  // becomes the same as the copies that are on their way
    EXPECT_TRUE(MyPets().CanMergeAndNoti());

    MergeAllPets merge;
    ASSERT_TRUE(merge.Run());
    std::vector<std::pair<int, double>> report;
    for (const RewardData& line : merge.Report()) report.emplace_back(line._id, line._cnt);
    // The better grade comes first and the lower id after that. Bear + 2 and Bee + 2 are missing
    // because they were only steps on the way, and the fox because it is one spare short.
    EXPECT_EQ(report, (decltype(report){{Slime + 5, 2}, {Bear + 3, 1}, {Bee + 3, 2}}));
    EXPECT_EQ(bear._count, 1);
    EXPECT_EQ(MyPets().FindPet(Bear + 2)->_count, 0);
    EXPECT_EQ(MyPets().FindPet(Slime + 5)->_count, 1);
    EXPECT_FALSE(KxNoti::IsShow("btn_pet/tab1/merge"));
    EXPECT_EQ(merge.Refusal(), "popup_pet_cannot_merge_all");
}

TEST_F(PetRulesTest, AStarChangesTheIdWhereverItStandsAndKeepsLevelAndOptions) {
    // Enough for exactly two stars, one after the other: Bear + 7 becomes Bear + 8 and then Bear +
    // 9, with no spare left.
    PetInfo& bear = Own(Bear + 7, 1 + Need(Bear + 8) + Need(Bear + 9));
    bear._level = 42;
    const DiceOptionSpecData& option =
        *KxSpecData::GetDiceOptions(bear.GetSpecData()->dice_option_id).back();
    bear._diceStats3[1]._id = option.rNo;
    // Slot 2 of preset 4, so that a preset other than the default one has to follow the new id
    // too.
    MyPets().EquipPetData(Bear + 7, 2, 4);
    AdventurePetData& party = MyPets().GetPetAdventureData(eElemental::fire, 1);
    party.EquipPet(Bear + 7);
    PvpPetPresetData& deck = KxUserData::Mine().Arena()._pvpPet.GetPresetData(3);
    deck._leaderId = deck._petIds[5] = Bear + 7;

    MyPets().MergeAll();
    EXPECT_EQ(std::tuple(bear._petId, bear._star, bear._count, bear._level),
              std::tuple(Bear + 9, 3, 0, 42));
    // Compares the stat and not the row id, so the line may point to another row after the star as
    // long as it does the same.
    EXPECT_EQ(KxSpecData::GetDiceOption(bear._diceStats3[1]._id)->stat, option.stat);
    for (const int id : {MyPets().GetPetEquipData(4)._petIds[2], party._petIds[0], deck._leaderId,
                         deck._petIds[5]})
        EXPECT_EQ(id, Bear + 9);
}

TEST_F(PetRulesTest, ListsPutTheEquippedFirstAndLeaveOutPetsWithoutARow) {
    for (const int petId : {Fox + 3, Bear + 1, Dino + 3, Slime + 5}) Own(petId);
    MyPets().GetPet(Bee + 6);  // only asked for
    // A copy of an owned pet whose id is then set to one without a table row. It must count
    // neither in the list nor in the total level.
    PetInfo& lost = MyPets()._inventory.emplace_back(*MyPets().FindPet(Bear + 1));
    lost._petId = 99999;
    EXPECT_TRUE(MyPets().EquipPetData(Bear + 1, 3));
    // The bear already has slot 3, so the same pet is refused a second slot.
    EXPECT_FALSE(MyPets().EquipPetData(Bear + 1, 0));

    std::vector<int> ids;
    for (const CellPetData& item : PetScroll::Owned()) ids.push_back(item.Pet->_petId);
    // The equipped bear leads in spite of its D grade. The rest go by grade, S before B, and Dino
    // + 3 stands before Fox + 3 by its lower id.
    EXPECT_EQ(ids, (std::vector{Bear + 1, Slime + 5, Dino + 3, Fox + 3}));
    EXPECT_EQ(MyPets().GetTotalLevel(), 4);
    EXPECT_FALSE(MergeAllPets().IsAllowed());
}

TEST_F(PetRulesTest, AnotherPlayersPetsKeepToTheTable) {
    // Both values break the table: a level above the top, which is cut down to max_level on
    // reading, and an id without a row, whose entry is dropped.
    Own(Bear + 1)._level = 9999;
    Own(Fox + 1)._petId = 99999;
    const auto other = UserDataEntity::OfOpponent(KxUserData::GetUserDataString(), "", "");
    ASSERT_EQ(other->Pets()._inventory.size(), 1U);
    EXPECT_EQ(other->Pets().GetTotalLevel(), KxSpecData::GetPet(Bear + 1)->max_level);
}

TEST_F(PetRulesTest, ALevelCostsTheTreatsOfItsElementUpToTheTop) {
    PetInfo& slime = Own(Slime + 1);
    slime._level = slime.GetSpecData()->max_level - 1;
    const double price = KxSpecData::GetPetLevel(slime._level, eGrade::d)->need_count;
    // Treats of the wrong element. The slime eats those of water, so a full price in fire treats
    // does not help.
    Wallet::Receive(eItemType::pet_levelup_mat_fire, price);
    EXPECT_EQ(LevelUpPet(slime).Refusal(), "altar_insufficient_material");
    Wallet::Receive(eItemType::pet_levelup_mat_water, price * 3);
    EXPECT_TRUE(LevelUpPet(slime).Run());
    EXPECT_EQ(LevelUpPet(slime).Refusal(), "altar_max_level_desc");
    EXPECT_EQ(Wallet::Count(eItemType::pet_levelup_mat_water), price * 2);
}

TEST_F(PetRulesTest, DiceRollTheFreeLinesOfTheChosenSetAndLocksCostMore) {
    PetInfo& bear = Own(Bear + 3);
    PetDice pet(bear);
    DiceSource& dice = pet;
    EXPECT_EQ(dice.Refusal(), "need_currency_desc");
    Wallet::Receive(eItemType::dice, 1000, "", false);
    Wallet::Receive(eItemType::pet_levelup_mat_fire, 100);
    dice.ChooseSet(2);
    // The result names the lines that were rolled. The next check makes sure that the first set
    // was left alone while the third one, _diceStats3, was chosen.
    EXPECT_EQ(dice.PayAndRoll(), (std::vector{0, 1}));
    EXPECT_EQ(bear._diceStats[0]._id, 0);

    const int kept = bear._diceStats3[0]._id;
    // Counted after the first roll, whose price without a lock would spoil the sum below.
    const double diceBefore = Wallet::Count(eItemType::dice);
    dice.SetLock(0, true);
    // Five rolls, because a line that is not really locked could keep its option by chance in a
    // single one.
    for (int roll = 0; roll < 5; ++roll) dice.PayAndRoll();
    EXPECT_EQ(bear._diceStats3[0]._id, kept);
    EXPECT_EQ(diceBefore - Wallet::Count(eItemType::dice),
              5 * KxSpecData::GetOption("need_pet_dice_count_lock_01")->value_0);
    dice.SetLock(1, true);
    EXPECT_EQ(dice.Refusal(), "all_slot_lock");
}

TEST_F(PetRulesTest, SkillsOfTwoBlowsTellTheShareOfEach) {
    EXPECT_TRUE(Contains(PetTexts::GetSkillDesc(Own(Bear + 1), nullptr),
                         ToText(Own(Bear + 1).GetSpecData()->skill_value2 / 2) + "%"));
    const double whole = Own(Bee + 1).GetSpecData()->skill_value2;
    // The two blows share the value as three and seven tenths: a value of 200 would read 60% and
    // 140%.
    for (const double tenths : {3, 7})
        EXPECT_TRUE(Contains(PetTexts::GetSkillDesc(Own(Bee + 1), nullptr),
                             ToText(whole * tenths / 10) + "%"));
}

TEST_F(PetRulesTest, APartyIsBackSoonerAndBringsMoreForItsPets) {
    SetOptions({{"pet_adventure_time_down_per_ss", 5}});
    // Foxes add to the time that is saved, and dinos to the treats.
    AdventurePetData& party = Party(7, {Fox + 6, Dino + 6});
    ASSERT_EQ(KxSpecData::GetPet(Fox + 6)->adventureStat.GetGradeBonusPer(), 12);
    // Two SS pets save 5 percent each, which makes 10, and the fox adds 12 percent of that: 10 *
    // 1.12 = 11.2.
    EXPECT_FLOAT_EQ(party.GetAdventureSynergyValue(), 11.2F);
    EXPECT_NEAR(party.GetDuration().count(), party.GetSpecData()->time_minute * 60 * 0.888, 1);
    // Multiplied before it is divided, since 117 / 100 alone is 1 in whole numbers.
    EXPECT_EQ(party.GetSureRewards()[0]._cnt, party.GetSpecData()->reward_count_01 * 117 / 100);
    // The weakest of them bring at least one on the first way, which is all that is open to them.
    AdventurePetData& first = Party(1, {Dino + 1});
    EXPECT_EQ(first.GetSureRewards()[0]._cnt, first.GetSpecData()->reward_count_01 + 1);
}

TEST_F(PetRulesTest, APetFindsItsExtraAsOftenAsItsOptionSays) {
    AdventurePetData& party = Party(1, {Dragon + 5});
    const PetAdventureStats::Data& option = KxSpecData::GetPet(Dragon + 5)->adventureStat;
    double gems = 0;
    for (int trip = 0; trip < 1000; ++trip) {
        for (const RewardData& reward : party.GetAdventureResultRewards())
            gems += reward._eItemType == eItemType::gem ? reward._cnt : 0;
    }
    // Gems divided by the gems of one find give the number of finds, and a tenth of that is the
    // percentage over 1000 trips: 300 finds are 30. Chance moves this by at most about 1.6 points
    // of standard deviation, so 5 leaves room.
    EXPECT_NEAR(gems / option.value2 / 10, option.value1, 5);
}

TEST_F(PetRulesTest, CandidatesAreOfTheElementAndGradeWithTheOwnPartyFirst) {
    Party(3, {Bear + 4});
    Party(1, {Dino + 6});
    for (const int petId : {Fox + 7, Fox + 2, Slime + 7, Dragon + 3}) Own(petId);
    std::vector<int> ids;
    for (const PetInfo* pet : CandidatesFor(*KxSpecData::GetPetAdventure(eElemental::fire, 3)))
        ids.push_back(pet->_petId);
    // Fox + 2 is of too low a grade and the slime of another element. Dino + 6 goes last although
    // it is better than Dragon + 3, because it belongs to another party.
    EXPECT_EQ(ids, (std::vector{Bear + 4, Fox + 7, Dragon + 3, Dino + 6}));
}

TEST_F(PetRulesTest, AnAdventureCallsWhileNobodyIsOnIt) {
    const char* dot = "btn_pet/tab_adventure/fire/1";
    KxNoti::Check(eNoti::CheckPetAdventureNoti);
    EXPECT_TRUE(KxNoti::IsShow(dot));
    ASSERT_TRUE(StartAdventures({&Party(1, {Fox + 1})}, "-").Run());
    // Starting has to put the dot out by itself, as no check is called in between.
    EXPECT_FALSE(KxNoti::IsShow(dot));
}

TEST_F(PetRulesTest, ABoostThatComesLateIsKeptAndNothingPaysTwice) {
    AdventurePetData& party = Party(1, {Fox + 1});
    Wallet::Receive(eItemType::boost_ticket_1, 2);
    BoostAdventure ticket(party, eItemType::boost_ticket_1), advert(party, eItemType::none);
    ReceiveAdventureRewards receive({&party});
    ASSERT_TRUE(StartAdventures({&party}, "-").Run());
    EXPECT_FALSE(receive.Run());
    EXPECT_TRUE(ticket.Run());
    EXPECT_TRUE(advert.Run());
    EXPECT_EQ(party.GetRemainTime(),
              party.GetDuration() - std::chrono::minutes(ticket.Minutes() + advert.Minutes()));

    Wait(party.GetRemainTime());
    // The time is up but the rewards are not taken yet, so a boost would save nothing. It is
    // refused and the second ticket stays.
    EXPECT_FALSE(ticket.Run());
    EXPECT_TRUE(receive.Run());
    // Now the party is idle again, and neither a boost nor a second receipt may go through.
    for (PlayerAction* late : std::initializer_list<PlayerAction*>{&ticket, &advert, &receive})
        EXPECT_FALSE(late->Run());
    EXPECT_TRUE(party.CanStartAdventure());
    EXPECT_EQ(Wallet::Count(eItemType::boost_ticket_1), 1);
    EXPECT_EQ(KxUserData::GetPetAdventureRemainAdsCount(), 2);
    EXPECT_EQ(Wallet::Count(eItemType::pet_levelup_mat_fire), party.GetSpecData()->reward_count_01);
}

TEST_F(PetRulesTest, AnAdvertMayOutlastTheRecord) {
    AdventurePetData& party = Party(1, {Fox + 1});
    ASSERT_TRUE(StartAdventures({&party}, "-").Run());
    BoostAdventure advert(party, eItemType::none);
    // Copied before the reload. Afterwards the party is reached through advert.Party(), which has
    // to find it in the new record, and not through the old reference.
    const std::string end = party._endDateTime;
    LoadPlayer(ToJson(KxUserData::Mine().Data()));
    EXPECT_TRUE(advert.Run());
    // Both ends are compared as text, which relies on dates that sort in the order of time.
    EXPECT_LT(advert.Party()._endDateTime, end);
    EXPECT_EQ(KxUserData::GetPetAdventureRemainAdsCount(), 2);
}

}  // namespace
}  // namespace game
