#pragma once

#include <string>

#include "shell/kinds/Readouts.h"

namespace game {

class UserDataEntity;
struct PetInfo;

// The values of a pet in words. It must have its row; its owner may be null.
namespace PetTexts {

std::string GetAtkToString(const PetInfo& pet);
std::string GetMaxHpToString(const PetInfo& pet);
std::string GetAtkSpeedToString(const PetInfo& pet);
std::string GetNeedMpToString(const PetInfo& pet, const UserDataEntity* owner);
std::string GetAtkTargetToString(const PetInfo& pet);
std::string GetSkillName(const PetInfo& pet);
std::string GetSkillDesc(const PetInfo& pet, const UserDataEntity* owner, double addPer = 100,
                         bool isShowAddPer = false);
std::string GetAdventureEffectToString(const PetInfo& pet);

// A line of its dice options with the hero's bonus on them.
StatText PetDiceStatText(const PetInfo& pet, int line);
std::string GetDiceGrade(const PetInfo& pet, int line);

}  // namespace PetTexts
}  // namespace game
