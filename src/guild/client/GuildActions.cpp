#include "guild/client/GuildActions.h"

#include "core/text/Extensions.h"
#include "shell/Alerts.h"
#include "shell/flows/Ask.h"

namespace game::GuildActions {

void Tell(const char* key, double seconds) { KxUi::ShowAlert(ToLocalizedString(key), seconds); }

void TellRefusedGift(int statusCode) {
    Tell(statusCode == 412   ? "guild_goods_failed_minus_stuff"
         : statusCode == 400 ? "guild_goods_failed_type_issue"
                             : "guild_goods_failed_unknown_issue");
}

void Answer(const OnGuildResult& callback, bool isDone) {
    if (callback) callback(isDone);
}

void Send(const char* key, Backend::Request request,
          std::function<void(const BackendReply&)> onReply) {
    KxUi::Send(key, std::move(request), onReply, onReply);
}

bool IsRefused(const BackendReply& reply) { return reply.Failure == eFailure::Other; }

}  // namespace game::GuildActions
