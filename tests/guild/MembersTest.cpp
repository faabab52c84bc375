#include "backend/BackendFaults.h"
#include "guild/GuildClientTest.h"

namespace game {
namespace {

using GuildVisit::As;
using GuildVisit::InDateOf;

TEST_F(GuildClientTest, EachSeesWhatTheOthersDo) {
    const std::string guild = GuildVisit::Found("Club", {"Alice", "Bob"});
    As("Alice", [] { return Backend::SetGuildOpen(false); });
    const std::string me = Backend::UserInDate();
    MyGuild& mine = MyGuild::Get();

    EXPECT_TRUE(Do([&](auto done) { NoGuildFunc::GuildReqJoin(guild, done); }));
    EXPECT_FALSE(Do([&](auto done) { NoGuildFunc::GuildReqJoin(guild, done); }));
    EXPECT_FALSE(mine.HaveGuild());
    As("Alice", [&] { return Backend::ApproveApplicant(me); });
    mine.OnApprovedGuildJoin();
    Run(2);
    ASSERT_EQ(mine.Position, GuildPosition::member);
    ASSERT_EQ(KxBackendChat::ins->GetState(), KxBackendChat::eState::Joined);

    GuildVisit::Say("Bob", "good morning");
    Run(1.5);
    EXPECT_EQ(LastLine(), "good morning");
    const char* sly = "<system><event=refresh_guild_ui>boo";
    EXPECT_TRUE(KxBackendChat::ins->SendGuildMessage(sly));
    Run(1.5);
    EXPECT_EQ(LastLine(), sly);
    EXPECT_TRUE(KxBackendChat::ins->GetLines().back()._isOwner);

    Await(Backend::ChangeNickname("Drowsy"));
    KxEventHandler::CallNickNameRefresh("Drowsy");
    Run(2);
    EXPECT_TRUE(KxBackendChat::ins->IsInUser("Drowsy"));
    EXPECT_EQ(KxBackendChat::ins->GetInUserCount(), 1);

    const int experience = GuildFunc::GetAttendanceCheckAddExp();
    EXPECT_TRUE(Do([](auto done) { GuildFunc::LoadAttendanceCheck(done); }));
    EXPECT_FALSE(Do([](auto done) { GuildFunc::LoadAttendanceCheck(done); }));
    EXPECT_EQ(Experience("Bob"), experience);
    EXPECT_EQ(mine.Goods()->Experience.GetMyAmount(), experience);

    As("Alice", [&] { return Backend::PromoteMember(me); });
    GuildVisit::Announce("Alice", "a new vice master");
    Run(2);
    EXPECT_EQ(mine.Position, GuildPosition::viceMaster);

    EXPECT_TRUE(
        Do([](auto done) { GuildViceMasterFunc::ExpelMember(InDateOf("Bob"), "Bob", done); }));
    EXPECT_EQ(As("Bob", &Backend::GetMyGuild).StatusCode, 412);
    EXPECT_EQ(mine.Members()->_memberList.size(), 2u);

    As("Bob", [&] { return Backend::ApplyToGuild(guild); });
    EXPECT_TRUE(Do([](auto done) {
        GuildViceMasterFunc::LoadApproveApplicant(InDateOf("Bob"), "Bob", done);
    }));
    As("Alice", [&] { return Backend::HandOverGuild(me); });
    Do([&](auto done) { mine.RefreshMyGuildUI(true, [done] { done(true); }); });
    EXPECT_EQ(mine.Position, GuildPosition::master);
    EXPECT_FALSE(Do([](auto done) { GuildFunc::GuildWithdraw(done); }));
    EXPECT_TRUE(
        Do([](auto done) { GuildMasterFunc::ModifyGuildInfo("Sleep well", 500, 3, true, done); }));
    EXPECT_TRUE(Do([](auto done) { GuildMasterFunc::ModifyNotice("Hello", done); }));
    EXPECT_EQ(Field("Bob", "content") + Field("Bob", "notice"), "Sleep wellHello");
    EXPECT_TRUE(mine.Info()->_immediateRegistration);
    EXPECT_TRUE(
        Do([](auto done) { GuildMasterFunc::NominateGuildMaster(InDateOf("Bob"), "Bob", done); }));
    EXPECT_EQ(Field("Alice", "masterNickname"), "Bob");

    EXPECT_TRUE(Do([](auto done) { GuildFunc::GuildWithdraw(done); }));
    EXPECT_EQ(Field("Alice", "memberCount"), "2");
    EXPECT_FALSE(mine.HaveGuild());
    EXPECT_EQ(KxUserData::Mine().Guild()._guildIndate, Utils::NO_GUILD);
    EXPECT_EQ(KxBackendChat::ins->GetState(), KxBackendChat::eState::Off);
    EXPECT_FALSE(CvsLoading::IsActive());
}

TEST_F(GuildClientTest, ManyCallsForARefreshAreTwoOfThreeRequestsAndOneRedrawAFrame) {
    GuildVisit::Join();
    Run(1);
    int redraws = 0;
    KxEventHandler::CallGuildUIRefresh.Add(KxBackendChat::ins.Get(), [&] { ++redraws; });
    const int before = BackendFaults::RequestCount();
    int answers = 0;
    for (int line = 0; line < 10; ++line) {
        MyGuild::Get().RefreshMyGuildUI(true, [&] { ++answers; });
        MyGuild::Get().Redraw();
    }
    Run(1);
    EXPECT_EQ(answers, 10);
    EXPECT_EQ(BackendFaults::RequestCount() - before, 6);
    EXPECT_EQ(redraws, 3);

    shellState.OpenPopups.clear();
    MyGuild::Get().RefreshMyGuildUI(true, [&] { ++answers; });
    EXPECT_EQ(answers, 11);
    Run(1);
    EXPECT_EQ(BackendFaults::RequestCount() - before, 6);
    shellState.OpenPopups = {ePopup::PopupGuild};
    MyGuild::Get().RefreshMyGuildUI(false);  // makes up for it
    Run(1);
    EXPECT_EQ(BackendFaults::RequestCount() - before, 9);
}

// What a player does who comes again until it has worked.
class FaultyGuildRoad : public GuildClientTest {
protected:
    static void Until(const std::function<bool()>& isDone,
                      const std::function<void(OnGuildResult)>& action) {
        for (int attempt = 0; attempt < 3 && !isDone(); ++attempt) {
            Do(action);
            if (!isDone()) Run(15);  // an answer that is late, and the next try
        }
        EXPECT_TRUE(isDone());
    }

    // Runs the road once for each of its requests, which then fails or is not answered.
    void FailEach(const std::function<void()>& road, const std::function<void()>& check) {
        const int before = BackendFaults::RequestCount();
        road();
        const int requests = BackendFaults::RequestCount() - before;
        for (int number = 1; number <= requests && !HasFailure(); ++number) {
            for (const bool isAnswerLost : {false, true}) {
                SCOPED_TRACE(ToText(number) + (isAnswerLost ? " without an answer" : " fails"));
                StartAnew();
                isAnswerLost ? BackendFaults::LoseAnswer(number)
                             : BackendFaults::Fail(number, eFailure::Client);
                road();
                Run(40);  // what was not confirmed goes out again
                check();
                EXPECT_TRUE(KxUserData::Mine().Guild()._gifts.empty());
                EXPECT_FALSE(CvsLoading::IsActive());
            }
        }
    }

    static MyGuild& Mine() { return MyGuild::Get(); }
    static bool HasCheckedIn() { return KxUserData::Mine().Data()._attendanceGuild; }

private:
    void StartAnew() {
        KxUserData::LogOut();
        Backend::Close();
        Scene::Reset();
        Preferences::DeleteAll();
        Backend::OpenInMemory();
        ASSERT_TRUE(SignInAndLoad());
        Begin();
    }
};

TEST_F(FaultyGuildRoad, AGuildIsFoundedAndPaidOnceWhicheverRequestFails) {
    const auto road = [] {
        Until([] { return Mine().HaveGuild(); },
              [](auto done) { NoGuildFunc::GuildFound("Nappers", "Zzz", 1, true, 0, done); });
        Until(&HasCheckedIn, &GuildFunc::LoadAttendanceCheck);
        Until([] { return Mine().Info()->_notice == "Hello"; },
              [](auto done) { GuildMasterFunc::ModifyNotice("Hello", done); });
    };
    FailEach(road, [] {
        EXPECT_EQ(KxUserData::GetGem(), 700);
        EXPECT_EQ(Await(Backend::GetGuildGoods()).Body["goods"]["totalGoods1Amount"].ToWhole(),
                  GuildFunc::GetAttendanceCheckAddExp());
        EXPECT_EQ(Await(Backend::GetMyGuild()).Body["guild"]["_immediateRegistration"].ToText(),
                  "true");
        EXPECT_EQ(KxBackendChat::ins->GetState(), KxBackendChat::eState::Joined);
    });
}

TEST_F(FaultyGuildRoad, AMemberFindsServesAndLeavesHisGuildWhicheverRequestFails) {
    const auto road = [] {
        const std::string guild = GuildVisit::Found("Club", {"Alice"}), me = Backend::UserInDate();
        As("Alice", [] { return Backend::SetGuildOpen(false); });
        const auto isAsked = [&] {
            return As("Alice", [] { return Backend::GetGuildApplicants(5, 0); })
                       .Body["rows"]
                       .Size() > 0;
        };
        Until(isAsked, [&](auto done) { NoGuildFunc::GuildReqJoin(guild, done); });
        As("Alice", [&] { return Backend::ApproveApplicant(me); });
        Mine().OnApprovedGuildJoin();
        Run(15);
        Until(&HasCheckedIn, &GuildFunc::LoadAttendanceCheck);

        As("Alice", [&] { return Backend::HandOverGuild(me); });
        As("Bob", [&] { return Backend::ApplyToGuild(guild); });
        Until([] { return Mine().Position == GuildPosition::master; },
              [](auto done) { Mine().RefreshMyGuildUI(true, [done] { done(true); }); });
        const std::string bob = InDateOf("Bob");
        Until([&] { return Mine().Members() && Mine().Members()->Find(bob); },
              [&](auto done) {
                  GuildViceMasterFunc::LoadApproveApplicant(
                      bob, "Bob", [done](bool isDone, bool) { done(isDone); });
              });
        Until([] { return Mine().Position == GuildPosition::member; },
              [&](auto done) { GuildMasterFunc::NominateGuildMaster(bob, "Bob", done); });
        Until([] { return !Mine().HaveGuild(); }, &GuildFunc::GuildWithdraw);
    };
    FailEach(road, [] {
        EXPECT_EQ(Field("Alice", "masterNickname") + Field("Alice", "memberCount"), "Bob2");
        EXPECT_EQ(Experience("Alice"), 15);  // one check-in
        EXPECT_EQ(KxBackendChat::ins->GetState(), KxBackendChat::eState::Off);
    });
}

}  // namespace
}  // namespace game
