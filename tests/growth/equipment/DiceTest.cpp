#include <set>

#include "GameTest.h"
#include "growth/dice/CellGradeOdds.h"
#include "growth/equipment/dice/EquipmentDice.h"
#include "growth/runes/RuneDice.h"

namespace game {
namespace {

class DiceTest : public GameTest {
protected:
    DiceTest() {
        Wallet::Receive(eItemType::dice, Plenty);
        KxUserData::AddEquipment(Dagger.rNo, 1);
        KxUserData::AddSkill(Skill.rNo, 1);
        KxUserData::Mine().GetSkill(Skill.rNo)._level = LevelForRuneSlot(2);
    }

    static double Spent() { return Plenty - Wallet::Count(eItemType::dice); }
    EquipmentUserData::DiceSet& Rolled() const {
        return KxUserData::Mine().GetEquipmentUserData(Dagger.rNo)->GetDiceStat();
    }

    // Each is {grade, stat, least, most, unit}.
    void LoadOptions(const std::vector<Lines>& options) const {
        std::vector<Lines> table{{"grade", "stat", "stat_min", "stat_max", "stat_unit", "rNo",
                                  "dice_option_id", "prob"}};
        for (Lines row : options) {
            row.insert(row.end(), {ToText(table.size()), ToText(Dagger.dice_option_id), "1"});
            table.push_back(row);
        }
        LoadTable<DiceOptionSpecData>("DiceOption", table);
    }

    // Within four standard deviations.
    static void ExpectOdds(DiceSource& dice, const std::vector<GradeOdds>& shown) {
        std::map<std::string, double> counts;
        double total = 0;
        while (total < 9000) {
            const std::vector<int> fresh = dice.PayAndRoll();
            const std::vector<DiceLine> lines = dice.Lines();
            ASSERT_FALSE(fresh.empty());
            for (const int line : fresh) ++counts[lines[line].Grade], ++total;
        }
        for (const auto& [grade, percent] : shown) {
            const double expected = total * percent / 100;
            EXPECT_NEAR(counts[std::string(ToName(grade))], expected, 4 * std::sqrt(expected));
        }
    }

    static constexpr double Plenty = 1e9;
    const EquipmentSpecData& Dagger = *KxSpecData::GetEquipment(13);  // with three lines
    const SkillSpecData& Skill = *KxSpecData::GetSkill(1);
};

TEST_F(DiceTest, TheOddsThatAreShownAreThoseOfTheRolls) {
    EquipmentDice dice(Dagger);
    ExpectOdds(dice, GradeOdds::OfWeights(eGrade::c, dice.GradeWeights()));
    RuneDice runes(Skill);
    ExpectOdds(runes, GradeOdds::OfWeights(eGrade::c, GetRuneGradeWeights()));
}

TEST_F(DiceTest, FreeLinesChangeToStatsOfTheirOwnAndLocksRaiseThePrice) {
    SetOptions({{"need_dice_count_lock_00", 3}, {"need_dice_count_lock_01", 50}});
    EquipmentDice dice(Dagger);
    KxUserData::SetEquipmentUserData(eEquipmentType::dagger, Dagger.rNo);
    EXPECT_TRUE(KxNoti::IsShow("tab_equip/subtab_dagger/cell_dice13"));
    dice.PayAndRoll();
    EXPECT_FALSE(KxNoti::IsShow("tab_equip/subtab_dagger/cell_dice13"));
    dice.SetLock(1, true);
    for (int roll = 0; roll < 100; ++roll) {
        const EquipmentUserData::DiceSet before = Rolled();
        ASSERT_EQ(dice.PayAndRoll(), (std::vector{0, 2}));
        EXPECT_EQ(std::set({Rolled()[0]._stat, Rolled()[1]._stat, Rolled()[2]._stat}).size(), 3U);
        for (const int line : {0, 1, 2})
            EXPECT_EQ(Rolled()[line]._stat == before[line]._stat, line == 1);
    }
    dice.SetLock(0, true);
    dice.SetLock(2, true);
    EXPECT_TRUE(dice.PayAndRoll().empty());
    EXPECT_EQ(Spent(), 3 + 100 * 50);

    dice.ChooseSet(1);
    EXPECT_EQ(dice.LockCount(), 0);
}

TEST_F(DiceTest, WithoutAnotherStatLinesStayAndNothingIsPaid) {
    LoadOptions({{"c", "hp", "5", "5", "0"}, {"c", "defense", "5", "5", "0"}});
    EquipmentDice dice(Dagger);
    EXPECT_EQ(dice.PayAndRoll(), (std::vector{0, 1}));
    const double spent = Spent();
    EXPECT_TRUE(dice.PayAndRoll().empty());
    EXPECT_EQ(Spent(), spent);
    EXPECT_EQ(Rolled()[0]._value, 5);
}

TEST_F(DiceTest, EveryStepComesUpAndOnlyAWishedOneOfTheGradeStops) {
    LoadOptions({{"s", "hp", "0.5", "0.8", "0.1"},
                 {"a", "hp", "1", "2", "0"},
                 {"ss", "defense", "1", "1", "0"},
                 {"c", "hit", "1", "1", "0"},
                 {"c", "evasion", "1", "1", "0"}});
    EquipmentDice dice(Dagger);
    dice.ChooseStop(1, false);
    dice.Wishes["hp"] = 3;
    std::set<long> tenths;
    for (int roll = 0; roll < 200; ++roll) {
        for (const int line : dice.PayAndRoll()) {
            const DiceStatsUserData& rolled = Rolled()[line];
            if (rolled._stat == "hp") tenths.insert(std::lround(rolled._value * 10));
            EXPECT_EQ(dice.IsWished(line), rolled._id == 1 && rolled._value > 0.75F);
        }
    }
    EXPECT_EQ(tenths, (std::set<long>{5, 6, 7, 8, 10, 20}));
    EXPECT_EQ(EquipmentDice(Dagger).StopGrade(), eGrade::ss);
}

TEST_F(DiceTest, RunesFillTheOpenSlotsWithoutRepeatsAndRefuseWithAReason) {
    KxUserData::SetEquipSkills("dagger", 1, Skill.rNo);
    KxNoti::Check(eNoti::SkillDiceNoti);
    EXPECT_TRUE(KxNoti::IsShow("tab_skill/subtab_dagger/cell_dice1"));
    RuneDice runes(Skill);
    EXPECT_EQ(runes.StopGrade(), eGrade::s);
    const auto& page = KxUserData::Mine().GetSkill(Skill.rNo).GetSkillRuneList();
    for (int roll = 0; roll < 100; ++roll) {
        ASSERT_EQ(runes.PayAndRoll(), (std::vector{0, 1, 2}));
        EXPECT_EQ(std::set({page[0]._runeId, page[1]._runeId, page[2]._runeId}).size(), 3U);
    }
    KxNoti::Check(eNoti::SkillDiceNoti);
    EXPECT_FALSE(KxNoti::IsShow("tab_skill/subtab_dagger/cell_dice1"));

    Wallet::Pay({eItemType::dice, Plenty - Spent()});
    EXPECT_EQ(runes.Refusal(), "skillrune_roll_desc3");
    for (const int line : {0, 1, 2}) runes.SetLock(line, true);
    EXPECT_EQ(runes.Refusal(), "skillrune_roll_desc2");
    KxUserData::Mine().GetSkill(Skill.rNo)._level = LevelForRuneSlot(0) - 1;
    EXPECT_EQ(runes.Refusal(), "skillrune_roll_desc1");
}

}  // namespace
}  // namespace game
