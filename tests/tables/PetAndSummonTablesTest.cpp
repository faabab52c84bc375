/*
 * Checks how pet and summon tables turn rows into look-ups by element, grade, kind and level.
 * Names in cells must match exactly, and lists come back sorted by what they demand rather than in
 * table order. A summon reward has no level column, so its level follows from its place among the
 * rows of its kind. Look-ups that find nothing give null, an empty list or a neutral value.
 */
#include "tables/PlayerTablesTest.h"
#include "tables/collection/PetTables.h"
#include "tables/collection/SummonTables.h"

namespace game {

using namespace KxSpecData;
using PetTablesTest = PlayerTablesTest;
using SummonTablesTest = TablesTest;
using enum eElemental;

TEST_F(PetTablesTest, AnAdventureOptionCountsOnlyUnderItsExactName) {
    const Lines columns = {"pet_id", "adventure_stat_type", "adventure_stat_value1",
                           "is_change_target"};
    // Row 1 is well formed. Row 2 has a known name in the wrong case and row 3 has none, so their
    // values are not read: the word "many" does no harm there, and the 7 is ignored. Only a 1
    // makes a change target, so the 2 does not count.
    LoadTable<PetSpecData>("Pet", {columns,
                                   {"1", "pet_adventure_grade_bonus_per", "10", "1"},
                                   {"2", "PET_ADVENTRUE_DROP_GEM", "many", "2"},
                                   {"3", "", "7", ""}});
    EXPECT_EQ(GetPet(1)->adventureStat.statType,
              PetAdventureStats::StatType::pet_adventure_grade_bonus_per);
    EXPECT_EQ(GetPet(1)->adventureStat.value1, 10);
    EXPECT_TRUE(GetPet(1)->IsChangeTarget());
    for (const int id : {2, 3}) {
        EXPECT_EQ(GetPet(id)->adventureStat.statType, PetAdventureStats::StatType::none);
        EXPECT_EQ(GetPet(id)->adventureStat.value1, 0);
        EXPECT_FALSE(GetPet(id)->IsChangeTarget());
        // The table has no such column, so this is the default.
        EXPECT_EQ(GetPet(id)->atk_speed, 0.1F);
    }
    // Here the name is written exactly as known, so its value is read, and "many" is not a number.
    EXPECT_THROW(
        LoadTable<PetSpecData>("Pet", {columns, {"1", "pet_adventrue_drop_gem", "many", ""}}),
        DataError);
}

TEST_F(PetTablesTest, EachElementBeatsExactlyOne) {
    for (const auto& [own, weak] : {std::pair{fire, grass}, {water, fire}, {grass, water}}) {
        PetSpecData pet;
        pet.elemental = own;
        // All nine pairs are tried, so an element is also shown not to beat itself or the one that
        // beats it.
        for (const eElemental target : {fire, water, grass})
            EXPECT_EQ(pet.IsWeakElemental(target), target == weak);
    }
}

TEST_F(PetTablesTest, StarsShortenAdventuresOnlyInTheHighestGrade) {
    std::vector<Lines> options{{"boost_ticket_1", "30"}};
    for (const std::string grade : {"d", "c", "b", "a", "s", "ss", "sss_1", "sss_2"}) {
        // The size is taken before the row is added, so the bonuses run from 1 for d to 6 for ss,
        // 7 for sss_1 and 8 for sss_2.
        options.push_back({"pet_adventure_time_down_per_" + grade, ToText(options.size())});
    }
    LoadOptions(options);
    // Below the highest grade the 4 stars are ignored and ss gives its 6. For sss the stars pick
    // the row, so 2 stars give 8, and with 0 stars there is no row and no bonus.
    EXPECT_EQ(GetPetAdventureSaveTimeBonusPet(eGrade::ss, 4), 6);
    EXPECT_EQ(GetPetAdventureSaveTimeBonusPet(eGrade::sss, 2), 8);
    EXPECT_EQ(GetPetAdventureSaveTimeBonusPet(eGrade::sss, 0), 0);
    EXPECT_EQ(GetBoostTicketInfo(eItemType::boost_ticket_1).Minutes, 30);
    // No option exists for the second ticket, so an info of type none comes back instead of an
    // error.
    EXPECT_EQ(GetBoostTicketInfo(eItemType::boost_ticket_2).Type, eItemType::none);
}

TEST_F(PetTablesTest, SynergiesAndAdventuresComeEasiestFirst) {
    LoadTable<PetSynergySpecData>("PetSynergy", {{"rNo", "elemental", "grade", "need_cnt"},
                                                 {"1", "fire", "a", "4"},
                                                 {"2", "fire", "a", "2"},
                                                 {"3", "water", "a", "1"},
                                                 {"4", "fire", "a", "6"}});
    LoadTable<PetAdventureSpecData>(
        "PetAdventure", {{"elemental", "difficulty", "reward_type_02", "reward_count_02"},
                         {"fire", "2", "gem", "5"},
                         {"fire", "1", "", ""}});
    // Sorted by need_cnt, 2 then 4 then 6, and the water row stays out.
    EXPECT_EQ(NumbersOf(GetPetSynergy(fire, eGrade::a)), (std::vector{2, 1, 4}));
    EXPECT_EQ(GetPetAdventures(fire).at(0)->difficulty, 1);
    // Only the second reward slot is filled, and it is still found.
    EXPECT_EQ(Describe(GetPetAdventure(fire, 2)->GetBasicRewards()), Lines{"gem 5"});
    EXPECT_EQ(GetPetAdventure(water, 1), nullptr);
    // No pet level table was loaded by this test, and the look-up answers null.
    EXPECT_EQ(GetPetLevel(1, eGrade::d), nullptr);
}

TEST_F(SummonTablesTest, EachKindHasItsOwnLevels) {
    LoadTable<SummonPercentSpecData>("SummonPercent", {{"rNo", "type", "level"},
                                                       {"1", "card", "1"},
                                                       {"2", "Card", "1"},
                                                       {"3", "card", "2"},
                                                       {"4", "card", "1"}});
    LoadTable<SummonRewardSpecData>(
        "SummonReward", {{"rNo", "type"}, {"1", "card"}, {"2", "skill"}, {"3", "skill"}});
    // One level may have several rows, here 1 and 4. Row 2 has the same level, but "Card" is not a
    // known kind.
    EXPECT_EQ(NumbersOf(GetSummonPercent(1, eSummonType::card)), (std::vector{1, 4}));
    EXPECT_TRUE(GetSummonPercent(3, eSummonType::card).empty());
    // The highest level is the number of reward rows of that kind. Row 3 is the second skill row,
    // so it is the reward of level 2, while card has a single row and no level 2.
    EXPECT_EQ(GetSummonMaxLevel(eSummonType::skill), 2);
    EXPECT_EQ(NumberOf(GetSummonReward(2, eSummonType::skill)), 3);
    EXPECT_EQ(GetSummonReward(2, eSummonType::card), nullptr);
    // Without a kind the number is the rNo itself, and the table ends at 3.
    EXPECT_EQ(GetSummonReward(4), nullptr);
}

}  // namespace game
