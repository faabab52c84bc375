#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "Prelude.h"
#include "engine/data/RecordList.h"
#include "playerdata/KxUserData.h"

namespace game {

enum class eItemType : int;
enum class eStageType : int;

// Stands in a ticket counter until the first tickets of that mode are granted.
constexpr int TicketsNotGranted = -1;

struct EquipMaterialSSSUserData {
    SAVED(EquipMaterialSSSUserData);
    FIELD(int, _itemType) = 0;  // the number of the material, 1 to 4: no eItemType
    FIELD(int, _cnt) = 0;
};

struct AltarEssenceUserData {
    SAVED(AltarEssenceUserData);
    FIELD(eItemType, _type){};
    FIELD(int, _cnt) = 0;
};

// Every currency, material and ticket that no feature keeps in a record of its own. The fields of
// the two arenas serve old saves only: `PvpUserDatas` holds the counts that the game uses.
struct CurrencyUserData {
    using Materials = RecordList<EquipMaterialSSSUserData, &EquipMaterialSSSUserData::_itemType>;
    using Essences = RecordList<AltarEssenceUserData, &AltarEssenceUserData::_type>;

    SAVED(CurrencyUserData);
    FIELD(int, _ticketDungeonCrystal) = 0;
    FIELD(int, _ticketDungeonGold) = 0;
    FIELD(int, _ticketDungeonEq) = 0;
    FIELD(int, _ticketDungeonCard) = 0;
    FIELD(int, _ticketDungeonSkill) = TicketsNotGranted;
    FIELD(int, _ticketPVP) = TicketsNotGranted;
    FIELD(int, _ticketPVPPet) = TicketsNotGranted;
    FIELD(int, _ticketTranscendDungeon) = TicketsNotGranted;
    FIELD(int, _ticketDungeonCrystalAds) = 0;
    FIELD(int, _ticketDungeonGoldAds) = 0;
    FIELD(int, _ticketDungeonEqAds) = 0;
    FIELD(int, _ticketDungeonCardAds) = 0;
    FIELD(int, _ticketDungeonSkillAds) = TicketsNotGranted;
    FIELD(int, _ticketPVPAds) = 2;
    FIELD(int, _ticketPVPPetAds) = 2;
    FIELD(int, _ticketTranscendDungeonAds) = 2;
    FIELD(int, _cardVoucherSS) = 0;
    FIELD(int, _cardVoucherSSS) = 0;
    FIELD(double, _cardUpgradeMat) = 0;
    FIELD(int, _spinTicket) = 0;
    FIELD(double, _gold) = 0;
    FIELD(int, _gem) = 0;
    FIELD(double, _crystal) = 0;
    FIELD(double, _pvpExchangeCurrency) = 0;
    FIELD(double, _costumeDaggerLevelUpMat) = 0;
    FIELD(double, _costumeBowLevelUpMat) = 0;
    FIELD(double, _pvpPetExchangeCurrency) = 0;
    FIELD(double, _dice) = 0;
    FIELD(Materials, _eqMatSSS);
    FIELD(double, _equipStone) = 0;
    FIELD(double, _equipOverStone) = 0;
    FIELD(int, _equipChangeCurrency) = 0;
    FIELD(int, _equipmentDisassembleTicket) = 0;
    FIELD(int, _nick_change_ticket) = 0;
    FIELD(double, _petLevelUpMatFire) = 0;
    FIELD(double, _petLevelUpMatWater) = 0;
    FIELD(double, _petLevelUpMatGrass) = 0;
    FIELD(int, _petSummonTicket) = 0;
    FIELD(int, _petSummonTicketAds) = 0;
    FIELD(int, _petAdventureBoostAdsRemainCnt) = 3;
    FIELD(int, _boostTicket1Cnt) = 0;
    FIELD(int, _boostTicket2Cnt) = 0;
    FIELD(int, _boostTicket3Cnt) = 0;
    FIELD(int, _sssSkillMergeMatCnt) = 0;
    FIELD(double, _costumeTranscendMatCount) = 0;
    FIELD(Essences, _altarEssenceList);

    // Gives the essences of old saves, which have no kind, the four kinds in turn.
    void Init();

    // Asking for an entry creates it.
    void AddEquipMaterialSSS(int material, int count);
    int GetEquipMaterialSSSCnt(int material);
    void AddAltarEssence(eItemType kind, int count);
    int GetAltarEssenceAmount(eItemType kind);
};

// A negative count spends; only `UseGold` looks at the balance. A mode without tickets
// is ignored and reads as 0.
namespace KxUserData {

double GetGold();
void AddGold(double amount);
void UseGold(double amount);  // stops at 0

std::int64_t GetGem();
void AddGem(int count, std::string_view log, bool isUiRefresh = true);

int GetTicketCnt(eStageType mode);
void AddTicketCnt(eStageType mode, int count);
int GetAdsTicketCnt(eStageType mode);
void AddAdsTicketCnt(eStageType mode, int count);
int GetDailyArenaTickets(eStageType arena);  // as the option said when it was first needed
// Once for each mode: when it opens, or with a gift of tickets that comes sooner.
void GrantFirstTickets(eStageType mode);
void ResetAdsTicket();  // of the five daily dungeons

int GetPetAdventureRemainAdsCount();

}  // namespace KxUserData
}  // namespace game
