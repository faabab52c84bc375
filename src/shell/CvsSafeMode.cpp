/*
 * Counts the time without a touch and, when it is long enough, covers the game with a dim status
 * screen that a swipe takes away. Each frame goes either to CountIdleTime or to FollowSwipe,
 * depending on the flag in shellState, and both switch modes through SetActiveSafeMode. ShowSwipe
 * sets how much of the game is seen, and shares ShowCamera and SetPace with SetActiveCam, which
 * rests the camera behind full screens.
 */
#include "shell/CvsSafeMode.h"

#include <cmath>

#include "core/enums/StageType.h"
#include "core/rules/PlayRules.h"
#include "core/text/Names.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Display.h"
#include "engine/draw/Screen.h"
#include "engine/sound/Sound.h"
#include "engine/time/Clock.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/input/Touches.h"
#include "game/GameState.h"
#include "game/dev/Showcase.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/ProfileUserData.h"
#include "shell/Alerts.h"
#include "shell/hud/CvsInGame.h"

namespace game {

namespace {

// On a screen 2400 pixels high, a swipe of 720 ends the mode.
constexpr float SwipeShareOfHeight = 0.3F;
constexpr float SwipeGrowth = 0.3F;
constexpr float ScaleWithoutCamera = 0.1F;
constexpr int FramesAPicture = 3;  // only the sun and its sleep move

constexpr double SecondsUntilCovered = 0.5;  // by a screen that opens
constexpr char CameraRest[] = "camera rest";

void SetPace(bool isCameraOn) {
    shellState.IsCameraOff = !isCameraOn;
    Application::FrameRate = Utils::GetGameFrame();
}

// Only its drawing rests: what follows the hero goes on, and so the game stays the same.
void ShowCamera(bool isOn) {
    if (Camera::ins) Camera::ins->SetEnabled(isOn);
    SetPace(isOn);
}

}  // namespace

bool CvsSafeMode::IsSafeMode() const { return shellState.IsSafeMode; }

void CvsSafeMode::SetActiveSafeMode(bool isOn) {
    _safeTime = 0;
    _firstTouchPosition.reset();
    shellState.IsSafeMode = isOn;
    _goRoot->SetActive(isOn);
    ShowSwipe(0, !isOn);
    // Ends the status loop of an earlier call, so that two never run side by side.
    StopAllRoutines();
    if (isOn) {
        Sound::PauseAll();
        StartRoutine(ShowStatus());
    } else {
        Sound::ResumeAll();
    }
}

void CvsSafeMode::SetActiveCam(bool isOn) {
    // A screen that closes again within the half second must not have the camera switched off
    // after it.
    Tween::Kill(CameraRest, this);
    Display::SetRenderScale(isOn ? 1 : ScaleWithoutCamera);
    if (isOn) return ShowCamera(true);
    // The slower pace starts at once, but the camera draws on until the opening screen covers the
    // field.
    SetPace(false);
    Tween::After(SecondsUntilCovered, this, [] { ShowCamera(false); }).Id(CameraRest).RealTime();
}

void CvsSafeMode::OnUpdate() { IsSafeMode() ? FollowSwipe() : CountIdleTime(); }

// The next scene begins with sound and at full speed.
void CvsSafeMode::OnDisable() {
    Tween::Kill(CameraRest, this);
    // Sound is resumed here only if this mode had paused it.
    if (std::exchange(shellState.IsSafeMode, false)) Sound::ResumeAll();
    ShowCamera(true);
    Display::ShowEvery(1);
}

void CvsSafeMode::CountIdleTime() {
    const double touchTime = Touches::LastTouchTime();
    // A touch is noticed by its changed time, so one that began and ended between two frames
    // counts too.
    const bool isTouched = std::exchange(_lastTouchTime, touchTime) != touchTime;
    _safeTime = isTouched || gameState.StageType == eStageType::Pvp ? 0 : _safeTime + Time::Delta();
    if (_safeTime < _safeMaxTime) return;
    // Cleared even when the setting is off, so the setting is read again only after another full
    // wait.
    _safeTime = 0;
    if (KxUserData::GetKeyValue("settings_safe", 1).valueInt == 1) SetActiveSafeMode(true);
}

void CvsSafeMode::FollowSwipe() {
    const std::vector<Vector2> fingers = Touches::Fingers();
    if (fingers.empty()) {
        // Only the first frame without a finger puts the screen back; later ones find no start
        // position.
        if (std::exchange(_firstTouchPosition, std::nullopt)) ShowSwipe(0, false);
        return;
    }
    if (!_firstTouchPosition) _firstTouchPosition = fingers.front();
    const Vector2 way = fingers.front() - *_firstTouchPosition;
    // The direction does not matter. With a height of 2400, a way of (216, 288) is 360 pixels long
    // and gives 0.5; (432, 576) gives 1 and ends the mode.
    const float share = std::hypot(way.X, way.Y) / (SwipeShareOfHeight * Screen::Pixels().Y);
    if (share >= 1) return SetActiveSafeMode(false);
    ShowSwipe(share, true);
}

// At a share of 0.5 the screen is half transparent and 1.15 times its size. The camera and the HUD
// do not fade: they are on from the first touch.
void CvsSafeMode::ShowSwipe(float share, bool isGameSeen) {
    const float size = 1 + SwipeGrowth * share;
    _cg->Alpha = 1 - share;
    _cg->GetGameObject().Scale = Vector3{size, size, 1};
    ShowCamera(isGameSeen);
    Display::ShowEvery(isGameSeen ? 1 : FramesAPicture);
    if (!CvsInGame::ins) return;
    CvsInGame::ins->GetGameObject().GetOrAddComponent<Group>().Alpha = isGameSeen ? 1.0F : 0.0F;
}

Routine CvsSafeMode::ShowStatus() {
    using namespace std::chrono;
    while (true) {
        const Device::Battery battery = Device::ReadBattery();
        _goCharge->SetActive(battery.IsCharging);
        _gaugeBattery->Value = battery.Level;
        // Rounded to a tenth of a percent: 0.8734 becomes 873, then 87.3.
        _txtBattery->Value = Format("{0}%", std::nearbyint(battery.Level * 1000.0) / 10);
        const DateTime now = Clock::LocalNow();
        // Minutes since midnight: 13:05:40 gives 785, shown as "13 : 05".
        const int minute = static_cast<int>(floor<minutes>(now - floor<days>(now)).count());
        _txtTime->Value = Format("{0:00} : {1:00}", minute / 60, minute % 60);
        _txtStageName->Value = Utils::GetStageName(KxUserData::GetStage());
        co_await RealSeconds(1);
    }
}

COMPONENT(CvsSafeMode);

static const bool isSafeModeShown =
    Showcase::Add("CvsSafeMode", {.Day = 365}, [] { CvsSafeMode::ins->SetActiveSafeMode(true); });

}  // namespace game
