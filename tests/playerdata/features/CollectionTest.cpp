/*
 * Checks the records of cards, costumes and clovers against small tables, so that each expected
 * number can be worked out by hand. The fixtures load those tables in their constructors, and the
 * tests then change the player's record through the KxUserData functions and read it back. Card
 * and costume look-ups combine a table row with the player's entry, so the ids in both must agree.
 * The last test turns to an opponent's record and shows that reading it leaves ours alone.
 */
#include "FeatureTest.h"
#include "core/enums/StageType.h"
#include "tables/collection/CardTables.h"
#include "tables/collection/CostumeTables.h"
#include "tables/collection/TitleTable.h"

namespace game {
namespace {

using namespace KxUserData;

class CardRecordTest : public FeatureTest {
protected:
    CardRecordTest() {
        // Cards 2, 3 and 4 are the three stars of one sss card type, and card 1 is a c card with
        // two synergy slots. The first slot can roll synergy 1 or 2, the second only 7.
        LoadTable<CardSpecData>("Card", {{"rNo", "card_type", "grade", "star", "synergy_slot_cnt"},
                                         {"1", "1", "c", "1", "2"},
                                         {"2", "2", "sss", "1", "0"},
                                         {"3", "2", "sss", "2", "0"},
                                         {"4", "2", "sss", "3", "0"}});
        LoadTable<CardSynergySpecData>(
            "CardSynergy",
            {{"rNo", "synergy_type", "slot"}, {"1", "1", "1"}, {"2", "2", "1"}, {"3", "7", "2"}});
    }
};

TEST_F(CardRecordTest, ANewCardRollsItsSynergiesAndTheyChangeWhereTheyCan) {
    // Of the two copies one becomes the card itself and the other a spare, hence 1 and 1.
    CardUserData& card = AddCard(1, 2);
    EXPECT_EQ((Ints{card._have, card._cnt}), (Ints{1, 1}));
    EXPECT_EQ(GetTitleProgressData(eTitleCondiType::HaveCardCount_C)._value, 1);
    const int before = card._synergy.at(0);
    card.ChangeSynergy(0);
    card.ChangeSynergy(1);
    // The first slot holds 1 or 2, so 3 - before is the other one and a change may not roll the
    // same again. The second slot has no alternative and keeps 7.
    EXPECT_EQ(card._synergy, (Ints{3 - before, 7}));
}

TEST_F(CardRecordTest, TheFirstStarOfAnSssCardOwnsTheOthers) {
    // Star 2 on the entry of card 2 makes card 3, the row with star 2, count as owned. Card 4
    // would need star 3.
    AddCard(2, 1)._star = 2;
    AddCard(1, 1);
    EXPECT_TRUE(GetCard(3).IsHave());
    EXPECT_FALSE(GetCard(4).IsHave());
    GetCard(2).Transcend();
    EXPECT_EQ(Data()._card.GetTotalMasterExp(), 4);
    CardListSorting();
    EXPECT_EQ(GetCardList().begin()->_id, 1);
}

TEST_F(CardRecordTest, ACardSitsInOneSlotAtMost) {
    SetEquipCard(1, 0, 1);
    // Slots count from 1, so slot 3 is index 2 of the list. The move must also clear slot 1, and
    // -1 takes the card off.
    SetEquipCard(1, 0, 3);
    EXPECT_EQ(Data()._card.GetEqIdxList(0)._list, (Ints{0, 0, 1, 0, 0, 0}));
    EXPECT_FALSE(IsEquipCard(1, 1));
    SetEquipCard(1, 0, -1);
    EXPECT_EQ(GetEquipCardIdx(GetCard(1), 0), -1);
}

TEST_F(CardRecordTest, AnOldSaveLosesItsRepeatedCardAndKeepsItsActiveList) {
    // Card 1 is listed twice and the first entry, with its 4 copies, is kept. The old _presetIdx
    // of 2 picks the second list, so preset 0 afterwards shows card 1.
    const auto old = FromJson<CardUserDatas>(R"({"_list":[{"_id":1,"_cnt":4},{"_id":1}],
        "_eqList":[{"_list":[2]},{"_list":[1]}],"_presetIdx":2})");
    old->Init(Mine());
    EXPECT_EQ(old->_list.size(), 1u);
    EXPECT_EQ(old->GetEquipCards(0).at(0)->_cnt, 4);
}

TEST_F(CardRecordTest, TranscendingOpensThreeLinesAndThenOneEachTime) {
    CardUserData& card = GetCard(2);
    // Each round checks before it transcends, so the first sees an untouched card. The open lines
    // go from 0 to 3 and then grow by one up to 6.
    for (int open : {0, 3, 4, 5, 6}) {
        EXPECT_EQ(card.GetCanUpgradeLength(0), open);
        for (int line = 0; line < 6; ++line)
            EXPECT_EQ(card.GetTranscendUpgradeLockInfo(line).IsLocked, line >= open);
        card.Transcend();
    }
}

class CostumeRecordTest : public FeatureTest {
protected:
    CostumeRecordTest() {
        LoadTable<CostumeSpecData>("Costume",
                                   {{"rNo", "costume_id", "weapon_type", "default_transcend_grade",
                                     "new_special_stat_type", "new_special_stat_value"},
                                    {"1", "1000", "bow", "0", "0", "0"},
                                    {"2", "1", "dagger", "1", "5", "10"},
                                    {"3", "2", "dagger", "2", "5", "20"},
                                    {"4", "3", "dagger", "3", "7", "2"}});
        // Starts from an empty costume record, so the list and the stats show only what a test
        // adds and the defaults.
        Data()._costume = {};
    }
};

TEST_F(CostumeRecordTest, ACostumeIsGainedOnceAndAnUnknownOneNever) {
    const int tickets = GetAdsTicketCnt(eStageType::DungeonSkill);
    // Costume 3 has special stat 7 with value 2, which raises the tickets by 2 once, not twice.
    // The unknown 55 adds no entry but one error, which the exchange below takes out of the list.
    for (int id : {3, 3, 1000, 55}) AddCostume(id);
    EXPECT_EQ(GetAdsTicketCnt(eStageType::DungeonSkill), tickets + 2);
    EXPECT_EQ(Data()._costume._costumeList.size(), 2u);
    EXPECT_EQ(std::exchange(Errors, {}).size(), 1u);

    // Costume 3 belongs to the dagger, so the bow refuses it and keeps its default, 1000.
    EquipCostume(eWeaponType::bow, 3);
    EquipCostume(eWeaponType::dagger, 3);
    EXPECT_EQ(Mine().GetEquipCostumeId(eWeaponType::bow), 1000);
    EXPECT_EQ(Mine().GetEquipCostumeId(eWeaponType::dagger), 3);
}

TEST_F(CostumeRecordTest, OfEachSpecialStatTheFirstLegendaryCostumeCounts) {
    AddCostume(1);
    EXPECT_EQ(Mine().GetCostumeNewSpecialStat(5).first, 0);
    AddCostume(2);
    EXPECT_EQ(Mine().GetCostumeNewSpecialStat(5).first, 20);
    // Costume 1 starts at grade 1 and does not count, so costume 2 gave 20. Raised to grade 2, it
    // comes first and its 10 replaces the 20: the values are neither added nor compared.
    Mine().GetCostume(1)->Transcend();
    EXPECT_EQ(Mine().GetCostumeNewSpecialStat(5).first, 10);
}

using CloverRecordTest = FeatureTest;

TEST_F(CloverRecordTest, CloversGrowWhileTheyRunOrWithoutAdverts) {
    Watch(KxEventHandler::CallCloverStatsRefresh, "ended");
    Mine().GetCloverData(2)._endTime = 3;
    AddCloverExp(1);
    // Three steps of 2 take the time from 3 to 1, then to 0, where it stays. The end is reported
    // once, and the experience added afterwards is lost, so _exp remains 1.
    for (int i = 0; i < 3; ++i) AddCloverTimer(-2);
    AddCloverExp(1);
    EXPECT_EQ(TakeLog(), Lines{"ended"});
    EXPECT_EQ(ToJson(Data()._clover._cloverList), R"([{"_id":2,"_lv":1,"_exp":1,"_endTime":0}])");

    Data()._adsRemove = 1;
    AddCloverExp(1);
    EXPECT_EQ(Mine().GetCloverData(5)._exp, 1);
}

TEST_F(CardRecordTest, ReadingAnOpponentLeavesOurRecordAlone) {
    UserDataEntity opponent;
    opponent.Card().EquipCard(4, 0, 1);
    // Taken of our own record, after the opponent was prepared. The look-ups below ask for entries
    // the opponent lacks, and none may land in our data.
    const std::string before = ToJson(Data());
    opponent.GetEquipCards().at(0)->IsHave();
    opponent.GetSkill(1).GetSkillRuneList();
    opponent.GetEquipmentUserData(1)->GetDiceStat();
    opponent.GetEquipSkills(eSkillType::bow);
    opponent.GetMastery(1);
    opponent.GetWingEquipId();
    opponent.GetEquipCostumeId(eWeaponType::bow);
    EXPECT_EQ(ToJson(Data()), before);
}

}  // namespace
}  // namespace game
