/*
 * Turns the messages of the realtime connection into actions of the running game. Connecting sets
 * one callback, for the authorization, and only an accepted authorization sets the others. These
 * save and quit, reload a table, raise an alert with a red dot, or hand guild news to the guild's
 * data. Disconnecting drops all callbacks, so each new connection goes through the authorization
 * again.
 */
#include "game/BackendNoti.h"

#include "Prelude.h"
#include "backend/Backend.h"
#include "backend/Realtime.h"
#include "core/online/MyGuildData.h"
#include "core/text/Extensions.h"
#include "engine/device/Application.h"
#include "playerdata/KxUserData.h"
#include "shell/Alerts.h"
#include "shell/CvsLoading.h"
#include "shell/KxNoti.h"
#include "tables/loading/TableLoading.h"

namespace game {
namespace {

constexpr double SecondsBeforeShutDown = 10;

void SaveAndQuit() {
    KxUserData::SaveAtOnce();
    Application::Quit();
}

// The player can read the message for ten seconds of real time, whatever the game's speed. Saving
// comes after the wait, so it includes what was earned meanwhile.
Routine ShutDown() {
    CvsLoading::ShowNetworkError(ToLocalizedString("network_error_3"));
    co_await RealSeconds(SecondsBeforeShutDown);
    SaveAndQuit();
}

void CallBackServerChange(Realtime::eServerStatus status) {
    if (status != Realtime::eServerStatus::Online) Routines::Start(ShutDown());
}

// The title alone carries the command; the content is ignored.
void CallBackEventCreate(const std::string& title, const std::string& /*content*/) {
    constexpr std::string_view Reload = "spec_";
    const std::vector<std::string_view> parts = Split(title, '_');
    if (title.starts_with("quit_")) {
        // An empty name matches nobody, not even a player without a nickname.
        if (!parts[1].empty() && parts[1] == Backend::Nickname()) SaveAndQuit();
    } else if (title.starts_with(Reload)) {
        // At most one underscore may follow the prefix: "spec_a_b" has three parts and reloads
        // "a_b", while "spec_a_b_c" has four and is ignored.
        if (parts.size() <= 3)
            Routines::Start(KxSpecData::ReloadTable(title.substr(Reload.size())));
    } else if (title == "exit") {
        Routines::Start(ShutDown());
    }
}

// The dot of the letters' tab lights the button too, and goes out with the last letter.
void OnNewPostCreated() {
    KxUi::ShowAlert(ToLocalizedString("new_post_desc1"));
    KxNoti::SetNoti("btn_menu/btn_post/normal_tab");
}

void OnNewNoticeCreated() {
    KxNoti::SetNoti("btn_menu/btn_notice");
    KxUi::ShowAlert(ToLocalizedString("new_noti_desc1"));
}

void FollowMessages(bool isAuthorized, const std::string& /*reason*/) {
    if (!isAuthorized) return;
    Realtime::Callbacks& on = Realtime::On();
    on.OnServerStatus = &CallBackServerChange;
    on.OnEvent = &CallBackEventCreate;
    on.OnMail = [](const auto&...) { OnNewPostCreated(); };
    on.OnNotice = [](const auto&...) { OnNewNoticeCreated(); };
    on.OnGuildApplicant = [] { MyGuildData::Get().OnReceivedGuildApplicant(); };
    on.OnGuildApproved = [] { MyGuildData::Get().OnApprovedGuildJoin(); };
    on.OnGuildRejected = [] { MyGuildData::Get().OnRejectedGuildJoin(); };
}

}  // namespace

// The callback is set first, so that the answer to the connection cannot come before it.
void BackendNotiConnect() {
    Realtime::On().OnAuthorize = &FollowMessages;
    Realtime::Connect();
}

void BackendNotiDisconnect() {
    Realtime::On() = {};
    Realtime::Disconnect();
}

}  // namespace game
