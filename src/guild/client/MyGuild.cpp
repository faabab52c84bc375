/*
 * Holds what the client knows of the player's own guild and keeps what depends on it in step.
 * RefreshMyGuildUI collects its callers for one routine, Refresh, which reads the info first, then
 * goods and members, and ends with a redraw. Follow derives position, dots and bonuses from the
 * info, so it has to run after each change of it; LoadGuildInfo and Change see to that. Small
 * changes are edited into the local copy through Change and sent on their own, without a full
 * read.
 */
#include "guild/client/MyGuild.h"

#include "backend/Guilds.h"
#include "core/KxEventHandler.h"
#include "core/clock/GameDay.h"
#include "core/clock/KxTimer.h"
#include "core/text/Extensions.h"
#include "engine/base/Secrets.h"
#include "guild/client/GuildActions.h"
#include "guild/client/GuildDots.h"
#include "guild/client/GuildInfoRuntimeData.h"
#include "guild/client/GuildLevelData.h"
#include "guild/client/KxBackendChat.h"
#include "guild/client/RandomDataController.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/GuildUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "shell/Alerts.h"
#include "shell/KxNoti.h"
#include "shell/ePopup.h"

namespace game {
namespace {

// For the question about our own guild this status is an answer, not a failure: there is none.
constexpr int InNoGuild = 412;
constexpr double NoticeSeconds = 3;

// The outer optional is empty while nothing could be read, the inner one when the player has no
// guild. The code below relies on the difference.
std::optional<std::optional<GuildInfo>> ReadInfo(const BackendReply& reply) {
    return GuildInfo::Read(reply.Body["guild"]);
}

GuildGoods ReadGoods(const JsonValue& goods, int number) {
    GuildGoods result;
    // The number picks the fields: 1 reads "totalGoods1Amount" here and "goods1UserList" below.
    result.Total = static_cast<int>(goods[Format("totalGoods{0}Amount", number)].ToWhole());
    for (const JsonValue& row : goods[Format("goods{0}UserList", number)].Elements()) {
        result.Members.push_back({row["inDate"].ToText(), row["nickname"].ToText(),
                                  static_cast<int>(row["totalAmount"].ToWhole())});
    }
    return result;
}

std::optional<GuildGoodsData> ReadAllGoods(const BackendReply& reply) {
    const JsonValue& goods = reply.Body["goods"];
    // Missing goods count as a failed read, so that they are not taken for a total of zero.
    if (goods.IsNull()) return std::nullopt;
    return GuildGoodsData{ReadGoods(goods, 1), ReadGoods(goods, 2)};
}

// The question may also be closed, or make way for another. Then it is as good as answered.
void OfferRetry(const Pending<bool>& retry) {
    // The handler itself is empty. The Token it holds delivers the answer when the popup lets go
    // of it, whichever way that comes about.
    KxUi::ShowRetryOrQuitPopup([end = Token([retry] { retry.Deliver(true); })] {});
}

}  // namespace

// The info is asked for through AskForInfo, which holds failures back; the goods are asked for
// directly, so their read may fail.
MyGuild::MyGuild()
    : _info([this] { return AskForInfo(); }, &ReadInfo),
      _goods(&Backend::GetGuildGoods, &ReadAllGoods) {}

MyGuild& MyGuild::Get() {
    // Data of another kind, or none of ours after the scene has ended, is replaced by a new
    // MyGuild. Call Get anew rather than keep the reference beyond the scene.
    if (auto* mine = dynamic_cast<MyGuild*>(&MyGuildData::Get())) return *mine;
    MyGuildData::Set(std::make_unique<MyGuild>());
    return static_cast<MyGuild&>(MyGuildData::Get());
}

const GuildMembers* MyGuild::Members() const {
    // Gives only what is known already and starts no request.
    return Info() ? GuildInfoRuntimeData::GetKnownMembers(Info()->_inDate) : nullptr;
}

// A count and not a flag, as several holders may overlap; the first load waits until the last
// Token is gone.
static int initHolders = 0;

Token MyGuild::HoldInit() {
    ++initHolders;
    return Token([] { --initHolders; });
}

bool MyGuild::IsInitHeld() { return initHolders > 0; }

void MyGuild::Init(std::function<void()> onDone) {
    // Lets this one refresh through although the guild's popup is not open.
    _isFirstLoad = true;
    RefreshMyGuildUI(true, std::move(onDone));
}

// Delivers only what tells whether there is a guild.
Backend::Request MyGuild::AskForInfo() {
    const Backend::Request answer;
    // The routine works on a copy of the request, and what it delivers there reaches whoever
    // awaits the one returned.
    Routines::Start(AskUntilKnown(answer), {this, eSpan::Existence});
    return answer;
}

Routine MyGuild::AskUntilKnown(Backend::Request answer) {
    constexpr double SecondsBeforePrompt = 2;
    while (true) {
        const BackendReply reply = co_await Backend::GetMyGuild();
        // Any other reply is never delivered: after two seconds the player is asked, then the loop
        // asks again. Whoever awaits the info, Refresh included, stays suspended for as long as
        // that takes.
        if (reply.IsSuccess() || reply.StatusCode == InNoGuild) {
            answer.Deliver(reply);
            co_return;
        }
        co_await RealSeconds(SecondsBeforePrompt);
        const Pending<bool> retry;
        OfferRetry(retry);
        co_await retry;
    }
}

void MyGuild::LoadGuildInfo(bool isForce, std::function<void(const GuildInfo*)> callback) {
    // It is already known that there is no guild, so unless forced no request is made. If nothing
    // is known yet, the load goes on.
    if (!isForce && _info.Get() && !Info()) return callback(nullptr);
    _info.Load(isForce, [this, callback = std::move(callback)](const auto*) {
        // Comes before the callback, which may already look at Position and the bonuses.
        Follow();
        callback(Info());
    });
}

void MyGuild::GetGoodsData(bool isForce, std::function<void(const GuildGoodsData*)> callback) {
    if (!HaveGuild()) return callback(nullptr);
    _goods.Load(isForce, std::move(callback));
}

void MyGuild::GetMyGuildMemberInfo(bool isForce,
                                   std::function<void(const GuildMembers*)> callback) {
    if (!Info()) return callback(nullptr);
    GuildInfoRuntimeData::GetGuildMemberInfo(Info()->_inDate, isForce, std::move(callback));
}

void MyGuild::Follow() {
    const GuildInfo* info = Info();
    const std::string inDate = info ? info->_inDate : "";
    // True also when a guild is entered or left, as no guild counts as "".
    const bool isOther = std::exchange(_followed, inDate) != inDate;
    if (isOther) _goods.Set({});
    // Position gets its new value here, while last keeps the former one for GuildDots to compare
    // with.
    const GuildPosition last = std::exchange(
        Position, info ? info->PositionOf(Backend::UserInDate()) : GuildPosition::noMember);
    GuildDots::Follow(last, isOther);
    TotalStarCount = info ? info->GetCurrentTotalStarCount() : 0;
    DungeonAllWeakMul =
        info ? GuildLevelData::GetSumData(info->_level)._add_guild_dungeon_add_all_weak_mul : 0;
}

void MyGuild::Change(const std::function<void(GuildInfo&)>& edit) {
    if (!Info()) return;
    edit(**_info.Get());
    Follow();
    Redraw();
}

void MyGuild::RefreshMyGuildUI(bool isForce, std::function<void()> onDone) {
    // Noted even if the call goes no further. A forced call with the popup closed therefore makes
    // the next refresh a forced one, though that asks for no force itself.
    _isForceRefresh |= isForce;
    if (!_isFirstLoad && !KxUi::IsPopupActive(ePopup::PopupGuild)) {
        // The caller is answered although nothing was read, so that it does not wait for a popup
        // that may not open.
        if (onDone) onDone();
        return;
    }
    _isFirstLoad = false;
    // An empty onDone goes in as well, because the length of this list is what keeps Refresh
    // going.
    _waiting.push_back(std::move(onDone));
    if (!std::exchange(_isRefreshing, true)) Routines::Start(Refresh(), {this, eSpan::Existence});
}

// The service has decided about a founding, or will never hear of it.
static bool HasAskedToFound() {
    return !KxUserData::Mine().Guild()._founding._guildName.empty() && !NoGuildFunc::IsFounding();
}

Routine MyGuild::Refresh() {
    while (!_waiting.empty()) {
        // Callers and force are both taken before the first wait. Whoever calls during the reads
        // ends up in the next round and gets data asked for after his call.
        const Answers asked = std::exchange(_waiting, {});
        const bool isForce = std::exchange(_isForceRefresh, false);
        // Known info may be older than the founding, so only a forced read can settle it. This is
        // decided before the read, lest a founding decided meanwhile be judged by an earlier
        // reply.
        const bool tellsOfFounding = isForce && HasAskedToFound();
        const Pending<bool> info, goods, members;  // whether it was read
        LoadGuildInfo(isForce, [info](const auto*) { info.Deliver(true); });
        co_await info;
        Guard([&] {
            if (tellsOfFounding) SettleFounding();
            FollowInRecord();
        });
        // Both reads are started before either is awaited, so they run side by side. Each delivers
        // whether there was data.
        GetGoodsData(isForce, [goods](const auto* data) { goods.Deliver(data); });
        GetMyGuildMemberInfo(isForce, [members](const auto* data) { members.Deliver(data); });
        const bool hasGoods = co_await goods;
        const bool hasMembers = co_await members;
        // Without a guild both reads give nothing, which is no failure and needs no retry.
        if (Info() && !(hasGoods && hasMembers)) TryAgainLater();
        TitleUserData::RegisterSelfGoodsExp();
        Redraw();
        for (const auto& onDone : asked) {
            if (onDone) Guard(onDone);
        }
    }
    // Reached only when nobody waits any more; up to here a new call merely joins the queue.
    _isRefreshing = false;
}

// What was read just now is fresh then, so only the rest is asked for.
void MyGuild::TryAgainLater() {
    constexpr double Seconds = 5;
    constexpr TweenId Retry = "RefreshAgain";
    // Drops a retry that is still due, so that repeated failures leave one and not several.
    Tween::Kill(Retry, this);
    Tween::After(Seconds, this, [this] { RefreshMyGuildUI(false); }).RealTime().Id(Retry);
}

void MyGuild::FollowInRecord() {
    KxUserData::Mine().Guild().Reset(Info() ? Info()->_inDate : "");
    KxNoti::Check(eNoti::CheckRuneBuffNoti);
    KxNoti::Check(eNoti::CheckGuildDungeonNoti);
    _gifts.SendWaiting();
}

// If the guild stands, the rest of its founding is due.
void MyGuild::SettleFounding() {
    // The record is emptied as it is taken, so a later refresh cannot charge for the same founding
    // again.
    const GuildFoundingData founding =
        std::exchange(KxUserData::Mine().Guild()._founding, GuildFoundingData());
    // Position is master only with a guild, so Info() may be followed. The name has to match too,
    // or the master of another guild would pay for a founding that failed.
    if (Position == GuildPosition::master && Info()->_guildName == founding._guildName) {
        KxUserData::AddGem(-NoGuildFunc::GetFoundPrice(), "guild_found");
        KxUserData::SaveServerData();
        RandomDataController::AddRandomGuildData();
        if (founding._isOpen) {
            // A founded guild is opened by a request of its own, and the local copy follows only
            // once that is answered.
            GuildActions::SendUntilAnswered([] { return Backend::SetGuildOpen(true); },
                                            [] {
                                                MyGuild::Get().Change([](GuildInfo& guild) {
                                                    guild._immediateRegistration = true;
                                                });
                                            });
        }
    }
    // Also saves the emptied record when no guild came of the founding.
    KxUserData::SaveData();
}

void MyGuild::Redraw() {
    // Several calls within a frame lead to one event at its end.
    if (!std::exchange(_isRedrawDue, true)) {
        Routines::Start(RaiseRedraw(), {this, eSpan::Existence});
    }
}

Routine MyGuild::RaiseRedraw() {
    co_await EndOfFrame();
    // Cleared before the event, so that a handler which calls Redraw gets another one instead of
    // being ignored.
    _isRedrawDue = false;
    KxEventHandler::CallGuildUIRefresh();
}

void MyGuild::Give(GuildGiftData gift, GuildGifts::OnResult onResult) {
    _gifts.Give(std::move(gift), std::move(onResult));
}

void MyGuild::LoadGoodsContribute(std::string_view rankingId, eGuildGoods goods, int amount,
                                  std::function<void(bool)> onResult) {
    // During this hour a gift of goods2 is turned down here, before one is made or sent; the other
    // goods pass.
    if (goods == eGuildGoods::goods2 && Utils::IsBetween4And5Hour()) {
        GuildActions::Tell("alert_guild_goods_failed_4to5", 2);
        return onResult(false);
    }
    GuildGiftData gift;
    gift._id = MakeSecret();
    gift._goods = static_cast<int>(goods);
    gift._amount = amount;
    gift._rankingId = rankingId;
    // Only Counted is a success for the caller. Any other result gives false, and of those only
    // Refused raises an alert here.
    Give(std::move(gift), [onResult](eGift result, int statusCode) {
        if (result == eGift::Refused) GuildActions::TellRefusedGift(statusCode);
        onResult(result == eGift::Counted);
    });
}

void MyGuild::LoadLevelUp() {
    // The level follows from the total experience, which other members raise too, so the goods are
    // read by force.
    GetGoodsData(true, [this](const GuildGoodsData* goods) {
        TitleUserData::RegisterSelfGoodsExp();
        Redraw();
        if (!goods || !Info()) return;
        const int level = Info()->GetLevelWith(goods->Experience.Total);
        // Writes a rise only; a computed level equal to or below the known one changes nothing.
        if (level > Info()->_level) WriteLevel(level);
    });
}

void MyGuild::WriteLevel(int level) {
    GuildActions::SendUntilAnswered(
        [level] {
            return Backend::ModifyGuild(JsonValue::Object({{"level", level}}));
        },
        [level] {
            // The local level is set once the service has answered, and then the chat message has
            // all members read the guild anew.
            MyGuild::Get().Change([level](GuildInfo& guild) { guild._level = level; });
            KxBackendChat::SendGuildRefreshMessage(
                ToLocalizedStringFormat("message_guild_level_up", level));
        });
}

void MyGuild::ModifyGuildStar(int total) {
    // Odd and even weeks have a total each, so week 31 writes the odd one and leaves that of week
    // 30 standing. The week is taken once, which keeps a request repeated past the turn of the
    // week on the same total.
    const bool isOdd = KxTimer::GetNowWeekNumber() % 2 != 0;
    // Shown at once, before the service has answered; total replaces the old number and is not
    // added to it.
    Change([=](GuildInfo& guild) {
        (isOdd ? guild._dungeonOddStarTotalCount : guild._dungeonEvenStarTotalCount) = total;
    });
    const char* key = isOdd ? "dungeon_odd_star_total_cnt" : "dungeon_even_star_total_cnt";
    GuildActions::SendUntilAnswered(
        [=] {
            return Backend::ModifyGuild(JsonValue::Object({{key, total}}));
        },
        {});
}

void MyGuild::JoinChat() {
    // There may be no chat, as it lives only as long as the game scene.
    if (KxBackendChat::ins) KxBackendChat::ins->GuildJoinChannel();
}

void MyGuild::LeaveChat() {
    if (KxBackendChat::ins) KxBackendChat::ins->Dispose();
}

void MyGuild::OnReceivedGuildApplicant() {
    // Relies on the order of the enum: vice masters and the master pass, lower positions hear
    // nothing of applicants.
    if (Position < GuildPosition::viceMaster) return;
    GuildActions::Tell("alert_guild_new_join_user", NoticeSeconds);
    GuildDots::SetApplicants(true);
}

void MyGuild::OnApprovedGuildJoin() {
    RefreshMyGuildUI(true);
    JoinChat();
    GuildActions::Tell("alert_guild_join", NoticeSeconds);
}

void MyGuild::OnRejectedGuildJoin() { GuildActions::Tell("alert_guild_rejected", NoticeSeconds); }

}  // namespace game
