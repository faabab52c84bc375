/*
 * Checks the tables behind a hero's growth: equipment, wings, dice options, skills, mastery,
 * training prices and altars. Tests load small sheets or build single rows by hand, then compare
 * the looked-up rows, computed values and finished display texts. Most growth formulas count level
 * 1 as the first value without a step, and training is the exception. Some loads are meant to fail
 * with DataError, while other bad input only leads to a null, 0 or -1 result, so a caller has to
 * know which answer a lookup gives.
 */
#include "core/text/NumberText.h"
#include "engine/base/Text.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"
#include "tables/TablesTest.h"
#include "tables/collection/WingTables.h"
#include "tables/hero/AwakeningTables.h"
#include "tables/hero/EquipmentTables.h"
#include "tables/hero/GrowthTables.h"
#include "tables/hero/SkillTables.h"
#include "tables/hero/TrainingPrice.h"

namespace game {
namespace {

using namespace KxSpecData;
using Numbers = std::vector<int>;
using HeroTablesTest = TablesTest;

TEST_F(HeroTablesTest, EquipmentIsFoundByKindOrByGradeAndStar) {
    LoadTable<EquipmentSpecData>("Equipment", {{"rNo", "equipment_type", "grade", "star"},
                                               {"1", "dagger", "s", "1"},
                                               {"2", "bow", "s", "2"},
                                               {"3", "bow", "s", "1"},
                                               {"4", "ring", "sss_1", "1"}});
    EXPECT_EQ(GetEquipment(4)->GetEquipmentType(), eEquipmentType::ring);
    for (const int id : {0, -1, 5}) EXPECT_EQ(GetEquipment(id), nullptr);
    // Lists keep the order of the sheet.
    EXPECT_EQ(NumbersOf(GetEquipments(eEquipmentType::bow)), Numbers({2, 3}));
    EXPECT_EQ(NumbersOf(GetEquipments("s", 1)), Numbers({1, 3}));
    // Row 4 does have grade sss_1 and star 1, yet this lookup returns nothing for that grade.
    // Grades are also case-sensitive here, so S does not find s.
    for (const char* grade : {"S", "sss_1", "x"}) EXPECT_TRUE(GetEquipments(grade, 1).empty());
}

TEST_F(HeroTablesTest, LevellingEndsBeforeTheLastRowAndPassesBreakThroughs) {
    LoadTable<EquipmentLevelUpSpecData>(
        "EquipmentLevelUp",
        {{"star", "need_eq_stone_SS"}, {"3", "10"}, {"1", "99"}, {"3", "20"}, {"3", "30"}});
    // Levels count only the rows of the same star, in sheet order. The row of star 1 is passed
    // over, so level 2 of star 3 costs 20. The grade is given in lower case although the column
    // ends in SS.
    EXPECT_EQ(GetEquipmentLevelUpNeedCnt(3, 2, "ss"), 20);
    EXPECT_EQ(GetEquipmentLevelUpNeedCnt(3, 2, "SS"), 0);
    // The last row, level 3, has no further level to buy, so it answers -1 just as level 0 does.
    // That differs from the 0 for an unknown grade.
    for (const int level : {3, 0}) EXPECT_EQ(GetEquipmentLevelUpNeedCnt(3, level, "ss"), -1);

    LoadTable<EquipmentOverLevelSpecData>("EquipmentOverLevel",
                                          {{"rNo", "grade", "equip_current_level", "need_star"},
                                           {"1", "s", "30", "3"},
                                           {"2", "s", "30", "1"},
                                           {"3", "s", "60", "1"}});
    // An item of star 4 satisfies both rows for level 30 and gets row 1. An item of star 2 is
    // below the need of row 1 and falls to row 2.
    EXPECT_EQ(NumberOf(GetEquipmentOverLevel("s", 30, 4)), 1);
    EXPECT_EQ(NumberOf(GetEquipmentOverLevel("s", 30, 2)), 2);
    // The level must match exactly; 31 does not fall back to the row for 30.
    EXPECT_EQ(NumberOf(GetEquipmentOverLevel("s", 31, 4)), 0);
    EXPECT_EQ(NumberOf(GetEquipmentOverLevelNextLevel("s", 30, 4)), 3);
}

TEST_F(HeroTablesTest, AUniqueOptionServesFourStars) {
    const Lines columns = {"rNo", "equipment_id", "unique_option_vlaue", "unique_option_vlaue_up"};
    LoadTable<EquipmentUniqueOptionSpecData>("EquipmentUniqueOption",
                                             {columns, {"7", "101", "10", "5"}});
    LoadTexts({{"EquipmentUniqueOption_7", "up {0}"}});
    // One row covers its equipment_id and the three ids after it, so 101 serves 101 to 104, and
    // both neighbours find nothing.
    EXPECT_EQ(GetEquipmentUniqueOption(100), nullptr);
    EXPECT_EQ(GetEquipmentUniqueOption(105), nullptr);
    const EquipmentUniqueOptionSpecData& option = *GetEquipmentUniqueOption(104);
    Stat hero;
    // Level 3 is two steps above the first: 10 + 5 × 2 = 20.
    EXPECT_EQ(option.ToStringInfo(3, hero), "up <color=green>20</color>");
    hero.add_equipment_unique_option_per = 50;
    // The hero's 50 percent raises the 20 to 30, and the text then shows the total followed by its
    // breakdown.
    EXPECT_EQ(option.GetStatValue(3, hero), 30);
    const Utils::EffectText raised = Utils::GetAddPerEffectValueToString(20, 50, true);
    EXPECT_EQ(option.ToStringInfo(3, hero), "up " + raised.Total + raised.Breakdown);

    // Ids 25 and 22 are different, but the second row covers 22 to 25 and so claims 25 as well.
    // The overlap must stop the load, otherwise one item would have two options.
    EXPECT_THROW(LoadTable<EquipmentUniqueOptionSpecData>(
                     "EquipmentUniqueOption", {columns, {"1", "25", "", ""}, {"2", "22", "", ""}}),
                 DataError);
}

// A hero whose wings raise the attack of daggers by half.
struct WingedHero : HeroView::Source {
    const Stat& GetStats() const override { return Stats; }
    // Only type 8 has a wing, and the dagger text below is the one that reaches it. The pointer
    // leads into this object, so the hero must outlive its users.
    const WingLevelSpecData* GetWingLevelSpecData(int type) const override {
        return type == 8 ? &Wing : nullptr;
    }
    void RefreshWing() override {}
    void RefreshWeapon() override {}
    virtual ~WingedHero() = default;

    Stat Stats;
    WingLevelSpecData Wing{.value1 = 50};
};

TEST_F(HeroTablesTest, TheStatOfAnItemGrowsAndShowsTheBonusOfItsOwnWing) {
    EquipmentStatSpecData row{1, "attack_damage", 100, 10};
    // Level 3 gives 100 + 10 × 2 = 120. A second argument of 2 doubles that to 240, while 0 leaves
    // it unchanged.
    EXPECT_EQ(row.GetEquipStats(3, 0).Get(eStat::attack_damage), 120);
    EXPECT_EQ(row.GetEquipStats(3, 2).Get(eStat::attack_damage), 240);

    LoadTexts({{"attack_damage", "Attack {0}"}});
    const std::string plain = Stat::GetStatName("attack_damage", 120);
    // This has to run before SetSource, because the dagger text changes once a winged hero is
    // present.
    EXPECT_EQ(row.ToStringEquipStats(3, "dagger"), plain);
    // Being static, the hero outlives the test body, so a source still registered afterwards does
    // not point to a destroyed object.
    static WingedHero hero;
    HeroView::SetSource(GameObject::Create("hero"), hero);
    // The wing adds half: 120 × 1.5 = 180.
    EXPECT_TRUE(Contains(row.ToStringEquipStats(3, "dagger"), "180"));
    EXPECT_EQ(row.ToStringEquipStats(3, "ring"), plain);

    row.equip_stat_value_01 = 0;
    // A first value of 0 switches the stat off. The steps alone would otherwise give 10 × 2 = 20.
    EXPECT_EQ(row.GetEquipStats(3, 0).Get(eStat::attack_damage), 0);
}

TEST_F(HeroTablesTest, ADiceOptionHasItsCounterpartInAnotherGroup) {
    LoadTable<DiceOptionSpecData>("DiceOption", {{"rNo", "dice_option_id", "grade", "stat"},
                                                 {"1", "1", "a", "hp"},
                                                 {"2", "2", "b", "hp"},
                                                 {"3", "2", "a", "hp"},
                                                 {"4", "2", "a", "hp"}});
    // Rows 3 and 4 fit equally well and the earlier one is returned. Row 2 has the right group but
    // another grade.
    EXPECT_EQ(NumberOf(GetDiceOption(2, "a", "hp")), 3);
    EXPECT_EQ(NumberOf(GetDiceOption(2, "a", "hit")), 0);
}

TEST_F(HeroTablesTest, SkillsStandByGradeAndKnowWhatTheirMergeNeeds) {
    LoadTable<SkillSpecData>("Skill", {{"rNo", "weapon_type", "grade", "value_2", "need_skill_rno1",
                                        "need_skill_cnt1", "need_skill_rno2"},
                                       {"1", "dagger", "sss", "", "11", "3", "12"},
                                       {"5", "dagger", "d", "25", "", "", ""},
                                       {"3", "bow", "sss", "", "", "", ""}});
    // A weapon's skills are ordered by grade from low to high, so skill 5 of grade d comes before
    // skill 1 of grade sss.
    EXPECT_EQ(NumbersOf(GetSkills(eSkillType::dagger)), Numbers({5, 1}));
    EXPECT_EQ(NumbersOf(GetSkills("SSS")), Numbers({1, 3}));
    // The second ingredient, 12, has no count and is dropped entirely. Unused places stay 0 in
    // both arrays, which keeps ids and counts in step.
    EXPECT_EQ(GetSkill(1)->need_skill_rno, (std::array{11, 0, 0, 0}));
    EXPECT_EQ(GetSkill(1)->need_skill_cnt, (std::array{3, 0, 0, 0}));
    // The 25 is value_2 of skill 5: loading the table also sets this shared value, so a reload can
    // change it for everyone.
    EXPECT_EQ(Utils::Shared().DAGGER_SUMMON_PER, 25);
    EXPECT_THROW(LoadTable<SkillSpecData>("Skill", {{"grade"}, {"x"}}), DataError);

    LoadTable<SkillLevelUpSpecData>("SkillLevelUp",
                                    {{"grade", "need_count"}, {"s", "2"}, {"a", "9"}, {"s", "4"}});
    // Level 2 is the second row of grade s, with the row of grade a passed over. Here the grade
    // ignores case.
    EXPECT_EQ(GetSkillLevelUp("S", 2)->need_count, 4);
    EXPECT_EQ(GetSkillLevelUp("s", 3), nullptr);
}

TEST_F(HeroTablesTest, ASkillBeforeABrokenRowStillHasThePriceOfItsMerge) {
    EXPECT_THROW(LoadTable<SkillSpecData>("Skill", {{"grade", "need_skill_rno1", "need_skill_cnt1"},
                                                    {"sss", "12", "5"},
                                                    {"sss", "twelve", "5"}}),
                 DataError);
    // The load fails at the word in row 2, but the rows read before it stay available, complete
    // with their merge needs.
    EXPECT_EQ(GetSkill(1)->need_skill_rno[0], 12);
    EXPECT_EQ(GetSkill(2), nullptr);
}

TEST_F(HeroTablesTest, SkillValuesAreRoundedAndDescribed) {
    SkillSpecData skill;
    const auto valueAt = [&](float first, float step, int level) {
        skill.value_0 = first;
        skill.level_up_value = step;
        return skill.GetSkillDamage(level);
    };
    EXPECT_EQ(valueAt(10, 0.1f, 4), 10.3);
    // 0.57f is stored slightly below 0.57, and the value is cut after four decimals, hence 0.5699.
    // In the line above, the same cut removes the float noise from 10 + 0.1 × 3.
    EXPECT_EQ(valueAt(0.57f, 0, 1), 0.5699);
    // This call also leaves 0.25 and a step of 1234 in the skill for the texts below.
    EXPECT_EQ(valueAt(0.25f, 1234, 1), 0.25);

    skill.value_1 = 0.1f;
    skill.value_3 = 20000;
    LoadTexts({{"skill_desc_0", "{0} {1} {3}"},
               {"enhance_skill_2", "{0}% {1}"},
               {"label_value", "{0}: {1}"},
               {"need_attack_cnt_desc", "Hits"}});
    const std::string rest = " <color=green>0.1</color> <color=green>20A</color>";
    EXPECT_EQ(skill.GetSkillDesc(1), "<color=green>0.25</color>" + rest);
    // The second argument is the level to reach, not the number of levels added: 0.25 + 1234 =
    // 1234.25, shown as 1,234. Adding two levels would give 2468.25. Only the first value grows;
    // the others keep their text.
    EXPECT_EQ(skill.GetSkillAddLevelDesc(1, 2),
              "<color=green>0.25</color><color=yellow>→<size=25>1,234</size></color>" + rest);
    valueAt(3, 0.2F, 1);
    EXPECT_EQ(skill.GetSkillAddLevelDesc(1, 2),
              "<color=green>3</color><color=yellow>→<size=25>3.2</size></color>" + rest);
    // The attack count gets a labelled line of its own above the description, whose text key ends
    // in the 2 given here.
    EXPECT_EQ((EnhanceSkillSpecData{1, 1, 2, "bow", 5, 150, 0.3f}.StatToString()),
              "*Hits: <color=green>5</color>\n<color=green>150</color>% <color=green>0.3</color>");

    const SkillRuneSpecData rune{1, 1, 0, "hp", 1, 2, 3, 4, 5};
    // Grades 1 to 5 pick the five values in order. The remainder by 6 makes the expected result 0
    // for both 0 and 6, the grades just outside.
    for (int grade = 0; grade <= 6; ++grade) EXPECT_EQ(rune.GetGradeValue(grade), grade % 6);
}

TEST_F(HeroTablesTest, MasteryNodesNeedANumberAndTheExactNameOfATree) {
    LoadTable<MasterySpecData>(
        "HeroMastery",
        {{"rNo", "mastery_type"}, {"4", "attack"}, {"2", "util"}, {"", "attack"}, {"1", "attack"}});
    // The attack row without a number is skipped quietly, and the rest keep their sheet order, 4
    // before 1.
    EXPECT_EQ(NumbersOf(GetMasteryDatas(eMasteryType::attack)), Numbers({4, 1}));
    EXPECT_EQ(GetMastery(2)->GetMasteryType(), eMasteryType::util);
    EXPECT_THROW(
        LoadTable<MasterySpecData>("HeroMastery", {{"rNo", "mastery_type"}, {"1", "Attack"}}),
        DataError);
}

TEST_F(HeroTablesTest, TrainingCountsTheFirstLevelAsAStepWhileOthersBeginWithIt) {
    TrainingSpecData training;
    MasterySpecData node;
    const AwakeningCrystalSpecData crystal{1, "hp", 5, 2};
    training.stat_value_01 = node.stat_value_01 = 5;
    training.stat_up_value_01 = node.stat_up_value_01 = 2;
    EXPECT_EQ(training.GetStatValue(0) + node.GetStatValue(0) + crystal.GetStatValue(0), 0);
    // Training takes a step for each level, 5 + 2 × 3 = 11. Nodes and crystals start at 5 on level
    // 1 and reach 5 + 2 × 2 = 9. At level 0 all three give nothing, not their first value.
    EXPECT_EQ(training.GetStatValue(3), 11);
    EXPECT_EQ(node.GetStatValue(3), 9);
    EXPECT_EQ(crystal.GetStatValue(3), 9);
}

TEST_F(HeroTablesTest, TrainingPricesFollowTheLineOfTheirBand) {
    const struct {
        const char* Stat;
        int Grade;
        std::uint64_t Level;
        double Price;
    } cases[] = {
        {"attack_damage", 0, 0, 20},
        {"hp", 0, 10, 220},
        {"attack_damage", 4, 999, 29336464654 + 392837038.0 * 999},
        {"attack_damage", 4, 1000, 843561331232 + 11294064842.0 * 1000},
        {"hp", 6, 50000, 1.25567993586063e41 + 1.68115306728088e39 * 50000},
        {"hit", 0, 0, 12090},
        {"hit", 6, 100000, 4.03522189802749e29 + 7.20334906721624e27 * 100000},
        {"attack_speed", 2, 0, 5844255},
        {"critical_rate", 3, 0, 383242174},
        {"super_hp_per", 0, 499, 2.13318172271838e44 + 2.20436286980249e41 * 499},
        {"super_hp_per", 6, 4500, 7.59838488127483e80 + 1.06652394121122e77 * 4500},
        {"super_active_skill_damage", 1, 0, 1.57159123976281e102},
        {"super_active_skill_damage", 3, 1000, 4.3065339777526e106 + 1.25192120980307e102 * 1000},
        {"legend_hp_per", 1, 8, 3.516758411369123e195 * 17.41891652447843 * (502 + 8)},
        {"attack_speed", 1, 5, 0},
        {"critical_rate", 2, 5, 0},
        {"hp", 7, 5, 0},
        {"hp", -1, 5, 0},
        {"HP", 0, 5, 0}};
    // A price is a base plus a slope times the level, and the line changes between bands:
    // attack_damage of grade 4 costs about 4.2 × 10^11 at level 999 and 1.2 × 10^13 at level 1000.
    // Grades without a price, such as attack_speed below 2, and unknown names give 0.
    for (const auto& [stat, grade, level, price] : cases) {
        // The tolerance is relative because prices run from 20 to beyond 10^195. For an expected 0
        // it is also 0, so those must match exactly.
        EXPECT_NEAR(TrainingPrice::GetListPrice(stat, grade, level), price, price * 1e-12)
            << stat << " " << grade << " " << level;
    }
}

TEST_F(HeroTablesTest, AltarsStandInTheTablesOrderAndTheirRowsByLevel) {
    LoadTable<AltarOfDeitySpecData>("AltarOfDeity", {{"rNo", "altar_key", "level"},
                                                     {"1", "dagger_altar", "3"},
                                                     {"2", "armor_altar", "1"},
                                                     {"3", "dagger_altar", "1"},
                                                     {"4", "dagger_altar", "2"}});
    // Level 1 is found by its cell although the sheet lists level 3 first.
    EXPECT_EQ(NumberOf(GetAltar("dagger_altar", 1)), 3);
    EXPECT_EQ(GetAltar("dagger_altar", 0), nullptr);
    EXPECT_EQ(GetAltarMaxLevel("dagger_altar"), 3);
    EXPECT_EQ(GetAltarMaxLevel("bow_altar"), 0);
    // Each key appears once, at the place of its first row, so dagger_altar comes first despite
    // its later rows.
    EXPECT_EQ(GetAltarKeyList(eAltarOfDeity::Equipment), Lines({"dagger_altar", "armor_altar"}));
}

}  // namespace
}  // namespace game
