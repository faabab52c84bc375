#include "playerdata/growth/EquipMaterials.h"

#include "core/KxEventHandler.h"
#include "core/rewards/Rewards.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/Wallet.h"
#include "playerdata/common/Counters.h"
#include "shell/KxNoti.h"

namespace game {

static void CheckAltars() { KxNoti::Check(eNoti::CheckAltarEquipmentLevelUpNoti); }

void KxUserData::AddEquipStone(double count) {
    AddTo(Mine().Currency()._equipStone, count);
    Wallet::Changed(eItemType::eqStone)();
    CheckAltars();
}

double KxUserData::GetEquipStone() { return Mine().Currency()._equipStone; }

void KxUserData::AddOverEquipStone(double count) {
    AddTo(Mine().Currency()._equipOverStone, count);
    Wallet::Changed(eItemType::eqOverStone)();
    CheckAltars();
}

double KxUserData::GetOverEquipStone() { return Mine().Currency()._equipOverStone; }

void KxUserData::AddEquipMaterialSSS(int material, int count) {
    Mine().Currency().AddEquipMaterialSSS(material, count);
    using enum eItemType;
    for (const eItemType kind : {eqMatSSS_1, eqMatSSS_2, eqMatSSS_3, eqMatSSS_4}) {
        if (Utils::GetSSSIdx(kind) + 1 == material) Wallet::Changed(kind)();
    }
    CheckAltars();
}

int KxUserData::GetEquipMaterialSSSCnt(int material) {
    return Mine().Currency().GetEquipMaterialSSSCnt(material);
}

void KxUserData::AddAltarEssence(eItemType type, int count) {
    Mine().Currency().AddAltarEssence(type, count);
    Wallet::Changed(type)();
    CheckAltars();
}

int KxUserData::GetAltarEssenceAmount(eItemType type) {
    return Mine().Currency().GetAltarEssenceAmount(type);
}

void KxUserData::AddDice(double count) {
    AddTo(Mine().Currency()._dice, count);
    KxEventHandler::CallDiceCntRefresh();
}

double KxUserData::GetDiceCnt() { return Mine().Currency()._dice; }

void KxUserData::AddEquipChangeCurrency(int count) {
    AddTo(Mine().Currency()._equipChangeCurrency, count);
    Wallet::Changed(eItemType::equipChangeCurrency)();
}

int KxUserData::GetEquipChangeCurrency() { return Mine().Currency()._equipChangeCurrency; }

void KxUserData::AddEquipmentDisassembleTicket(int count) {
    AddTo(Mine().Currency()._equipmentDisassembleTicket, count);
    Wallet::Changed(eItemType::equipment_disassemble_ticket)();
}

int KxUserData::GetEquipmentDisassembleTicket() {
    return Mine().Currency()._equipmentDisassembleTicket;
}

}  // namespace game
