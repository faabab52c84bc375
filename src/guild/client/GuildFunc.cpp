/*
 * Carries out what any member can do: check in for the day, leave the guild, and read the guild's
 * dungeon rank. The check-in goes through `MyGuild` as a gift and is marked in the player's save
 * before the answer; the other two go through `GuildActions::Send`. Results come back later in
 * callbacks, so these capture copies of what they need.
 */
#include "guild/client/GuildFunc.h"

#include "backend/Guilds.h"
#include "core/clock/GameDay.h"
#include "core/clock/KxTimer.h"
#include "core/online/Rankings.h"
#include "core/text/Extensions.h"
#include "engine/base/Numbers.h"
#include "guild/client/GuildActions.h"
#include "guild/client/GuildLevelData.h"
#include "guild/client/KxBackendChat.h"
#include "guild/client/MyGuild.h"
#include "playerdata/KxUserData.h"
#include "playerdata/UserData.h"
#include "shell/Alerts.h"
#include "shell/CvsLoading.h"
#include "tables/OptionSpecData.h"

namespace game::GuildFunc {

using namespace GuildActions;

int GetAttendanceCheckAddExp() {
    const GuildInfo* guild = MyGuild::Get().Info();
    // Without a guild the bonus is all zeros, and only the base amount remains.
    const GuildLevelData bonus =
        guild ? GuildLevelData::GetSumData(guild->_level) : GuildLevelData();
    // The flat bonus is added before the share is applied, and the fraction is cut off at the end.
    // A base of 100 with 5 flat and a share of 0.1 gives 105 * 1.1 = 115.5, so 115.
    return Truncate<int>((KxSpecData::GetOptionInt("guild_attendance_add_goods0") +
                          bonus._add_guild_attendance_reward) *
                         (1 + bonus._add_guild_attendance_reward_per));
}

void LoadAttendanceCheck(OnGuildResult callback) {
    UserData& save = KxUserData::Mine().Data();
    // Captures by reference, which holds only because it is called before this function returns.
    // `finish` below runs later and must copy.
    const auto refuse = [&](const char* key, double seconds) {
        Tell(key, seconds);
        Answer(callback, false);
    };
    if (save._attendanceGuild) return refuse("alert_guild_attendance_check", KxUi::AlertSeconds);
    if (Utils::IsBetween4And5Hour()) return refuse("alert_guild_goods_failed_4to5", 2);
    if (!MyGuild::Get().HaveGuild())
        return refuse("alert_guild_attendance_failed", KxUi::AlertSeconds);

    GuildGiftData gift;
    gift._id = "check-in " + KxTimer::ToStringDayFromYear();  // so one a day, whatever was saved
    gift._amount = GetAttendanceCheckAddExp();
    // Marked before the gift leaves, so that a second check-in meanwhile stops at the first test
    // above. Only a refusal takes the mark back.
    save._attendanceGuild = true;
    // `amount` is copied here because `gift` is moved away below. The block travels inside the
    // callback and is held until an answer, or `Waiting`, releases it.
    const auto finish = [callback, amount = gift._amount,
                         block = CvsLoading::Block("LoadGoodsContribute")](eGift result,
                                                                           int statusCode) mutable {
        block.Release();
        if (result == eGift::Refused) {
            KxUserData::Mine().Data()._attendanceGuild = false;
            TellRefusedGift(statusCode);
        } else {
            // `Waiting` ends here too: the gift stays in the record and is sent again, so the
            // player hears of success and the day stays marked.
            KxUi::ShowAlert(ToLocalizedStringFormat("alert_guild_attendance_check_success", amount),
                            2);
        }
        KxUserData::SaveServerData();
        Answer(callback, result != eGift::Refused);
    };
    MyGuild::Get().Give(std::move(gift), finish);
}

void GuildWithdraw(OnGuildResult callback) {
    constexpr int HasMembers = 412;
    // Read before the request, since the seat may have changed by the time the reply arrives.
    const bool wasMaster = MyGuild::Get().Position == GuildPosition::master;
    Send("WithdrawGuildV3", Backend::LeaveGuild(), [=](const BackendReply& reply) {
        if (reply.IsSuccess()) {
            Tell(wasMaster ? "alert_guild_master_withdraw_success"
                           : "alert_guild_withdraw_success");
            KxBackendChat::SendGuildRefreshMessage(
                ToLocalizedStringFormat("message_guild_withdraw", Backend::Nickname()));
            MyGuild::Get().LeaveChat();
        } else {
            if (reply.StatusCode == HasMembers) Tell("alert_guild_master_withdraw_failed");
            // After any failure the guild is read anew, as what the screens show may no longer be
            // true.
            MyGuild::Get().RefreshMyGuildUI(true);
        }
        Answer(callback, reply.IsSuccess());
    });
}

void LoadMyGuildDungeonRanking(std::function<void(const std::optional<GuildRankItem>&)> callback) {
    const auto rankingId = Utils::GetBackEndGuildDungeonUUID();
    // Without a ranking to ask about, the callback runs at once and no request is sent.
    if (!rankingId) return callback(std::nullopt);
    Send("MyGuildRank", Backend::GetMyGuildRank(*rankingId), [callback](const BackendReply& reply) {
        const JsonValue& row = reply.Body["rows"][std::size_t{0}];
        callback(row.IsNull() ? std::nullopt : std::optional(GuildRankItem::Read(row)));
    });
}

}  // namespace game::GuildFunc
