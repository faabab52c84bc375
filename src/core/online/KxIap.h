#pragma once

#include <string>
#include <string_view>

namespace game::KxIap {

// The currency of the device's store; "" until that has started.
std::string& IsoCurrencyCode();

// Whether the store has answered that nothing is sold here, or has not answered at all. Then no
// offer opens by itself.
inline bool IsStoreClosed = false;

// Gives the loaded player a country group if there is none: by the store's currency, or else by the
// place of the device.
void SettleCountry();

// The key under which purchases of a product are counted. That of an event's product gains the
// number of the running event, so that each event starts with fresh records.
std::string ReplaceProductToEventId(std::string_view productKey);

}  // namespace game::KxIap
