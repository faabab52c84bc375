/*
 * Sorts the player into a country group and names the records under which purchases are counted.
 * The group comes from the shared currency code, or from the device's place while that code is
 * empty, and is written both to the shared constants and to the user data.
 */
#include "core/online/KxIap.h"

#include "core/Constants.h"
#include "core/rules/Country.h"
#include "engine/base/Text.h"
#include "playerdata/ProfileUserData.h"
#include "tables/live/EventTables.h"

namespace game::KxIap {

std::string& IsoCurrencyCode() {
    static std::string code;
    return code;
}

void SettleCountry() {
    const std::string& currency = IsoCurrencyCode();
    std::string& group = Utils::Shared().CURRENCY_COUNTRY;
    group = currency.empty() ? Utils::GetLocalCountry() : Utils::GetCountryCode(currency);
    KxUserData::SetCountryCode(group);
}

// With event 12 running, "event_iap_3" splits into "event_iap_" and "3" and becomes
// "event_iap_12_3"; without a running event the number is 0.
std::string ReplaceProductToEventId(std::string_view productKey) {
    const std::vector<std::string_view> parts = Split(productKey, '_');
    const std::string_view last = parts.back();
    const std::string_view front = productKey.substr(0, productKey.size() - last.size());
    const auto within = [&](const EventSpecData* event) {
        return Format("{0}{1}_{2}", front, event ? event->rNo : 0, last);
    };

    if (front == "special_iap_") return within(KxSpecData::GetSpecialEvent());
    const bool isEventLook =
        front == "event_" && (Contains(last, "costume") || Contains(last, "wing"));
    if (isEventLook || front == "event_iap_" || front == "pass_event_")
        return within(KxSpecData::GetEvent());
    return std::string(productKey);
}

}  // namespace game::KxIap
