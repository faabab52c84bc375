/*
 * Turns ActivePreset into the index that the player reports; other numbers pass through unchecked.
 */
#include "playerdata/common/PresetList.h"

#include "playerdata/KxUserData.h"

namespace game {

int ResolvePreset(int presetIdx, const UserDataEntity* player) {
    if (presetIdx != ActivePreset) return presetIdx;
    return (player ? *player : KxUserData::Mine()).GetPresetIdx();
}

}  // namespace game
