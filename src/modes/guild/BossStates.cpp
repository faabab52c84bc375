// What the figures of the three guild bosses play, and where in their clips a pattern goes on.

#include "battle/actor/BossDeath.h"

namespace game {
namespace {

using engine::State;
using engine::States;

bool Define(const std::string& set, std::vector<State> own) {
    States::Define(set, {{.Name = "Idle", .Clip = "idle", .Loops = true},
                         {.Name = "Move", .Clip = "run", .Loops = true},
                         BossDeath()});
    return States::Define(set, std::move(own));
}

// She squats and hops, and only then rolls off.
const bool isHenDefined =
    Define("rolling hen", {{.Name = "Attack",
                            .Clip = "attack",
                            .Seconds = 1,
                            .Loops = true,
                            .Cues = {{"hit", "EventAttack", 0.5F}}},
                           {.Name = "PatternRoll",
                            .Clip = "lay",
                            .Next = "Rolling",
                            .Cues = {{"", "BossGuildPattern", 1.0F, 0}}},
                           {.Name = "Rolling", .Clip = "roll", .Loops = true}});

const bool isRamDefined = Define(
    "thunder ram", {{.Name = "Attack",
                     .Clip = "attack",
                     .Seconds = 1.8F,
                     .Cues = {{"hit", "BossGuildPattern", 0.3F, 0}, {"", "EventAttackEnd", 1.0F}},
                     .Rest = "idle"},
                    {.Name = "PatternThunder", .Clip = "thunder", .Loops = true}});

const bool isDragonDefined = Define(
    "kettle dragon",
    {{.Name = "Attack",
      .Clip = "fire",
      .Seconds = 1.4F,
      .Cues = {{"fire", "BossGuildPattern", 0.4F, 0}, {"", "BossGuildPatternEnd", 1.0F, 0}},
      .Rest = "idle"},
     {.Name = "PatternFireWall",
      .Clip = "wall",
      .Cues = {{"wall", "BossGuildPattern", 0.56F, 1}, {"", "BossGuildPatternEnd", 1.0F, 1}}}});

}  // namespace
}  // namespace game
