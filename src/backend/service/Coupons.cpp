// Codes that give items, to each account once. The case of their letters does not matter.
// The items travel as a mail, so the code answers again until an upload holds them.

#include <limits>

#include "backend/service/Mail.h"

namespace game::service {

static JsonValue Use(Call& call) {
    const JsonValue coupon = call.Db.First(
        "SELECT code, items, usesLeft FROM coupons WHERE code = ?", {call.Args.Name("code")});
    if (coupon.IsNull()) throw NotFound("coupon");
    const std::string code = coupon["code"].ToText();
    const JsonValue items = JsonValue::Parse(coupon["items"].ToText());
    if (call.Db.Run("INSERT OR IGNORE INTO couponUses VALUES (?, ?)", {code, call.Player}) != 0) {
        if (coupon["usesLeft"].ToWhole() == 0) throw NotNow("the coupon is used up");
        call.Db.Run("UPDATE coupons SET usesLeft = usesLeft - 1 WHERE code = ?", {code});
        SendCouponMail(call, code, items);
    }
    const std::string mail = WaitingCouponMail(call, code);
    if (mail.empty()) throw Taken("the coupon");
    return JsonValue::Object({{"itemObject", items}, {"inDate", mail}});
}

static JsonValue Add(Call& call) {
    if (call.Db.Run("INSERT OR IGNORE INTO coupons VALUES (?, ?, ?)",
                    {call.Args.Name("code"), call.Args.List("items", MostItems).ToJson(),
                     call.Args.Whole("uses", 1, std::numeric_limits<int>::max())}) == 0) {
        throw Taken("the code");
    }
    return {};
}

static const Topic topic(R"(
    CREATE TABLE IF NOT EXISTS coupons (
        code TEXT PRIMARY KEY COLLATE NOCASE,
        items TEXT NOT NULL,
        usesLeft INTEGER NOT NULL);
    CREATE TABLE IF NOT EXISTS couponUses (
        code TEXT NOT NULL REFERENCES coupons ON DELETE CASCADE,
        owner TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
        PRIMARY KEY (owner, code)))",
                         {{"coupons.use", eAccess::Player, &Use},
                          {"coupons.add", eAccess::Operator, &Add}});

}  // namespace game::service
