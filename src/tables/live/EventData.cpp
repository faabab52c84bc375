/*
 * Looks up the pictures of a regular event by its key, scanning a fixed array from the front and
 * returning a pointer into it, or null.
 */
#include "tables/live/EventData.h"

#include <algorithm>

namespace game {

constexpr EventData Events[] = {
    {"event_100", "occasions/event_100"}, {"event_200", "occasions/event_200"},
    {"event_300", "occasions/event_300"}, {"event_400", "occasions/event_400"},
    {"event_500", "occasions/event_500"}, {"event_600", "occasions/event_600"},
};

const EventData* EventData::Find(std::string_view eventKey) {
    const auto event = std::ranges::find(Events, eventKey, &EventData::Name);
    return event == std::end(Events) ? nullptr : event;
}

}  // namespace game
