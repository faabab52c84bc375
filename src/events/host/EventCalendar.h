#pragma once

#include <string_view>

// A developer's ways to an event, which is named by its `event_key`.
namespace game::EventCalendar {

// To its next run; 0 while it runs. Throws a DataError if the calendar has none.
double SecondsUntil(std::string_view eventKey);

// For scripts: sleeps until a regular event runs, adds Event Tickets and opens its screen.
void Visit(std::string_view eventKey, int tickets = 0);

}  // namespace game::EventCalendar
