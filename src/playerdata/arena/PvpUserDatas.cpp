/*
 * Gives access to our own player's arena record: scores, entry counts, exchange currencies,
 * histories and tiers. The functions work on the two halves that HeroArena and PetArena return, or
 * on the currencies beside them. Adding exchange currency also raises an event, and tiers come
 * either from a saved score or from the row that MyRank keeps. ConvertDatas fills the record from
 * an old save.
 */
#include "playerdata/arena/PvpUserDatas.h"

#include "core/KxEventHandler.h"
#include "core/clock/KxTimer.h"
#include "core/rules/ArenaRules.h"
#include "engine/data/Json.h"
#include "playerdata/UserData.h"
#include "playerdata/arena/MyRank.h"
#include "playerdata/common/Counters.h"

namespace game {

RECORD(PvpUserDatas);

// The arenas are moved out of the old save, while the ticket and currency counts are copied. A
// second call would therefore put empty arenas over the real ones.
void PvpUserDatas::ConvertDatas(UserData& old) {
    _convertData = 1;
    _offlineTime = KxTimer::ToStringTime();
    _pvp = std::exchange(old._pvp, {});
    _pvpPet = std::exchange(old._pvpPet, {});
    // These resets have to follow the exchange, which would otherwise bring the old presets back.
    // Results and score are kept.
    _pvpPet._curPresetIdx = 0;
    _pvpPet._presetData = {};
    _ticketPVP = old._currency._ticketPVP;
    _ticketPVPPet = old._currency._ticketPVPPet;
    _ticketPVPAds = old._currency._ticketPVPAds;
    _ticketPVPPetAds = old._currency._ticketPVPPetAds;
    _pvpExchangeCurrency = old._currency._pvpExchangeCurrency;
    _pvpPetExchangeCurrency = old._currency._pvpPetExchangeCurrency;
}

namespace KxUserData {

static PVPUserData& HeroArena() { return Mine().Arena()._pvp; }
static PvpPetUserData& PetArena() { return Mine().Arena()._pvpPet; }

int GetPVPScore() { return HeroArena()._myPVPScore; }
void AddPVPScore(int points) { AddTo(HeroArena()._myPVPScore, points); }
int GetPvpPetScore() { return PetArena()._score; }
void AddPvpPetScore(int points) { AddTo(PetArena()._score, points); }

void AddPVPEnterCount() {
    AddTo(HeroArena()._pvpEnterCnt, 1);
    AddTo(HeroArena()._pvpDayEnterCnt, 1);
}

void AddPvpPetEnterCount() {
    AddTo(PetArena()._enterCnt, 1);
    AddTo(PetArena()._dailyEnterCnt, 1);
}

double GetPVPEnterCnt() { return HeroArena()._pvpEnterCnt; }
double GetPVPDayEnterCnt() { return HeroArena()._pvpDayEnterCnt; }

double GetPVPExchangeCurrencyCnt() { return Mine().Arena()._pvpExchangeCurrency; }

void AddPVPExchangeCurrencyCnt(int count) {
    AddTo(Mine().Arena()._pvpExchangeCurrency, count);
    // Raised after the change so that listeners read the new count; the pet arena's currency
    // shares this event.
    KxEventHandler::CallPvpExchangeCurrencyRefresh();
}

double GetPvpPetExchangeCurrencyCnt() { return Mine().Arena()._pvpPetExchangeCurrency; }

void AddPvpPetExchangeCurrencyCnt(int count) {
    AddTo(Mine().Arena()._pvpPetExchangeCurrency, count);
    KxEventHandler::CallPvpExchangeCurrencyRefresh();
}

const PvpHistory& GetPVPResultDatas() { return HeroArena()._pvpResultList; }

void PushPvpResultData(const PvpResultData& result, bool replacesLast) {
    HeroArena()._pvpResultList.Push(result, replacesLast);
}

const PvpHistory& GetPvpPetResultDatas() { return PetArena()._pvpResultList; }

void PushPvpPetResultData(const PvpResultData& result, bool replacesLast) {
    PetArena()._pvpResultList.Push(result, replacesLast);
}

eTier GetMyPVPTier(int score) { return Utils::GetPVPTier(score); }

eTier GetMyPVPTier() {
    const auto& row = GetMyRanks().Pvp;
    return row ? GetMyPVPTier(row->point) : eTier::none;
}

ePvpPetTier GetMyPvpPetTier() {
    return IsLoaded() ? Utils::GetPvpPetTier(GetPvpPetScore()) : ePvpPetTier::none;
}

void RefreshMyPVPLastTier() {
    // Goes by the saved score, so it needs no row from the ranking, unlike GetMyPVPTier without an
    // argument.
    HeroArena()._lastRewardTier = GetMyPVPTier(GetPVPScore());
    TitleUserData::RegisterPvpHighTier();
}

void RefreshMyPvpPetLastTier() {
    PetArena()._lastRewardTier = GetMyPvpPetTier();
    TitleUserData::RegisterPvpPetHighTier();
}

void SetPVPPresetIdx(int presetIdx) { Mine().Data()._pvpPresetIdx = presetIdx; }

void SetGuildDungeonPresetIdx(int presetIdx) {
    // The exchange stores the new index and gives back the old one, so choosing the same preset
    // again raises no event.
    if (std::exchange(Mine().Data()._guildDungeonPresetIdx, presetIdx) == presetIdx) return;
    KxEventHandler::CallGuildChangePreset();
}

}  // namespace KxUserData
}  // namespace game
