#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/time/Routine.h"
#include "playerdata/UserDataEntity.h"

// What happens to the record of our own player. Each part of the record declares its operations in
// this namespace, beside its type. Those that change it do not save: their callers do.
namespace game::KxUserData {

// Before the first load and after a logout it holds an empty record, which is never saved.
UserDataEntity& Mine();
bool IsLoaded();

// Keeps the record on the device. Any number of calls in a frame are one write at its end, so an
// action is stored whole. While the game cannot save (a pause, the clock being fetched) the wish
// is remembered.
void SaveData();

// For the moment after which the process may end: it waits for nothing.
void SaveAtOnce();

// Saves what this frame leaves, and ends when the disk has it, or after two seconds. For what must
// be known after a restart before the service hears of it.
engine::Routine SaveToDisk();

// Saves and uploads. With a delay, in game seconds, each call starts the wait anew and only the
// last callback counts. A failure leads back to the intro, unless only the connection is missing
// and nobody waits. The callback is dropped then, and with it any token that it holds.
void SaveServerData(std::function<void()> onSuccess = {}, double delay = 0);

// Writes the public row: the guild record and what other players see of the profile.
void SaveGuildUserData();

// Both tell whether it worked. The second writes all three rows or none.
void SavePvpData(std::function<void(bool)> onResult = {}, bool onlyLocalSave = false);
void SaveAllServerData(std::function<void(bool)> onResult = {});

// The record as a save text.
std::string GetUserDataString();

}  // namespace game::KxUserData
