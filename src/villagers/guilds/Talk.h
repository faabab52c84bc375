#pragma once

#include <string>
#include <vector>

#include "villagers/Villager.h"

namespace game::villagers {

// A line that makes the members reload their guild, for what the villager has just done.
void AnnounceAs(Call& call, const std::string& villager, Moment at, const std::string& guild,
                const char* textKey, const std::string& value);

// Its lines are "villager_chat_morning_1" and so on. None comes again before all were used.
struct Occasion {
    const char* Name;
    bool IsPersonal;  // said to the asking player, and counted for him
    bool IsDaily;     // at most once a day
};

struct Cue {
    Moment At;
    std::string Speaker;
    Occasion For;
};

void Say(Call& call, const std::string& guild, std::vector<Cue> cues);

}  // namespace game::villagers
