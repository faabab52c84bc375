#include "tables/PlayerTablesTest.h"
#include "tables/collection/EssenceTables.h"
#include "tables/collection/WingTables.h"

namespace game {

using namespace KxSpecData;
using WardrobeTablesTest = PlayerTablesTest;

TEST_F(WardrobeTablesTest, CostumesAndWingsAreListedFromTheirReleaseOn) {
    LoadTable<CostumeSpecData>("Costume", {{"rNo", "costume_id", "weapon_type", "open_date"},
                                           {"1", "0", "dagger", ""},
                                           {"", "5", "dagger", ""},
                                           {"3", "6", "Dagger", "2027-01-05"},
                                           {"4", "1000", "bow", ""}});
    LoadTable<WingSpecData>("Wing", {{"rNo", "wing_id", "order", "open_date"},
                                     {"1", "7", "3", ""},
                                     {"2", "8", "1", "2027-01-05"},
                                     {"3", "7", "2", ""}});
    EXPECT_EQ(GetCostume(5), nullptr);
    EXPECT_EQ(GetCostumeList().size(), 3U);
    EXPECT_EQ(NumbersOf(GetCostumeList(eWeaponType::dagger)), std::vector{1});
    EXPECT_EQ(NumberOf(GetWing(7)), 1);
    EXPECT_EQ(GetWingIdList(), (std::vector{7, 7}));

    SetNow("2027-01-05 00:00:00");
    EXPECT_EQ(NumbersOf(GetCostumeList(eWeaponType::dagger)), (std::vector{1, 3}));
    EXPECT_EQ(GetWingIdList(), (std::vector{8, 7, 7}));
}

TEST_F(WardrobeTablesTest, ACostumeLevelOutsideItsRowsReadsTheNearest) {
    LoadTable<CostumeLevelSpecData>("CostumeLevel", {{"costume_id", "level", "special_stat_type"},
                                                     {"2", "3", "9"},
                                                     {"2", "1", "9"},
                                                     {"2", "2", "9"}});
    for (const auto& [asked, found] : {std::pair{-5, 1}, {0, 1}, {2, 2}, {3, 3}, {9, 3}}) {
        EXPECT_EQ(GetCostumeLevelInfo(2, asked)->level, found) << asked;
    }
    EXPECT_EQ(GetCostumeLevelInfoSpecialStat(9, 1)->level, 3);
    EXPECT_EQ(GetCostumeLevelInfo(3, 1), nullptr);
}

TEST_F(WardrobeTablesTest, CostumeCostsFollowOptionsAndDiscounts) {
    LoadOptions({{"transcend_costume_price_1", "80", "10"}, {"transcend_costume_price_2", "40"}});
    for (const auto& [grade, chance] : {std::pair{0, 0}, {1, 80}, {2, 40}, {3, 0}}) {
        EXPECT_EQ(GetNeedCostumeTranscendPriceInfo(grade).SuccessPer, chance);
    }
    CostumeLevelSpecData level;
    level.need_item_amount = 10;
    EXPECT_EQ(level.GetNeedMatCountForSale(), 10);
    OwnCostumeStats({{101, 10}, {1019, 5}});
    EXPECT_EQ(level.GetNeedMatCountForSale(), 9);
    OwnCostumeStats({{101, 100}, {1019, 50}});
    EXPECT_EQ(level.GetNeedMatCountForSale(), 0);
}

TEST_F(WardrobeTablesTest, ACostumeTellsOfItsSkillAndOfWhatOwningItGives) {
    LoadTexts({{"costume_skill_desc_9", "{0}% for {1}s"},
               {"costume_skill_name_9", "Beam"},
               {"costume_pvp_skill_name", "{0} (Arena)"},
               {"hp_per", "HP +{0}%"}});
    LoadTable<CostumeSpecData>(
        "Costume",
        {{"rNo", "costume_id", "special_stat_type"}, {"1", "0", ""}, {"2", "1001", "9"}});
    LoadTable<CostumeLevelSpecData>("CostumeLevel",
                                    {{"costume_id", "basic_stat_type", "basic_stat_value",
                                      "special_stat_value_01", "special_stat_value_02"},
                                     {"0", "", "", "1", "1"},
                                     {"1001", "hp_per", "20", "12.5", "3"}});
    const CostumeLevelSpecData& plain = *GetCostumeLevelInfo(0, 1);
    const CostumeLevelSpecData& bow = *GetCostumeLevelInfo(1001, 1);
    EXPECT_EQ(plain.GetSkillOptionToString(), "");
    EXPECT_EQ(plain.GetBasicOptionToString(), "no_effect");
    EXPECT_EQ(bow.GetSkillOptionToString(), "12.5% for 3s");
    EXPECT_EQ(GetCostume(1001)->GetCostumeSkillName(true), "Beam (Arena)");

    Hero.add_dagger_costume_have_effect_per = 100;
    EXPECT_EQ(bow.GetBasicOptionToString(), Stat::GetStatName("hp_per", "20", true));
    Hero.add_bow_costume_have_effect_per = 50;
    EXPECT_TRUE(Contains(bow.GetBasicOptionToString(), "30"));
}

TEST_F(WardrobeTablesTest, AWingRisesWithTheLevelsOfItsEssences) {
    LoadTexts({{"wing_stat_7", "{0} and {1}"}});
    LoadTable<WingSpecData>("Wing", {{"wing_id", "option_type"}, {"1", "7"}, {"2", "7"}});
    LoadTable<WingLevelSpecData>("WingLevel",
                                 {{"wing_id", "level", "need_essence_level", "value1", "value2"},
                                  {"1", "3", "12", "20000", "1.5"},
                                  {"1", "1", "3", "", ""},
                                  {"1", "2", "5", "", ""}});
    for (const auto& [total, level] :
         {std::pair{0, 1}, {4, 1}, {5, 2}, {11, 2}, {12, 3}, {99, 3}}) {
        EXPECT_EQ(GetWingLevelSpec(1, total)->level, level) << total;
    }
    EXPECT_EQ(GetWingLevel(1)->level, 1);
    EXPECT_EQ(GetWingLevel(2), nullptr);
    EXPECT_EQ(GetWingLevelSpec(1, 12)->OptionToString(),
              "<color=orange>20A</color> and <color=orange>1.5</color>");
}

TEST_F(WardrobeTablesTest, EachFamilyOfEssencesHasItsOwnLadder) {
    LoadTable<WingEssenceLevelSpecData>("WingEssenceLevel",
                                        {{"rNo", "group_item_type", "grade", "level"},
                                         {"1", "essence_piece", "b", "1"},
                                         {"2", "essence", "d", "1"},
                                         {"3", "light_essence", "c", "1"},
                                         {"4", "essence", "c", "2"},
                                         {"5", "essence", "c", "3"}});
    EXPECT_EQ(NumberOf(GetEssenceLevel(eItemType::essence, 3)), 5);
    EXPECT_EQ(NumberOf(GetEssenceLevel(eItemType::light_essence, 1)), 3);
    EXPECT_EQ(NumberOf(GetEssenceLevel(eItemType::essence_piece, 1)), 2);
    EXPECT_EQ(GetEssenceLevel(eItemType::essence, 4), nullptr);
    EXPECT_EQ(GetEssenceLevel(eItemType::essence, -1), nullptr);
    EXPECT_EQ(GetEssenceGradeToFirstLevel(eItemType::essence, "c"), 2);
    EXPECT_EQ(GetEssenceGradeToFirstLevel(eItemType::essence, "b"), -1);
    EXPECT_EQ(GetEssenceGradeToFirstLevel(eItemType::colorful_essence, "c"), -1);
}

TEST_F(WardrobeTablesTest, EssenceOptionsAreFoundByLineAndByStat) {
    LoadTable<WingEssenceDiceOptionSpecData>(
        "WingEssenceDiceOption", {{"rNo", "grade", "dice_option_id", "show_line", "stat"},
                                  {"1", "s", "3", "0", "hp"},
                                  {"2", "s", "3", "1", "hp"},
                                  {"3", "a", "3", "0", "hit"},
                                  {"4", "s", "3", "0", "hit"}});
    EXPECT_EQ(NumbersOf(GetWingEssenceDiceOptions("s", 3, 0)), (std::vector{1, 4}));
    EXPECT_TRUE(GetWingEssenceDiceOptions("s", 3, 2).empty());
    EXPECT_EQ(NumberOf(GetWingEssenceDiceOption("s", "hit")), 4);
    EXPECT_EQ(GetWingEssenceDiceOption("a", "hp"), nullptr);
}

TEST_F(WardrobeTablesTest, EssencesThatRepeatAnIdLeaveTheLastGoodTableInUse) {
    LoadTable<WingEssenceSpecData>("WingEssence", {{"rNo", "essence_id"}, {"1", "5"}});
    EXPECT_THROW(LoadTable<WingEssenceSpecData>("WingEssence", {{"essence_id"}, {"6"}, {"6"}}),
                 DataError);
    EXPECT_EQ(NumberOf(GetEssence(5)), 1);
}

}  // namespace game
