/*
 * Works through the gifts in the player's record, one request at a time, and removes each when the
 * service has counted or refused it. `Give` adds to the record and `SendWaiting` starts `SendAll`
 * unless it is already running. Without an answer the loop stops, those who asked hear `Waiting`,
 * and a timer starts it again. Callbacks live only in memory while the gifts are saved, so a gift
 * can be settled with nobody left to tell.
 */
#include "guild/client/GuildGifts.h"

#include <algorithm>

#include "backend/Guilds.h"
#include "core/clock/KxTimer.h"
#include "guild/client/MyGuild.h"
#include "playerdata/common/Counters.h"
#include "playerdata/common/Search.h"

namespace game {

static std::vector<GuildGiftData>& Unconfirmed() { return KxUserData::Mine().Guild()._gifts; }

static bool IsStar(const GuildGiftData& gift) {
    return gift._goods == static_cast<int>(eGuildGoods::goods2);
}

// Stars of a past week would count for this one.
static bool IsTooLate(const GuildGiftData& gift) {
    return IsStar(gift) && gift._weekNumber != KxTimer::GetNowWeekNumber();
}

bool GuildGifts::IsStarWaiting() {
    // Stars of a past week may still be in the record, but they will be refused and not sent, so
    // they do not count as waiting.
    return std::ranges::any_of(
        Unconfirmed(), [](const GuildGiftData& gift) { return IsStar(gift) && !IsTooLate(gift); });
}

void GuildGifts::Give(GuildGiftData gift, OnResult onResult) {
    gift._weekNumber = KxTimer::GetNowWeekNumber();
    _asked[gift._id] = std::move(onResult);
    Unconfirmed().push_back(std::move(gift));
    SendWaiting();
}

void GuildGifts::SendWaiting(std::function<void()> onDone) {
    if (onDone) _onDone.push_back(std::move(onDone));
    // Only one `SendAll` runs at a time. A gift added meanwhile needs no second run, because the
    // loop looks at the record again after each answer.
    if (!std::exchange(_isSending, true)) Routines::Start(SendAll(), {this, eSpan::Existence});
}

Routine GuildGifts::SendAll() {
    constexpr double SecondsBeforeRetry = 30;
    while (!Unconfirmed().empty()) {
        // The gift must be on disk before it leaves. Otherwise a game that ends during the request
        // would forget a gift still without an answer.
        co_await KxUserData::SaveToDisk();
        // A copy, because `Finish` removes the original from the list and still needs its fields
        // afterwards.
        const GuildGiftData gift = Unconfirmed().front();
        if (IsTooLate(gift)) {
            Finish(gift, eGift::Refused);
            continue;
        }
        const BackendReply reply =
            co_await Backend::GiveGuildGoods(gift._id, gift._goods, gift._amount, gift._rankingId);
        if (reply.IsSuccess()) {
            Finish(gift, eGift::Counted);
        } else if (reply.Failure == eFailure::Other) {
            Finish(gift, eGift::Refused, reply.StatusCode);
        } else {
            // The gift stays at the front of the record, and the run is started again in 30
            // seconds of real time.
            Tween::After(SecondsBeforeRetry, this, [this] { SendWaiting(); }).RealTime();
            break;
        }
    }
    // Reset before the callbacks run, so that one which gives again can start a new run.
    _isSending = false;
    // The map is emptied first, so a callback is told `Waiting` once and entries added from now on
    // belong to the next run.
    const auto unanswered = std::exchange(_asked, {});
    for (const auto& asked : unanswered) Guard([&] { asked.second(eGift::Waiting, 0); });
    for (const auto& onDone : std::exchange(_onDone, {})) Guard(onDone);
}

// A level whose winner has not heard of it: the game has ended since, or gave up waiting. If the
// cleared levels were read from the service meanwhile, it is among them already.
static void CountLevel(const GuildGiftData& star) {
    const int week = star._weekNumber;
    // Adds the stars to the week they were won in, at once. The service's own totals then replace
    // the sum, unless the week has changed before they arrive.
    AddTo(KxUserData::Mine().Guild().GetDungeonData(week)._clearStageNum, star._amount);
    MyGuildData::Get().GetGoodsData(true, [week](const GuildGoodsData* goods) {
        if (!goods || week != KxTimer::GetNowWeekNumber()) return;
        MyGuildData::Get().ModifyGuildStar(goods->Stars.Total);
        KxUserData::Mine().Guild().GetDungeonData(week)._clearStageNum = goods->Stars.GetMyAmount();
        KxUserData::SaveData();
    });
}

// What the answer changes in the record is saved together with its end.
void GuildGifts::Finish(const GuildGiftData& gift, eGift result, int statusCode) {
    RemoveFirst(Unconfirmed(), &GuildGiftData::_id, gift._id);
    // Taking the callback out of the map means it can run only once. It is missing when the asker
    // was told `Waiting` earlier or the game was restarted.
    const auto asked = _asked.extract(gift._id);
    if (result == eGift::Counted && !IsStar(gift)) MyGuild::Get().LoadLevelUp();
    // With an asker present the star's result is left to his callback. `CountLevel` steps in only
    // without one, so that the level is not added twice.
    if (result == eGift::Counted && IsStar(gift) && !asked) CountLevel(gift);
    if (asked) Guard([&] { asked.mapped()(result, statusCode); });
    KxUserData::SaveData();
}

}  // namespace game
