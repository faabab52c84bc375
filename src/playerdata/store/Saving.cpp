/*
 * Brings the player's changes to the device and the service, and ends the stay of an account.
 * `SaveData` marks the record and one waiting routine hands it to the local copies; uploads go
 * through `CloudWriter`, and `JudgeUpload` decides whether a failed one leads back to the intro.
 * Work for the loaded player starts through the session and ends with it, while the steps that
 * forget the player start outside it, because they would otherwise be cut off by their own last
 * step.
 */
#include <limits>

#include "backend/Backend.h"
#include "core/clock/KxTimer.h"
#include "core/online/MyGuildData.h"
#include "core/online/Replies.h"
#include "core/text/Extensions.h"
#include "engine/storage/Preferences.h"
#include "engine/time/Time.h"
#include "game/GameState.h"
#include "playerdata/KxUserData.h"
#include "playerdata/Resets.h"
#include "playerdata/store/CloudWriter.h"
#include "playerdata/store/Loading.h"
#include "playerdata/store/LocalCopies.h"
#include "playerdata/store/StoreSession.h"
#include "shell/Alerts.h"
#include "shell/CvsLoading.h"
#include "tables/loading/TableLoading.h"

namespace game::KxUserData {
namespace {

constexpr char DelayedUpload[] = "SERVER_SAVE_DELAY";
constexpr double UploadPatience = 5;
constexpr double FailureAlertSeconds = 4;
constexpr double SecondsBeforeIntro = 3;

bool CanSave() {
    return KxSpecData::IsInit() && gameState.HasDriver && !KxTimer::IsNetworking() &&
           !Time::IsPaused() && !CvsLoading::IsForceError();
}

// Unlike `CanSave` this allows a paused game, which a logout needs since it pauses before it
// uploads.
bool CanUpload() {
    return KxSpecData::IsInit() && !KxTimer::IsNetworking() &&
           !CvsLoading::IsActiveNetworkError() && !CvsLoading::IsForceError();
}

Routine WriteWhenPossible() {
    do {
        co_await EndOfFrame();
    } while (!Session().IsWriteDue && !CanSave());
    if (!Session().IsWriteDue) SaveCheck();
    Session().IsWriteDue = false;
    LocalCopies::StoreWhenReady();
}

void AskForWrite() {
    StoreSession& session = Session();
    if (!Routines::IsRunning(session.LocalWriter))
        session.LocalWriter = session.Start(WriteWhenPossible());
}

// Holds the pause, if any, until the scene is gone.
Routine ReturnToIntro([[maybe_unused]] Token pause) {
    co_await RealSeconds(SecondsBeforeIntro);
    Utils::ProtocolFail(true, false);
    co_await NextFrame();
}

// Whether the record is stored. If the game cannot go on without that, it leaves for the intro.
bool JudgeUpload(const BackendReply& reply, bool isAwaited, const Token& pause = {}) {
    if (Utils::CommonError(reply, isAwaited)) return reply.IsSuccess();
    CloudWriter::LogMissingRow(reply);
    // The other failures have a panel that says more.
    if (reply.Failure == eFailure::Client || reply.Failure == eFailure::Other) {
        KxUi::ShowAlert(ToLocalizedString("network_error_desc1"), FailureAlertSeconds);
    }
    // Several uploads may fail together; the flag lets only the first of them start the return.
    if (!std::exchange(Session().IsLeaving, true)) Session().Start(ReturnToIntro(pause));
    return false;
}

Routine WaitSaveServerData(std::function<void()> onSuccess) {
    // Infinity drops every delayed upload while this one waits for its turn. After that the limit
    // is five seconds: written at 100, a delayed upload due at 103 is dropped and one at 105
    // starts. A reply lifts the limit at once.
    Session().UploadingUntil = std::numeric_limits<double>::infinity();
    while (!CanUpload()) co_await NextFrame();
    Session().UploadingUntil = Time::RealNow() + UploadPatience;
    CloudWriter::Write({.Save = true}, [onSuccess](const BackendReply& reply) {
        Session().UploadingUntil = 0;
        if (JudgeUpload(reply, onSuccess != nullptr) && onSuccess) onSuccess();
    });
}

std::function<void(const BackendReply&)> TellResult(std::function<void(bool)> onResult) {
    if (!onResult) return {};
    return [onResult](const BackendReply& reply) { onResult(reply.IsSuccess()); };
}

// The screens hold records until their scene is gone, so the player is forgotten only then.
Routine LeaveAccount([[maybe_unused]] Token pause) {
    Utils::ProtocolFail(true, false);
    MyGuildData::Get().LeaveChat();
    Backend::SignOut();
    Preferences::Delete("TOKEN_LOGIN");
    co_await NextFrame();
    LocalCopies::Delete();
    LogOut();
}

Routine UploadAndLeave() {
    const Token pause = Time::Pause();
    const Token block = CvsLoading::Block("logout");
    while (!CanUpload()) co_await NextFrame();
    // The callback holds copies of both tokens, so the pause and the block last until the reply
    // although this routine has ended.
    CloudWriter::Write(CloudWriter::AllRows, [pause, block](const BackendReply& reply) {
        if (JudgeUpload(reply, true, pause)) Routines::Start(LeaveAccount(pause));
    });
}

Routine WithdrawAndLeave() {
    const Token pause = Time::Pause();
    const Token block = CvsLoading::Block("logout");
    const BackendReply reply = co_await Backend::Withdraw();
    if (Utils::CommonError(reply)) {
        co_await LeaveAccount(pause);
    } else if (reply.Failure == eFailure::Other) {
        KxUi::ShowAlert(ToLocalizedString("network_error_2"), FailureAlertSeconds);
    }
}

}  // namespace

void Stamp(std::string& offlineTime) {
    constexpr int MostDaysAhead = 7;
    if (!KxTimer::IsKnown()) return;
    const DateTime now = KxTimer::GetTime();
    const DateTime last = ParseDateTime(offlineTime).value_or(now);
    // A stored time up to seven days ahead is kept. If now is the 10th, the 12th stays, but the
    // 20th is replaced by the 10th. An unreadable text counts as now.
    offlineTime = ToDateString(last > now && last <= AddDays(now, MostDaysAhead) ? last : now);
}

void SaveData() {
    if (!IsLoaded()) return;
    // When saving is not possible yet, the mark stays unset and the waiting routine makes the
    // check later.
    if (CanSave()) {
        SaveCheck();
        Session().IsWriteDue = true;
    }
    AskForWrite();
}

void SaveAtOnce() {
    // The copies are written even when `CanSave` fails, only without the check.
    if (IsLoaded() && CanSave()) SaveCheck();
    LocalCopies::Store();
}

Routine SaveToDisk() {
    constexpr double MostSeconds = 2;
    // Waiting for the end of the frame takes in what the rest of it still changes. The loop then
    // gives the disk at least one frame and at most about two seconds.
    co_await EndOfFrame();
    SaveAtOnce();
    const double end = Time::RealNow() + MostSeconds;
    do {
        co_await NextFrame();
    } while (!Preferences::IsWritten() && Time::RealNow() < end);
}

void SaveServerData(std::function<void()> onSuccess, double delay) {
    if (!IsLoaded()) return;
    SaveData();
    if (delay == 0) {
        Session().Start(WaitSaveServerData(std::move(onSuccess)));
        return;
    }
    // A new delay replaces the one still running, so a burst of calls ends in one upload, and only
    // the last caller's `onSuccess` can run.
    Tween::Kill(DelayedUpload);
    Tween::After(delay, &Session(), [onSuccess] {
        if (Time::RealNow() >= Session().UploadingUntil)
            Session().Start(WaitSaveServerData(onSuccess));
    }).Id(DelayedUpload);
}

void SaveGuildUserData() { CloudWriter::Write({.Public = true}); }

void SavePvpData(std::function<void(bool)> onResult, bool onlyLocalSave) {
    if (!onlyLocalSave) return CloudWriter::Write({.Arena = true}, TellResult(std::move(onResult)));
    Session().IsWriteDue = true;
    AskForWrite();
    // True means that the write was asked for; the disk has not been reached yet.
    if (onResult) onResult(true);
}

void SaveAllServerData(std::function<void(bool)> onResult) {
    SaveData();
    CloudWriter::Write(CloudWriter::AllRows, TellResult(std::move(onResult)));
}

void SignOut() {
    if (!IsLoaded() || CvsLoading::IsActive("logout")) return;
    // This has to come before the routine pauses the game, because `CanSave` is false during a
    // pause.
    SaveData();
    Session().Start(UploadAndLeave());
}

void DeleteAccount() {
    if (!CvsLoading::IsActive("logout")) Routines::Start(WithdrawAndLeave());
}

}  // namespace game::KxUserData
