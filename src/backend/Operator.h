#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "backend/Backend.h"

// What those who run the embedded service can do; no request of a player leads here. It takes its
// turn among the requests, and its answer need not be waited for.
namespace game::Operator {

struct Item {
    std::string Type;  // the name of an item kind
    std::int64_t Count = 1;
    std::string Type2{};
};

// Each account may use a coupon once; `uses` is the most accounts that may.
Backend::Request AddCoupon(const std::string& code, const std::vector<Item>& items,
                           int uses = 1000);
// To all accounts, also to those that are made before it expires.
Backend::Request SendMail(const std::string& title, const std::string& content,
                          const std::vector<Item>& items, int days = 7);
Backend::Request PostNotice(const std::string& title, const std::string& content);
Backend::Request SetMaintenance(bool isOn);
// The other players. Only the real game has them unasked; tests and states ask here.
Backend::Request SetVillagers(bool isOn);
Backend::Request SetLatestVersion(const std::string& version, bool isNeeded);
Backend::Request SetBlocked(const std::string& ownerInDate, bool isBlocked);
// Writes any columns of a player's row, such as "changeUserData".
Backend::Request CorrectRow(const std::string& table, const std::string& ownerInDate,
                            const engine::JsonValue& columns);
// To all running games: "event" with a title, "offline", "applicant", "approved" or "rejected".
Backend::Request SendRealtime(const std::string& kind, const std::string& title = "",
                              const std::string& content = "");
Backend::Request BanFromChat(const std::string& ownerInDate, int seconds);  // 0 lifts it
Backend::Request GetLogs(int limit);  // "rows", newest first: "type", "values", "gamerInDate"

}  // namespace game::Operator
