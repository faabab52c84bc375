#include "backend/Guilds.h"
#include "core/online/Replies.h"
#include "core/text/Extensions.h"
#include "guild/client/GuildActions.h"
#include "guild/client/GuildFunc.h"
#include "guild/client/KxBackendChat.h"
#include "guild/client/MyGuild.h"
#include "shell/Alerts.h"
#include "shell/CvsLoading.h"

namespace game {

using namespace GuildActions;

namespace {

constexpr int InAnotherGuild = 412;
constexpr int IsFull = 429;

// An action upon one player, which the chat tells everybody.
void ActOn(const char* key, Backend::Request request, const char* messageKey,
           const std::string& nickname, const OnGuildResult& callback) {
    Send(key, std::move(request), [=](const BackendReply& reply) {
        if (reply.IsSuccess()) {
            KxBackendChat::SendGuildRefreshMessage(ToLocalizedStringFormat(messageKey, nickname));
        } else {
            MyGuild::Get().RefreshMyGuildUI(true);
        }
        Answer(callback, reply.IsSuccess());
    });
}

void TellPosition(const char* key, const std::string& nickname, GuildPosition position) {
    KxUi::ShowAlert(ToLocalizedStringFormat(key, nickname, ToLocalizedString(ToName(position))));
}

}  // namespace

namespace GuildViceMasterFunc {

void ExpelMember(const std::string& gamerIndate, const std::string& nickname,
                 OnGuildResult callback) {
    ActOn("ExpelMember", Backend::ExpelMember(gamerIndate), "message_guild_exile", nickname,
          callback);
}

static Routine ReadApplicants(int limit, int offset, OnApplicants callback) {
    constexpr int AtOnce = 6;
    const Token block = CvsLoading::Block("load_applicant_user_list");
    const BackendReply reply = co_await Backend::GetGuildApplicants(limit, offset);
    if (!Utils::CommonError(reply)) co_return callback(nullptr);
    std::vector<OtherUserServerData> applicants;
    for (const JsonValue& row : reply.Body["rows"].Elements()) {
        OtherUserServerData& applicant = applicants.emplace_back();
        applicant._nickName = row["nickname"].ToText();
        applicant._inDate = row["inDate"].ToText();
        const Pending<std::optional<OtherUserServerData>> user;
        UserRuntimeData::GetOtherUserData(
            applicant._nickName, applicant._inDate, [user](const OtherUserServerData* data) {
                user.Deliver(data ? std::optional(*data) : std::nullopt);
            });
        if (const std::optional<OtherUserServerData> data = co_await user) applicant = *data;
        if (applicants.size() % AtOnce == 0) co_await RealSeconds(0.1);
    }
    callback(&applicants);
}

void LoadApplicantUserListAsync(int limit, int offset, OnApplicants callback) {
    GuildActions::Start(ReadApplicants(limit, offset, std::move(callback)));
}

void LoadApproveApplicant(const std::string& gamerIndate, const std::string& nickname,
                          std::function<void(bool, bool)> callback) {
    Send("load_approve_applicant", Backend::ApproveApplicant(gamerIndate),
         [=](const BackendReply& reply) {
             const bool mustReject =
                 reply.StatusCode == InAnotherGuild || reply.StatusCode == IsFull;
             if (reply.IsSuccess()) {
                 Tell("alert_guild_join");
                 KxBackendChat::SendGuildRefreshMessage(
                     ToLocalizedStringFormat("message_guild_join", nickname));
             } else {
                 if (IsRefused(reply)) {
                     Tell(reply.StatusCode == InAnotherGuild
                              ? "alert_guild_approve_failed_other_guild"
                          : reply.StatusCode == IsFull ? "alert_guild_join_failed_max_member"
                                                       : "alert_guild_join_failed");
                 }
                 MyGuild::Get().RefreshMyGuildUI(true);
             }
             callback(reply.IsSuccess(), mustReject);
         });
}

void RejectApplicant(const std::string& gamerIndate, OnGuildResult callback) {
    Send("RejectApplicant", Backend::RejectApplicant(gamerIndate),
         [=](const BackendReply& reply) { Answer(callback, reply.IsSuccess()); });
}

}  // namespace GuildViceMasterFunc

namespace GuildMasterFunc {

void NominateGuildMaster(const std::string& gamerIndate, const std::string& nickname,
                         OnGuildResult callback) {
    ActOn("NominateGuildMaster", Backend::HandOverGuild(gamerIndate),
          "message_guild_change_guild_master", nickname, [callback](bool isDone) {
              Tell(isDone ? "alert_guild_nominate_success_master"
                          : "alert_guild_nominate_failed_master");
              Answer(callback, isDone);
          });
}

void NominateViceMaster(const std::string& gamerIndate, const std::string& nickname,
                        OnGuildResult callback) {
    ActOn("NominateViceMaster", Backend::PromoteMember(gamerIndate),
          "message_guild_nominate_vice_master", nickname, [=](bool isDone) {
              if (isDone)
                  TellPosition("alert_guild_nominate_up_position", nickname,
                               GuildPosition::viceMaster);
              Answer(callback, isDone);
          });
}

void ReleaseViceMaster(const std::string& gamerIndate, const std::string& nickname,
                       OnGuildResult callback) {
    ActOn("ReleaseViceMaster", Backend::DemoteMember(gamerIndate),
          "message_guild_release_vice_master", nickname, [=](bool isDone) {
              if (isDone)
                  TellPosition("alert_guild_nominate_down_position", nickname,
                               GuildPosition::member);
              Answer(callback, isDone);
          });
}

void ModifyNotice(const std::string& notice, OnGuildResult callback) {
    Send("ModifyNotice", Backend::ModifyGuild(JsonValue::Object({{"notice", notice}})),
         [=](const BackendReply& reply) {
             if (reply.IsSuccess())
                 MyGuild::Get().Change([&](GuildInfo& guild) { guild._notice = notice; });
             Answer(callback, reply.IsSuccess());
         });
}

void SetJoinImmediate(bool isOpen, OnGuildResult callback) {
    Send("SetJoinImmediate", Backend::SetGuildOpen(isOpen), [=](const BackendReply& reply) {
        if (reply.IsSuccess())
            MyGuild::Get().Change([&](GuildInfo& guild) { guild._immediateRegistration = isOpen; });
        Answer(callback, reply.IsSuccess());
    });
}

void ModifyGuildInfo(const std::string& content, int joinConditionLevel, int emblemId,
                     bool isJoinImmediate, OnGuildResult callback) {
    const JsonValue parameters = JsonValue::Object({{"content", content},
                                                    {"join_condition_level", joinConditionLevel},
                                                    {"emblem_id", emblemId}});
    Send("ModifyGuildInfo", Backend::ModifyGuild(parameters), [=](const BackendReply& reply) {
        if (!reply.IsSuccess()) return Answer(callback, false);
        MyGuild::Get().Change([&](GuildInfo& guild) {
            guild._content = content;
            guild._joinConditionLevel = joinConditionLevel;
            guild._emblemId = emblemId;
        });
        SetJoinImmediate(isJoinImmediate, callback);
    });
}

}  // namespace GuildMasterFunc
}  // namespace game
