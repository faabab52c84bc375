/*
 * Checks the arena records and the guild record: battle history, skill and pet presets, the own
 * rank, weekly dungeon results, runes and the stars won for the guild. Many tests call the record
 * directly and read it back. Those that ask the server get their answer through a callback, for
 * which some time has to run, and StarGuild stands in for the guild's server data where failures
 * must be arranged. The last test also reloads the player, to see that the result was saved.
 */
#include "core/clock/KxTimer.h"
#include "core/enums/Tier.h"
#include "core/online/MyGuildData.h"
#include "core/online/Rankings.h"
#include "playerdata/StoreTest.h"
#include "playerdata/arena/MyRank.h"
#include "shell/Alerts.h"
#include "shell/CvsLoading.h"
#include "tables/collection/RuneBuffTable.h"

namespace game {
namespace {

using namespace KxUserData;
using ArenaTest = StoreTest;
using GuildRecordTest = StoreTest;

TEST_F(ArenaTest, TheHistoryKeepsTheLastFiftyAndReplacesAProvisionalResult) {
    PvpResultData result;
    PushPvpResultData(result, true);
    for (int battle = 1; battle <= 50; ++battle) {
        result._score = battle;
        PushPvpResultData(result, false);
    }
    result._myWin = 1;
    // These two pushes land on the last entry: the back holds the win while the front is still
    // battle 1. A further entry would have pushed battle 1 out of the fifty.
    PushPvpResultData(result, true);
    PushPvpResultData(result, false);
    ASSERT_EQ(GetPVPResultDatas().size(), 50u);
    EXPECT_EQ(GetPVPResultDatas().front()._score, 1);
    EXPECT_EQ(GetPVPResultDatas().back()._myWin, 1);
}

TEST_F(ArenaTest, TheFourthSkillNeedsTheItem) {
    PvpSkillPresetData& preset = Mine().GetPvpSkillPresetData();
    // The second argument is the same for all four, so the entries are told apart by costume.
    // Taking off costume 99, which is not there, must leave the four alone.
    for (const int costume : {1, 2, 3, 4}) preset.Equip(costume, 7);
    preset.UnEquip(99);
    ASSERT_EQ(preset._specialStatTypeList.size(), 4u);
    // Set by hand to have four different stats. Stats and costumes share their positions, which is
    // why the fourth stat leads to costume 4.
    preset._specialStatTypeList = {11, 12, 13, 14};
    EXPECT_EQ(preset.GetCostumeId(14), 4);
    EXPECT_TRUE(preset.IsEquipPvpSkill(13));
    EXPECT_FALSE(preset.IsEquipPvpSkill(14));
    SetKeyValue("is_use_pvp_item_3", 1);
    EXPECT_TRUE(preset.IsEquipPvpSkill(14));
    EXPECT_FALSE(preset.IsEquipPvpSkill(15));
}

TEST_F(ArenaTest, TheLeaderOfAPetTeamGoesWithItsSlot) {
    PvpPetPresetData& team = Mine().Arena()._pvpPet.GetPresetData();
    EXPECT_TRUE(team.EquipPet(5, 2));
    EXPECT_FALSE(team.EquipPet(5, 2));
    team.EquipPet(6, 0);
    // The first pet in the team became its leader, and a second one in another slot does not
    // change that.
    EXPECT_EQ(team._leaderId, 5);
    team.EquipPet(7, 2);
    // Pet 7 takes slot 2 from the leader and the lead with it. When 7 leaves, the lead becomes 0
    // and does not pass on to pet 6, which is still in the team.
    EXPECT_EQ(team._leaderId, 7);
    EXPECT_TRUE(team.UnEquipPet(7));
    EXPECT_EQ(team._leaderId, 0);
    EXPECT_EQ(team.CheckEquipedPetCount(), 1);
}

TEST_F(ArenaTest, OnlyOwnedPetsCountForASynergy) {
    PvpPetPresetData& team = Mine().Arena()._pvpPet.GetPresetData();
    Mine().Pets().AddPet(101, 1);
    team.EquipPet(101, 0);
    ASSERT_EQ(std::ranges::max(team.GetSynergyCount(Mine().Pets())), 1);
    // The entry and its slot stay and only the ownership goes, so the count has to look at more
    // than the id. FindPet gives a const pointer, hence the cast.
    const_cast<PetInfo*>(Mine().Pets().FindPet(101))->_isHave = false;
    EXPECT_EQ(std::ranges::max(team.GetSynergyCount(Mine().Pets())), 0);
}

TEST_F(ArenaTest, TheOwnRankIsFoundAlsoAfterARename) {
    const auto ask = [this] {
        GetMyPvpRankData([this](const PVPRankData* row) {
            Log.push_back(row ? std::to_string(row->point) : "none");
        });
        Run(1);
    };
    ask();
    SetCountryCode("US");
    ask();
    EXPECT_EQ(Alerts.size(), 1u);  // having no row yet is no failure

    Mine().Profile()._level = 400;  // the arena is open
    AddPVPScore(5000);
    Utils::UpdateUserScore();
    // The score alone does not tell the tier. It is known after the rank has been asked for, as
    // the check at the end shows.
    EXPECT_EQ(GetMyPVPTier(), eTier::none);
    // Renamed after the score was sent, so a search by the current name could miss the row.
    Await(Backend::ChangeNickname("Renamed"));
    ask();
    EXPECT_EQ(Log, (Lines{"none", "none", "5000"}));
    EXPECT_NE(GetMyPVPTier(), eTier::none);
    EXPECT_FALSE(CvsLoading::IsActive());
}

TEST_F(GuildRecordTest, TwoWeeksAreKeptAndANewGuildStartsAnew) {
    GuildUserData& guild = Mine().Guild();
    guild.GetDungeonData(10)._clearStageNum = 4;
    guild.GetDungeonData(11)._clearStageNum = 5;
    // A week without a record starts at 0, and opening it must leave the week before as it was.
    EXPECT_EQ(guild.GetDungeonData(12)._clearStageNum, 0);
    EXPECT_EQ(guild.GetDungeonData(11)._clearStageNum, 5);

    const int week = KxTimer::GetNowWeekNumber();
    // The steps build on one another, as each starts with the guild that the one before has kept.
    // Cleared is 1 if the week's result survives and 0 if it is wiped. A first guild after "" sets
    // no join week, but changing to b or coming back from NO_GUILD does. Leaving wipes the result
    // once, and a second report of no guild leaves it alone.
    const struct {
        const char *Reported, *Kept;
        int JoinWeek, Cleared;
    } steps[] = {{"", "", 0, 1},      {"a", "a", 0, 0},       {"a", "a", 0, 1},
                 {"b", "b", week, 0}, {"", "NO_GUILD", 0, 0}, {"", "NO_GUILD", 0, 1},
                 {"a", "a", week, 0}};
    for (const auto& step : steps) {
        guild.GetCurrentDungeonData()._clearStageNum = 1;
        guild.Reset(step.Reported);
        EXPECT_EQ(guild._guildIndate, step.Kept);
        EXPECT_EQ(guild._guildJoinWeekNum, step.JoinWeek);
        EXPECT_EQ(guild.GetCurrentDungeonData()._clearStageNum, step.Cleared);
    }
}

TEST_F(GuildRecordTest, ARuneNeedsItsPiecesLessTheDiscountButAtLeastATenth) {
    LoadTable<RuneBuffSpecData>("RuneBuff",
                                {{"rune_type", "rune_level", "need_item_type", "need_item_count"},
                                 {"rune1", "1", "guild_buff_rune_piece", "100"}});
    RuneBuffUserData& rune = Mine().Guild().GetRuneUserData(eRuneBuffType::rune1);
    // A discount far beyond the whole price. The need still stops at 10 of the 100 pieces, so 9
    // are too few and the tenth is enough.
    Mine().Costume()._newStatDic[1017] = {500, 0};
    AddGuildRunePieceCnt(9);
    EXPECT_FALSE(rune.CanUpgrade());
    AddGuildRunePieceCnt(1);
    EXPECT_TRUE(rune.CanUpgrade());
    // The table has a row for level 1 and none beyond, so the pieces no longer help.
    rune._runeLevel = 1;
    EXPECT_FALSE(rune.CanUpgrade());
}

// A guild whose server takes every star at once but gives its data only when Answers is set. This
// separates a star that failed to arrive from one that arrived without the new totals being read.
struct StarGuild : MyGuildData {
    int Stars = 6;
    bool Answers = false;

    void LoadGoodsContribute(std::string_view, eGuildGoods, int amount,
                             std::function<void(bool)> onResult) override {
        Stars += amount;
        onResult(true);
    }
    void GetGoodsData(bool, std::function<void(const GuildGoodsData*)> onResult) override {
        GuildGoodsData goods;
        // The own row has an old name while another member has the player's current one, so the
        // row must be found by the user's id. The total is the own stars and the other's 20. The
        // data lives only as long as the callback runs.
        goods.Stars = {
            Stars + 20,
            {{"other", Backend::Nickname(), 20}, {Backend::UserInDate(), "old name", Stars}}};
        onResult(Answers ? &goods : nullptr);
    }
};

TEST_F(GuildRecordTest, RetryingAfterAVictoryGivesNoSecondStar) {
    auto made = std::make_unique<StarGuild>();
    // The reference is taken before the pointer is handed over and stays good, since moving the
    // pointer does not move the guild.
    StarGuild& guild = *made;
    MyGuildData::Set(std::move(made));
    SetCountryCode("US");
    std::function<void()> retry;
    shellState.ShowRetryOrQuitPopup.Add(nullptr,
                                        [&](const std::function<void()>& again) { retry = again; });

    VictoryGuildDungeonStage([this](bool isDone) { Log.push_back(isDone ? "done" : "failed"); });
    EXPECT_EQ(Mine().Guild().GetCurrentDungeonData()._clearStageNum, 1);
    EXPECT_FALSE(CvsLoading::IsActive());
    // Takes the function out before calling it, because a retry that fails stores the next one in
    // the same variable. If no retry was offered, the empty function throws.
    std::exchange(retry, {})();
    guild.Answers = true;
    std::exchange(retry, {})();
    // The star went in with the first try, 6 + 1, and the two retries only read the data again.
    // The total is 7 + 20, and the caller was told once, at the first failure.
    EXPECT_EQ(guild.Stars, 7);
    EXPECT_EQ(guild.TotalStarCount, 27);
    EXPECT_EQ(Log, Lines{"failed"});

    Run(1);
    ASSERT_TRUE(Reload());
    // The victory first counted 1 by itself. The guild's data then set it to the 7 stars of the
    // own row, and that number has reached the save.
    EXPECT_EQ(Mine().Guild().GetCurrentDungeonData()._clearStageNum, 7);
}

}  // namespace
}  // namespace game
