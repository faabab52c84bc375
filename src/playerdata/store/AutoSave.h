#pragma once

namespace game::KxUserData {

// The timers for uploads, the progress row and the backup log. The options set their pace.
void StartAutoSave();
void StopAutoSave();

// Writes the progress row, through which the rankings are fed too.
void LogDataSave();

// Only for outside accounts whose country is known.
void UpdateCrystalRank();

bool HasOutsideAccount();  // he is no guest

}  // namespace game::KxUserData
