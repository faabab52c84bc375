// The states that the figures of heroes and monsters play, and the events that their clips raise.
// Each event that the game waits for has a time of its own, for a figure whose clip lacks the mark.

#include "battle/actor/BossDeath.h"

namespace game {
namespace {

using engine::State;
using engine::States;

const std::vector<State::Cue> Strike = {
    {"hit", "EventAttack", 0.5F}, {"shoot", "EventAttack"}, {"burst", "EventAttack"}};

// Every monster strikes once a second, however long its clip is.
bool DefineMonster() {
    return States::Define(
        "monster",
        {{.Name = "Idle", .Clip = "idle", .Loops = true},
         {.Name = "Move", .Clip = "run", .Loops = true},
         {.Name = "Attack", .Clip = "attack", .Seconds = 1, .Loops = true, .Cues = Strike},
         {.Name = "FollowThrough", .Clip = "attack", .Seconds = 1, .Next = "Idle"},
         {.Name = "Death",
          .Clip = "die",
          .Cues = {{"", "EventHush", 0.86F}, {"gone", "EventDeathEnd", 1.0F}}},
         BossDeath()});
}

// The names end in the number of the costume; those with 0 serve every costume. A hero who has
// fallen lies until the driver begins anew, so "Death" raises nothing.
bool DefineHero() {
    for (const std::string weapon : {"dagger_0", "bow_0"}) {
        States::Define("hero", {{.Name = "Idle_" + weapon, .Clip = "idle", .Loops = true},
                                {.Name = "Move_" + weapon, .Clip = "run", .Loops = true},
                                // A new hero has half the speed, and so strikes once a second.
                                {.Name = "Attack_" + weapon,
                                 .Clip = "attack",
                                 .Seconds = 0.5F,
                                 .Loops = true,
                                 .Speed = "AttackSpeed",
                                 .Cues = Strike,
                                 .Rest = "idle"},
                                {.Name = "Open_" + weapon,
                                 .Clip = "open",
                                 .Next = "Idle_" + weapon,
                                 .Cues = {{"land", "CameraShake"}}}});
    }
    for (const std::string clip :
         {"MultiSlash", "ThunterFork", "WheelWind", "RainShot", "WheelShot", "LaserShot"}) {
        States::Define("hero", {{.Name = clip + "_0", .Clip = clip}});
    }
    return States::Define(
        "hero",
        {{.Name = "Idle", .Clip = "idle", .Loops = true},
         {.Name = "Death_0", .Clip = "die"},
         {.Name = "Roll_0", .Clip = "Roll", .Speed = "RollSpeed"},
         {.Name = "DashSlash_0",
          .Clip = "DashSlash",
          .Speed = "DashSwordSpeed",
          .Cues = {{"hit", "EventDashSword", 0.3F}}},
         {.Name = "ThunterSlash_0",
          .Clip = "ThunterSlash",
          .Cues = {{"hit 1", "EventSwordSkill3_1", 0.2F}, {"hit 2", "EventSwordSkill3_2", 0.6F}}}});
}

// For marks and effects that open with "play" and then stay.
bool DefineLasting() {
    return States::Define("lasting", {{.Name = "play", .Clip = "play", .Next = "loop"},
                                      {.Name = "loop", .Clip = "loop"}});
}

const bool areDefined = DefineMonster() && DefineHero() && DefineLasting();

}  // namespace
}  // namespace game
