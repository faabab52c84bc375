/*
 * Turns failed replies into what the player sees. CommonError picks a message by the kind of
 * failure and tells the caller whether to go on, OfferRetry suspends a routine until the player
 * asks for another try, and ProtocolFail returns to the intro or shows the retry popup.
 */
#include "core/online/Replies.h"

#include "backend/Backend.h"
#include "core/text/Extensions.h"
#include "engine/object/Scene.h"
#include "engine/time/Pending.h"
#include "playerdata/store/AutoSave.h"
#include "shell/Alerts.h"
#include "shell/CvsLoading.h"

namespace game::Utils {
namespace {

constexpr auto IntroScene = "Intro";

void StopWith(std::string_view textKey) {
    CvsLoading::ShowNetworkError(ToLocalizedString(textKey));
}

// The request is not repeated even with a fresh token; that serves the next start.
Routine RefreshTokenAndStop() {
    // Stays in the routine's frame across the wait, until the message has been shown.
    const Token block = CvsLoading::Block("RefreshToken");
    const BackendReply reply = co_await Backend::RefreshToken();
    StopWith(reply.Message == "bad refreshToken" ? "network_error_4" : "network_error_2");
}

void TellNoConnection() {
    if (Scene::Name() == IntroScene) {
        StopWith("network_error_desc1");
    } else {
        KxUi::ShowAlert(ToLocalizedString("network_error_desc1"));
    }
}

}  // namespace

bool CommonError(const BackendReply& reply, bool isClientFailureFatal) {
    switch (reply.Failure) {
        case eFailure::None:
            return true;
        case eFailure::Client:
            TellNoConnection();
            // The one failure that can still yield true, and only after the player has been told.
            return !isClientFailureFatal;
        case eFailure::Server:
            StopWith("network_error_2");
            break;
        case eFailure::Storage:
            StopWith("storage_write_failed_desc");
            break;
        case eFailure::Maintenance:
            StopWith("network_error_3");
            break;
        case eFailure::TooManyRequests:
            CvsLoading::ShowNetworkError("403 Forbbiden");
            break;
        case eFailure::BadAccessToken:
            // The caller gets false without waiting for the refresh to finish.
            Routines::Start(RefreshTokenAndStop());
            break;
        case eFailure::Other:
            break;
    }
    return false;
}

bool IsMendable(const BackendReply& reply) {
    return reply.Failure == eFailure::Client || reply.Failure == eFailure::Storage;
}

Routine OfferRetry(BackendReply failure) {
    // The popup's callback holds a copy, and delivering through that copy is what ends the wait
    // below.
    const Pending<bool> retry;
    const bool isStorage = failure.Failure == eFailure::Storage;
    const auto show = isStorage ? &CvsLoading::ShowStoragePopup : &CvsLoading::ShowPopup;
    show([retry] { retry.Deliver(true); });
    co_await retry;
}

void ProtocolFail(bool sceneMove, bool showPopup, std::function<void()> retry) {
    // The scene move wins over the popup, and `retry` is then dropped. Without a move, nothing
    // happens unless both the popup and a `retry` are given.
    if (sceneMove) {
        Tween::KillAll(true);
        KxUserData::StopAutoSave();
        Scene::Load(IntroScene);
    } else if (showPopup && retry) {
        CvsLoading::ShowPopup(std::move(retry));
    }
}

}  // namespace game::Utils
