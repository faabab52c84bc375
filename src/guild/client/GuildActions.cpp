/*
 * Gathers the steps that guild actions have in common: telling the player something, answering an
 * optional callback, sending a request and running a background routine. `SendUntilAnswered` wraps
 * `Repeat` in a routine that `Start` ties to a scene object, so the retries stop when that object
 * goes.
 */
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

void Start(Routine routine) {
    static Ref<GameObject> scene;
    // The `Ref` is empty on the first call and again once a scene has taken the object with it, so
    // the next call makes a new one.
    if (!scene) scene = &GameObject::Create("GuildActions");
    Routines::Start(std::move(routine), {scene.Get(), eSpan::Existence});
}

static Routine Repeat(std::function<Backend::Request()> send, std::function<void()> onSuccess) {
    constexpr double SecondsBeforeRetry = 10;
    while (true) {
        // `send` builds a new request for each round.
        const BackendReply reply = co_await send();
        if (reply.IsSuccess() && onSuccess) onSuccess();
        // A refusal ends the loop as a success does, but without `onSuccess`; other failures wait
        // 10 seconds and try again.
        if (reply.IsSuccess() || IsRefused(reply)) co_return;
        co_await RealSeconds(SecondsBeforeRetry);
    }
}

void SendUntilAnswered(std::function<Backend::Request()> send, std::function<void()> onSuccess) {
    Start(Repeat(std::move(send), std::move(onSuccess)));
}

bool IsRefused(const BackendReply& reply) { return reply.Failure == eFailure::Other; }

}  // namespace game::GuildActions
