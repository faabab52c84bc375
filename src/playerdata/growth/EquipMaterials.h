#pragma once

namespace game {

enum class eItemType : int;

// What equipment and altars are paid with. Negative counts spend.
namespace KxUserData {

void AddEquipStone(double count);
double GetEquipStone();
void AddOverEquipStone(double count);
double GetOverEquipStone();
void AddEquipMaterialSSS(int material, int count);
int GetEquipMaterialSSSCnt(int material);
void AddAltarEssence(eItemType type, int count);
int GetAltarEssenceAmount(eItemType type);
void AddDice(double count);
double GetDiceCnt();
void AddEquipChangeCurrency(int count);
int GetEquipChangeCurrency();
void AddEquipmentDisassembleTicket(int count);
int GetEquipmentDisassembleTicket();

}  // namespace KxUserData
}  // namespace game
