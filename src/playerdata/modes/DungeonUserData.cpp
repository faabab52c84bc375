/*
 * Refills the daily tickets and keeps the best result of each dungeon. Init turns the saved
 * records into big numbers, and SetRecordValue1 keeps number and text together from then on.
 * GetDungeonResetTime both answers the next reset and does the refill when it is due. The arena
 * and transcend tickets are no part of that refill and come through their own AddDay methods.
 */
#include "playerdata/modes/DungeonUserData.h"

#include "core/Constants.h"
#include "core/KxEventHandler.h"
#include "core/clock/KxTimer.h"
#include "core/enums/StageType.h"
#include "core/rules/DungeonRules.h"
#include "core/rules/PlayRules.h"
#include "core/text/Extensions.h"
#include "engine/data/Json.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/arena/PvpUserDatas.h"
#include "tables/OptionSpecData.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {

RECORD(DungeonRecordData);
RECORD(DungeonRecordDatas);
RECORD(DungeonUserData);

namespace {

constexpr int DefaultTranscendTickets = 2;

void AddArenaTickets(eStageType arena) {
    KxUserData::AddTicketCnt(arena, KxUserData::GetDailyArenaTickets(arena));
}

}  // namespace

// An old save holds a plain number. It is first written over the text and set to 0, and the code
// below then reads it back from that text, so a second call finds only the text.
void DungeonRecordData::Init() {
    if (_recordValue > 0) SetRecordValue1(BigInt::FromDouble(_recordValue));
    _recordValue = 0;
    if (_recordValueStr.empty()) return;
    const std::optional<BigInt> saved = BigInt::FromText(_recordValueStr);
    if (!saved) ReportError("The record of a dungeon is no number and counts as 0");
    // Unreadable text becomes 0 here, and the saved text is replaced as well.
    SetRecordValue1(saved.value_or(0));
}

void DungeonRecordData::SetRecordValue1(const BigInt& value) {
    _v1 = value;
    _recordValueStr = value.ToText();
}

void DungeonUserData::Init() {
    for (DungeonRecordData& record : _recordDatas._list) record.Init();
}

DungeonRecordData& DungeonUserData::GetDungeonRecordData(eStageType dungeon) {
    return _recordDatas._list.Get(ToName(dungeon));
}

DateTime DungeonUserData::GetDungeonResetTime(bool isClearCheck) {
    const DateTime now = KxTimer::GetTime();
    // Without the check, a midnight that has passed is ignored and the old time comes back. With
    // it, the exact moment of midnight already counts as due.
    const bool isDue = _dayEndTime.empty() || (isClearCheck && ToDateTime(_dayEndTime) <= now);
    // While the clock is not known nothing is refilled, and a later call tries again. Several days
    // away still bring one refill, since the next end is counted from today.
    if (isDue && KxTimer::IsKnown()) {
        // First, because a screen that hears of the tickets may ask again.
        _dayEndTime = ToDateString(AddDays(DateOf(now), 1));
        AddTicket();
        KxUserData::ResetAdsTicket();
    }
    return ToDateTime(_dayEndTime);
}

void DungeonUserData::AddTicket() {
    using enum eStageType;
    for (eStageType dungeon : {DungeonCrystal, DungeonGold, DungeonEq, DungeonCard, DungeonSkill}) {
        KxUserData::AddTicketCnt(dungeon, Utils::DUNGEON_KEY_MAX_CNT);
    }
}

void DungeonUserData::AddDayPVPTicket() {
    // Locked content gets no tickets, yet the refresh event below goes out either way. The ads
    // count is set, not added to, so unused ads do not pile up.
    if (!Utils::IsContentLock(eButtonUnlockType::btn_pvp_enter)) {
        AddArenaTickets(eStageType::Pvp);
        KxUserData::Mine().Arena()._ticketPVPAds = Utils::PVP_ADS_MAX_CNT;
    }
    KxEventHandler::CallDungeonTicketRefresh();
}

void DungeonUserData::AddDayPvpPetTicket() {
    if (!Utils::IsContentLock(eButtonUnlockType::btn_pvp_pet_enter)) {
        AddArenaTickets(eStageType::PvpPet);
        KxUserData::Mine().Arena()._ticketPVPPetAds = Utils::PVP_PET_ADS_MAX_CNT;
    }
    KxEventHandler::CallDungeonTicketRefresh();
}

void DungeonUserData::AddDayTranscendTicket() {
    if (!Utils::IsContentLock(eButtonUnlockType::btn_transcendence_dungeon)) {
        const eStageType dungeon = eStageType::DungeonTranscend;
        KxUserData::AddTicketCnt(dungeon, KxSpecData::GetOptionInt("transcendence_dungeon_ticket",
                                                                   DefaultTranscendTickets));
        KxUserData::Mine().Currency()._ticketTranscendDungeonAds =
            Utils::GetDungeonAdsMaxCnt(dungeon);
    }
    KxEventHandler::CallDungeonTicketRefresh();
}

DungeonRecordData& KxUserData::GetDungeonRecordData(eStageType dungeon) {
    return Mine().Dungeon().GetDungeonRecordData(dungeon);
}

}  // namespace game
