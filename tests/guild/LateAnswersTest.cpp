#include "backend/BackendFaults.h"
#include "guild/GuildClientTest.h"
#include "guild/client/GuildInfoRuntimeData.h"

namespace game {
namespace {

TEST_F(GuildClientTest, AnAnswerFromBeforeTheFoundingDoesNotMakeItFree) {
    BackendFaults::Delay(1, 3);
    MyGuild::Get().RefreshMyGuildUI(true);
    Run(0.1);
    EXPECT_TRUE(
        Do([](auto done) { NoGuildFunc::GuildFound("Nappers", "Zzz", 1, false, 0, done); }));
    EXPECT_EQ(KxUserData::GetGem(), 700);
}

TEST_F(GuildClientTest, TheGoodsOfAnotherGuildAreForgotten) {
    GuildVisit::Join();
    Run(1);
    EXPECT_GT(MyGuild::Get().Goods()->Experience.Total, 0);
    Do([](auto done) { GuildFunc::GuildWithdraw(done); });
    const std::string guild = GuildVisit::Found("Club", {"Alice"});
    NoGuildFunc::GuildReqJoin(guild, {});
    for (int frame = 0; frame < 60 && !MyGuild::Get().HaveGuild(); ++frame) Run();
    ASSERT_TRUE(MyGuild::Get().HaveGuild());
    EXPECT_EQ(MyGuild::Get().Goods(), nullptr);
}

TEST_F(GuildClientTest, ExperienceThatIsCountedLateRaisesTheLevel) {
    Do([](auto done) { NoGuildFunc::GuildFound("Nappers", "Zzz", 1, false, 0, done); });
    BackendFaults::LoseAnswer(1);
    MyGuild::Get().LoadGoodsContribute("", eGuildGoods::goods1, 2000, [](bool) {});
    Run(1);
    EXPECT_EQ(MyGuild::Get().Info()->_level, 1);
    Run(60);
    EXPECT_EQ(MyGuild::Get().Info()->_level, 2);
}

TEST_F(GuildClientTest, ANameLeadsToItsPresentGuild) {
    const auto find = [] {
        std::string master;
        GuildInfoRuntimeData::GetGuildInfoByName(
            "Club", [&](const GuildInfo* guild) { master = guild ? guild->_masterNickname : ""; });
        Run(0.5);
        return master;
    };
    GuildVisit::Found("Club", {"Alice"});
    EXPECT_EQ(find(), "Alice");
    GuildVisit::As("Alice", &Backend::LeaveGuild);
    GuildVisit::Found("Club", {"Bob"});
    Run(61);
    EXPECT_EQ(find(), "");
    EXPECT_EQ(find(), "Bob");
}

}  // namespace
}  // namespace game
