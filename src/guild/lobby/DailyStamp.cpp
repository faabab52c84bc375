/*
 * Runs the guild's daily check-in: a tap sends the request, and a success plays the stamp before
 * the page shows the day as done. Refresh draws the state from the user data and is called on
 * guild refreshes and on a new day. While _isStamping is set it does nothing, so each way out of
 * the stamping has to clear the flag and refresh.
 */
#include "guild/lobby/DailyStamp.h"

#include "guild/client/GuildFunc.h"
#include "playerdata/UserData.h"

namespace game {

COMPONENT(DailyStamp);

constexpr float StamperRest = 96;  // how high it hangs before it comes down
constexpr float MarkAt = -64;      // where it leaves its mark
constexpr double FallSeconds = 0.22, PressSeconds = 0.12, RiseSeconds = 0.25;

void DailyStamp::OnEnable() {
    KxEventHandler::CallGuildUIRefresh.Add(this, &DailyStamp::Refresh, eSpan::Enabled);
    KxEventHandler::CallDayPass.Add(this, &DailyStamp::Refresh, eSpan::Enabled);
    // If the page was hidden in the middle of a stamping, the flag could still be set and would
    // block the refresh below.
    _isStamping = false;
    _imgStamper->GetGameObject().SetActive(false);
    Refresh();
}

void DailyStamp::Refresh() {
    if (_isStamping) return;
    const bool isStamped = KxUserData::Mine().Data()._attendanceGuild;
    _btnAttendanceCheck->GetGameObject().SetActive(!isStamped);
    _goStamped->SetActive(isStamped);
    _txtAddExpAmount->Value = ToLocalizedStringFormat(
        "guild_attendance_check_add_exp", "+" + ToText(GuildFunc::GetAttendanceCheckAddExp()));
}

void DailyStamp::OnClickAttandanceCheck() {
    // Set before the request goes out, so a refresh during the wait cannot show the mark before
    // the stamper has come down.
    _isStamping = true;
    GuildFunc::LoadAttendanceCheck([stamp = Ref(this)](bool isDone) {
        if (!stamp) return;
        // After a failure, or when the page is hidden by now, the animation is skipped and the
        // page just follows the data.
        if (isDone && stamp->IsActiveAndEnabled()) return stamp->PlayStamp();
        stamp->_isStamping = false;
        stamp->Refresh();
    });
}

// The stamper lands after 0.22 seconds, rests until 0.34 and is back up at 0.59. The mark replaces
// the button at the landing, while the stamper still covers the spot.
void DailyStamp::PlayStamp() {
    GameObject& stamper = _imgStamper->GetGameObject();
    GameObject& mark = _imgStamp->GetGameObject();
    stamper.SetActive(true);
    stamper.Position = {MarkAt, StamperRest, 0};
    const auto press = [this, &mark] {
        _btnAttendanceCheck->GetGameObject().SetActive(false);
        _goStamped->SetActive(true);
        mark.Scale = {1, 1, 1};
        Celebrate({.Sparks = &GetGameObject(), .Pop = &mark, .Sound = "eqLevelUp"});
        Stamped();
    };
    const auto end = [this, &stamper] {
        stamper.SetActive(false);
        _isStamping = false;
        // Catches up on whatever refreshes were turned away during the animation.
        Refresh();
    };
    Tween::Start(this)
        .MoveY(stamper, 0, FallSeconds, eEase::InBack)
        .Call(press)
        .Wait(PressSeconds)
        .MoveY(stamper, StamperRest, RiseSeconds, eEase::OutQuad)
        .Call(end)
        .RealTime();
}

}  // namespace game
