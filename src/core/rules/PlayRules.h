#pragma once

#include "core/enums/ItemType.h"

namespace game {

enum class eButtonUnlockType : int;
enum class ePassType : int;
enum class eVipBuffType : int;

// Small rules that many screens ask in the same way.
namespace Utils {

// A button without a row in "ContentsUnlock" is never locked.
bool IsContentLock(eButtonUnlockType button);
int GetMaxSkillSlot();

// The first VIP level that gives the buff; 0 when none does.
int GetVipUnlockLevel(eVipBuffType buff);

// How far the player has come on a pass.
double GetPassMyCnt(ePassType pass);

// The factor of the fast game speed.
float GetAddGameSpeed();

// Fractions: 0.2 is a fifth.
double GetItemDropPer(bool isOnlyAddPer = false);
double GetOfflineRewardAddPer();
double GetCrystalDungeonRewardAddPer();
double GetTrainingDiscountPer();

// A yes starts the cool-down; a no tells the player how long it still lasts.
bool IsCanPresetChange();
// What a tap on a preset does, on whichever screen. A refusal is told.
bool TryChangePreset(int preset);
bool IsEmptyPreset(int preset);  // it has no skills
// Tells whoever chose such a preset.
void WarnOfEmptyPreset(int preset);

int GetCloverExp(int level);
int GetWingEssenceInventorySize();

// Whether the kind is kept in the arena record, which then needs saving too.
bool IsPvpUserData(eItemType type);

// Frames a second.
int GetGameFrame();

}  // namespace Utils
}  // namespace game
