/*
 * Checks how guild levels follow from the option table, and how the client reads rankings and
 * guilds from the service. The reading tests gather what the callbacks hear and count the requests
 * sent, since answers should be shared without being lost. Answers arrive only while frames run,
 * hence the calls of Run between question and check.
 */
#include "backend/BackendFaults.h"
#include "guild/GuildClientTest.h"
#include "guild/client/GuildInfoRuntimeData.h"
#include "guild/client/GuildLevelData.h"
#include "guild/client/RandomDataController.h"
#include "tables/OptionSpecData.h"

namespace game {
namespace {

TEST_F(GuildClientTest, BonusesAddUpAndTheLastLevelIsTheTop) {
    LoadTable<OptionSpecData>(
        "Option", {{"rNo", "data_type", "value_0", "value_1", "desc2"},
                   {"1", "guild_level_data_1", "10", "3.9", "add_guild_member_cnt"},
                   {"2", "guild_level_data_2", "20", "0.5", "add_guild_attendance_reward_per"},
                   {"3", "guild_level_data_4", "40", "1", "add_guild_member_cnt"},
                   {"4", "guild_start_member_count", "15", "", ""}});
    EXPECT_EQ(GuildLevelData::GetList().size(), 2u);  // up to the gap
    // Level 9 is past the end, so both levels are added up: 10 + 20 = 30.
    EXPECT_EQ(GuildLevelData::GetSumData(9)._needExp, 30);
    EXPECT_EQ(GuildLevelData::GetSumData(9)._add_guild_attendance_reward_per, 0.5);

    GuildInfo guild;
    guild._level = 1;
    // The 15 members to start with, and the 3.9 of level 1 cut down to 3.
    EXPECT_EQ(guild.GetMaxMember(), 18);
    EXPECT_EQ(guild.GetLevelWith(9), 1);
    // Far more than the 30 for both levels, but there is no level above 2.
    EXPECT_EQ(guild.GetLevelWith(1000), 2);
    guild._level = 2;
    // Level 1 has used up 10 of the 25.
    EXPECT_EQ(guild.GetCurrentExp(25), 15);
}

TEST_F(GuildClientTest, ARankingReadAnewDropsTheOldPages) {
    GuildVisit::FoundNeighbours();
    GuildDungeonRankDataHandle ranking;
    Lines heard;
    ranking._onResult = [&](const auto& rows) { heard.push_back(ToText(rows.size())); };
    ranking._onReciveTop3 = [&](const auto& rows) { heard.push_back("top " + rows[0].guildName); };
    ranking.LoadRankData();
    // Called again before the first answer is in, so only one of the two loads may be heard.
    ranking.LoadRankData();
    Run(1);
    ranking.LoadNextRankData();
    // No frame runs after LoadNextRankData, so its five rows must come at once from what is
    // already loaded.
    EXPECT_EQ(heard, (Lines{"5", "top LateRisers", "5"}));
    EXPECT_FALSE(CvsLoading::IsActive());
}

TEST_F(GuildClientTest, AGuildIsReadOnceForAllWhoAsk) {
    const std::string guild = GuildVisit::Found("Club", {"Alice"});
    const int before = BackendFaults::RequestCount();
    int found = 0;
    // All five ask before a frame has run, so no answer is there yet for the later ones to reuse.
    for (int cell = 0; cell < 5; ++cell) {
        GuildInfoRuntimeData::GetGuildInfoByIndate(guild,
                                                   [&](const auto* info) { found += !!info; });
    }
    Run(0.5);
    GuildInfoRuntimeData::GetGuildInfoByName("Club", [&](const auto* info) { found += !!info; });
    GuildInfoRuntimeData::GetGuildInfoByName("Nobody", [&](const auto* info) { found += !!info; });
    Run(0.5);
    EXPECT_EQ(found, 6);
    // Seven questions in all, but three requests. The answer for Nobody is null and is not counted
    // as found.
    EXPECT_EQ(BackendFaults::RequestCount() - before, 3);

    std::vector<GuildInfo> picked;
    RandomDataController::GetRandomGuildInfoServerData(
        [&](const auto* guilds) { picked = *guilds; });
    Run(1);
    ASSERT_EQ(picked.size(), 1u);
    EXPECT_EQ(picked[0]._masterNickname, "Alice");
}

TEST_F(GuildClientTest, AGuildIsReadOnceMoreForWhoeverAsksInAnAnswer) {
    const std::string guild = GuildVisit::Found("Club", {"Alice"});
    const int before = BackendFaults::RequestCount();
    BackendFaults::Fail(1, eFailure::Client);
    bool isFound = false;
    GuildInfoRuntimeData::GetGuildInfoByIndate(guild, [&](const auto* missing) {
        EXPECT_FALSE(missing);
        // Asked from within the failed answer. This must send a new request and not wait on the
        // one just finished, which makes two in all.
        GuildInfoRuntimeData::GetGuildInfoByIndate(guild,
                                                   [&](const auto* info) { isFound = !!info; });
    });
    Run(0.5);
    EXPECT_TRUE(isFound);
    EXPECT_EQ(BackendFaults::RequestCount() - before, 2);
}

}  // namespace
}  // namespace game
