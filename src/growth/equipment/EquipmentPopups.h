#pragma once

#include "growth/equipment/EquipmentRules.h"

// The popups that work on one piece, or on one type.
namespace game {

void OpenEquipmentLevelUp(const EquipmentSpecData& row);
void OpenEquipmentMerge(const EquipmentSpecData& row);
void CelebrateEquipment(const EquipmentSpecData& row);  // on the page below them
void OpenEquipDisassemble(const EquipmentSpecData& row);
void OpenEnhanceSkillChange(const EquipmentSpecData& row);
void OpenEquipChange(eEquipmentType type);

}  // namespace game
