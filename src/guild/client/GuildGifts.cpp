#include "guild/client/GuildGifts.h"

#include "backend/Guilds.h"
#include "core/clock/KxTimer.h"
#include "core/online/MyGuildData.h"
#include "playerdata/common/Counters.h"
#include "playerdata/common/Search.h"

namespace game {

static std::vector<GuildGiftData>& Unconfirmed() { return KxUserData::Mine().Guild()._gifts; }

// Stars of a past week would count for this one.
static bool IsTooLate(const GuildGiftData& gift) {
    return gift._goods == static_cast<int>(eGuildGoods::goods2) &&
           gift._weekNumber != KxTimer::GetNowWeekNumber();
}

void GuildGifts::Give(GuildGiftData gift, OnResult onResult) {
    gift._weekNumber = KxTimer::GetNowWeekNumber();
    _asked[gift._id] = std::move(onResult);
    Unconfirmed().push_back(std::move(gift));
    SendWaiting();
}

void GuildGifts::SendWaiting() {
    if (_isSending || Unconfirmed().empty()) return;
    _isSending = true;
    Routines::Start(SendAll(), {this, eSpan::Existence});
}

Routine GuildGifts::SendAll() {
    constexpr double SecondsBeforeRetry = 30;
    while (!Unconfirmed().empty()) {
        co_await KxUserData::SaveToDisk();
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
            Tween::After(SecondsBeforeRetry, this, [this] { SendWaiting(); }).RealTime();
            break;
        }
    }
    _isSending = false;
    const auto unanswered = std::exchange(_asked, {});
    for (const auto& [id, onResult] : unanswered) Guard([&] { onResult(eGift::Waiting, 0); });
}

// A level whose winner has not heard of it: the game has ended since, or gave up waiting. If the
// cleared levels were read from the service meanwhile, it is among them already.
static void CountLevel(const GuildGiftData& star) {
    const int week = star._weekNumber;
    AddTo(KxUserData::Mine().Guild().GetDungeonData(week)._clearStageNum, star._amount);
    MyGuildData::Get().GetGoodsData(true, [week](const GuildGoodsData* goods) {
        if (!goods || week != KxTimer::GetNowWeekNumber()) return;
        KxUserData::Mine().Guild().GetDungeonData(week)._clearStageNum = goods->Stars.GetMyAmount();
        KxUserData::SaveData();
    });
}

// What the answer changes in the record is saved together with its end.
void GuildGifts::Finish(const GuildGiftData& gift, eGift result, int statusCode) {
    RemoveFirst(Unconfirmed(), &GuildGiftData::_id, gift._id);
    const auto asked = _asked.extract(gift._id);
    if (asked) {
        Guard([&] { asked.mapped()(result, statusCode); });
    } else if (result == eGift::Counted && gift._goods == static_cast<int>(eGuildGoods::goods2)) {
        CountLevel(gift);
    }
    KxUserData::SaveData();
}

}  // namespace game
