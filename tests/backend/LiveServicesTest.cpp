/*
 * Drives rankings, operator mail, coupons, notices, logs and random picks through the Backend
 * calls and checks the answers. Become decides whose account the calls after it belong to, and
 * Clock::Skip moves time on to where a week closes or an offer expires. Ask yields the content of
 * an answer and Status its code, so refusals are checked by number.
 */
#include "backend/BackendTest.h"

namespace game {
namespace {

using Backend::eMailKind;
// In seconds, the unit in which Clock::Skip counts.
constexpr double Hour = 3600, Day = 24 * Hour;

class BackendRankings : public BackendTest {
protected:
    static constexpr char Arena[] = "rank-pvp-kr";

    // Leaves the named account signed in, which the calls after it rely on. The row is inserted
    // only at the first score, because a table refuses an account's second row with 409;
    // UpdateScore then needs that row's inDate.
    static int Score(const std::string& name, int points, const char* ranking = Arena) {
        Become(name);
        if (MyRow("AnalysisData").IsNull()) Insert("AnalysisData");
        return Status(
            Backend::UpdateScore(ranking, "AnalysisData", MyRow("AnalysisData")["inDate"].ToText(),
                                 JsonValue::Object({{"pvpPoint", points}, {"heroLv", 9}})));
    }

    static Lines Names(const Backend::Request& request) {
        return Column(Ask(request)["rows"], "nickname");
    }
};

TEST_F(BackendRankings, BestFirstAndNewcomersSeeTheLast) {
    Score("Ann", 90);
    Score("Bob", 100);
    Score("Cid", 90);
    Score("Dot", 5);
    // The same 90 again must not cost Ann her place: she had it before Cid and stays ahead.
    Score("Ann", 90);
    EXPECT_EQ(Names(Backend::GetRankList(Arena, 3)), (Lines{"Bob", "Ann", "Cid"}));
    // One neighbour on either side of Ann, who scored last and so is still signed in.
    EXPECT_EQ(Names(Backend::GetMyRank(Arena, 1)), (Lines{"Bob", "Ann", "Cid"}));
    const JsonValue mine = Ask(Backend::GetMyRank(Arena));
    EXPECT_EQ(Column(mine["rows"], "rank"), Lines{"2"});
    EXPECT_EQ(Column(mine["rows"], "level"), Lines{"9"});
    EXPECT_EQ(mine["totalCount"].ToWhole(), 4);
    EXPECT_EQ(Names(Backend::GetRankList("rank-pvp-jp", 3)), Lines());

    Become("Eve");
    // Without a score there is no rank of one's own, but asking with neighbours still shows the
    // end of the list.
    EXPECT_EQ(Status(Backend::GetMyRank(Arena)), 404);
    EXPECT_EQ(Names(Backend::GetMyRank(Arena, 2)), (Lines{"Cid", "Dot"}));
}

TEST_F(BackendRankings, AWeekClosesPaysOnceAndBeginsEmpty) {
    // The test starts on a Monday at 09:00, so a week less 5 hours and 6 minutes ends at 03:54.
    Clock::Skip(7 * Day - 5 * Hour - 6 * 60);  // Monday, 03:54
    EXPECT_EQ(Score("Ann", 10), 204);
    Clock::Skip(60);
    // From 03:55 scores are refused, though the mails are not there yet.
    EXPECT_EQ(Score("Ann", 20), 412);
    EXPECT_EQ(Ask(Backend::GetMails(eMailKind::Ranking, 100))["postList"].Size(), 0u);

    Clock::Skip(65 * 60);
    EXPECT_EQ(Names(Backend::GetRankList(Arena, 3)), Lines());
    // This look may already bring the mail, so only the next one shows that it is not paid again.
    Ask(Backend::GetMails(eMailKind::Ranking, 100));
    const JsonValue mails = Ask(Backend::GetMails(eMailKind::Ranking, 100))["postList"];
    ASSERT_EQ(mails.Size(), 1u);
    // Ann was alone in the list and so first, which makes the first reward row hers.
    EXPECT_EQ(
        mails[0]["items"][0]["item"]["item_count1"].ToText(),
        Ask(Backend::GetRankRewards(Arena))["rows"][0]["rewardItems"]["item_count1"].ToText());

    Become("Bob");
    EXPECT_EQ(Status(Backend::ReceiveMail(eMailKind::Ranking, mails[0]["inDate"].ToText())), 404);
}

TEST_F(BackendRankings, APlayerIsPaidInOneGroupAndNotForNothing) {
    Score("Ann", 10, "rank-pvp-jp");
    Score("Ann", 10, "rank-pvp-us");
    Score("Bob", 0);
    Clock::Skip(7 * Day);
    // Bob scored last and is asked first: 0 points earn no mail. Ann stands in two groups and gets
    // one.
    EXPECT_EQ(Ask(Backend::GetMails(eMailKind::Ranking, 100))["postList"].Size(), 0u);
    Become("Ann");
    EXPECT_EQ(Ask(Backend::GetMails(eMailKind::Ranking, 100))["postList"].Size(), 1u);
}

using BackendOffers = BackendTest;

TEST_F(BackendOffers, MailIsTakenOnlyWithAnUploadAndExpires) {
    const auto titles = [] {
        return Column(Ask(Backend::GetMails(eMailKind::Operator, 100))["postList"], "title");
    };
    Become("Ann");
    const std::string row = Insert("NewUserData");
    EXPECT_EQ(Status(Operator::SendMail("Typo", "", {{"jewel", 100, ""}})), 400);
    Ask(Operator::SendMail("Hello", "", {{"gem", 100, ""}}, 1));
    // Receiving tells what the mails hold and their inDates, but a mail stays in the list until a
    // transaction names it.
    const JsonValue received = Ask(Backend::ReceiveAllMails(eMailKind::Operator));
    EXPECT_EQ(received["postItems"][0][0]["item"]["itemType"].ToText(), "gem");
    const Lines taken = {received["inDates"][0].ToText()};

    // If the row is not found the mail has to stay, or its gift would be lost without having been
    // saved.
    EXPECT_EQ(Status(Backend::Transaction({{"NewUserData", "no row", {}}}, taken)), 404);
    EXPECT_EQ(titles(), Lines{"Hello"});
    Ask(Backend::Transaction({{"NewUserData", row, {}}}, taken));
    EXPECT_EQ(titles(), Lines());

    Become("Bob");
    // What Ann took is still there for Bob, until the day given to SendMail is over.
    EXPECT_EQ(titles(), Lines{"Hello"});
    Clock::Skip(Day);
    EXPECT_EQ(titles(), Lines());
}

TEST_F(BackendOffers, ACouponServesEachAccountOnceWhileItLasts) {
    Operator::AddCoupon("NAP", {{"gem", 5, ""}}, 2);
    Become("Ann");
    EXPECT_EQ(Status(Backend::UseCoupon("' OR 1 --")), 404);
    // The code matches in either case, and asking again before the upload uses up nothing. Of the
    // 2 uses one is Ann's and one Bob's, which leaves Cid with 412.
    const std::string mail = Ask(Backend::UseCoupon("nap"))["inDate"].ToText();
    EXPECT_EQ(Ask(Backend::UseCoupon("NAP"))["inDate"].ToText(), mail) << "until it is uploaded";
    const std::string row = Insert("NewUserData");
    Ask(Backend::Transaction({{"NewUserData", row, {}}}, {mail}));
    EXPECT_EQ(Status(Backend::UseCoupon("NAP")), 409);
    Become("Bob");
    EXPECT_EQ(Status(Backend::UseCoupon("NAP")), 200);
    Become("Cid");
    EXPECT_EQ(Status(Backend::UseCoupon("NAP")), 412);
}

TEST_F(BackendOffers, NewsComeNewestFirst) {
    for (const char* title : {"one", "two", "three"}) Operator::PostNotice(title, "");
    EXPECT_EQ(Column(Ask(Backend::GetNotices(2, "en"))["rows"], "title"), (Lines{"three", "two"}));

    Become("Ann");
    const JsonValue all = Ask(Backend::GetNotices(5, "en"))["rows"];
    // Two notices are there from the start and are older than the three posted, so they come at 3
    // and 4.
    EXPECT_EQ(all[3]["title"].ToText(), "Welcome to The Sun's Long Nap");
    EXPECT_TRUE(Contains(all[4]["content"].ToText(), "\n"));
    EXPECT_NE(Ask(Backend::GetNotices(5, "jp"))["rows"][3]["title"].ToText(),
              all[3]["title"].ToText());
}

TEST_F(BackendOffers, LogsGoWithAgeAndForRoom) {
    const auto types = [] { return Column(Ask(Operator::GetLogs(100))["rows"], "type"); };
    Backend::InsertLog("short", {}, 2);
    Backend::InsertLog("long", {});
    Clock::Skip(3 * Day);
    Backend::InsertLog("new", {});
    EXPECT_EQ(types(), (Lines{"new", "long"}));
    const JsonValue large = JsonValue::Object({{"UserData", std::string(1000000, 'x')}});
    // Four logs of a million characters fit and a fifth does not. Room is made from the oldest on,
    // so the small "long" and "new" go as well as "a".
    for (const char* type : {"a", "b", "c", "d", "e"}) Backend::InsertLog(type, large);
    EXPECT_EQ(types(), (Lines{"e", "d", "c", "b"}));
}

TEST_F(BackendOffers, PicksAreOthersWithinTheGap) {
    for (const auto& [name, score] : {std::pair{"Ann", 10}, {"Bob", 30}, {"Cid", 12}}) {
        Become(name);
        Ask(Backend::SetRandomPick("friends", Backend::ePickKind::Player, score));
    }
    const auto picks = Backend::GetRandomPicks("friends", Backend::ePickKind::Player, 12, 5, 10);
    // Ann is 2 away from the 12 asked for and Bob 18. Cid would match exactly but is the one who
    // asks.
    EXPECT_EQ(Column(Ask(picks)["rows"], "nickname"), Lines{"Ann"});
}

}  // namespace
}  // namespace game
