/*
 * Gives the operator's commands to the embedded service. Each one ends in the local Send, which
 * goes directly to the connection and not through the client's Dispatch. Such a request therefore
 * has no time-out, is not counted for BackendFaults and is not abandoned at a sign-out. What
 * cannot be sent is answered by Refuse, so callers get a Request in either case.
 */
#include "backend/Operator.h"

#include "Prelude.h"
#include "backend/Client.h"
#include "backend/EmbeddedConnection.h"
#include "core/rewards/Rewards.h"
#include "engine/base/Background.h"

namespace game::Operator {

using Backend::Request;

// Copies of a Request share one answer, so delivering to the captured copy reaches the one
// returned. Delivery is posted, so that a refusal, like a real answer, is not made within the call
// itself.
static Request Refuse(const std::string& why) {
    const Request answer;
    Background::Post([answer, why] { answer.Deliver(MakeFailure(eFailure::Other, why)); });
    return answer;
}

static Request Send(std::string name, std::initializer_list<JsonValue::Member> arguments) {
    // The cast gives null both when nothing is open and when the service is of another kind, so
    // both are refused alike.
    auto* embedded = dynamic_cast<EmbeddedConnection*>(Backend::Client().Service.get());
    if (!embedded) return Refuse("the service is not the embedded one");
    const Request answer;
    embedded->SendAsOperator({std::move(name), "", JsonValue::Object(arguments)},
                             [answer](BackendReply reply) { answer.Deliver(std::move(reply)); });
    return answer;
}

// A player who was sent something that the game does not know would take it and get nothing.
static bool AreKnown(const std::vector<Item>& items) {
    // Looks at Type alone. An empty list passes, which lets a mail go out without items.
    return std::ranges::none_of(items, [](const Item& item) {
        return Utils::ReplaceItemType(item.Type) == eItemType::none;
    });
}

// Counts travel as texts: 5 of a kind become an "itemCount" of "5" beside the nested "item".
// Starting from List() keeps the result a list even without items.
static JsonValue ToEntries(const std::vector<Item>& items) {
    JsonValue entries = JsonValue::List();
    for (const Item& item : items) {
        entries.Add(JsonValue::Object(
            {{"itemCount", std::to_string(item.Count)},
             {"item", JsonValue::Object({{"itemType", item.Type}, {"itemType2", item.Type2}})}}));
    }
    return entries;
}

Request AddCoupon(const std::string& code, const std::vector<Item>& items, int uses) {
    // Checked before anything is sent, so one unknown kind refuses the whole coupon and not just
    // that item.
    if (!AreKnown(items)) return Refuse("no such kind of item");
    return Send("coupons.add", {{"code", code}, {"items", ToEntries(items)}, {"uses", uses}});
}

Request SendMail(const std::string& title, const std::string& content,
                 const std::vector<Item>& items, int days) {
    if (!AreKnown(items)) return Refuse("no such kind of item");
    return Send(
        "mail.send",
        {{"title", title}, {"content", content}, {"items", ToEntries(items)}, {"days", days}});
}

Request PostNotice(const std::string& title, const std::string& content) {
    return Send("notices.post", {{"title", title}, {"content", content}});
}

Request SetMaintenance(bool isOn) { return Send("status.setMaintenance", {{"isOn", isOn}}); }
Request SetVillagers(bool isOn) { return Send("villagers.set", {{"isOn", isOn}}); }

Request SetLatestVersion(const std::string& version, bool isNeeded) {
    return Send("status.setVersion", {{"version", version}, {"isNeeded", isNeeded}});
}

Request SetBlocked(const std::string& ownerInDate, bool isBlocked) {
    return Send("account.setBlocked", {{"owner", ownerInDate}, {"isBlocked", isBlocked}});
}

Request CorrectRow(const std::string& table, const std::string& ownerInDate,
                   const JsonValue& columns) {
    return Send("rows.correct", {{"table", table}, {"owner", ownerInDate}, {"columns", columns}});
}

Request SendRealtime(const std::string& kind, const std::string& title,
                     const std::string& content) {
    // The kind must be one that Realtime's Deliver compares with; for another, the running games
    // call no callback.
    return Send("realtime.send", {{"kind", kind}, {"title", title}, {"content", content}});
}

Request BanFromChat(const std::string& ownerInDate, int seconds) {
    return Send("chat.ban", {{"owner", ownerInDate}, {"seconds", seconds}});
}

Request GetLogs(int limit) { return Send("logs.list", {{"limit", limit}}); }

}  // namespace game::Operator
