#pragma once

#include <memory>

#include "engine/time/Pending.h"

namespace game {
struct PlayerRecords;
}

namespace game::KxUserData {

// Loads the player who is signed in, from the service and the device, and tells whether it worked.
// When it did not, the way back to the intro or the error panel is already taken care of.
engine::Pending<bool> InitData();

// Makes these records our player's. A load ends with it; tests and benches may begin with it.
void Adopt(std::unique_ptr<PlayerRecords> records, bool isNewUser);

// Grants the first tickets of every mode that is open by now. Needs the tables; it runs by itself
// after a load, and is called again whenever a content opens.
void ApplyFirstOpenContentsSetting();

bool IsNewUser();         // the service had no save of this player
bool IsChangeUserData();  // an operator's correction was taken and waits for an upload to clear it

// Forgets the loaded player, without saving.
void LogOut();

// What every logout button does: pauses, uploads everything, signs out and loads the intro. When
// the upload fails the player stays signed in and the device keeps its copies.
void SignOut();

// Ends the account with all that it owns, and loads the intro. When the service does not agree, the
// player is told and stays.
void DeleteAccount();

}  // namespace game::KxUserData
