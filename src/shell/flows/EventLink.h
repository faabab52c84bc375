#pragma once

#include <string_view>

// The way from a wing or costume that an event gives to the page on which it is offered.
namespace game {

bool IsRunningEvent(int eventId);            // 0 is none
bool IsRunningEvent(std::string_view type);  // of its quests or pass: "event_100"

// Leaves the training screen for the page that the row's `event_guide_key` names. When that event
// is not running it tells the player so, and answers false.
bool FollowEventLink(int eventId, std::string_view guideKey);

}  // namespace game
