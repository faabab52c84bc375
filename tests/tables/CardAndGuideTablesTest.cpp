/*
 * Checks lookups in the card, rune, collection, mission, unlock, tutorial and speech tables. Each
 * test loads a small sheet or a set of options, where the first row of a sheet names its columns,
 * and then queries it through the free functions. Rows are mostly compared by number, with 0
 * standing for no row found. Many cases fix what happens to bad cells and to names that differ
 * only in case, and this differs from table to table.
 */
#include <set>

#include "tables/TablesTest.h"
#include "tables/collection/CardTables.h"
#include "tables/collection/CollectionTables.h"
#include "tables/collection/RuneBuffTable.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/guide/GuideTables.h"

namespace game {
namespace {

using namespace KxSpecData;
using Numbers = std::vector<int>;
using CardTablesTest = TablesTest;

TEST_F(CardTablesTest, ACardIsFoundAtAnotherStar) {
    LoadTable<CardSpecData>(
        "Card", {{"rNo", "card_type", "star"}, {"1", "2", "3"}, {"2", "3", "1"}, {"3", "3", "3"}});
    // The first argument names a card and the second asks for a card of the same type at that
    // star. Card 2 has type 3, so star 3 leads to card 3; star 0 returns the card itself.
    EXPECT_EQ(NumberOf(GetCard(2, 3)), 3);
    EXPECT_EQ(NumberOf(GetCard(2, 0)), 2);
    EXPECT_EQ(GetCard(2, 5), nullptr);
    EXPECT_EQ(GetCard(4, 3), nullptr);
}

TEST_F(CardTablesTest, StepsAndUpgradesComeFromTheOptions) {
    LoadOptions({{"card_transcend_info_0", "10", "5", "80"},
                 {"card_transcend_info_1", "20"},
                 {"card_upgrade_info_b", "2", "1.5", "3", "50"},
                 {"need_card_upgrade_mat_lock_0", "4"}});
    // The next value is the first cell of the following star's line, so star 0 reads 20 from
    // card_transcend_info_1. The last star has no following line and gets 0.
    EXPECT_EQ(GetCardTranscendInfo(0).NextStatPer, 20);
    EXPECT_EQ(GetCardTranscendInfo(1).NextStatPer, 0);
    for (const int star : {-1, 2}) EXPECT_EQ(GetCardTranscendInfo(star).StatPer, 0);
    // The value is 2 + 1.5 × level with halves rounded to the even number: 3.5 becomes 4, while
    // 6.5 becomes 6. Levels above the maximum of 3 count as 3, and level 0 gives nothing.
    for (const auto& [level, per] : {std::pair(0, 0), {1, 4}, {2, 5}, {3, 6}, {9, 6}}) {
        EXPECT_EQ(GetCardUpgradeStatPer(eGrade::b, level), per) << level;
    }
    const auto [least, most, weight] = GetCardUpgradeInfo(eGrade::b);
    EXPECT_EQ(std::tuple(least, most, weight), std::tuple(2, 5, 50));
    EXPECT_EQ(GetCardUpgradeStatPer(eGrade::a, 1), 0);
    EXPECT_EQ(GetCardUpgradeNeedMat(0), 4);
    // An option that is absent reads as a huge amount rather than 0, so a missing price does not
    // pass for a free upgrade.
    EXPECT_EQ(GetCardUpgradeNeedMat(1), 1e308);
}

TEST_F(CardTablesTest, AnUpgradeIsRolledByWeight) {
    LoadOptions({{"card_upgrade_info_c", "1", "1", "2", "0"}});
    // With a total weight of 0 nothing can be drawn, so the grade is empty and callers must check
    // it before use.
    EXPECT_EQ(GetRandomCardUpgradeResultInfo().Grade, std::nullopt);

    LoadOptions({{"card_upgrade_info_c", "1", "1", "2", "0"},
                 {"card_upgrade_info_b", "1", "1", "2", "3"},
                 {"card_upgrade_info_ss", "1", "1", "2", "1"}});
    std::map<eGrade, int> counts;
    std::set<int> levels;
    for (int i = 0; i < 2000; ++i) {
        const CardUpgradeResult roll = GetRandomCardUpgradeResultInfo();
        ++counts[roll.Grade.value()];
        levels.insert(roll.Level);
        ASSERT_EQ(roll.IsMaxLevel, roll.Level == 2);
        ASSERT_EQ(roll.StatPer, 1 + roll.Level);
    }
    EXPECT_EQ(counts[eGrade::c], 0);
    // Weights 3 and 1 give ss a quarter of 2000 rolls, about 500. The standard deviation is near
    // 19, so a margin of 70 makes a chance failure rare.
    EXPECT_NEAR(counts[eGrade::ss], 500, 70);
    EXPECT_EQ(levels, std::set({1, 2}));
}

using CollectionTablesTest = TablesTest;

TEST_F(CollectionTablesTest, RunesStandByLevelAndForgiveBadCells) {
    LoadTable<RuneBuffSpecData>("RuneBuff", {{"rune_type", "rune_level", "upgrade_prob"},
                                             {"rune1", "2", "300"},
                                             {"rune1", "1", "90"},
                                             {"Rune1", "x", ""}});
    // Levels are matched by their cell, not by row order, so level 1 comes from the second row.
    EXPECT_EQ(GetRuneBuff(eRuneBuffType::rune1, 1)->upgrade_prob, 90);
    // The cell 300 reads as 0 and does not stop the load.
    EXPECT_EQ(GetRuneBuff(eRuneBuffType::rune1, 2)->upgrade_prob, 0);
    EXPECT_EQ(GetRuneBuff(eRuneBuffType::rune1, 0), nullptr);
    // Rune1 with a capital matches no rune type, so its row is kept under none.
    EXPECT_EQ(GetRuneBuffList(eRuneBuffType::none).size(), 1u);
}

TEST_F(CollectionTablesTest, CollectionsListWhatTheyNeed) {
    LoadTable<CollectionSpecData>("Collection", {{"rNo", "collection_type", "need_01", "need_03"},
                                                 {"1", "skill", "5", "7"},
                                                 {"2", "card", "", ""}});
    // need_02 has no column, and the gap is skipped instead of yielding a 0.
    EXPECT_EQ(GetCollection(1)->GetNeedIds(), Numbers({5, 7}));
    EXPECT_EQ(NumbersOf(GetCollection("all")), Numbers({1, 2}));
    EXPECT_EQ(NumbersOf(GetCollection("card")), Numbers({2}));
}

using GuideTablesTest = TablesTest;

TEST_F(GuideTablesTest, UnknownNamesMeanNone) {
    LoadTable<GuideMissionSpecData>("GuideMission", {{"condition_id"}, {""}, {"typo"}, {"BOSSGO"}});
    // This sheet has no rNo column, so missions are counted by their place from 1. Mission
    // conditions ignore case: BOSSGO is read as bossGo.
    EXPECT_EQ(GetMission(1)->condition_id, eMissionCondition::None);
    EXPECT_EQ(GetMission(2)->condition_id, eMissionCondition::None);
    EXPECT_EQ(GetMission(3)->condition_id, eMissionCondition::bossGo);

    LoadTable<ContentsUnlockSpecData>("ContentsUnlock", {{"rNo", "button", "unlock_codition"},
                                                         {"1", "typo", "mission"},
                                                         {"2", "btn_pvp", "typo"},
                                                         {"3", "btn_pvp", "mission"}});
    EXPECT_EQ(GetContentsUnlock(eButtonUnlockType::tab_shop), nullptr);
    // Two rows name btn_pvp and the first one wins, even though its condition is unknown and
    // becomes None.
    EXPECT_EQ(GetContentsUnlock(eButtonUnlockType::btn_pvp)->unlock_codition,
              eButtonUnlockCondition::None);

    LoadTable<TutorialDialogueSpecData>(
        "TutorialDialogue", {{"rNo", "trigger_condition"}, {"1", "Level"}, {"2", "level"}});
    // Trigger names are case-sensitive here, unlike mission conditions, so the row with Level is
    // left out.
    EXPECT_EQ(NumbersOf(GetTutorials(eTutorialCondition::level)), Numbers({2}));
}

TEST_F(GuideTablesTest, ACostumeWithLinesOfItsOwnSpeaksNoOthers) {
    LoadTable<SpeechSpecData>("Speech", {{"rNo", "condi_type_1", "costume_id", "condi_type_2"},
                                         {"1", "hero_die", "", "5"},
                                         {"2", "hero_die", "", "6"},
                                         {"3", "hero_die", "-1", "5"},
                                         {"4", "boss_win", "7", ""}});
    const auto spoken = [](eSpeechType situation, int costume, int condition) {
        std::set<int> lines;
        // The line is picked at random, so 50 draws are collected to see the whole set of
        // candidates.
        for (int i = 0; i < 50; ++i)
            lines.insert(NumberOf(GetSpeech(situation, costume, condition)));
        return lines;
    };
    // A condition of -1 accepts any condition, and a costume cell that is empty or -1 belongs to
    // the shared lines.
    EXPECT_EQ(spoken(eSpeechType::hero_die, 0, -1), std::set({1, 2, 3}));
    EXPECT_EQ(spoken(eSpeechType::hero_die, 0, 5), std::set({1, 3}));
    EXPECT_EQ(spoken(eSpeechType::hero_die, 0, 9), std::set({0}));
    EXPECT_EQ(spoken(eSpeechType::boss_win, 7, -1), std::set({4}));
    // Costume 7 has a line only for boss_win, yet owning one is enough to cut it off from the
    // shared hero_die lines.
    EXPECT_EQ(spoken(eSpeechType::hero_die, 7, -1), std::set({0}));
}

}  // namespace
}  // namespace game
