#pragma once

#include <string>

#include "shell/ePopup.h"

namespace game {

struct GuideMissionSpecData;

// What follows from a row of "GuideMission" alone.
namespace GuideRules {

// Summons count beyond what is asked, and keep the rest for the next such mission.
bool IsSummon(const GuideMissionSpecData& mission);

int GetProgress(const GuideMissionSpecData& mission);  // as it is shown
std::string GetDesc(const GuideMissionSpecData& mission);
std::string GetHint(const GuideMissionSpecData& mission);  // how to do what needs no touch

std::string GetGuidPath(const GuideMissionSpecData& mission);  // "" when there is nothing to touch
ePopup GetScreenToOpen(const GuideMissionSpecData& mission);   // by a tap on the mission

// "00005" for the levels of which the analytics service hears, "" for the others.
std::string MissionFunnelName(int level);

}  // namespace GuideRules
}  // namespace game
