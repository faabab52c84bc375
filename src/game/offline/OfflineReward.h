#pragma once

#include "Prelude.h"

namespace game {

struct OfflineUserData;

// What the hero earns at the best stage while the player is away.
namespace OfflineReward {

// Pays for the time since the last save, if it was long enough, and shows what was paid. It also
// shows again what the end of the game has closed unanswered.
void Check();

inline Event<const OfflineUserData*> CallEarned;  // when it has been paid

// The item that is worth some hours away; the advert's bonus is included.
void PayHours(double hours);

int BatchSeconds();  // in which `off_reward_kill_cnt` monsters fall
int MaxSeconds();    // that count

}  // namespace OfflineReward
}  // namespace game
