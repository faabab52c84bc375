#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "Prelude.h"
#include "core/enums/Grade.h"
#include "core/enums/ItemType.h"
#include "core/enums/PetEnums.h"
#include "core/enums/SummonType.h"
#include "engine/base/Color.h"

namespace game {

enum class eBuffIcon { none, special_buff };

// What stands behind the offer on a package's card.
struct UICellPackageBGData {
    std::string Background;
    std::string Character;
};

// How the costume screens show an outfit in motion.
struct UICostumeData {
    std::string Figure;
    std::span<const std::string_view> ClipOrder;  // played round and round
};

// Which picture and which colour stands for a thing of the game. Pictures are answered by the names
// under which they were baked, for the image of a widget or sprite, and as "" when there is none.
// The answers stay valid for ever. Ids are those of the tables.
namespace KxRes {

using PictureName = const std::string&;

// For cells, labels and titles alike. All grades beyond `sss` share one colour.
Color GetGradeColor(eGrade grade);
Color GetGradeColor(int grade);
Color GetGradeColor(std::string_view grade);  // in any letter case

// Items and currencies.
PictureName GetEtcSprite(eItemType itemType);
PictureName GetExchangeIcon(std::string_view currency);  // those of events only while one runs
PictureName GetAltarEssenceIconSprite(eItemType itemType);
PictureName GetAdsIcon();

// Gear and growth.
PictureName GetEqSprite(int imgNo);  // the column `img_no` as it stands
PictureName GetUnknownEqSprite();
PictureName GetSkillSprite(int skillId);
PictureName GetEnhanceSkillIconSprite(int abilityType);
PictureName GetTrainingIconSprite(int trainingType);
PictureName GetHeroMasteryIconSprite(int masteryId);
PictureName GetAwakenIconSprite(int crystalId);
PictureName GetStarIcon(bool isTranscend);
PictureName GetBuffIcon(eBuffIcon buff);

// Collections. A card shows the creature that its `card_title` names.
PictureName GetCardIconSprite(int cardType);
PictureName GetSynergyIconSprite(int synergyType);
PictureName GetWingIconSprite(int wingId);
PictureName GetWingEssenceIconSprite(std::string_view essenceType, bool isAppraised);
PictureName GetCostumeIcon(int costumeId);
PictureName GetCostumeCellBG(int costumeId);  // white, to be tinted
PictureName GetProfileIcon(int costumeId);
std::optional<UICostumeData> GetUICostumeData(int costumeId);

// Pets, and any other figure as a still picture.
PictureName GetPortrait(std::string_view figure);
PictureName GetElementalSprite(eElemental elemental);
PictureName GetElementalBGSprite(eElemental elemental);

// Both arenas share their badges. Tiers run from 1 to 30, five to a badge.
PictureName GetPVPTierIconSprite(int tier);
PictureName GetTierNumIcon(int tier);
PictureName GetPVPSkillIcon(int skillId);
PictureName GetGuildEmblem(int emblemId);  // an id outside the emblems gives the nearest

// The transcend dungeon: by the column `sprite_name`, and the badge of a level.
PictureName GetAugmentationSprite(std::string_view spriteName);
PictureName GetAugmentationLevelSprite(int level);

// The key names a figure ("costume_11", "wing_5", "fox"), an item ("gem") or a prop ("gift").
std::optional<UICellPackageBGData> GetPackageBG(std::string_view key);

}  // namespace KxRes

namespace Utils {

KxRes::PictureName GetNewRewardIcon(eItemType itemType);
Color GetItemBGColor(eItemType itemType);  // of an altar material; red for anything else

}  // namespace Utils
}  // namespace game
