/*
 * Changes and reads the amounts that the currency record keeps for equipment materials and altar
 * essences. Each change is stored first and then reported to the wallet.
 */
#include "playerdata/growth/EquipMaterials.h"

#include "core/rewards/Rewards.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/Wallet.h"

namespace game {

void KxUserData::AddEquipMaterialSSS(int material, int count) {
    Mine().Currency().AddEquipMaterialSSS(material, count);
    using enum eItemType;
    for (const eItemType kind : {eqMatSSS_1, eqMatSSS_2, eqMatSSS_3, eqMatSSS_4}) {
        // Materials count from 1 and GetSSSIdx from 0, so material 2 reports the kind with index
        // 1.
        if (Utils::GetSSSIdx(kind) + 1 == material) Wallet::Changed(kind)();
    }
}

int KxUserData::GetEquipMaterialSSSCnt(int material) {
    return Mine().Currency().GetEquipMaterialSSSCnt(material);
}

void KxUserData::AddAltarEssence(eItemType type, int count) {
    Mine().Currency().AddAltarEssence(type, count);
    Wallet::Changed(type)();
}

int KxUserData::GetAltarEssenceAmount(eItemType type) {
    return Mine().Currency().GetAltarEssenceAmount(type);
}

}  // namespace game
