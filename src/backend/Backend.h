#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "backend/BackendReply.h"
#include "engine/time/Pending.h"

// The client of the game's service: `const BackendReply reply = co_await Backend::GetServerTime();`
//
// A request leaves at the call, whether or not anybody waits for it. Requests are carried out in
// the order of sending and answered once, in a later frame; after 10 s of silence the answer is a
// client failure. When the account signs out first, the answer is dropped and the routine that
// waits for it ends. The comments name what `Body` holds.
namespace game::Backend {

using Request = engine::Pending<BackendReply>;

// Connects to the service that runs inside the game and keeps its data in this folder. Without a
// connection every request is a client failure.
void Open(const std::string& folder);
// The same without any files. Charts come from `assets`, or from the game's own when it is "".
void OpenInMemory(const std::string& assets = "");
// Carries out what has been sent, then forgets everything.
void Close();

// Start

Request Initialize();
bool IsInitialized();
Request GetServerTime();      // "utcTime": "2027-01-04T00:00:00.000Z"
Request GetLatestVersion();   // "version"; "type": "1" the update is offered, "2" it is needed
std::string DeviceCountry();  // the name of the country that the device is in; may be ""

// Account

Request SignUp(const std::string& id, const std::string& password);  // 409: the id exists
Request SignIn(const std::string& id, const std::string& password, const std::string& label);
// 403 with another error code than "ForbiddenException": the account is blocked.
Request SignInWithToken();
Request RefreshToken();  // the message is "bad refreshToken" when it is not accepted
// `kind` is 1 or 2, the value of the account mode. An unknown identity gets a new account.
Request SignInOutside(const std::string& token, int kind);
Request LinkOutside(const std::string& token, int kind);  // 409: that identity has an account
Request SignOut();   // holds at once on this device, whatever the answer
Request Withdraw();  // deletes the account with all that it owns

Request ChangeNickname(const std::string& nickname);  // the first one too; 409: taken
Request SetCountry(const std::string& country);
Request PutDeviceToken(const std::string& token);
Request DeleteDeviceToken();

bool IsSignedIn();
const std::string& Nickname();    // "" when there is none
const std::string& UserInDate();  // the account's identity and the time of its making
int SessionNumber();              // changes when an account signs out or another one signs in

// Whether a row is that of our account. A nickname can change, so it counts only without an
// in-date.
inline bool IsMe(std::string_view inDate, std::string_view nickname) {
    return inDate.empty() ? nickname == Nickname() : inDate == UserInDate();
}

// Design tables

Request GetChartList();  // "rows": "chartName" ("0_Stage"), "chartExplain", "selectedChartFileId"
Request GetChartContents(const std::string& fileId);  // "rows": JSON as one text
// The client's own copies of charts, which last while it is open.
Request GetChartAndSave(const std::string& fileId, const std::string& key);
engine::JsonValue GetLocalChart(std::string_view key);  // its "rows", or null
void DeleteLocalChart(std::string_view name);           // by its key, or by the table's name alone

// Rows of players. Columns are a JSON object, and come back as plain as they were written.

struct RowUpdate {
    std::string Table;
    std::string InDate;  // of the row; its owner is whoever is signed in
    engine::JsonValue Columns;
};

Request GetMyRows(const std::string& table);  // "rows": none or one, with "inDate" and the columns
Request InsertRow(const std::string& table, const engine::JsonValue& columns);  // "inDate"
// Changes the given columns only. 404 with the error code "404": the player has no such row.
Request UpdateRow(const std::string& table, const std::string& inDate,
                  const engine::JsonValue& columns);
// Up to three updates, all or none. The mails with these in-dates count as taken from then on.
Request Transaction(const std::vector<RowUpdate>& updates,
                    const std::vector<std::string>& takenMails = {});
// Of another player only the public columns come: "rows" as above, and "row".
Request GetRowsOf(const std::string& table, const std::string& ownerInDate);
Request GetRow(const std::string& table, const std::string& inDate, const std::string& ownerInDate);

// Rankings. Their "rows" hold "gamerInDate", "nickname", "score", "index", "rank" and the extra
// column as texts, best first; beside them stands "totalCount".

Request UpdateScore(const std::string& rankingId, const std::string& table,
                    const std::string& inDate, const engine::JsonValue& columns);
// Without an own score: 404 for no neighbours, else the last rows.
Request GetMyRank(const std::string& rankingId, int neighbours = 0);
Request GetRankList(const std::string& rankingId, int limit);
Request GetRankings();  // "rows": "uuid", "title", "table", "column" and more
Request GetRankRewards(const std::string& rankingId);  // "rows": "startRank", "rewardItems" ...

// Mail, news, coupons, logs

enum class eMailKind { Operator = 0, Ranking = 2 };

Request GetMails(eMailKind kind, int limit);  // "postList"
// "postItems". Receiving changes nothing yet: the `Transaction` that stores the items names the
// mails, so that nothing is lost when the game ends in between.
Request ReceiveMail(eMailKind kind, const std::string& inDate);
Request ReceiveAllMails(eMailKind kind);  // also "inDates", in the same order
// "rows", newest first. The game's standing notices are in the language that is named: "en".
Request GetNotices(int limit, const std::string& language);
// "itemObject": "itemCount", "item"; and the "inDate" of the mail in which these wait until it is
// taken. Until then the code may be used again.
Request UseCoupon(const std::string& code);
// `values` is an object; a name alone has the value null.
Request InsertLog(const std::string& type, const engine::JsonValue& values, int daysToKeep = 90);

// Random picks: some of those whose score lies within `gap` of the given one.

enum class ePickKind { Player = 0, Guild = 1 };

Request SetRandomPick(const std::string& tableId, ePickKind kind, int score);
Request GetRandomPicks(const std::string& tableId, ePickKind kind, int score, int gap, int count);

}  // namespace game::Backend
