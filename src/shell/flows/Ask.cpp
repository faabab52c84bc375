/*
 * Awaits a request behind an input block and passes the reply to a handler. Ask and Send share
 * AwaitReply and differ in what can end it: Ask gives it the page's popup and lifetime, Send
 * neither.
 */
#include "shell/flows/Ask.h"

#include "backend/Backend.h"
#include "core/online/Replies.h"
#include "core/text/Extensions.h"
#include "shell/Alerts.h"
#include "shell/CvsLoading.h"
#include "shell/Popup.h"

namespace game::KxUi {

static Routine AwaitReply(Ref<Popup> popup, std::string key, Pending<BackendReply> request,
                          ReplyHandler onSuccess, ReplyHandler onFailure) {
    // Remembered before the wait, so that a reply belonging to an earlier session is dropped, for
    // Send too.
    const int session = Backend::SessionNumber();
    Token block = CvsLoading::Block(key);
    const BackendReply reply = co_await request;
    // Released before the handlers run, so that they do not work under this request's block.
    block.Release();
    if (session != Backend::SessionNumber() || (popup && !popup->IsActive())) co_return;
    if (Utils::CommonError(reply)) {
        if (onSuccess) onSuccess(reply);
    } else if (onFailure) {
        onFailure(reply);
    } else if (reply.Failure == eFailure::Other) {
        ShowAlert(ToLocalizedString("network_error_2"));
    }
}

void Ask(const Component& page, const std::string& key, Pending<BackendReply> request,
         ReplyHandler onSuccess, ReplyHandler onFailure) {
    // On a hidden page neither handler is called.
    if (!page.IsActiveAndEnabled()) return;
    Routines::Start(AwaitReply(page.GetGameObject().GetComponentInParent<Popup>(), key,
                               std::move(request), std::move(onSuccess), std::move(onFailure)),
                    Lifetime(&page, eSpan::Enabled));
}

void Send(const std::string& key, Pending<BackendReply> request, ReplyHandler onSuccess,
          ReplyHandler onFailure) {
    Routines::Start(
        AwaitReply({}, key, std::move(request), std::move(onSuccess), std::move(onFailure)));
}

}  // namespace game::KxUi
