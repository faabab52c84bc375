#pragma once

#include <string>

#include "core/enums/ItemType.h"

namespace game {

struct CardUserData;
struct EquipmentSpecData;
struct SkillSpecData;
struct WingEssenceSpecData;

// One reward, in the shape in which it travels to the player's record and to the reward cells. It
// is a plain value and never saved; the rows and the card that it points to are not its own.
struct RewardData {
    eItemType _eItemType = eItemType::none;
    std::string _itemType{};    // the reward text from which it was made
    std::string _productKey{};  // of the kind `shop` only
    int _id = 0;                // of the equipment, skill, wing, costume or pet
    double _cnt = 0;
    // The enhance skill of a chosen equipment (0: drawn), or what `equip_remove` takes away.
    int _etc = 0;
    CardUserData* _cardUserData = nullptr;
    const EquipmentSpecData* _eqSpecData = nullptr;
    const SkillSpecData* _skillSpecData = nullptr;
    // For a random essence a row outside the table, whose `essence_type` is "random".
    const WingEssenceSpecData* _wingEssenceSpecData = nullptr;
    std::string _subText{};            // a caption, or the grade from which a random pet is drawn
    double _dungeonRewardRandPer = 0;  // chance in percent; 0 means always
    int _isRandom = 0;                 // 1 while a choice is still to be drawn
    std::string _log{};                // names the source in the log of gems

    bool operator==(const RewardData&) const = default;
};

}  // namespace game
