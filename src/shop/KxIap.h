#pragma once

#include <string>
#include <string_view>

namespace game::KxIap {

// The currency of the device's store; "" until that has started.
std::string& IsoCurrencyCode();

// The key under which purchases of a product are counted. That of an event's product gains the
// number of the running event, so that each event starts with fresh records.
std::string ReplaceProductToEventId(std::string_view productKey);

}  // namespace game::KxIap
