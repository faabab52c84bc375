#pragma once

#include <string>

#include "Prelude.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/arena/PVPUserData.h"
#include "playerdata/arena/PvpPetUserData.h"

namespace game {

// The record of both arenas. It is saved apart from the rest, as plain JSON.
struct PvpUserDatas {
    SAVED(PvpUserDatas);
    FIELD(std::string, _offlineTime);  // of its last save
    FIELD(int, _convertData) = 0;
    FIELD(PVPUserData, _pvp);
    FIELD(PvpPetUserData, _pvpPet);
    FIELD(int, _ticketPVP) = TicketsNotGranted;
    FIELD(int, _ticketPVPPet) = TicketsNotGranted;
    FIELD(int, _ticketPVPAds) = 2;
    FIELD(int, _ticketPVPPetAds) = 2;
    FIELD(double, _pvpExchangeCurrency) = 0;
    FIELD(double, _pvpPetExchangeCurrency) = 0;

    // Moves here what old saves hold of the arenas.
    void ConvertDatas(UserData& old);
};

namespace KxUserData {

int GetPVPScore();
void AddPVPScore(int points);
int GetPvpPetScore();
void AddPvpPetScore(int points);

void AddPVPEnterCount();
void AddPvpPetEnterCount();
double GetPVPEnterCnt();
double GetPVPDayEnterCnt();

double GetPVPExchangeCurrencyCnt();
void AddPVPExchangeCurrencyCnt(int count);
double GetPvpPetExchangeCurrencyCnt();
void AddPvpPetExchangeCurrencyCnt(int count);

const PvpHistory& GetPVPResultDatas();
void PushPvpResultData(const PvpResultData& result, bool replacesLast);
const PvpHistory& GetPvpPetResultDatas();
void PushPvpPetResultData(const PvpResultData& result, bool replacesLast);

eTier GetMyPVPTier(int score);
eTier GetMyPVPTier();  // by the last row that the ranking gave; none before that
ePvpPetTier GetMyPvpPetTier();

// Note the tier that the weekly reward will pay. Every score push begins with this.
void RefreshMyPVPLastTier();
void RefreshMyPvpPetLastTier();

void SetPVPPresetIdx(int presetIdx);
void SetGuildDungeonPresetIdx(int presetIdx);

}  // namespace KxUserData
}  // namespace game
