/*
 * Builds log entries and sends them to the backend. The public functions gather fields in a Log,
 * whose Send starts a request only if logging is on and the player is signed in; otherwise it goes
 * straight to the continuation, so the game's flow does not depend on the log. Entries marked
 * EvenWhenOff ignore the option but still need the sign-in. Marks in the player's record or in the
 * preferences tell first times from repeats.
 */
#include "core/online/GameLogs.h"

#include "backend/Backend.h"
#include "core/PlayerPrefEx.h"
#include "core/enums/AccountMode.h"
#include "core/enums/StageType.h"
#include "core/online/RankItemData.h"
#include "core/online/Replies.h"
#include "core/rules/ArenaRules.h"
#include "core/rules/Country.h"
#include "core/text/NumberText.h"
#include "core/text/SaveText.h"
#include "engine/app/Build.h"
#include "engine/base/Errors.h"
#include "engine/base/Text.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/KxUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/arena/PvpUserDatas.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "playerdata/growth/TrainingUserData.h"
#include "services/Analytics.h"
#include "tables/OptionSpecData.h"
#include "tables/collection/PetTables.h"
#include "tables/hero/EquipmentTables.h"
#include "tables/live/EventTables.h"

namespace game::Utils {
namespace {

using Value = JsonValue::Member;

// Values that several logs carry.
Value Text(const char* name, std::string_view text) { return {name, std::string(text)}; }
Value CountryIso() { return {"country_iso", GetIsoCurrencyCode()}; }
Value DeviceCountry() { return {"deviceCountry", GetDeviceCountry()}; }
Value CreateDate() { return {"createDate", Backend::UserInDate()}; }
Value Version() { return {"version", Build::Version}; }
Value Platform() { return {"platform", "Android"}; }
Value Stage() { return {"stage", KxUserData::GetStage()}; }
Value PayCount() { return {"totalPayCount", KxUserData::GetPayCnt()}; }
// The default argument is evaluated at each call, so it gives the play time of that moment; a
// caller with an earlier value passes its own.
Value PlayTime(int seconds = KxUserData::GetPlayTime()) { return {"PlayTime", seconds}; }
Value AccountType() {
    return Text("AccountType", ToName(eAccountMode{PlayerPrefEx::getInt("AccountMode")}));
}

// By way of its text, so that 0.99 does not become 0.9900000095.
Value Price(const char* name, float price) {
    return {name, ParseDouble(ToText(price)).value_or(0)};
}

std::string Annotated(const auto& value, const auto& note) {
    return Format("{0}({1})", value, note);
}

// The value 1 switches logs off, and any other value leaves them on.
bool AreLogsOn() { return KxSpecData::GetOptionInt("backend_log") != 1; }

// True the first time for each player: the mark travels with the record.
bool IsFirstTime(std::string_view mark) {
    // Asking sets the mark, so the first time is used up even if nothing is sent afterwards. Test
    // the other conditions before calling this.
    return std::exchange(KxUserData::GetKeyValue(mark).valueInt, 1) != 1;
}

// The parameters are taken by value because the coroutine lives on after the caller has returned.
Routine Judge(Backend::Request request, std::function<void()> next) {
    const BackendReply reply = co_await request;
    // The continuation runs before the reply is judged, so it happens for a failed request as
    // well.
    if (next) next();
    CommonError(reply);
}

// One entry on its way to the backend.
class Log {
public:
    Log(std::string_view type, std::initializer_list<Value> values) : _type(type) { Add(values); }

    void Add(std::initializer_list<Value> values) {
        for (const Value& value : values) _values.Set(value.Key, value.Value);
    }
    // Returns the log itself, so that settings can be chained before Send. Without this call an
    // entry has 90 days.
    Log& KeptFor(int days) { return _days = days, *this; }
    Log& EvenWhenOff() { return _isOn = true, *this; }

    // Without an account the backend would refuse it, and that would stop the game.
    void Send(std::function<void()> next = {}) const {
        if (_isOn && Backend::IsSignedIn()) {
            // The continuation is called in either case: by Judge once the reply is there, or at
            // once in the branch below.
            Routines::Start(Judge(Backend::InsertLog(_type, _values, _days), std::move(next)));
        } else if (next) {
            next();
        }
    }

private:
    std::string _type;
    JsonValue _values = JsonValue::Object();
    int _days = 90;
    // The option is read whenever a log is made, so a changed value counts from the next entry on.
    bool _isOn = AreLogsOn();
};

Log ArenaEntry(eStageType arena, double currency, JsonValue entries, JsonValue entriesToday) {
    return Log("PvpEnter", {CountryIso(),
                            {"ticket", KxUserData::GetTicketCnt(arena)},
                            {"adsTicket", KxUserData::GetAdsTicketCnt(arena)},
                            {"exchangeCurrency", currency},
                            {"totalEnterCnt", entries},
                            {"dayEnterCnt", entriesToday}});
}

void SendArenaResult(std::string_view type, auto tierOf, int myScore, const PvpResultData& result,
                     const RankItemData* opponent) {
    // Without an opponent there is nothing to compare, so no entry is made.
    if (!opponent || !AreLogsOn()) return;
    // Tier and score go into one text: a score of 1500 whose tier is gold3 becomes "gold3(1500)".
    // The tier function is a parameter because the two arenas have their own tiers.
    const auto standing = [&](int score) { return Annotated(ToName(tierOf(score)), score); };
    Log log(type, {{"myTier", standing(myScore)},
                   {"myWin", result._myWin},
                   {"myNick", Annotated(Backend::Nickname(), KxUserData::GetHeroLevel())},
                   {"myDmg", result._myDmg}});
    // The opponent's score is text; if it is no number, the field is left out and the rest is
    // still sent.
    if (const auto score = ParseInt(opponent->score)) log.Add({{"targetTier", standing(*score)}});
    log.Add({{"targetNick", Annotated(result._targetNick, opponent->heroLv)},
             {"targetDmg", result._targetDmg}});
    log.Send();
}

// The offer is a JSON value so that callers can pass either a bare row number or an annotated text
// such as "12(gem)".
void SendExchange(std::string_view type, JsonValue offer, int count) {
    Log(type, {CountryIso(), {"exchange_rNo", offer}, {"exchangeCnt", count}}).Send();
}

// The content may come from outside, so it is no key of the preferences itself.
std::string FunnelType(std::string_view type, std::string_view content) {
    // Types without "funnel_" pass unchanged and leave no mark.
    if (!Contains(type, "funnel_")) return std::string(type);
    const std::string mark = "funnel_" + ComputeSHA256Hash(content);
    const bool wasSent = PlayerPrefEx::getInt(mark) == 1;
    PlayerPrefEx::setInt(mark, 1);
    // The first time a content is seen, "funnel_start" stays as it is; with the same content again
    // it becomes "start", so repeats do not count in the funnel.
    return wasSent ? ReplaceAll(type, "funnel_", "") : std::string(type);
}

}  // namespace

void BugLog(std::string_view log, int bugIdx) {
    // The option is tested first, so the mark is not used up while logs are off. The mark depends
    // on the index alone: another text under the same index is not sent again.
    if (!AreLogsOn() || !IsFirstTime(Format("bugLog_{0}", bugIdx))) return;
    Log("BugLog", {CountryIso(), Text("log", log), {"bugIdx", bugIdx}}).Send();
}

// Runs a step and lets no exception out, so the caller carries on after a failure. The error is
// reported every time, but its log goes out only once for each index and player.
void Attempt(std::string_view heading, int bugIdx, const std::function<void()>& step) {
    try {
        step();
    } catch (...) {
        // This has to stay inside the handler, where there is a current exception to describe.
        const std::string error = DescribeCurrentException();
        ReportError(error);
        BugLog(std::string(heading) + error, bugIdx);
    }
}

void BackendLog(std::string_view type, std::string_view logContent, bool isMission) {
    // Leaving here, and not only in Send, keeps FunnelType from marking a content that was never
    // sent.
    if (!AreLogsOn()) return;
    Log log(isMission ? std::string(type) : FunnelType(type, logContent),
            {CountryIso(), Text("Log", logContent)});
    // This log can be written before the player's record is loaded; the fields taken from the
    // record are then left out, here and for the day count below.
    if (isMission && KxUserData::IsLoaded()) log.Add({Stage(), PayCount(), PlayTime()});
    log.Add({CreateDate(), DeviceCountry(), AccountType(), Version()});
    if (KxUserData::IsLoaded()) log.Add({{"dayCnt", KxUserData::GetDailyCount()}});
    log.Send();
}

void AdsLog(std::string_view where) {
    Log("Ads", {CountryIso(), Text("where", where), DeviceCountry()}).Send();
}

void PvpEnter(std::function<void()> next) {
    // The continuation enters with the log and runs even when the log is not sent.
    ArenaEntry(eStageType::Pvp, KxUserData::GetPVPExchangeCurrencyCnt(),
               KxUserData::GetPVPEnterCnt(), KxUserData::GetPVPDayEnterCnt())
        .Send(std::move(next));
}

void LogPvpPetEnter(std::function<void()> next) {
    const PvpPetUserData& arena = KxUserData::Mine().Arena()._pvpPet;
    ArenaEntry(eStageType::PvpPet, KxUserData::GetPvpPetExchangeCurrencyCnt(), arena._enterCnt,
               arena._dailyEnterCnt)
        .Send(std::move(next));
}

void PvpResult(const PvpResultData& result, const RankItemData* opponent) {
    // The arenas differ only in the type of the entry, the tier function and the own score; the
    // rest is shared.
    SendArenaResult("PvpResult", GetPVPTier, KxUserData::GetPVPScore(), result, opponent);
}

void PvpPetResult(const PvpResultData& result, const RankItemData* opponent) {
    SendArenaResult("PvpPetResult", GetPvpPetTier, KxUserData::GetPvpPetScore(), result, opponent);
}

void EqDisassembleLog(const EquipmentUserData& equipment, std::string_view paidWith, int count) {
    // An id without a row still gives an entry, with an empty type.
    const EquipmentSpecData* row = KxSpecData::GetEquipment(equipment._equipId);
    Log("EquipmentDisassemble", {Text("equimentType", row ? ToName(row->GetEquipmentType()) : ""),
                                 Text("disassembleType", paidWith),
                                 {"dissassembleCount", count}})
        .Send();
}

void PvpExchange(int rNo, int exchangeCnt) { SendExchange("PvpExchange", rNo, exchangeCnt); }

void PvpPetExchange(int rNo, std::string_view itemType, int exchangeCnt) {
    SendExchange("PvpPetExchange", Annotated(rNo, itemType), exchangeCnt);
}

void GuildExchange(int rNo, int exchangeCnt) { SendExchange("GuildExchange", rNo, exchangeCnt); }

void TranscendExchange(int rNo, std::string_view itemType, int exchangeCnt) {
    SendExchange("TranscendExchange", Annotated(rNo, itemType), exchangeCnt);
}

void BackendLog_EventExchange(int rNo, int exchangeCnt) {
    Log log("EventExchange", {CountryIso()});
    // Outside an event the entry goes out without the event's row number.
    if (const EventSpecData* event = KxSpecData::GetEvent()) log.Add({{"event_rNo", event->rNo}});
    log.Add({{"eventExchange_rNo", rNo}, {"exchangeCnt", exchangeCnt}});
    log.Send();
}

void BackendLog_PetAdventureBegin(const PetAdventureSpecData& adventure) {
    // Start and end share one type of log, so a key without a value tells which of the two it is.
    Log("PetAdventureResult", {CountryIso(), {"Adventure Start", {}}, {"name", adventure.name_key}})
        .Send();
}

void BackendLog_PetAdventureEnd(const PetAdventureSpecData& adventure) {
    Log("PetAdventureResult", {{"Adventure End", {}}, CountryIso(), {"name", adventure.name_key}})
        .Send();
}

void BackendLog_GuildDungeon(int weekNumber, int stageNum) {
    Log("GuildDungeonClear",
        {CountryIso(), {"weekNumber", weekNumber}, {"stageNum", stageNum}, DeviceCountry()})
        .Send();
}

void BackendLog_GuildDungeonReward(const JsonValue& values) {
    Log log("GuildDungeonReward", {CountryIso(), DeviceCountry()});
    for (const Value& value : values.Members()) log.Add({value});
    // This entry goes out even if the option has switched logs off.
    log.EvenWhenOff().Send();
}

void BackendLog_UseGem(int useGem, std::string_view log) {
    // Each country can switch this log off with an option of its own set to 0; without that option
    // it stays on. The general option still applies in Send.
    if (KxSpecData::GetOptionInt("use_gem_log_" + GetLocalCountry(), 1) == 0) return;
    Log("UseGem", {CountryIso(),
                   Stage(),
                   {"useGem", useGem},
                   {"totalGem", KxUserData::GetGem()},
                   Text("log", log)})
        .Send();
}

void BackendLog_BackUpData() {
    // Returning early saves turning the whole record into text when nothing would be sent.
    if (!AreLogsOn()) return;
    Log("BackUpData", {CountryIso(),
                       CreateDate(),
                       DeviceCountry(),
                       AccountType(),
                       Version(),
                       {"UserData", KxUserData::GetUserDataString()}})
        .KeptFor(2)
        .Send();
}

void BackendLog_ForceLog() {
    int levels = 0;
    // All training levels are added up, so levels 10, 20 and 5 are logged as 35.
    for (const TrainingUserData& training : KxUserData::Mine().Training()._list)
        levels += training._level;
    Log("ForceLog", {{"best stage", KxUserData::GetBestStage()},
                     {"gold", GetNumberByKMBT(KxUserData::GetGold())},
                     {"total training level", levels}})
        .EvenWhenOff()
        .Send();
}

// Sent for payments even when logs are off. The totals come from the record, so they are as of the
// moment of the call.
void BackendLog_Payment(std::string_view productKey) {
    Log("Payment", {Text("product_key", productKey), CountryIso(), Stage(), PayCount(),
                    Price("totalPayPrice", KxUserData::GetTotalPayPrice()), PlayTime(),
                    CreateDate(), AccountType(), Version(), Platform()})
        .EvenWhenOff()
        .Send();
}

void BackendLog_FirstPayment(int stage, int playTime, float price, std::string_view productKey) {
    // The mark is set here for good, whether or not Send then finds a signed-in player. Stage and
    // play time come from the caller and are not read from the record.
    if (!IsFirstTime("FirstPayment")) return;
    Log("FirstPayment", {{"stage", stage},
                         PlayTime(playTime),
                         CreateDate(),
                         Text("product_key", productKey),
                         Price("price", price),
                         DeviceCountry(),
                         CountryIso(),
                         AccountType(),
                         Version(),
                         Platform()})
        .EvenWhenOff()
        .Send();
}

}  // namespace game::Utils

void game::Debug::FBLog(std::string_view message) {
    // This goes to the analytics service and not through Log, so neither the option nor the
    // sign-in is tested here.
    Analytics::Get().LogEvent(std::string(message), "nickName", Backend::Nickname());
}
