/*
 * Checks what the game does with backend replies, ranking scores and the logs it sends.
 * CommonError turns a failed reply into a panel or an alert and tells the caller by its result
 * whether to go on; the score and arena calls report through callbacks, which must run even when
 * nothing was sent or the request failed. Failures are either built by hand with Failed or set up
 * in BackendFaults for the next request. LogsOf then shows what has really reached the backend.
 */
#include "core/online/Replies.h"

#include "CoreTest.h"
#include "core/Constants.h"
#include "core/online/GameLogs.h"
#include "core/online/RankItemData.h"
#include "core/online/Rankings.h"
#include "core/text/Extensions.h"
#include "playerdata/arena/PvpUserDatas.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {
namespace {

using namespace Utils;

class Online : public CoreTest {
protected:
    Online() { SignInAndLoad(); }

    // The reply is made in memory without a request, so a test can try failures in any order.
    static BackendReply Failed(eFailure failure) {
        BackendReply reply;
        reply.Failure = failure;
        return reply;
    }
};

TEST_F(Online, EachFailureHasItsPanel) {
    const std::pair<eFailure, std::string> cases[] = {
        {eFailure::Server, ToLocalizedString("network_error_2")},
        {eFailure::Maintenance, ToLocalizedString("network_error_3")},
        {eFailure::TooManyRequests, "403 Forbbiden"},
        {eFailure::BadAccessToken, ToLocalizedString("network_error_2")},
        {eFailure::Other, ""}};
    for (const auto& [failure, text] : cases) {
        // Without the reset the panel of the case before would still be up and could pass for this
        // one.
        CvsLoading::Reset();
        EXPECT_FALSE(CommonError(Failed(failure), false));
        Run(0.5);
        EXPECT_EQ(CvsLoading::NetworkErrorText(), text);
    }
}

TEST_F(Online, AMissingConnectionStopsOnlyTheIntro) {
    // The flag decides: with false the caller may go on without a connection, with true it may
    // not. Both calls raise an alert, and neither forces the error panel.
    EXPECT_TRUE(CommonError(Failed(eFailure::Client), false));
    EXPECT_FALSE(CommonError(Failed(eFailure::Client), true));
    EXPECT_EQ(Alerts.size(), 2u);
    EXPECT_FALSE(CvsLoading::IsForceError());

    Scene::Define("Intro", [] {});
    // After this call and one more frame, the same failure that gave just an alert above forces
    // the error panel.
    ProtocolFail(true, false);
    Run();
    CommonError(Failed(eFailure::Client));
    EXPECT_TRUE(CvsLoading::IsForceError());
}

TEST_F(Online, AScorePushAlwaysAnswers) {
    const auto push = [this] {
        UpdateTranscendenceScore(120, 3, [this](const BackendReply* reply) {
            // A null reply means that no request was made, so it must be tested before IsSuccess
            // is asked.
            Log.push_back(!reply ? "not sent" : reply->IsSuccess() ? "stored" : "failed");
        });
        Run(0.5);
    };
    LoadTable<ContentsUnlockSpecData>("ContentsUnlock", {});
    // Neither an empty group nor an unknown one has a ranking, and the push answers at once with
    // null.
    for (const char* group : {"", "XX"}) {
        KxUserData::Mine().CountryCode() = group;
        push();
    }
    KxUserData::Mine().CountryCode() = "KR";
    BackendFaults::Fail(1, eFailure::Client);
    push();
    // The ranking is marked for a refresh after a stored score, not after a failed one.
    EXPECT_FALSE(Shared().IsRefreshTranscendRanking);
    push();
    EXPECT_TRUE(Shared().IsRefreshTranscendRanking);
    EXPECT_EQ(Log, (Lines{"not sent", "not sent", "failed", "stored"}));
}

TEST_F(Online, AnOptionMayNameAnotherCrystalRanking) {
    SetOptions({{"KEY_RANK_CRYSTAL_JP", 0, "crystal-2027"}});
    // The option's text replaces the id for JP alone; KR keeps its own. Groups without a ranking
    // give an empty optional, not an empty text.
    const std::pair<const char*, std::optional<std::string>> cases[] = {
        {"KR", "rank-crystal-kr"}, {"JP", "crystal-2027"}, {"XX", {}}, {"", {}}};
    for (const auto& [group, id] : cases) {
        KxUserData::Mine().CountryCode() = group;
        EXPECT_EQ(GetBackEndCrystalUUID(), id) << group;
    }
}

TEST(InDates, GetThreeDigitsOfFraction) {
    // Zeros are added on the right, so the value stays the same: .5 becomes .500 and .05 becomes
    // .050.
    const char* const cases[][2] = {
        {"Z", ".000Z"}, {".5Z", ".500Z"}, {".05Z", ".050Z"}, {".123Z", ".123Z"}};
    const std::string time = "2024-01-02T03:04:05";
    for (const auto& [end, full] : cases) EXPECT_EQ(ConvertInDate(time + end), time + full);
}

TEST_F(Online, TheSwitchSilencesAllButPaymentsAndUsesUpNoReport) {
    // 1 turns the logs off. The first payment is still sent, but once: the call for pack_2 adds
    // nothing. PvpEnter sends no log and calls back at once, without a Run.
    SetOptions({{"backend_log", 1}});
    BugLog("silenced", 26);
    BackendLog_FirstPayment(3, 60, 0.99f, "pack_1");
    BackendLog_FirstPayment(3, 60, 0.99f, "pack_2");
    PvpEnter([this] { Log.push_back("entered"); });
    EXPECT_EQ(Log, Lines{"entered"});

    SetOptions({{"backend_log", 0}});
    // The silenced report had the same number 26. It must not count as sent, or this one would be
    // dropped as a repeat, as the next one is.
    BugLog("first", 26);
    BugLog("second", 26);
    const auto bugs = LogsOf("BugLog"), payments = LogsOf("FirstPayment");
    ASSERT_EQ(bugs.size(), 1u);
    EXPECT_EQ(bugs[0]["log"].ToText(), "first");
    ASSERT_EQ(payments.size(), 1u);
    // The price was given as a float and must not show its rounding error, such as 0.9900000095.
    EXPECT_EQ(payments[0]["price"].ToText(), "0.99");
    EXPECT_TRUE(LogsOf("PvpEnter").empty());
}

TEST_F(Online, TheArenaIsEnteredEvenWhenItsLogFails) {
    // The log is a side matter: its failure costs an alert, but the player still gets into the
    // arena.
    BackendFaults::Fail(1, eFailure::Client);
    LogPvpPetEnter([this] { Log.push_back("entered"); });
    Run(0.5);
    EXPECT_EQ(Log, Lines{"entered"});
    EXPECT_EQ(Alerts.size(), 1u);
}

TEST_F(Online, AnOpponentWithoutAScoreHasNoTier) {
    PvpResultData result;
    result._targetNick = "Owl";
    RankItemData opponent;
    opponent.heroLv = 12;
    // Without an opponent no log is written, so the single entry below comes from the second call.
    // It joins name and hero level to "Owl(12)" and leaves the tier out instead of sending an
    // empty one.
    PvpPetResult(result, nullptr);
    PvpPetResult(result, &opponent);
    const auto logs = LogsOf("PvpPetResult");
    ASSERT_EQ(logs.size(), 1u);
    EXPECT_EQ(logs[0]["targetNick"].ToText(), "Owl(12)");
    EXPECT_FALSE(logs[0].Has("targetTier"));
}

TEST_F(Online, RepeatedContentsNeitherFloodNorTouchPreferences) {
    // The second round repeats the same contents and must add no entries. A date that cannot be
    // read gives MinimumDateTime both times but is reported once.
    for (int i = 0; i < 2; ++i) {
        BackendLog("funnel_shop", "AccountMode");
        EXPECT_EQ(ToDateTime("yesterday"), MinimumDateTime);
    }
    // One call with funnel_shop leaves an entry under that type and another under shop.
    for (const char* type : {"funnel_shop", "shop", "Error_ToDateTime"})
        EXPECT_EQ(LogsOf(type).size(), 1u) << type;
    EXPECT_EQ(LogsOf("shop")[0]["AccountType"].ToText(), "Guest");
}

}  // namespace
}  // namespace game
