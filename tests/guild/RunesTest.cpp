#include "GameTest.h"
#include "core/online/MyGuildData.h"
#include "guild/goods/RuneRules.h"
#include "playerdata/GuildUserData.h"
#include "playerdata/collection/CostumeUserData.h"
#include "shell/KxNoti.h"

namespace game {
namespace {

using namespace KxUserData;

class RunesTest : public GameTest {
protected:
    ~RunesTest() override { MyGuildData::Set(nullptr); }

    static void SetCostumeStat(int stat, double value) {
        Mine().Costume()._newStatDic[stat] = {value, 0};
    }
    static void SetLevel(eRuneBuffType rune, int level) {
        Mine().Guild().GetRuneUserData(rune)._runeLevel = level;
    }
    void SetMergeChances(double usual, double great) {
        SetOptions({{"guild_rune_buff_need_rune_piece_success_prob", usual},
                    {"guild_rune_buff_need_rune_piece_grate_success_prob", great}});
    }
};

TEST_F(RunesTest, AnUpgradeTakesTheWholePriceThatItShowsWhetherOrNotItSucceeds) {
    LoadTable<RuneBuffSpecData>(
        "RuneBuff",
        {{"rune_type", "rune_level", "need_item_type", "need_item_count", "upgrade_prob"},
         {"rune1", "1", "guild_buff_rune_piece", "1000", "0"},
         {"rune2", "1", "guild_buff_rune_piece", "1000", "95"}});
    SetCostumeStat(1017, 20);
    SetCostumeStat(105, 5);
    AddGuildRunePieceCnt(1600);
    EXPECT_EQ(UpgradeRune(eRuneBuffType::rune1).Prices().front().Amount, 800);

    UpgradeRune certain(eRuneBuffType::rune2);
    EXPECT_TRUE(certain.Run());
    EXPECT_TRUE(certain.HasSucceeded());
    EXPECT_EQ(LevelOfRune(eRuneBuffType::rune2), 1);
    EXPECT_EQ(GetGuildRunePieceCnt(), 800);

    SetCostumeStat(105, 0);
    UpgradeRune hopeless(eRuneBuffType::rune1);
    EXPECT_TRUE(hopeless.Run());
    EXPECT_FALSE(hopeless.HasSucceeded());
    EXPECT_EQ(LevelOfRune(eRuneBuffType::rune1), 0);
    EXPECT_EQ(GetGuildRunePieceCnt(), 0);
    EXPECT_EQ(hopeless.Refusal(), hopeless.LackKey());
    EXPECT_EQ(certain.Refusal(), "popup_guild_rune_buff_can_not_upgrade");
}

TEST_F(RunesTest, TheCoreSaysHowMuchOfTheOthersCounts) {
    const RuneBuffSpecData& row = *KxSpecData::GetRuneBuff(eRuneBuffType::rune1, 10);
    const RuneBuffSpecData& core = *KxSpecData::GetRuneBuff(eRuneBuffType::core, 6);
    EXPECT_EQ(RuneGain::Of(row).Applied, 0);
    SetLevel(eRuneBuffType::core, core.rune_level);
    SetCostumeStat(104, 10);
    EXPECT_DOUBLE_EQ(RuneGain::Of(core).Applied, core.stat_value * 1.1);
    EXPECT_DOUBLE_EQ(RuneGain::Of(row).Applied, row.stat_value * core.stat_value * 1.1 / 100);
}

TEST_F(RunesTest, TheCoreWaitsForTheOthersAndItsPiecesAreMadeOnlyAsNeeded) {
    AddGuildRunePieceCnt(1000);
    MergeCorePieces merge;
    SetMergeChances(100, -1);
    EXPECT_TRUE(merge.Run());
    EXPECT_EQ(GetGuildRunePieceCnt(), 950);
    EXPECT_EQ(GetGuildCoreRunePieceCnt(), 1);
    EXPECT_EQ(merge.Refusal(), "popup_guild_rune_buff_full_core_piece");

    EXPECT_TRUE(UpgradeRune(eRuneBuffType::core).Run());
    AddGuildCoreRunePieceCnt(10);
    EXPECT_EQ(UpgradeRune(eRuneBuffType::core).Refusal(), "popup_guild_rune_buff_merge_failed_1");
    EXPECT_EQ(merge.Refusal(), "popup_guild_rune_buff_merge_failed_1");
    SetLevel(eRuneBuffType::rune5, 10);
    EXPECT_TRUE(UpgradeRune(eRuneBuffType::core).Run());
    EXPECT_EQ(GetGuildCoreRunePieceCnt(), 8);
}

TEST_F(RunesTest, AMergeCostsItsPiecesAndAGreatSuccessGivesMore) {
    const struct {
        double Usual, Great;
        MergeCorePieces::eOutcome Outcome;
        int Pieces;
    } cases[] = {{-1, -1, MergeCorePieces::Nothing, 0},
                 {100, -1, MergeCorePieces::Success, 1},
                 {0, 99, MergeCorePieces::GreatSuccess, 5}};
    SetCostumeStat(106, 2);
    SetLevel(eRuneBuffType::core, 1);
    SetLevel(eRuneBuffType::rune1, 10);
    for (const auto& expected : cases) {
        SetMergeChances(expected.Usual, expected.Great);
        Mine().Guild()._guildRunePiece = 60;
        Mine().Guild()._guildCoreRunePiece = 0;
        MergeCorePieces merge;
        EXPECT_TRUE(merge.Run());
        EXPECT_EQ(merge.Outcome(), expected.Outcome);
        EXPECT_EQ(GetGuildRunePieceCnt(), 0);
        EXPECT_EQ(GetGuildCoreRunePieceCnt(), expected.Pieces);
    }
}

TEST_F(RunesTest, BesideTheGreatSuccessesOfMergesTheUsualHaveTheirWholeChance) {
    SetMergeChances(60, 39);  // no roll is left for nothing
    std::map<MergeCorePieces::eOutcome, int> outcomes;
    for (int i = 0; i < 200; ++i) {
        Mine().Guild()._guildRunePiece = 1000;
        Mine().Guild()._guildCoreRunePiece = 0;
        MergeCorePieces merge;
        EXPECT_TRUE(merge.Run());
        ++outcomes[merge.Outcome()];
    }
    EXPECT_EQ(outcomes[MergeCorePieces::Nothing], 0);
    EXPECT_NEAR(outcomes[MergeCorePieces::Success], 120, 35);
}

TEST_F(RunesTest, DotsAreLitWithinAGuildForWhatCanBePaid) {
    const auto isLit = [](eRuneBuffType rune) { return KxNoti::IsShow(RuneDotPath(rune)); };
    AddGuildRunePieceCnt(100);
    EXPECT_FALSE(KxNoti::IsShow("btn_guild"));
    MyGuildData::Get().Position = GuildPosition::member;
    KxNoti::Check(eNoti::CheckRuneBuffNoti);
    EXPECT_TRUE(isLit(eRuneBuffType::rune1));
    EXPECT_TRUE(KxNoti::IsShow("btn_guild/tab_rune_buff/cell_core/btn_merge"));
    EXPECT_TRUE(Mine().Guild()._runeBuffData.empty());  // asking makes no records

    AddGuildCoreRunePieceCnt(1);
    EXPECT_TRUE(KxNoti::IsShow("btn_guild/tab_rune_buff/cell_core/btn_upgrade"));
    EXPECT_FALSE(KxNoti::IsShow("btn_guild/tab_rune_buff/cell_core/btn_merge"));
    AddGuildRunePieceCnt(-100);
    EXPECT_FALSE(isLit(eRuneBuffType::rune1));
}

}  // namespace
}  // namespace game
