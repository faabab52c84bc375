/*
 * Holds the player's currencies, materials and tickets, and the functions through which the rest
 * of the game reads and changes them. TicketsOf maps a mode to its two counters, and the ticket
 * functions all go through it, so a new mode needs its line there. Counters that start at
 * TicketsNotGranted are filled once by GrantFirstTickets, which AddTickets also calls before a
 * gift. Changes to gold and tickets are followed by an event, so that the display can keep up; for
 * gems the caller may suppress it.
 */
#include "playerdata/CurrencyUserData.h"

#include <cmath>

#include "core/Constants.h"
#include "core/KxEventHandler.h"
#include "core/enums/ItemType.h"
#include "core/enums/ShopEnums.h"
#include "core/enums/StageType.h"
#include "core/online/GameLogs.h"
#include "core/rules/DungeonRules.h"
#include "engine/data/Json.h"
#include "playerdata/Wallet.h"
#include "playerdata/arena/PvpUserDatas.h"
#include "playerdata/common/Counters.h"
#include "playerdata/progress/QuestUserData.h"
#include "tables/OptionSpecData.h"

namespace game {

RECORD(EquipMaterialSSSUserData);
RECORD(AltarEssenceUserData);
RECORD(CurrencyUserData);

void CurrencyUserData::Init() {
    // The kinds are dealt out by counting up from the dagger's, so the four must stay neighbours
    // in the enum.
    int kind = static_cast<int>(eItemType::altar_eqMat_dagger);
    for (AltarEssenceUserData& essence : _altarEssenceList) {
        if (essence._type != eItemType::none || essence._cnt == 0) continue;
        // The exchange leaves 0 in the old entry, so a second run skips it and nothing is added
        // twice.
        AddAltarEssence(static_cast<eItemType>(kind++), std::exchange(essence._cnt, 0));
    }
}

void CurrencyUserData::AddEquipMaterialSSS(int material, int count) {
    AddTo(_eqMatSSS.Get(material)._cnt, count);
}

int CurrencyUserData::GetEquipMaterialSSSCnt(int material) { return _eqMatSSS.Get(material)._cnt; }

void CurrencyUserData::AddAltarEssence(eItemType kind, int count) {
    AddTo(_altarEssenceList.Get(kind)._cnt, count);
}

int CurrencyUserData::GetAltarEssenceAmount(eItemType kind) {
    return _altarEssenceList.Get(kind)._cnt;
}

namespace KxUserData {
namespace {

constexpr int UsualFreeTickets = 5;

CurrencyUserData& Purse() { return Mine().Currency(); }

template <class Number>
Number ValueOr0(const Number* counter) {
    return counter ? *counter : 0;
}

struct Tickets {
    int* Plain = nullptr;
    int* Ads = nullptr;
};

Tickets TicketsOf(eStageType mode) {
    CurrencyUserData& purse = Purse();
    // The arena counters come from the arena's own record, not from the fields of the same name in
    // the purse.
    PvpUserDatas& arena = Mine().Arena();
    switch (mode) {
        case eStageType::DungeonCrystal:
            return {&purse._ticketDungeonCrystal, &purse._ticketDungeonCrystalAds};
        case eStageType::DungeonGold:
            return {&purse._ticketDungeonGold, &purse._ticketDungeonGoldAds};
        case eStageType::DungeonEq:
            return {&purse._ticketDungeonEq, &purse._ticketDungeonEqAds};
        case eStageType::DungeonCard:
            return {&purse._ticketDungeonCard, &purse._ticketDungeonCardAds};
        case eStageType::DungeonSkill:
            return {&purse._ticketDungeonSkill, &purse._ticketDungeonSkillAds};
        case eStageType::DungeonTranscend:
            return {&purse._ticketTranscendDungeon, &purse._ticketTranscendDungeonAds};
        case eStageType::Pvp:
            return {&arena._ticketPVP, &arena._ticketPVPAds};
        case eStageType::PvpPet:
            return {&arena._ticketPVPPet, &arena._ticketPVPPetAds};
        default:
            // Both pointers stay null, which the readers turn into 0 and AddTickets skips.
            return {};
    }
}

void AddTickets(eStageType mode, int* counter, int count) {
    // With five first tickets and a gift of 3 the counter goes from -1 to 5 and then to 8; without
    // this line it would end at 2. Spending does not grant.
    if (count > 0) GrantFirstTickets(mode);  // or the gift would be added to their mark
    if (counter) AddTo(*counter, count);
    KxEventHandler::CallDungeonTicketRefresh();
}

}  // namespace

double GetGold() { return Purse()._gold; }

void AddGold(double amount) {
    // Infinity and NaN would spoil the balance for good, so they are dropped. So is a gain that
    // would still leave the sum below 0. A negative amount passes without a look at the balance.
    if (!std::isfinite(amount) || (amount > 0 && GetGold() + amount < 0)) return;
    AddTo(Purse()._gold, amount);
    KxEventHandler::CallGoldCntRefresh();
}

// Pays no more than there is: 150 asked of a balance of 100 takes 100.
void UseGold(double amount) { Wallet::Pay({eItemType::gold, std::min(amount, GetGold())}); }

std::int64_t GetGem() { return Purse()._gem; }

void AddGem(int count, std::string_view log, bool isUiRefresh) {
    Utils::BackendLog_UseGem(count, log);
    // Spending 300 gems arrives as -300 and counts 300 for the quest. Widening before the minus
    // matters for the lowest int, whose opposite does not fit into an int.
    if (count < 0) AddQuestValue(eQuestCondiType::UseGem, Saturate<int>(-std::int64_t{count}));
    AddTo(Purse()._gem, count);
    if (isUiRefresh) KxEventHandler::CallGemCntRefresh();
}

int GetTicketCnt(eStageType mode) { return ValueOr0(TicketsOf(mode).Plain); }
void AddTicketCnt(eStageType mode, int count) { AddTickets(mode, TicketsOf(mode).Plain, count); }
int GetAdsTicketCnt(eStageType mode) { return ValueOr0(TicketsOf(mode).Ads); }
void AddAdsTicketCnt(eStageType mode, int count) { AddTickets(mode, TicketsOf(mode).Ads, count); }

int GetDailyArenaTickets(eStageType arena) {
    const bool isOfPets = arena == eStageType::PvpPet;
    // A reference into the shared values, so the option read below is remembered there. A 0 stands
    // for not yet read.
    int& count = isOfPets ? Utils::Shared().PVP_PET_FREE_MAX_CNT : Utils::Shared().PVP_FREE_MAX_CNT;
    if (count == 0) {
        count = KxSpecData::GetOptionInt(isOfPets ? "pvp_pet_free_ticket" : "pvp_free_ticket",
                                         UsualFreeTickets);
    }
    return count;
}

void GrantFirstTickets(eStageType mode) {
    const auto [plain, ads] = TicketsOf(mode);
    // Any other value means that the tickets were granted before, even if all are spent. Both
    // counters exist whenever `plain` does.
    if (!plain || *plain != TicketsNotGranted) return;
    // The arenas get plain tickets only; the counters for ads start at 2 in the record and are
    // left alone.
    if (mode == eStageType::Pvp || mode == eStageType::PvpPet) {
        *plain = GetDailyArenaTickets(mode);
    } else if (mode == eStageType::DungeonSkill) {
        *plain = Utils::DUNGEON_KEY_MAX_CNT;
        *ads = Utils::GetDungeonAdsMaxCnt(mode);
    } else if (mode == eStageType::DungeonTranscend) {
        *plain = Utils::Shared().TRANSCEND_DUNGEON_MAX_CNT =
            KxSpecData::GetOptionInt("transcendence_dungeon_ticket", UsualFreeTickets);
        *ads = Utils::GetDungeonAdsMaxCnt(mode);
    }
}

void ResetAdsTicket() {
    using enum eStageType;
    // Sets the counters instead of adding, so unused tickets do not pile up. Each mode listed must
    // have a counter in TicketsOf, as the pointer is followed unchecked.
    for (const eStageType mode :
         {DungeonEq, DungeonCard, DungeonGold, DungeonCrystal, DungeonSkill}) {
        *TicketsOf(mode).Ads = Utils::GetDungeonAdsMaxCnt(mode);
    }
    KxEventHandler::CallDungeonTicketRefresh();
}

int GetPetAdventureRemainAdsCount() { return Purse()._petAdventureBoostAdsRemainCnt; }

}  // namespace KxUserData
}  // namespace game
