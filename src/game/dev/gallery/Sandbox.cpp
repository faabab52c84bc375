/*
 * Tears down the running game and builds another in the same process. Start and Restart both go
 * through ForgetGame and then part: Start signs up a player at a service in memory and goes on to
 * the stage, while Restart reopens the service and the preferences from the data folder and stops
 * at the title. On the way to the stage, a refused request or a stage that takes too long ends in
 * a DataError.
 */
#include "game/dev/gallery/Sandbox.h"

#include "backend/Backend.h"
#include "backend/EmbeddedConnection.h"
#include "core/Constants.h"
#include "core/clock/KxTimer.h"
#include "core/online/KxIap.h"
#include "engine/base/Background.h"
#include "engine/base/Random.h"
#include "engine/dev/Script.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "engine/object/Scene.h"
#include "engine/storage/Preferences.h"
#include "engine/time/Clock.h"
#include "engine/ui/input/Touches.h"
#include "game/KxGame.h"
#include "game/dev/Days.h"
#include "game/dev/Finger.h"
#include "game/dev/Shortcuts.h"
#include "playerdata/store/Loading.h"
#include "services/Service.h"
#include "shell/CvsLoading.h"
#include "shell/KxUi.h"
#include "shell/overlay/Permanent.h"
#include "tables/OptionSpecData.h"
#include "tables/loading/ShippedTables.h"
#include "tables/loading/TableLoading.h"

namespace game::Sandbox {

namespace {

constexpr double MostSecondsToStart = 30;
constexpr int MostPopupsAtStart = 20;

void ForgetGame() {
    Application::Reset();
    for (GameObject* object : Scene::Root().Children()) object->Destroy();
    Tween::KillAll();
    KxTimer::Reset();
    Backend::Close();
    Scene::Load("Empty");
    Script::RunFrame();
    KxUserData::LogOut();  // only now, since screens and actors hold records
    Preferences::Close();
    Background::Finish();
    CvsLoading::Reset();
    ResetServices();
    Touches::Reset();
    Device::SetNetworkReachable(true);
    // All shared values fall back to their defaults but for the two copied back. Start skips
    // loading tables that are already there, so nothing would set these again.
    const Utils::SharedValues before = std::exchange(Utils::Shared(), {});
    Utils::Shared().RANK_KEY = before.RANK_KEY;  // they come with the tables, which stay
    Utils::Shared().DAGGER_SUMMON_PER = before.DAGGER_SUMMON_PER;
    gameState = {};
    shellState = {};
}

void SignUp() {
    // Each request is awaited before the next is made, as signing in needs the account that
    // signing up creates.
    const auto demand = [](const Backend::Request& request) {
        const BackendReply reply = Script::Await(request);
        if (!reply.IsSuccess()) throw DataError("the service refuses: " + reply.Message);
    };
    const std::string name = "Sleepyhead";
    Backend::OpenInMemory();
    demand(Backend::Initialize());
    demand(Backend::SignUp(name, name));
    demand(Backend::SignIn(name, name, "sandbox"));
    demand(Backend::ChangeNickname(name));
    KxTimer::TimeCheck(false);
    Script::AwaitAnswer(&KxTimer::IsKnown);
    if (!Script::Await(KxUserData::InitData())) throw DataError("the player was not loaded");
}

// What the title screen does between loading and the game.
void ApplyOptions() {
    // A reference, so the assignment changes the shared value itself. ForgetGame has put that back
    // to its default, so no limit from an earlier game is passed on here.
    double& fastestAttack = Utils::Shared().ATTACK_SPEED_OVER_RIMIT;
    fastestAttack = KxSpecData::GetOptionValue("max_attack_speed", fastestAttack);
    KxIap::SettleCountry();
}

void EnterStage() {
    CreatePermanentObjects();
    Scene::Load("Game");
    const auto isRunning = [] {
        return KxGame::ins && KxGame::ins->IsStarted() && !KxGame::ins->IsLoadingStage();
    };
    if (!Finger::WaitUntil(isRunning, MostSecondsToStart))
        throw DataError("the stage did not start");
    // Popups may remain after a round, so it is repeated, but not for ever: 20 rounds of 0.3
    // seconds wait about 6 seconds, and then the script goes on.
    for (int i = 0; i < MostPopupsAtStart && KxUi::GetPopupCount() > 0; ++i) {
        KxUi::AllClosePopup();
        Finger::Wait(0.3);
    }
    Finger::ClearTheWay();
}

}  // namespace

void Restart() {
    // This has to precede ForgetGame, which resets Application and closes the service and the
    // preferences.
    Application::CallQuit();
    ForgetGame();
    Preferences::Open(Folders::Data());
    Backend::OpenWithVillagers(Folders::Data());
    CreatePermanentObjects();
    Scene::Load("Intro");
    Script::RunFrame();
}

void Start(int day) {
    // Asked before ForgetGame, which loads the scene "Empty" and so would hide that Restart had
    // left the game on "Intro".
    const bool needsTables = !KxSpecData::IsInit() || Scene::Name() == "Intro";  // it drops texts
    ForgetGame();
    // Seed and clock are set before the player is made, so that signing up already runs under
    // them.
    Random::SetSeed(1);
    Clock::FollowFrames(MakeDateTime(2027, 1, 4));
    if (needsTables) KxSpecData::LoadShippedTables();
    SignUp();
    ApplyOptions();
    if (day > 0) Days::Adopt(day);
    Shortcuts::SkipTutorials();
    EnterStage();
}

}  // namespace game::Sandbox
