/*
 * Sends what a guild's leaders may do to the backend and brings the client in line with each
 * reply. Acts upon one member run through ActOn, which on success tells the chat and thereby has
 * the guild read anew. Changes to the guild's own settings run through Write, which on success
 * edits the local copy instead. After a failure both force a reload, because the local picture may
 * be out of date. The requests about applicants call Send themselves, as they treat their replies
 * differently. The caller's callback comes last, when the reload has been asked for but need not
 * have finished.
 */
#include "backend/Guilds.h"
#include "core/online/Replies.h"
#include "core/text/Extensions.h"
#include "engine/text/Markup.h"
#include "guild/client/GuildActions.h"
#include "guild/client/GuildFunc.h"
#include "guild/client/KxBackendChat.h"
#include "guild/client/MyGuild.h"
#include "shell/Alerts.h"
#include "shell/CvsLoading.h"

namespace game {

using namespace GuildActions;

namespace {

// LoadApproveApplicant tells these two status codes apart from other failures: each has its own
// alert, and both set mustReject.
constexpr int InAnotherGuild = 412;
constexpr int IsFull = 429;

// An action upon one player, which the chat tells everybody.
void ActOn(const char* key, Backend::Request request, const char* messageKey,
           const std::string& nickname, const OnGuildResult& callback) {
    // The reply may come after the caller's strings are gone, so the lambda copies nickname and
    // callback. Of messageKey it copies only the pointer, so pass a literal or other text that
    // outlives the request.
    Send(key, std::move(request), [=](const BackendReply& reply) {
        if (reply.IsSuccess()) {
            // This also reloads our own guild, which is why only the other branch asks for that.
            KxBackendChat::SendGuildRefreshMessage(ToLocalizedStringFormat(messageKey, nickname));
        } else {
            MyGuild::Get().RefreshMyGuildUI(true);
        }
        Answer(callback, reply.IsSuccess());
    });
}

void TellPosition(const char* key, const std::string& nickname, GuildPosition position) {
    // The nickname is a player's text inside markup, so without EscapeTags a name with tags in it
    // would change how the alert is drawn.
    KxUi::ShowAlert(
        ToLocalizedStringFormat(key, EscapeTags(nickname), ToLocalizedString(ToName(position))));
}

}  // namespace

namespace GuildViceMasterFunc {

void ExpelMember(const std::string& gamerIndate, const std::string& nickname,
                 OnGuildResult callback) {
    // The request names the player by gamerIndate; the nickname serves only the message in the
    // chat.
    ActOn("ExpelMember", Backend::ExpelMember(gamerIndate), "message_guild_exile", nickname,
          callback);
}

void LoadApplicantUserListAsync(int limit, int offset, OnApplicants callback) {
    // The callback gets nullptr after a failure and an empty list when nobody applies, so the two
    // can be told apart. The list is a local of this lambda: copy what is needed beyond the call.
    Send("load_applicant_user_list", Backend::GetGuildApplicants(limit, offset),
         [=](const BackendReply& reply) {
             if (IsRefused(reply)) MyGuild::Get().RefreshMyGuildUI(true);  // no longer a leader
             if (!reply.IsSuccess()) return callback(nullptr);
             std::vector<Applicant> applicants;
             for (const JsonValue& row : reply.Body["rows"].Elements())
                 applicants.push_back({row["nickname"].ToText(), row["inDate"].ToText()});
             callback(&applicants);
         });
}

void LoadApproveApplicant(const std::string& gamerIndate, const std::string& nickname,
                          std::function<void(bool, bool)> callback) {
    Send("load_approve_applicant", Backend::ApproveApplicant(gamerIndate),
         [=](const BackendReply& reply) {
             // Tells the caller that the approval failed because of the applicant's other guild or
             // a full one. With status 429, for instance, the callback gets (false, true); with
             // success (true, false); with another failure (false, false).
             const bool mustReject =
                 reply.StatusCode == InAnotherGuild || reply.StatusCode == IsFull;
             if (reply.IsSuccess()) {
                 Tell("alert_guild_join");
                 KxBackendChat::SendGuildRefreshMessage(
                     ToLocalizedStringFormat("message_guild_join", nickname));
             } else {
                 // Only a refusal is explained to the player here. Other failures pass without an
                 // alert from this function, but they reload the guild and reach the callback too.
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
    // Unlike an approval, this neither tells the chat nor reloads the guild, whatever the reply.
    // Whoever shows the applicants has to act on the callback.
    Send("RejectApplicant", Backend::RejectApplicant(gamerIndate),
         [=](const BackendReply& reply) { Answer(callback, reply.IsSuccess()); });
}

}  // namespace GuildViceMasterFunc

namespace GuildMasterFunc {

void NominateGuildMaster(const std::string& gamerIndate, const std::string& nickname,
                         OnGuildResult callback) {
    // The caller's callback is wrapped, so that the alert about either outcome comes before the
    // caller is answered.
    ActOn("NominateGuildMaster", Backend::HandOverGuild(gamerIndate),
          "message_guild_change_guild_master", nickname, [callback](bool isDone) {
              Tell(isDone ? "alert_guild_nominate_success_master"
                          : "alert_guild_nominate_failed_master");
              Answer(callback, isDone);
          });
}

void NominateViceMaster(const std::string& gamerIndate, const std::string& nickname,
                        OnGuildResult callback) {
    // Only success raises an alert here; a failure shows itself through the reload and the false
    // given to the callback.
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
    // The reverse of NominateViceMaster: the alert names the position the player falls back to,
    // not the one he loses.
    ActOn("ReleaseViceMaster", Backend::DemoteMember(gamerIndate),
          "message_guild_release_vice_master", nickname, [=](bool isDone) {
              if (isDone)
                  TellPosition("alert_guild_nominate_down_position", nickname,
                               GuildPosition::member);
              Answer(callback, isDone);
          });
}

// After a failure the service may have it all the same.
static void Write(const char* key, Backend::Request request, std::function<void(GuildInfo&)> edit,
                  const OnGuildResult& callback) {
    // The edit runs on the guild known when the reply arrives, and not at all if there is none by
    // then. The chat hears nothing of it, so other members are not prompted to read the guild
    // anew.
    Send(key, std::move(request), [=](const BackendReply& reply) {
        reply.IsSuccess() ? MyGuild::Get().Change(edit) : MyGuild::Get().RefreshMyGuildUI(true);
        Answer(callback, reply.IsSuccess());
    });
}

void ModifyNotice(const std::string& notice, OnGuildResult callback) {
    Write(
        "ModifyNotice", Backend::ModifyGuild(JsonValue::Object({{"notice", notice}})),
        [=](GuildInfo& guild) { guild._notice = notice; }, callback);
}

void SetJoinImmediate(bool isOpen, OnGuildResult callback) {
    // Whether players join without approval has a request of its own, which is why ModifyGuildInfo
    // needs two steps.
    Write(
        "SetJoinImmediate", Backend::SetGuildOpen(isOpen),
        [=](GuildInfo& guild) { guild._immediateRegistration = isOpen; }, callback);
}

void ModifyGuildInfo(const std::string& content, int joinConditionLevel, int emblemId,
                     bool isJoinImmediate, OnGuildResult callback) {
    const JsonValue parameters = JsonValue::Object({{"content", content},
                                                    {"join_condition_level", joinConditionLevel},
                                                    {"emblem_id", emblemId}});
    // The second request goes out only once the first has succeeded, and the callback is answered
    // once, by whichever step ends the chain. False can therefore also mean that content, level
    // and emblem are stored and only the join setting failed.
    Write(
        "ModifyGuildInfo", Backend::ModifyGuild(parameters),
        [=](GuildInfo& guild) {
            guild._content = content;
            guild._joinConditionLevel = joinConditionLevel;
            guild._emblemId = emblemId;
        },
        [=](bool isDone) {
            isDone ? SetJoinImmediate(isJoinImmediate, callback) : Answer(callback, false);
        });
}

}  // namespace GuildMasterFunc
}  // namespace game
