#pragma once

namespace game {

enum class eItemType : int;

// What equipment and altars are paid with. Negative counts spend.
namespace KxUserData {

void AddEquipMaterialSSS(int material, int count);
int GetEquipMaterialSSSCnt(int material);
void AddAltarEssence(eItemType type, int count);
int GetAltarEssenceAmount(eItemType type);

}  // namespace KxUserData
}  // namespace game
