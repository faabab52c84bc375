#pragma once

#include <string_view>

namespace game {

// The pictures of a regular event: that of its button and those of its three currencies.
struct EventData {
    std::string_view Name;  // the `event_key` of the event
    std::string_view EventIcon;
    std::string_view DrawIcon = "money/event_draw";
    std::string_view ExchangeIcon = "money/event_exchange";
    std::string_view SpecialExchangeIcon = "money/event_special_exchange";

    static const EventData* Find(std::string_view eventKey);  // null for an unknown key
};

}  // namespace game
