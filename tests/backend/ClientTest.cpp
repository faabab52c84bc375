/*
 * Checks the client's side of a request: order, time-outs, refused tokens, and which failure the
 * game gets to see. Faults are set first and count the requests sent after them, so the order of
 * the calls in a test matters. Where a request fails, a second look often shows whether the
 * service has carried it out all the same. Some tests reach into Backend::Client() to replace the
 * tokens that it holds.
 */
#include "backend/BackendTest.h"
#include "backend/Client.h"
#include "backend/service/Server.h"
#include "engine/dev/Commands.h"
#include "engine/time/Time.h"

namespace game {
namespace {

using BackendClient = BackendTest;

TEST_F(BackendClient, TellsTheTimeOfSendingAndCarriesOutInOrder) {
    // Await has run frames by the time the answer is read, yet it tells the moment of asking.
    EXPECT_EQ(Ask(Backend::GetServerTime())["utcTime"].ToText(), "2027-01-04T00:00:00.000Z");
    Become("Ann");
    const std::string row = Insert("AnalysisData");
    for (int stage = 1; stage <= 60; ++stage) {
        // Nobody waits for these 60 updates. The row reads 60 only if they are carried out in
        // order and before the question that follows.
        Backend::UpdateRow("AnalysisData", row, JsonValue::Object({{"stage", stage}}));
    }
    EXPECT_EQ(MyRow("AnalysisData")["stage"].ToWhole(), 60);
}

TEST_F(BackendClient, FailsWithoutConnection) {
    Device::SetNetworkReachable(false);
    EXPECT_EQ(Await(Backend::Initialize()).Failure, eFailure::Client);
    EXPECT_FALSE(Backend::IsInitialized());
    Device::SetNetworkReachable(true);
    Ask(Backend::Initialize());
    EXPECT_TRUE(Backend::IsInitialized());
    // A closed service fails in the same way as a missing connection.
    Backend::Close();
    EXPECT_EQ(Await(Backend::Initialize()).Failure, eFailure::Client);
}

TEST_F(BackendClient, FailingStorageIsNamedAndChangesNothing) {
    Become("Ann");
    StorageFaults::Fail(1);
    EXPECT_EQ(Await(Backend::InsertRow("UserData", {})).Failure, eFailure::Storage);
    // The refused insert must not leave a row behind.
    EXPECT_TRUE(MyRow("UserData").IsNull());
}

TEST_F(BackendClient, MaintenanceLastsUntilTheOperatorEndsIt) {
    Operator::SetMaintenance(true);
    EXPECT_EQ(Await(Backend::GetServerTime()).Failure, eFailure::Maintenance);
    Operator::SetMaintenance(false);
    Ask(Backend::GetServerTime());
}

TEST_F(BackendClient, AFloodIsRefusedForAMinute) {
    // Uses up the whole minute's allowance without waiting, so the request after the loop is the
    // first one too many.
    for (int i = 0; i < service::Server::MostRequestsAMinute; ++i) Backend::GetServerTime();
    EXPECT_EQ(Await(Backend::GetServerTime()).Failure, eFailure::TooManyRequests);
    Clock::Skip(60);
    Ask(Backend::GetServerTime());
}

TEST_F(BackendClient, AnUnknownTokenCanBeRefreshedUntilSigningOut) {
    Become("Ann");
    // Only the access token is spoilt; the stored one is still good, and refreshing works with it.
    Backend::Client().SignedIn.AccessToken = "guessed";
    EXPECT_EQ(Await(Backend::GetMyRows("UserData")).Failure, eFailure::BadAccessToken);
    EXPECT_TRUE(Ask(Backend::RefreshToken()).IsNull());  // no token reaches the game
    Ask(Backend::GetMyRows("UserData"));

    const Backend::Account before = Backend::Client().SignedIn;
    const std::string stored = Backend::Client().StoredToken;
    Ask(Backend::SignOut());
    // Puts back what the client has forgotten, to show that the service itself no longer accepts
    // either token after signing out.
    Backend::Client().SignedIn = before;
    Backend::Client().StoredToken = stored;
    EXPECT_EQ(Await(Backend::GetMyRows("UserData")).Failure, eFailure::BadAccessToken);
    EXPECT_EQ(Await(Backend::RefreshToken()).Message, "bad refreshToken");
}

TEST_F(BackendClient, TheSwitchSpoilsOnlyItsRequest) {
    for (const eFailure failure :
         {eFailure::Client, eFailure::Server, eFailure::Maintenance, eFailure::TooManyRequests,
          eFailure::BadAccessToken, eFailure::Other}) {
        // The count starts with the next request: the first one passes and the second gets the
        // failure.
        BackendFaults::Fail(2, failure);
        Ask(Backend::GetServerTime());
        EXPECT_EQ(Await(Backend::GetServerTime()).Failure, failure);
    }
}

TEST_F(BackendClient, SilenceTimesOutAlsoInAPauseAndALateAnswerChangesNothing) {
    Become("Ann");
    const Token pause = Time::Pause();
    // The first answer comes after 3 seconds, the second is lost and the third would need 12.
    // Looking at 2.5, 9.5 and 14.5 seconds shows that waiting ends after more than 9.5 seconds and
    // before the third answer.
    BackendFaults::Delay(1, 3);
    BackendFaults::LoseAnswer(2);
    BackendFaults::Delay(3, 12);
    const auto late = Backend::GetServerTime(), lost = Backend::InsertRow("UserData", {}),
               tooLate = Backend::GetServerTime();
    Run(2.5);
    EXPECT_FALSE(late.await_ready());
    Run(7);
    EXPECT_TRUE(late.await_ready() && late.await_resume().IsSuccess());
    EXPECT_FALSE(lost.await_ready());
    Run(5);
    EXPECT_EQ(lost.await_resume().Failure, eFailure::Client);
    EXPECT_EQ(tooLate.await_resume().Failure, eFailure::Client);
    // The insert was carried out although its answer was lost, so a time-out does not mean that
    // nothing has happened.
    EXPECT_FALSE(MyRow("UserData").IsNull());
}

// The unnamed token lives as long as the routine, so its release shows when the routine has ended,
// even if it never got its answer.
Routine ReadRows(Token, Lines* log) {
    co_await Backend::GetMyRows("UserData");
    log->push_back("answered");
}

TEST_F(BackendClient, SigningOutEndsWhoeverWaitsForTheAccount) {
    Become("Ann");
    Routines::Start(ReadRows(Token([this] { Log.push_back("released"); }), &Log));
    const auto time = Backend::GetServerTime();
    Ask(Backend::SignOut());
    Run();
    EXPECT_EQ(Log, Lines{"released"});
    // The question about the time does not depend on the account, so it is answered in spite of
    // signing out.
    EXPECT_TRUE(time.await_ready());
    EXPECT_EQ(Backend::Nickname(), "");
}

TEST_F(BackendClient, CommandsReachSwitchAndOperator) {
    Become("Ann");
    // The failure is set last and so hits the next request, which is the first use of the coupon.
    Routines::Start(Commands::Run("coupon NAP gem 5; version 1.20 needed; fail 1 toomany"));
    Run(1);
    EXPECT_EQ(Await(Backend::UseCoupon("NAP")).Failure, eFailure::TooManyRequests);
    // The spoilt attempt has not used up the coupon.
    EXPECT_EQ(Ask(Backend::UseCoupon("NAP"))["itemObject"][0]["itemCount"].ToText(), "5");
    EXPECT_EQ(Ask(Backend::GetLatestVersion()).ToJson(), R"({"version":"1.20","type":"2"})");
}

}  // namespace
}  // namespace game
