#include "core/clock/KxTimer.h"
#include "game/PlayTest.h"
#include "game/dev/Days.h"
#include "guild/client/KxBackendChat.h"
#include "guild/client/MyGuild.h"
#include "guild/dev/GuildVisit.h"
#include "playerdata/GuildUserData.h"

namespace game {
namespace {

using GuildDaysTest = PlayTest;

TEST_F(GuildDaysTest, APlayerWithRunesIsInAGuildWhoseDungeonIsOpen) {
    Days::Adopt(30);
    EXPECT_TRUE(KxUserData::Mine().Guild().NamesGuild());
    StartGame();
    ASSERT_TRUE(RunUntil([] { return MyGuild::Get().Members() != nullptr; }, 5));
    const GuildUserData& record = KxUserData::Mine().Guild();
    EXPECT_EQ(record._guildIndate, MyGuild::Get().Info()->_inDate);
    EXPECT_LT(record._guildJoinWeekNum, KxTimer::GetNowWeekNumber());
    EXPECT_GT(MyGuild::Get().Info()->_level, 1);

    GuildVisit::Join(GuildPosition::master);
    EXPECT_EQ(MyGuild::Get().Position, GuildPosition::master);
    EXPECT_EQ(KxBackendChat::ins->GetInUserCount(), 4);
    EXPECT_EQ(record._guildJoinWeekNum, 0);
}

}  // namespace
}  // namespace game
