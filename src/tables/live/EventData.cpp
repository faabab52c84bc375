#include "tables/live/EventData.h"

#include <algorithm>

namespace game {

constexpr EventData Events[] = {
    {"event_100", "props/die5"},      {"event_200", "props/chest-closed"},
    {"event_300", "money/pet_char"},  {"event_400", "props/stamper"},
    {"event_500", "props/card-back"}, {"event_600", "props/gift"},
};

const EventData* EventData::Find(std::string_view eventKey) {
    const auto event = std::ranges::find(Events, eventKey, &EventData::Name);
    return event == std::end(Events) ? nullptr : event;
}

}  // namespace game
