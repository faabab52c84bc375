/*
 * Keeps what the player's record knows of the guild: runes, guild currencies and the stages
 * cleared in the weekly dungeon. Two dungeon entries serve the even and the odd weeks, and
 * GetDungeonData clears an entry when it passes to another week. After a victory a star is
 * contributed, the local count goes up, and SyncGuildDungeonLevel then replaces that count with
 * the one the guild's data holds. Reset is the way in when the player's guild changes.
 */
#include "playerdata/GuildUserData.h"

#include "core/KxEventHandler.h"
#include "core/clock/KxTimer.h"
#include "core/online/GameLogs.h"
#include "core/online/MyGuildData.h"
#include "core/online/Rankings.h"
#include "core/rules/DungeonRules.h"
#include "core/text/Extensions.h"
#include "engine/base/Random.h"
#include "engine/data/Json.h"
#include "playerdata/collection/CostumeBonus.h"
#include "playerdata/common/Counters.h"
#include "playerdata/progress/TitleUserData.h"
#include "shell/Alerts.h"
#include "shell/CvsLoading.h"
#include "shell/KxNoti.h"
#include "tables/collection/RuneBuffTable.h"

namespace game {

RECORD(RuneBuffUserData);
RECORD(GuildDungeonData);
RECORD(GuildGiftData);
RECORD(GuildFoundingData);
RECORD(GuildUserData);

const RuneBuffSpecData* RuneBuffUserData::GetSpecData() const {
    return KxSpecData::GetRuneBuff(_runeType, _runeLevel);
}

const RuneBuffSpecData* RuneBuffUserData::GetNextSpecData() const {
    // Widened before the 1 is added, so the highest int stays where it is instead of overflowing.
    return KxSpecData::GetRuneBuff(_runeType, Saturate<int>(std::int64_t{_runeLevel} + 1));
}

// The share of the listed rune pieces that our player's costumes leave to pay.
static double RunePriceFactor() {
    const double percent = CostumeBonus(KxUserData::Mine(), eCostumeBonus::RuneDiscount);
    // A bonus of 25 percent gives a factor of about 0.75. Beyond 90 percent the price stops
    // falling, at a tenth of the listed one.
    return std::max(double{0.1F}, 1 + percent * double{-0.01F});
}

Price RuneBuffUserData::GetUpgradePrice() const {
    const RuneBuffSpecData* next = GetNextSpecData();
    if (!next) return {};
    const bool isDiscounted = next->need_item_type == eItemType::guild_buff_rune_piece;
    const double factor = isDiscounted ? RunePriceFactor() : 1;
    // Other materials cost the listed count. The fraction is cut off: 150 pieces at 0.75 are
    // 112.5, so 112 are asked.
    return {next->need_item_type, std::trunc(factor * next->need_item_count)};
}

bool RuneBuffUserData::CanUpgrade() const {
    // The level is checked first, because without a next level the price is empty and says nothing
    // about what the player can pay.
    return !IsMaxLevel() && Wallet::Has(GetUpgradePrice());
}

eStageType GuildDungeonData::GetDungeonType() const {
    return Utils::GetGuildDungeonWeekType(_weekNumber);
}

void GuildUserData::Reset(std::string_view guildInDate) {
    KxEventHandler::CallRuneBuffStatsRefresh();
    // An empty date means no guild. The chat is joined or left at each call, even when the guild
    // is the same as before.
    guildInDate.empty() ? MyGuildData::Get().LeaveChat() : MyGuildData::Get().JoinChat();
    // Nothing has changed if there was no guild and still is none, or if the date is the one on
    // record. Then nothing is reset or saved.
    if (guildInDate.empty() ? !NamesGuild() : guildInDate == _guildIndate) {
        KxNoti::Check(eNoti::CheckGuildDungeonNoti);
        return;
    }
    // Joining writes down the current week if the record already held some value, and 0 if it was
    // empty, as for a first guild. Leaving writes 0 too.
    const bool mustWait = !guildInDate.empty() && !_guildIndate.empty();
    _guildJoinWeekNum = mustWait ? KxTimer::GetNowWeekNumber() : 0;
    _guildIndate = guildInDate.empty() ? Utils::NO_GUILD : guildInDate;
    _dungeonEvenData._clearStageNum = _dungeonOddData._clearStageNum = 0;
    KxEventHandler::CallRuneBuffStatsRefresh();  // runes count only within a guild
    KxNoti::Check(eNoti::CheckGuildDungeonNoti);
    KxUserData::SaveGuildUserData();
}

int GuildUserData::GetRuneProb(eRuneBuffType type) {
    constexpr int DrawsOfOneRoll = 30;
    if (type < eRuneBuffType::rune1 || type > eRuneBuffType::core) return 0;
    const int roll = Random::Range(0, 100);
    // The first draw is the result and 29 more are thrown away, so each roll for a valid type
    // moves the random sequence on by 30. A type out of range draws nothing.
    for (int draw = 1; draw < DrawsOfOneRoll; ++draw) Random::Range(0, 100);
    return roll;
}

int GuildUserData::GetTotalRuneLevel() const {
    int total = 0;
    for (const RuneBuffUserData& rune : _runeBuffData) {
        // The core rune is left out, as this total is what its own next level is measured against.
        if (rune._runeType != eRuneBuffType::core) AddTo(total, rune._runeLevel);
    }
    return total;
}

bool GuildUserData::IsConditionCoreRuneSumLevel() const {
    const RuneBuffUserData* core = _runeBuffData.Find(eRuneBuffType::core);
    // A core rune not yet owned counts as level 0. A need of -1 never passes the check below.
    const int need = KxSpecData::GetNextCoreRuneMergeInfo(core ? core->_runeLevel : 0).NeedLevelSum;
    return need != -1 && GetTotalRuneLevel() >= need;
}

GuildDungeonData& GuildUserData::GetDungeonData(int weekNumber) {
    GuildDungeonData& week = weekNumber % 2 == 0 ? _dungeonEvenData : _dungeonOddData;
    // Week 41 and week 43 share the odd entry: asking for 43 puts the new number in and sets the
    // count to 0. Asking for an older week of the same parity would wipe the newer one in the same
    // way.
    if (std::exchange(week._weekNumber, weekNumber) != weekNumber) week._clearStageNum = 0;
    return week;
}

GuildDungeonData& GuildUserData::GetCurrentDungeonData() {
    return GetDungeonData(KxTimer::GetNowWeekNumber());
}

GuildDungeonData& GuildUserData::GetPreviousDungeonData() {
    // The week before has the other parity, so this leaves the entry of the current week
    // untouched.
    return GetDungeonData(KxTimer::GetNowWeekNumber() - 1);
}

namespace KxUserData {

constexpr char StarKey[] = "addcontributionStar";

double GetGuildExchangeCurrencyCnt() { return Mine().Guild()._guildExchangeCurrency; }
double GetGuildRunePieceCnt() { return Mine().Guild()._guildRunePiece; }
double GetGuildCoreRunePieceCnt() { return Mine().Guild()._guildCoreRunePiece; }

// The pointer to a member picks the counter, so the three currencies share one path and none
// misses the refresh.
static void AddGuildCurrency(double GuildUserData::*counter, double count) {
    AddTo(Mine().Guild().*counter, count);
    KxEventHandler::CallGuildCurrencyRefresh();
}

void AddGuildExchangeCurrencyCnt(double count) {
    AddGuildCurrency(&GuildUserData::_guildExchangeCurrency, count);
}

void AddGuildRunePieceCnt(double count) {
    AddGuildCurrency(&GuildUserData::_guildRunePiece, count);
}

void AddGuildCoreRunePieceCnt(double count) {
    AddGuildCurrency(&GuildUserData::_guildCoreRunePiece, count);
}

// An answer that comes after the week has turned says nothing of the new one.
void SyncGuildDungeonLevel(std::function<void(bool)> onResult) {
    MyGuildData::Get().GetGoodsData(
        true, [onResult, week = KxTimer::GetNowWeekNumber(),
               block = CvsLoading::Block(StarKey)](const GuildGoodsData* goods) mutable {
            if (goods && week == KxTimer::GetNowWeekNumber()) {
                MyGuildData::Get().ModifyGuildStar(goods->Stars.Total);
                Mine().Guild().GetCurrentDungeonData()._clearStageNum = goods->Stars.GetMyAmount();
                SaveGuildUserData();
            }
            block.Release();
            onResult(goods != nullptr);
        });
}

// The star has been given, so only the count is asked for again.
static void OfferToSyncAgain() {
    KxUi::ShowRetryOrQuitPopup([] {
        SyncGuildDungeonLevel([](bool isSynced) {
            // Asks once more after each failure, until the sync succeeds or the player quits.
            if (!isSynced) OfferToSyncAgain();
        });
    });
}

static void CountVictory(const std::function<void(bool)>& onResult) {
    // Counted here at once, so the victory stands even if the sync fails. If it succeeds, its
    // count replaces this one.
    AddTo(Mine().Guild().GetCurrentDungeonData()._clearStageNum, 1);
    Debug::FBLog("guild_dungeon_result");
    SyncGuildDungeonLevel([onResult](bool isSynced) {
        if (!isSynced) OfferToSyncAgain();
        // Fetched anew, since the week may have turned while the answer was on its way.
        const GuildDungeonData& week = Mine().Guild().GetCurrentDungeonData();
        Utils::BackendLog_GuildDungeon(week._weekNumber, week._clearStageNum);
        TitleUserData::RegisterDungeonLevel(week.GetDungeonType());
        SaveGuildUserData();
        onResult(isSynced);
    });
}

void VictoryGuildDungeonStage(std::function<void(bool)> onResult) {
    const auto rankingId = Utils::GetBackEndGuildDungeonUUID();
    // Without a ranking id no star can be given, so this ends before anything is counted or
    // contributed.
    if (!rankingId || rankingId->empty()) {
        KxUi::ShowAlert(ToLocalizedString("guild_dungeon_uuid_is_null"));
        return onResult(false);
    }
    MyGuildData::Get().LoadGoodsContribute(
        *rankingId, eGuildGoods::goods2, 1,
        [onResult, block = CvsLoading::Block(StarKey)](bool isGiven) mutable {
            // Released first, as CountVictory starts a sync that takes a block of its own under
            // the same key. If the star was not given, no stage is counted.
            block.Release();
            isGiven ? CountVictory(onResult) : onResult(false);
        });
}

}  // namespace KxUserData
}  // namespace game
