/*
 * Checks who may sign in to the service, and what of an account outlives a restart or a damaged
 * file. The first tests use the service in memory. Those of BackendFiles open it on a folder,
 * where the constructor leaves one account with the text "progress" in a row. They then change the
 * files while the service is closed, and ProgressAfterRestart opens it again, signs in with the
 * stored token and reads that text back. Application::Notices shows what the player was told about
 * his storage.
 */
#include "TempFolder.h"
#include "backend/BackendTest.h"
#include "backend/Client.h"
#include "engine/storage/StorageNotices.h"

namespace game {
namespace {

using BackendAccounts = BackendTest;

TEST_F(BackendAccounts, IdsAndNicknamesAreGivenOnce) {
    const std::string ann = Become("Ann");
    EXPECT_NE(Become("Bob"), ann);
    EXPECT_EQ(Status(Backend::SignUp("Ann", "other")), 409);
    EXPECT_EQ(Await(Backend::SignIn("Ann", "wrong", "")).Failure, eFailure::Other);
    // Bob is signed in since Become, so it is he who asks for Ann's name; the last line shows that
    // he kept his own.
    EXPECT_EQ(Status(Backend::ChangeNickname("Ann")), 409);
    EXPECT_EQ(Status(Backend::ChangeNickname("<size=99>")), 400);
    EXPECT_EQ(Backend::Nickname(), "Bob");
}

TEST_F(BackendAccounts, ABlockedAccountIsToldFromAnUnknownToken) {
    EXPECT_EQ(Await(Backend::SignInWithToken()).ErrorCode, "ForbiddenException");
    Operator::SetBlocked(Become("Ann"), true);
    // Blocking ends the session that is already open, not just the next signing in.
    EXPECT_EQ(Await(Backend::GetMyRows("UserData")).Failure, eFailure::BadAccessToken);
    const BackendReply reply = Await(Backend::SignInWithToken());
    EXPECT_EQ(reply.StatusCode, 403);
    // The game can tell a blocked account from an unknown token by this code, which must differ
    // from the one above.
    EXPECT_NE(reply.ErrorCode, "ForbiddenException");
}

TEST_F(BackendAccounts, LinkingKeepsTheAccountAndNeverJoinsTwo) {
    const std::string ann = Become("Ann");
    EXPECT_EQ(Status(Backend::LinkOutside("forged", 1)), 403);
    Ask(Backend::LinkOutside("test:a", 1));
    // Ann is linked to "test:a" by now, so a second identity is refused, and so is her password in
    // the next line.
    EXPECT_EQ(Status(Backend::LinkOutside("test:b", 2)), 412);
    EXPECT_EQ(Status(Backend::SignIn("Ann", "secret-Ann", "")), 403);
    Become("Bob");
    // The identity belongs to Ann and is not moved to Bob. Signing in with it afterwards leads to
    // her old account, not to a new one.
    EXPECT_EQ(Status(Backend::LinkOutside("test:a", 1)), 409);
    Ask(Backend::SignInOutside("test:a", 1));
    EXPECT_EQ(Backend::UserInDate(), ann);
}

TEST_F(BackendAccounts, WithdrawingTakesAllThatTheAccountOwns) {
    const std::string ann = Become("Ann");
    Insert("UserData");
    Ask(Backend::Withdraw());
    EXPECT_FALSE(Backend::IsSignedIn());
    // The name is free again, but whoever takes it gets another in-date and finds none of the old
    // rows.
    EXPECT_NE(Become("Ann"), ann);
    EXPECT_EQ(Ask(Backend::GetRowsOf("UserData", ann))["rows"].Size(), 0u);
}

class BackendFiles : public BackendTest {
protected:
    BackendFiles() {
        Backend::Open(Folder.Path);
        Ask(Backend::SignUp("hidden-id", "hidden-password"));
        const std::string row = Insert("NewUserData");
        Ask(Backend::UpdateRow("NewUserData", row, Json(R"({"UserDataJson":"progress"})")));
    }
    // The service lets go of its files before the member Folder removes them.
    ~BackendFiles() override { Backend::Close(); }

    std::string ProgressAfterRestart() {
        // Whatever is in the list afterwards comes from this start.
        Application::Notices.clear();
        Backend::Open(Folder.Path);
        if (!Await(Backend::SignInWithToken()).IsSuccess()) return "no account";
        return MyRow("NewUserData")["UserDataJson"].ToText();
    }

    TempFolder Folder;
};

TEST_F(BackendFiles, OutliveTheProcessAndHoldNoSecret) {
    EXPECT_EQ(ProgressAfterRestart(), "progress");
    EXPECT_EQ(Application::Notices, Lines());
    // Id and password both begin with "hidden-", so one search covers the two.
    EXPECT_EQ(Folder.FilesWith("hidden-"), Lines());
    EXPECT_EQ(Folder.FilesWith(Backend::Client().SignedIn.AccessToken), Lines());
    // The stored token is what signs the player in after a restart, so it has to lie in one file,
    // and in no other.
    EXPECT_EQ(Folder.FilesWith(Backend::Client().StoredToken), Lines{Folder / "session"});
}

TEST_F(BackendFiles, ADamagedDatabaseGivesWayToItsCopy) {
    Backend::Close();
    const std::string whole = *ReadFile(Folder / "backend.db");
    int number = 0;
    for (const std::string& damaged :
         {std::string("no database, just some words"), std::string(), whole.substr(0, 9000),
          whole.substr(0, 8192) + std::string(whole.size() - 8192, 'x')}) {
        Backend::Close();
        Folder.Write("backend.db", damaged);
        EXPECT_EQ(ProgressAfterRestart(), "progress");
        EXPECT_EQ(Application::Notices, Lines{StorageNotices::Restored});
        // The damaged file is kept unchanged under the next free number: the first round makes
        // "backend.db.damaged-1", the fourth "-4".
        EXPECT_EQ(ReadFile(Folder / ("backend.db.damaged-" + std::to_string(++number))), damaged);
    }
}

TEST_F(BackendFiles, WithoutAGoodCopyBothAreKeptAndTheServiceBeginsAnew) {
    Backend::Close();
    Folder.Write("backend.db", "broken original");
    Folder.Write("backend.db.copy", "broken copy");
    EXPECT_EQ(ProgressAfterRestart(), "no account");
    EXPECT_EQ(Application::Notices, Lines{StorageNotices::Lost});
    // The new service must be fit for use, and signing up in it must not cost the two broken
    // files.
    Become("Ann");
    EXPECT_FALSE(Folder.FilesWith("broken original").empty());
    EXPECT_FALSE(Folder.FilesWith("broken copy").empty());
}

TEST_F(BackendFiles, AChangedValueOrNameIsDamageAndNeverReachesTheCopy) {
    Backend::Close();
    for (const char* word : {"progress", "identitySalt", "told", "deviceToken"}) {
        std::string bytes = *ReadFile(Folder / "backend.db");
        // Flips the lowest bit of the first letter, so "progress" becomes "qrogress". The word no
        // longer matches there, which is why the search may go on from the same place.
        for (auto at = bytes.find(word); at != bytes.npos; at = bytes.find(word, at))
            bytes[at] ^= 1;
        Folder.Write("backend.db", bytes);
        EXPECT_EQ(ProgressAfterRestart(), "progress") << word;
        // The database was restored from the copy in the round before, so a copy that had taken
        // over the damage would show here.
        EXPECT_EQ(Application::Notices, Lines{StorageNotices::Restored}) << word;
        Backend::Close();
    }
}

TEST_F(BackendFiles, TheSealFollowsEveryKindOfChange) {
    const std::string token = Backend::Client().StoredToken;
    Become("Ann");
    const std::string row = Insert("AnalysisData");
    // A whole and a fractional score, since both kinds of number have to pass the check at the
    // next start.
    for (const char* score : {R"({"pvpPoint":5})", R"({"pvpPoint":7.5})"}) {
        Ask(Backend::UpdateScore("rank-pvp-kr", "AnalysisData", row, Json(score)));
    }
    Ask(Backend::InsertLog("TestLog", Json("{}")));
    Ask(Backend::Withdraw());
    Backend::Close();
    // Become and Withdraw have replaced the session of the first account. Its token is put back so
    // that the restart finds "progress".
    Folder.Write("session", token);
    EXPECT_EQ(ProgressAfterRestart(), "progress");
    // A change that the seal had missed would look like damage and leave a notice.
    EXPECT_EQ(Application::Notices, Lines());
}

TEST_F(BackendFiles, AStartRenewsTheCopyThatAKillHasLeftBehind) {
    const std::string stale = *ReadFile(Folder / "backend.db.copy");
    // If the copy held the text already, the last line would prove nothing.
    ASSERT_EQ(stale.find("progress"), stale.npos);
    Backend::Close();
    // Written after closing, so that the old copy is what the next start finds.
    Folder.Write("backend.db.copy", stale);
    Backend::Open(Folder.Path);
    Ask(Backend::Initialize());
    EXPECT_NE(ReadFile(Folder / "backend.db.copy")->find("progress"), stale.npos);
}

TEST_F(BackendFiles, ADiskThatTakesNothingIsNamedToThePlayer) {
    StorageFaults::Fail(1);
    EXPECT_EQ(Await(Backend::SetCountry("Korea")).Failure, eFailure::Storage);
    // The notice is looked for one frame after the answer.
    Run();
    EXPECT_EQ(Application::Notices, Lines{StorageNotices::WriteFailed});
}

}  // namespace
}  // namespace game
