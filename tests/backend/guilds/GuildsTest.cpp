/*
 * Checks guilds from founding to dissolution: who may do what, levels and seats, gifts, weekly
 * rankings, and what happens when a master's account is deleted. Found and As from the fixture set
 * up several accounts and choose which one asks, and the choice holds until the next As. Many
 * tests therefore depend on who was chosen last. Refused requests are followed by reads which show
 * that nothing changed.
 */
#include "TempFolder.h"
#include "backend/guilds/GuildTest.h"
#include "backend/service/Database.h"
#include "backend/service/Seal.h"

namespace game {
namespace {

using namespace Backend;

// The parameter is who asks, and so the column of the statuses.
class GuildRights : public GuildTest, public testing::WithParamInterface<int> {};

TEST_P(GuildRights, EveryRequestAgainstEveryPosition) {
    // The order has to match the five statuses in each row below, as GetParam picks from both.
    const std::string askers[] = {"Master", "Vice", "Member", "Stranger", "Rival"};
    Found("Others", {"Rival"});
    // Eight people, so that requests which remove or move someone each have a target of their own:
    // Plain and Vice2 are expelled, Plain2 promoted, Vice3 demoted, and Heir gets the guild.
    const std::string guild =
        Found("Toast", {"Master", "Vice", "Member", "Vice2", "Vice3", "Plain", "Plain2", "Heir"});
    for (const char* vice : {"Vice", "Vice2", "Vice3"}) Ask(PromoteMember(Id(vice)));
    // Closed, so that those who apply from here on wait for approval and do not join at once.
    Ask(SetGuildOpen(false));
    for (const char* applicant : {"Asks", "Asks2"}) {
        As(applicant);
        Ask(ApplyToGuild(guild));
    }
    const std::string asker = askers[GetParam()];
    // Also creates the Stranger's account, which Id(asker) needs further down.
    As(asker);
    Clock::Skip(6 * 60);  // the promotions allow no line any more

    // The rival is the master of another guild, and what he may do he does to his own.
    const auto expect = [&](const char* what, const Request& request, std::array<int, 5> statuses) {
        EXPECT_EQ(Status(request), statuses[GetParam()]) << asker << ": " << what;
    };
    expect("own guild", GetMyGuild(), {200, 200, 200, 412, 200});
    expect("guild", GetGuild(guild), {200, 200, 200, 200, 200});
    expect("name", GetGuildInDate("Toast"), {200, 200, 200, 200, 200});
    expect("members", GetGuildMembers(guild), {200, 200, 200, 200, 200});
    expect("ranking", GetGuildRanking(Ranking, 50, 0), {200, 200, 200, 200, 200});
    expect("own rank", GetMyGuildRank(Ranking), {200, 200, 200, 200, 200});
    expect("picks", GetRandomPicks("kr", ePickKind::Guild, 0, 10, 10), {200, 200, 200, 200, 200});
    expect("enter picks", SetRandomPick("kr", ePickKind::Guild, 0), {204, 403, 403, 403, 204});
    expect("goods", GetGuildGoods(), {200, 200, 200, 403, 200});
    expect("give", Give(0, 5), {204, 204, 204, 403, 204});
    // Accepted from members even though the level does not rise: what is written is no more than a
    // request to bring it up to date.
    expect("level", Write("level", 2), {204, 204, 204, 403, 204});
    expect("stars", Write("dungeon_even_star_total_cnt", 2), {204, 204, 204, 403, 204});
    for (const char* key : {"notice", "content", "country"})
        expect(key, Write(key, "Hi"), {204, 403, 403, 403, 204});
    for (const char* key : {"emblem_id", "join_condition_level"})
        expect(key, Write(key, 3), {204, 403, 403, 403, 204});
    expect("say", Say(guild, "Hello"), {204, 204, 204, 403, 403});
    // A system line needs an occasion that it reports, and without one not even the master can
    // send it.
    expect("pose", Say(guild, "<system>Hello"), {403, 403, 403, 403, 403});
    expect("applicants", GetGuildApplicants(20, 0), {200, 200, 403, 403, 200});
    // Asks applied to Toast, so the rival, who has the right in his own guild, finds no such
    // applicant there. The same holds for the 404s on members.
    expect("approve", ApproveApplicant(Id("Asks")), {204, 204, 403, 403, 404});
    expect("reject", RejectApplicant(Id("Asks2")), {204, 204, 403, 403, 404});
    expect("expel a member", ExpelMember(Id("Plain")), {204, 204, 403, 403, 404});
    expect("expel a vice", ExpelMember(Id("Vice2")), {204, 403, 403, 403, 404});
    expect("expel the master", ExpelMember(Id("Master")), {403, 403, 403, 403, 404});
    expect("expel oneself", ExpelMember(Id(asker)), {403, 403, 403, 403, 403});
    expect("promote", PromoteMember(Id("Plain2")), {204, 403, 403, 403, 404});
    expect("demote", DemoteMember(Id("Vice3")), {204, 403, 403, 403, 404});
    // Whoever has a guild cannot apply to another. The stranger's application only waits, so he
    // stays outside for the requests that follow.
    expect("apply", ApplyToGuild(guild), {412, 412, 412, 204, 412});
    expect("open", SetGuildOpen(true), {204, 403, 403, 403, 204});
    // Having a guild is reported before the taken name, which is why only the stranger sees 409.
    expect("found", FoundGuild("Toast", {}, "KR"), {412, 412, 412, 409, 412});
    // Has to come before leaving: a master with members left cannot go, but after this he is an
    // ordinary member. The rival can leave because he is alone in his guild.
    expect("hand over", HandOverGuild(Id("Heir")), {204, 403, 403, 403, 404});
    expect("leave", LeaveGuild(), {204, 204, 204, 403, 204});
    // The first three have changed the guild by right. After the stranger and the rival it must be
    // as it was founded.
    if (GetParam() < 3) return;
    const JsonValue untouched = Ask(GetGuild(guild))["guild"];
    EXPECT_EQ(untouched["memberCount"].ToWhole(), 8);
    EXPECT_EQ(untouched["notice"].ToText(), "");
    EXPECT_EQ(untouched["_immediateRegistration"].ToText(), "false");
}

// The end is excluded, so this runs 0 to 4, one for each asker.
INSTANTIATE_TEST_SUITE_P(Askers, GuildRights, testing::Range(0, 5));

TEST_F(GuildTest, FromFoundingToTheLastWhoLeaves) {
    As("Ann");
    // The level sent along is ignored, as the later check for 1 shows, while the content is kept.
    Ask(FoundGuild("Toast", Json(R"({"emblem_id":4,"level":9,"content":"Early"})"), "KR"));
    Ask(SetRandomPick("kr", ePickKind::Guild, 0));
    As("Bob");
    const JsonValue pick = Ask(GetRandomPicks("kr", ePickKind::Guild, 0, 10, 10))["rows"][0];
    const std::string guild = pick["guildInDate"].ToText();
    EXPECT_EQ(Ask(GetGuildInDate("Toast"))["guildInDate"]["S"].ToText(), guild);
    Ask(ApplyToGuild(guild));
    EXPECT_EQ(Status(ApplyToGuild(guild)), 409);
    As("Cid");
    Ask(ApplyToGuild(guild));
    Ask(FoundGuild("Jam", {}, "KR"));

    As("Ann");
    // An offset of 1 skips Bob, who applied first. Cid is still listed although he has founded Jam
    // since, and approving him then fails with 412.
    EXPECT_EQ(Column(Ask(GetGuildApplicants(20, 1))["rows"], "inDate"), Lines{Id("Cid")});
    EXPECT_EQ(Status(ApproveApplicant(Id("Cid"))), 412);
    Ask(ApproveApplicant(Id("Bob")));
    Ask(PromoteMember(Id("Bob")));
    Ask(Give(1, 3));
    // As master, Ann cannot leave while Bob is there.
    EXPECT_EQ(Status(LeaveGuild()), 412);

    As("Bob");
    // The fixture still knows the account as "Bob"; only the nickname that the service shows
    // changes.
    Ask(ChangeNickname("Rob"));
    const JsonValue seen = Mine();
    EXPECT_EQ(seen["level"].ToWhole(), 1);
    EXPECT_EQ(seen["content"].ToText(), "Early");
    EXPECT_EQ(seen["masterInDate"].ToText(), Id("Ann"));
    EXPECT_EQ(Column(seen["viceMasterList"], "nickname"), Lines{"Rob"});
    EXPECT_EQ(Column(seen["viceMasterList"], "inDate"), Lines{Id("Bob")});
    // The kinds of goods count from 0 and the totals from 1, so the gift of kind 1 appears in
    // totalGoods2Amount.
    EXPECT_EQ(Members(guild, "totalGoods2Amount"), (Lines{"3", "0"}));

    As("Ann");
    Ask(HandOverGuild(Id("Bob")));
    EXPECT_EQ(Members(guild), (Lines{"Rob", "Ann"}));
    EXPECT_EQ(Members(guild, "position"), (Lines{"master", "member"}));
    Ask(LeaveGuild());
    As("Bob");
    // What Ann gave stays with the guild after she has left it.
    EXPECT_EQ(Total(2), 3);
    Ask(LeaveGuild());
    // With its last member the guild is gone from the ranking and the picks too, and its name is
    // free again.
    EXPECT_EQ(Status(ApplyToGuild(guild)), 410);
    EXPECT_EQ(Ask(GetGuildRanking(Ranking, 50, 0))["totalCount"].ToWhole(), 0);
    EXPECT_EQ(Ask(GetRandomPicks("kr", ePickKind::Guild, 0, 10, 10))["rows"].Size(), 0u);
    Ask(FoundGuild("Toast", {}, "KR"));
}

TEST_F(GuildTest, TheLevelFollowsTheExperienceAndTheSeatsTheLevel) {
    Lines people;
    // Fifteen people fill a guild of level 1.
    for (int i = 0; i < 15; ++i) people.push_back("No" + ToText(i));
    const std::string guild = Found("Toast", people);
    // One short of the 1000 that level 2 takes, so writing 24 must not lift it.
    Ask(Give(0, 999));
    Ask(Write("level", 24));
    EXPECT_EQ(Mine()["level"].ToWhole(), 1);
    As("Late");
    EXPECT_EQ(Status(ApplyToGuild(guild)), 429);

    As("No1");
    Ask(Give(0, 1));
    Ask(Write("level", 24));
    // Neither 24 nor 1 is taken over: the level is what the experience of 999 + 1 allows.
    Ask(Write("level", 1));
    EXPECT_EQ(Mine()["level"].ToWhole(), 2);
    // The line passes only if it names the level that was really reached.
    EXPECT_EQ(Status(Say(guild, "<system>Level 2")), 204);
    EXPECT_EQ(Status(Say(guild, "<system>Level 3")), 403);

    As("No0");
    Ask(SetGuildOpen(false));
    for (const char* name : {"Late", "Later"}) {
        As(name);
        Ask(ApplyToGuild(guild));
    }
    As("No0");
    // Both are sent before either is answered. Level 2 has 16 seats and 15 are taken, so only the
    // first may succeed.
    const Request first = ApproveApplicant(Id("Late")), second = ApproveApplicant(Id("Later"));
    EXPECT_EQ(Status(first), 204);
    // Read without waiting again, since the second answer has to be there once the first one was
    // awaited.
    EXPECT_EQ(second.await_resume().StatusCode, 429);
}

TEST_F(GuildTest, AGiftCountsOnceAndARefusedOneNotAtAll) {
    Found("Toast", {"Ann", "Bob"});
    BackendFaults::LoseAnswer(1);
    // The answer to this gift gets lost, so it is sent again under the same key and must count
    // once.
    GiveGuildGoods("monday", 0, 10);
    Ask(GiveGuildGoods("monday", 0, 10));
    As("Bob");
    // Bob may use Ann's key, because keys count per account. None of the refusals uses it up
    // either, so his 15 still count and the total is 10 + 15.
    EXPECT_EQ(Status(GiveGuildGoods("monday", 0, 0)), 412);
    EXPECT_EQ(Status(GiveGuildGoods("monday", 0, -5)), 412);
    EXPECT_EQ(Status(GiveGuildGoods("monday", 10, 5)), 400);
    EXPECT_EQ(Status(GiveGuildGoods("monday", 0, 5, Ranking)), 400);
    EXPECT_EQ(Status(GiveGuildGoods("monday", 1, 5, "rank-pvp-kr")), 400);
    Ask(GiveGuildGoods("monday", 0, 15));
    const JsonValue goods = Ask(GetGuildGoods())["goods"];
    EXPECT_EQ(goods["totalGoods1Amount"].ToWhole(), 25);
    EXPECT_EQ(Column(goods["goods1UserList"], "inDate"), (Lines{Id("Bob"), Id("Ann")}));
    EXPECT_EQ(goods["goods2UserList"].Size(), 0u);
}

// The fixture's Monday begins the game's week 170.
TEST_F(GuildTest, StarsAndRankingsLastAWeekAndTheirTotalOneMore) {
    constexpr char Even[] = "dungeon_even_star_total_cnt", Odd[] = "dungeon_odd_star_total_cnt";
    Found("Jam", {"Cid"});
    Ask(Give(1, 4));
    Found("Toast", {"Ann"});
    Ask(Give(0, 7));
    Ask(Give(1, 4));
    // Both guilds have 4, but Jam had them first.
    EXPECT_EQ(Column(Ask(GetMyGuildRank(Ranking))["rows"], "rank"), Lines{"2"});
    Ask(Give(1, 1));
    EXPECT_EQ(Column(Ask(GetGuildRanking(Ranking, 50, 0))["rows"], "score"), (Lines{"5", "4"}));
    EXPECT_EQ(Column(Ask(GetGuildRanking(Ranking, 1, 1))["rows"], "guildName"), Lines{"Jam"});
    Ask(Write(Even, 99));
    // After 99 and 2 the week ends with 5 stars, so the 99 was not taken in full.
    Ask(Write(Even, 2));

    Clock::Skip(Week - 4 * 3600 - 60);  // Monday, 04:59
    EXPECT_EQ(Total(2), 5);
    // At 05:00 the new week begins: the goods behind the ranking start at 0, while the others keep
    // their 7.
    Clock::Skip(60);
    EXPECT_EQ(Total(2), 0);
    EXPECT_EQ(Total(1), 7);
    EXPECT_EQ(Ask(GetMyGuildRank(Ranking))["rows"].Size(), 0u);
    Ask(Give(1, 1));
    Ask(Write(Odd, 1));
    // This week is odd and takes no even stars, but the 5 of last week can still be read until the
    // next one begins.
    EXPECT_EQ(Status(Write(Even, 1)), 412);
    EXPECT_EQ(Mine()[Even].ToWhole(), 5);
    Clock::Skip(Week);
    EXPECT_EQ(Mine()[Even].ToWhole(), 0);
    EXPECT_EQ(Mine()[Odd].ToWhole(), 1);
}

TEST_F(GuildTest, BadParametersChangeNothing) {
    Found("Toast", {"Ann"});
    std::string longest;
    // Each of these takes three bytes in UTF-8, so 200 of them pass only where the limit counts
    // characters. One more "a" below is too long.
    for (int i = 0; i < 200; ++i) longest += "가";
    Ask(Write("notice", longest));
    for (const std::string& bad :
         Lines{R"("notice":"a)" + longest + '"', R"("notice":"a\u0000b")", R"("emblem_id":27)",
               R"("guildName":"Mine")", R"("level":"high")"}) {
        // Each bad value follows a valid content, which must not be saved without it.
        EXPECT_EQ(Status(ModifyGuild(Json(R"({"content":"new",)" + bad + "}"))), 400) << bad;
    }
    EXPECT_EQ(Mine()["content"].ToText(), "");
    As("Bob");
    EXPECT_EQ(Status(FoundGuild("<b>Toast", {}, "KR")), 400);
    EXPECT_EQ(Status(GetGuildInDate("' OR 1 --")), 404);
}

TEST_F(GuildTest, ADeletedMasterIsFollowedAndTheGiftsStay) {
    const std::string guild = Found("Toast", {"Ann", "Bob", "Cid", "Dot", "Eve"});
    // Eve is promoted before Dot, yet Dot follows Ann: vice masters come first, in the order in
    // which they joined, and then the members in theirs.
    Ask(PromoteMember(Id("Eve")));
    Ask(PromoteMember(Id("Dot")));
    for (const char* master : {"Ann", "Dot", "Eve", "Bob", "Cid"}) {
        As(master);
        EXPECT_EQ(Mine()["masterNickname"].ToText(), master);
        Ask(Give(0, 10));
        // With 5 members left the total is 10, with 4 it is 20, and with the last one 50, so the
        // gifts of deleted accounts still count.
        EXPECT_EQ(Total(1), 10 * (6 - std::ssize(Members(guild))));
        Ask(Withdraw());
    }
    As("Fay");
    EXPECT_EQ(Status(GetGuild(guild)), 404);
}

TEST_F(GuildTest, ADatabaseFromBeforeTheGuildsGainsThemAndStaysSound) {
    const TempFolder folder;
    Open(folder.Path);
    As("Ann");
    Close();
    {
        // The block closes this connection before the service opens the file again.
        service::Database old(folder / "backend.db");
        // The query composes one DROP TABLE statement for each table that matches, and RunComposed
        // runs them.
        old.RunComposed(R"(
            SELECT 'DROP TABLE ' || name FROM sqlite_schema WHERE type = 'table' AND
            (name LIKE '%guild%' OR name LIKE 'chat%' OR name = 'messages'))");
        // Sealed again after the change, so that the missing tables are not taken for damage.
        service::Seal::Keep(old);
    }
    Open(folder.Path);
    const std::string guild = Found("Toast", {"Ann", "Bob"});
    Ask(Give(1, 2));
    Ask(Say(guild, "Hello"));
    Ask(Withdraw());
    // Opened once more to see that the new tables, and the gift of the deleted Ann, are read back
    // from the file.
    Open(folder.Path);
    As("Bob");
    EXPECT_EQ(Total(2), 2);
    // A damaged file would have been set aside under this name.
    EXPECT_FALSE(ReadFile(folder / "backend.db.damaged-1"));
    Close();
}

}  // namespace
}  // namespace game
