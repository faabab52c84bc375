// Mail for one player or for all. It counts as taken only with the upload that holds its items.

#include "backend/service/Mail.h"

#include "backend/service/PlayedAccounts.h"
#include "backend/service/Rankings.h"
#include "backend/service/Realtime.h"

namespace game::service {

// Keeps letters as JSON in mails, and in takenMails which player is done with which mail. Post
// writes each mail, and Waiting picks out what the asking player may still have, for listing as
// well as receiving. A mail for everybody is one row that all players share, so taking it adds a
// row to takenMails and leaves the mail in place. Receiving hands out the items without marking
// anything; the mail stays on offer until MarkMailTaken is called for it.
static constexpr int OperatorKind = 0;
static constexpr int RankingKind = 2;
static constexpr int MostListed = 100;
static constexpr int MostDays = 365;
static constexpr int RankingMailDays = 14;

// The receiver "" stands for everybody.
static void Post(Call& call, int kind, const std::string& receiver, std::int64_t days,
                 const JsonValue& letter) {
    // Clearing out here keeps the table small; the rows in takenMails go along by their cascade.
    // Waiting checks the expiry itself and does not depend on this.
    call.Db.Run("DELETE FROM mails WHERE expirationDate <= ?", {ToInDate(call.Now)});
    call.Db.Run("INSERT INTO mails VALUES (?, ?, nullif(?, ''), ?, ?)",
                {call.NewInDate(), kind, receiver, ToInDate(call.Now + std::chrono::days(days)),
                 letter.ToJson()});
}

void SendRankingMail(Call& call, const std::string& receiver, const JsonValue& item) {
    // Such an account keeps its rank in the ranking and merely gets no mail.
    if (IsPlayedAccount(call, receiver)) return;
    JsonValue items;
    items.Add(JsonValue::Object({{"item", item}}));
    Post(call, RankingKind, receiver, RankingMailDays, JsonValue::Object({{"items", items}}));
}

void MarkMailTaken(Call& call, const std::string& inDate) {
    // Selecting from mails makes an unknown in-date, or another player's mail, insert nothing. A
    // second marking meets the primary key (owner, mail) and is ignored.
    call.Db.Run(
        "INSERT OR IGNORE INTO takenMails SELECT inDate, ?2 FROM mails "
        "WHERE inDate = ?1 AND ifnull(receiver, ?2) = ?2",
        {inDate, call.Player});
}

// What waits for the asking player, newest first; with an in-date only that mail.
static JsonValue Waiting(Call& call, std::int64_t limit, const std::string& inDate = "") {
    const std::int64_t kind = call.Args.Whole("kind", OperatorKind, RankingKind);
    // Paying comes before the query, so that the mails for a week that has just ended are already
    // in this answer.
    if (kind == RankingKind) PayFinishedRankings(call);
    // With ifnull a mail without a receiver matches whoever asks, also a player who joined after
    // it was sent.
    const JsonValue rows = call.Db.All(
        "SELECT inDate, expirationDate, letter FROM mails "
        "WHERE kind = ?1 AND ifnull(receiver, ?2) = ?2 AND expirationDate > ?3 "
        "AND ?4 IN ('', inDate) AND inDate NOT IN (SELECT mail FROM takenMails WHERE owner = ?2) "
        "ORDER BY inDate DESC LIMIT ?5",
        {kind, call.Player, ToInDate(call.Now), inDate, limit});
    JsonValue mails = JsonValue::List();
    for (const JsonValue& row : rows.Elements()) {
        JsonValue mail = JsonValue::Parse(row["letter"].ToText());
        // Both dates are columns and not part of the stored letter, so they are added to each
        // answer.
        for (const char* key : {"inDate", "expirationDate"}) mail.Set(key, row[key]);
        mails.Add(std::move(mail));
    }
    return mails;
}

void SendCouponMail(Call& call, const std::string& code, const JsonValue& items) {
    // Goes out under the operator's kind and is listed with that mail. The "coupon" entry is what
    // WaitingCouponMail searches for, so the two must keep the same key.
    Post(call, OperatorKind, call.Player, MostDays,
         JsonValue::Object({{"title", code}, {"content", ""}, {"items", items}, {"coupon", code}}));
}

std::string WaitingCouponMail(Call& call, const std::string& code) {
    const JsonValue mail = call.Db.First(
        "SELECT inDate FROM mails WHERE receiver = ?1 AND json_extract(letter, '$.coupon') = ?2 "
        "AND inDate NOT IN (SELECT mail FROM takenMails WHERE owner = ?1)",
        {call.Player, code});
    return mail["inDate"].ToText();
}

static JsonValue List(Call& call) {
    return JsonValue::Object(
        {{"postList", Waiting(call, call.Args.Whole("limit", 1, MostListed))}});
}

static JsonValue Receive(Call& call) {
    // Asks through Waiting, so a mail that is taken, expired or of another kind than the request
    // names is not found either.
    const JsonValue mail = Waiting(call, 1, call.Args.Name("inDate"))[0];
    if (mail.IsNull()) throw NotFound("mail");
    return JsonValue::Object({{"postItems", mail["items"]}});
}

static JsonValue ReceiveAll(Call& call) {
    // Covers one kind and its newest 100 mails; older ones come up once these are marked as taken.
    // Entry i of "postItems" is the item list of the mail at entry i of "inDates".
    const JsonValue mails = Waiting(call, MostListed);
    JsonValue items = JsonValue::List(), inDates = JsonValue::List();
    for (const JsonValue& mail : mails.Elements()) {
        items.Add(mail["items"]);
        inDates.Add(mail["inDate"]);
    }
    return JsonValue::Object({{"postItems", items}, {"inDates", inDates}});
}

static JsonValue Send(Call& call) {
    Post(call, OperatorKind, "", call.Args.Whole("days", 1, MostDays),
         JsonValue::Object({{"title", call.Args.Name("title", MostTextBytes)},
                            {"content", call.Args.Text("content", MostTextBytes)},
                            {"items", call.Args.List("items", MostItems)}}));
    // The mail itself waits in the table; this message lets running games hear of it.
    TellEverybody(call, "mail", call.Args.Name("title", MostTextBytes),
                  call.Args.Text("content", MostTextBytes));
    return {};
}

static const Topic topic(R"(
    CREATE TABLE IF NOT EXISTS mails (
        inDate TEXT PRIMARY KEY,
        kind INTEGER NOT NULL,
        receiver TEXT REFERENCES accounts ON DELETE CASCADE,
        expirationDate TEXT NOT NULL,
        letter TEXT NOT NULL);
    CREATE TABLE IF NOT EXISTS takenMails (
        mail TEXT NOT NULL REFERENCES mails ON DELETE CASCADE,
        owner TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
        PRIMARY KEY (owner, mail)))",
                         {{"mail.list", eAccess::Player, &List},
                          {"mail.receive", eAccess::Player, &Receive},
                          {"mail.receiveAll", eAccess::Player, &ReceiveAll},
                          {"mail.send", eAccess::Operator, &Send}});

}  // namespace game::service
