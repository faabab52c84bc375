/*
 * Checks what an account can store in its table rows and what others can read of them. Rows are
 * written as one player, then read or attacked as another or corrected by the operator, and the
 * stored row is read back to see what remained. Most refusals are told apart by status: 400 for
 * malformed content, 403 for a forbidden column, 404 for a row that is not one's own and 409 for a
 * second row.
 */
#include "backend/BackendTest.h"
#include "backend/Client.h"

namespace game {
namespace {

using BackendRows = BackendTest;

TEST_F(BackendRows, ValuesComeBackPlainAndUpdatesLeaveOtherColumns) {
    Become("Ann");
    // The number is 2^53 + 1, which a double cannot hold, so it shows that whole numbers do not
    // pass through one. The quote and dashes would end an SQL string if the text were pasted into
    // a statement.
    const std::string row =
        Insert("AnalysisData", R"({"gem":9007199254740993,"payPrice":1.5,"cosLv":"'); --"})");
    Ask(Backend::UpdateRow("AnalysisData", row, Json(R"({"stage":7})")));
    const JsonValue stored = MyRow("AnalysisData");
    EXPECT_EQ(stored["gem"].ToWhole(), 9007199254740993);
    EXPECT_EQ(stored["payPrice"].ToDouble(), 1.5);
    EXPECT_EQ(stored["cosLv"].ToText(), "'); --");
    EXPECT_EQ(stored["stage"].ToWhole(), 7);
    // A column that was never written is left out of the answer.
    EXPECT_FALSE(stored.Has("vip"));
    EXPECT_EQ(Status(Backend::InsertRow("AnalysisData", {})), 409);
}

TEST_F(BackendRows, ATransactionIsWholeOrNothing) {
    Become("Ann");
    const std::string row = Insert("UserData", R"({"heroLv":1})");
    // The first write is valid by itself; the second names no row and fails. heroLv must then
    // still be 1, not 2.
    const BackendReply reply = Await(Backend::Transaction(
        {{"UserData", row, Json(R"({"heroLv":2})")}, {"NewUserData", "", Json("{}")}}));
    EXPECT_EQ(reply.ErrorCode, "404");
    EXPECT_EQ(MyRow("UserData")["heroLv"].ToWhole(), 1);
}

TEST_F(BackendRows, OthersReadOnlyPublicColumnsAndWriteNone) {
    const std::string ann = Become("Ann");
    const std::string row = Insert("UserData", R"({"heroLv":5,"GuildUserDataJson":"mine"})");
    Insert("AnalysisData", R"({"payCnt":3})");
    Ask(Operator::CorrectRow("UserData", ann, Json(R"({"changeCountryCode":"JP"})")));

    Become("Bob");
    // With a row of his own, Bob's 404 below cannot come from having none, and the 5 read later
    // can only be Ann's.
    Insert("UserData");
    EXPECT_EQ(Status(Backend::UpdateRow("UserData", row, Json(R"({"heroLv":1})"))), 404);
    // Both ways to read a foreign row, by owner and by inDate, have to hide the same columns.
    for (const JsonValue& seen : {Ask(Backend::GetRowsOf("UserData", ann))["rows"][0],
                                  Ask(Backend::GetRow("UserData", row, ann))["row"]}) {
        EXPECT_EQ(seen["heroLv"].ToWhole(), 5);
        EXPECT_FALSE(seen.Has("GuildUserDataJson") || seen.Has("changeCountryCode"));
    }
    EXPECT_FALSE(Ask(Backend::GetRowsOf("AnalysisData", ann))["rows"][0].Has("payCnt"));

    Ask(Backend::SignOut());
    // Even public columns need someone signed in.
    EXPECT_EQ(Await(Backend::GetRowsOf("UserData", ann)).Failure, eFailure::BadAccessToken);
}

TEST_F(BackendRows, CorrectionsAreTheOperatorsAndCanOnlyBeEmptied) {
    const std::string ann = Become("Ann"), row = Insert("NewUserData");
    const JsonValue correction = Json(R"({"changeUserData":"rich"})");
    EXPECT_EQ(Status(Backend::UpdateRow("NewUserData", row, correction)), 403);
    const JsonValue arguments =
        JsonValue::Object({{"table", "NewUserData"}, {"owner", ann}, {"columns", correction}});
    // The operator's request is refused when a client sends it by name, even for the client's own
    // row.
    EXPECT_EQ(Status(Backend::Send("rows.correct", arguments)), 400);

    Operator::CorrectRow("NewUserData", ann, correction);
    EXPECT_EQ(MyRow("NewUserData")["changeUserData"].ToText(), "rich");
    // The player may empty a correction, for instance once it is applied. The column then holds an
    // empty text and does not vanish.
    Ask(Backend::UpdateRow("NewUserData", row, Json(R"({"changeUserData":""})")));
    EXPECT_EQ(MyRow("NewUserData")["changeUserData"].ToJson(), R"("")");
}

TEST_F(BackendRows, UnknownNamesAndOversizedRowsAreRefused) {
    Become("Ann");
    EXPECT_EQ(Status(Backend::GetMyRows("accounts")), 400);
    EXPECT_EQ(Status(Backend::InsertRow("UserData", Json(R"({"inDate":"x"})"))), 400);
    // 5 << 20 is 5,242,880 characters.
    const JsonValue huge = JsonValue::Object({{"UserDataJson", std::string(5 << 20, 'x')}});
    EXPECT_EQ(Status(Backend::InsertRow("NewUserData", huge)), 400);
}

TEST_F(BackendRows, WhatOthersCouldNotReadIsRefusedAndHugeNumbersStay) {
    Become("Ann");
    const std::string row = Insert("UserData");
    JsonValue deep = 1;
    // Each round wraps the value in one more object, which makes 500 levels.
    for (int level = 0; level < 500; ++level) deep = JsonValue::Object({{"a", deep}});
    EXPECT_EQ(Status(Backend::InsertLog("TestLog", deep)), 400);
    // Nesting that is too deep, markup in a text and an object where the column takes none are
    // each refused.
    for (const JsonValue& columns :
         {JsonValue::Object({{"offlineTime", deep}}), Json(R"({"heroLv":"<size=999>"})"),
          Json(R"({"TitleRno":{}})")}) {
        EXPECT_EQ(Status(Backend::UpdateRow("UserData", row, columns)), 400);
    }
    // 1e30 is far beyond a 64-bit integer, whose limit is about 9.2e18, and has to come back as a
    // double.
    Ask(Backend::UpdateRow("UserData", row, JsonValue::Object({{"heroLv", 1e30}})));
    EXPECT_EQ(MyRow("UserData")["heroLv"].ToDouble(), 1e30);
}

}  // namespace
}  // namespace game
