#include "tables/checks/TableChecks.h"

#include <algorithm>

#include "GameTest.h"
#include "engine/base/Text.h"
#include "engine/data/TableBase.h"
#include "engine/device/Folders.h"
#include "tables/checks/Sheet.h"
#include "tables/loading/ShippedTables.h"

namespace game {

class TableChecksTest : public GameTest {
protected:
    void Set(const std::string& file, int line, std::string_view column, std::string text) {
        Csv& csv = Book.Files.at(file);
        const auto row = std::ranges::find(csv.Rows, line, &Csv::Row::Line);
        row->Cells.at(std::ranges::find(csv.Columns, column) - csv.Columns.begin()) =
            std::move(text);
    }

    int LineOfOption(const std::string& key) const {
        const auto isIt = [&](const Csv::Row& row) { return row.Cells[1] == key; };
        return std::ranges::find_if(Book.Files.at("Option").Rows, isIt)->Line;
    }

    bool IsFound(std::string_view fault) const {
        return std::ranges::any_of(Book.Faults,
                                   [=](const std::string& line) { return Contains(line, fault); });
    }

    Workbook Book{Folders::Assets()};
};

TEST_F(TableChecksTest, TheShippedTablesAreSound) {
    CheckTables(Book);
    EXPECT_EQ(Book.Faults, Lines{});
}

TEST_F(TableChecksTest, TheLastBossPaysOnlyGoldAndTheEventShopsShareNoKey) {
    Set("Stage", Book.Files.at("Stage").Rows.back().Line, "boss_reward_type_02", "gem");
    Set("Shop", Book.Files.at("Shop").Rows.back().Line, "product_key", "event_iap_1");
    CheckTables(Book);
    EXPECT_TRUE(IsFound("boss_reward_type_02 'gem'"));
    EXPECT_TRUE(IsFound("stands in both event shops"));
}

TEST_F(TableChecksTest, AMasteryThatChangesNothingMayNotStandInATree) {
    Set("HeroMastery", 66, "mastery_type", "battle");
    CheckTables(Book);
    EXPECT_TRUE(IsFound("HeroMastery.csv:66: stat_value_01 '0.01' never comes to one percent"));
}

TEST_F(TableChecksTest, EveryTableNeedsItsFile) {
    const Lines ofTests{"Crate", "CsvTestPet", "Test"};
    EXPECT_EQ(MissingTableNames(Folders::Assets()), ofTests);
    EXPECT_EQ(MissingTableNames("nowhere"), TableBase::Names());
}

TEST_F(TableChecksTest, BrokenCellsAreNamedWithFileAndLine) {
    const struct {
        std::string File;
        int Line;
        std::string Column, Text, Complaint;
    } cases[] = {
        {"Equipment", 5, "dice_option_id", "99", "is no fitting dice_option_id of DiceOption"},
        {"HeroLevel", 11, "level", "12", "leaves a gap or repeats"},
        {"StageMonster", 40, "boss_monster_hp", "7", "is below the row before"},
        {"RuneBuff", 3, "upgrade_prob", "120", "is no chance in percent"},
        {"RuneBuff", 4, "rune_type", "Rune1", "is no member"},
        {"SkillRune", 12, "skill_id", "1", "does not own the block of this rune"},
        {"SkillRune", 417, "skill_id", "41", "does not own the block of this rune"},
        {"SkillRune", 153, "grade_ss", "0.07", "is too short for one more hit"},
        {"HeroMastery", 18, "stat_value_01", "0.005", "never comes to one percent"},
        {"PetLevel", 2, "need_count", "0", "is not above 0"},
        {"Training", 2, "stat", "evasion", "has no price in this grade"},
        {"Title", 2, "stat_type", "luck", "is no stat"},
        {"Title", 3, "title_key", "title_unwritten", "has no text"},
        {"Quest", 2, "reward_type", "gems", "is no reward"},
        {"Quest", 3, "reward_type", "skill_999_select", "is no reward"},
        {"Quest", 4, "reward_type", "wing", "is no reward"},
        {"Quest", 5, "reward_type", "essence_random_z", "is no reward"},
        {"Event", 3, "start_date", "2024-01-16 00:00:00", "leaves a time without an event"},
        {"Pet", 3, "pet_id", "101", "stands twice"},
        {"WingLevel", 72, "need_essence_level", "211", "is more than the essences of a wing"},
        {"RuneBuff", 81, "stat_value", "50", "lets the runes add more than half"},
        {"Option", LineOfOption("pet_adventure_time_down_per_sss_4"), "value_0", "8",
         "lets a party"},
        {"Option", LineOfOption("event_500_maple_reward_diff_1"), "value_1", "10", "would cut"},
        {"Option", LineOfOption("card_master_9"), "value_0", "113", "is more than all cards give"},
        {"Option", LineOfOption("card_transcend_info_4"), "value_1", "800", "must be 0 at star 4"},
    };
    for (const auto& each : cases) Set(each.File, each.Line, each.Column, each.Text);
    CheckTables(Book);
    for (const auto& [file, line, column, text, complaint] : cases) {
        const std::string fault =
            Format("assets/tables/{0}.csv:{1}: {2} '{3}' {4}", file, line, column, text, complaint);
        EXPECT_TRUE(IsFound(fault)) << fault;
    }
}

TEST_F(TableChecksTest, TextsNeedAllLanguagesWithTheSamePlaceholders) {
    Set("texts/shop", 2, "jp", "");
    Set("texts/shop", 3, "tw", "{0}");
    CheckTexts(Book);
    ASSERT_EQ(Book.Faults.size(), 2U);
    EXPECT_TRUE(IsFound("assets/texts/shop.csv:2: key 'shop_tab_1' has no text in jp"));
    EXPECT_TRUE(IsFound("assets/texts/shop.csv:3: key 'shop_tab_2' has other placeholders in tw"));
}

TEST_F(TableChecksTest, WhatIsMissingIsNamedAndTheRestIsStillChecked) {
    Book.Files.erase("Card");
    std::erase_if(Book.Files.at("Option").Rows, [](const Csv::Row& row) {
        return row.Cells[1] == "boss_time" || row.Cells[1] == "card_master_2";
    });
    Book.Files.at("Vip").Rows.pop_back();
    CheckTables(Book);
    EXPECT_TRUE(IsFound("assets/tables/Card.csv: the file is missing"));
    EXPECT_TRUE(IsFound("no row has data_type 'boss_time'"));
    EXPECT_TRUE(IsFound("no row has data_type 'card_master_2'"));
    EXPECT_TRUE(IsFound("Vip.csv: 19 rows for the levels, but 20 are needed"));
}

}  // namespace game
