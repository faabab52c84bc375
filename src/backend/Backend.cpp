#include "backend/Backend.h"

#include "Prelude.h"
#include "backend/Client.h"
#include "services/ServiceSettings.h"

namespace game::Backend {

static JsonValue With(std::initializer_list<JsonValue::Member> arguments) {
    return JsonValue::Object(arguments);
}

Request Initialize() {
    return SendOpenly("status.hello", {}, [](JsonValue&) { Client().IsInitialized = true; });
}

bool IsInitialized() { return Client().IsInitialized; }
Request GetServerTime() { return SendOpenly("status.time"); }
Request GetLatestVersion() { return SendOpenly("status.version"); }
std::string DeviceCountry() { return ServiceSettings::DeviceCountry; }

// A chart may return to earlier contents, and so to an earlier id. No old copy may then pass for
// the one in use.
static void DropOutdatedCharts(JsonValue& list) {
    std::erase_if(Client().Charts, [&](const auto& copy) {
        return std::ranges::none_of(list["rows"].Elements(), [&](const JsonValue& row) {
            return row["selectedChartFileId"].ToText() == copy.second.FileId;
        });
    });
}

Request GetChartList() { return SendOpenly("charts.list", {}, &DropOutdatedCharts); }

Request GetChartContents(const std::string& fileId) {
    return SendOpenly("charts.contents", With({{"fileId", fileId}}));
}

Request GetChartAndSave(const std::string& fileId, const std::string& key) {
    return SendOpenly("charts.contents", With({{"fileId", fileId}}), [=](JsonValue& body) {
        Client().Charts[key] = {fileId, body["rows"]};
    });
}

JsonValue GetLocalChart(std::string_view key) {
    const auto copy = Client().Charts.find(key);
    return copy == Client().Charts.end() ? JsonValue() : copy->second.Rows;
}

void DeleteLocalChart(std::string_view name) {
    std::erase_if(Client().Charts, [&](const auto& copy) {
        return copy.first == name || copy.first == std::string(name) + copy.second.FileId;
    });
}

Request GetMyRows(const std::string& table) { return Send("rows.mine", With({{"table", table}})); }

Request InsertRow(const std::string& table, const JsonValue& columns) {
    return Send("rows.insert", With({{"table", table}, {"columns", columns}}));
}

Request UpdateRow(const std::string& table, const std::string& inDate, const JsonValue& columns) {
    return Transaction({{table, inDate, columns}});
}

Request Transaction(const std::vector<RowUpdate>& updates,
                    const std::vector<std::string>& takenMails) {
    JsonValue rows = JsonValue::List(), mails = JsonValue::List();
    for (const RowUpdate& row : updates) {
        rows.Add(With({{"table", row.Table}, {"inDate", row.InDate}, {"columns", row.Columns}}));
    }
    for (const std::string& inDate : takenMails) mails.Add(inDate);
    JsonValue arguments;
    arguments.Set("updates", std::move(rows));
    arguments.Set("takenMails", std::move(mails));
    return Send("rows.update", std::move(arguments));
}

Request GetRowsOf(const std::string& table, const std::string& ownerInDate) {
    return Send("rows.ofOwner", With({{"table", table}, {"owner", ownerInDate}}));
}

Request GetRow(const std::string& table, const std::string& inDate,
               const std::string& ownerInDate) {
    return Send("rows.one", With({{"table", table}, {"inDate", inDate}, {"owner", ownerInDate}}));
}

Request UpdateScore(const std::string& rankingId, const std::string& table,
                    const std::string& inDate, const JsonValue& columns) {
    return Send(
        "rankings.push",
        With({{"ranking", rankingId}, {"table", table}, {"inDate", inDate}, {"columns", columns}}));
}

Request GetMyRank(const std::string& rankingId, int neighbours) {
    return Send("rankings.mine", With({{"ranking", rankingId}, {"neighbours", neighbours}}));
}

Request GetRankList(const std::string& rankingId, int limit) {
    return Send("rankings.best", With({{"ranking", rankingId}, {"limit", limit}}));
}

Request GetRankings() { return Send("rankings.list"); }

Request GetRankRewards(const std::string& rankingId) {
    return Send("rankings.rewards", With({{"ranking", rankingId}}));
}

Request GetMails(eMailKind kind, int limit) {
    return Send("mail.list", With({{"kind", static_cast<int>(kind)}, {"limit", limit}}));
}

Request ReceiveMail(eMailKind kind, const std::string& inDate) {
    return Send("mail.receive", With({{"kind", static_cast<int>(kind)}, {"inDate", inDate}}));
}

Request ReceiveAllMails(eMailKind kind) {
    return Send("mail.receiveAll", With({{"kind", static_cast<int>(kind)}}));
}

Request GetNotices(int limit, const std::string& language) {
    return SendOpenly("notices.list", With({{"limit", limit}, {"language", language}}));
}

Request UseCoupon(const std::string& code) { return Send("coupons.use", With({{"code", code}})); }

Request InsertLog(const std::string& type, const JsonValue& values, int daysToKeep) {
    return Send("logs.insert", With({{"type", type}, {"values", values}, {"days", daysToKeep}}));
}

Request SetRandomPick(const std::string& tableId, ePickKind kind, int score) {
    return Send("picks.enter",
                With({{"table", tableId}, {"kind", static_cast<int>(kind)}, {"score", score}}));
}

Request GetRandomPicks(const std::string& tableId, ePickKind kind, int score, int gap, int count) {
    return Send("picks.draw", With({{"table", tableId},
                                    {"kind", static_cast<int>(kind)},
                                    {"score", score},
                                    {"gap", gap},
                                    {"count", count}}));
}

}  // namespace game::Backend
