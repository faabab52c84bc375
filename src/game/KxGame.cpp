/*
 * Brings the game scene from a black, frozen screen to a running fight and keeps its timers going.
 * Publishing the driver fills the shared state and hooks up its events; a routine then waits for
 * tables and player record, starts the first stage, starts the timers and lastly finishes the
 * start-up with repairs, autosave and the realtime connection. Most steps are guarded, so one
 * failure does not stop the chain. Destroying the driver undoes what it left in shared state,
 * which outlives it.
 */
#include "game/KxGame.h"

#include "backend/Backend.h"
#include "core/Constants.h"
#include "core/KxEventHandler.h"
#include "core/clock/KxTimer.h"
#include "core/enums/ShopEnums.h"
#include "core/rules/PlayRules.h"
#include "core/scene/Effects.h"
#include "engine/app/Build.h"
#include "engine/base/Background.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/draw/Sprite.h"
#include "engine/object/Scene.h"
#include "engine/time/Time.h"
#include "game/BackendNoti.h"
#include "game/Map.h"
#include "game/looks/Transitioner.h"
#include "game/offline/OfflineReward.h"
#include "game/stage/Kills.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/Resets.h"
#include "playerdata/daily/SpinAndSummon.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "playerdata/growth/MasteryUserData.h"
#include "playerdata/pets/PetUserData.h"
#include "playerdata/progress/QuestUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "playerdata/shop/LimitPackages.h"
#include "playerdata/store/AutoSave.h"
#include "playerdata/store/Loading.h"
#include "services/Analytics.h"
#include "shell/Alerts.h"
#include "shell/KxNoti.h"
#include "shell/guide/UISpeech.h"
#include "shell/hud/CvsInGame.h"
#include "tables/OptionSpecData.h"
#include "tables/guide/GuideTables.h"
#include "tables/live/EventTables.h"
#include "tables/loading/TableLoading.h"

namespace game {

COMPONENT(KxGame);

namespace {

constexpr int SecondsBetweenSaves = 5;

// The comma turns the definition into a value, so it can run as the initializer of a constant. The
// recorder is created in developer builds alone.
const bool isSceneDefined = (Scene::Define("Game",
                                           [] {
                                               Templates::Create("Game");
                                               if (Build::IsDeveloper)
                                                   Templates::Create("RunRecorder");
                                           }),
                             true);

// A step that fails is reported and keeps none of the later ones from running.
template <class... Steps>
void RunEach(Steps... steps) {
    (Guard(steps), ...);
}

void StartOffers() {
    KxUserData::CheckLimitPackage(Utils::PRODUCT_TYPE_LIMIT_STAGE);
    KxUserData::CheckLimitPackage(Utils::PRODUCT_TYPE_LIMIT_MISSION);
    KxUserData::CheckAdsRemovePackage();
}

// Mends what older saves may hold.
void BugProcess() {
    for (const EquipmentUserData& equipment : KxUserData::GetEquipmentUserDatas()) {
        KxUserData::AddEnhanceBugEquip(equipment._equipId);
    }
    KxUserData::Mine().Pets().CheckEquipedSamePet();
    KxUserData::RefundRetiredMasteries();
}

void NamePlayerInCrashReports() {
    Analytics::Get().SetUserId(Backend::UserInDate());
    Analytics::Get().SetCustomKey("NickName", Backend::Nickname());
}

// Stands after BugProcess in the list of FinishStart, so the question whether the record has
// changed is asked when the repairs are done.
void UploadCorrection() {
    if (KxUserData::IsChangeUserData()) KxUserData::SaveServerData();
}

// The play time grows by the interval of the timer that calls this. Both use the same constant,
// and a change to just one of them would make the count wrong.
void UpdateLocalSaveData() {
    KxUserData::AddPlayTime(SecondsBetweenSaves);
    KxUserData::SaveData();
}

// One call is worth 1 and the timer calls every 60 real seconds, so the quest counts minutes.
void UpdateQuestPlayTime() {
    KxUserData::AddQuestValue(eQuestCondiType::GamePlayTime, 1);
    KxNoti::Check(eNoti::CheckCloverBuffNoti);
}

}  // namespace

void KxGame::OnPublished() {
    gameState.HasDriver = true;
    gameState.IsOfflineInit = false;
    // Before the first map is open, a caller gets the zero vector instead of a null access.
    gameState.GetHeroPos = [this] { return _curMap ? _curMap->GetHeroPos() : Vector3(); };
    // The field stands still behind a fully opaque fade until the first mode has been set up.
    SetEntityAllStop(true);
    _sprFade->Alpha = 1;
    _sprFade->GetGameObject().SetActive(true);
    Application::FrameRate = 60;

    // A reference, so the option's value is written into the shared constants and not into a copy.
    int& range = Utils::Shared().STAGE_MOVE_RANGE;
    range = KxSpecData::GetOptionInt("stage_move_range", range);
    FollowEvents();
}

void KxGame::FollowEvents() {
    gameState.ShowSpeech.Add(this, &KxGame::ShowSpeech);
    gameState.TutorialCheck.Add(this, &KxGame::TutorialCheck);
    gameState.RefreshNoti.Add(this, &KxGame::RefreshNoti);
    KxNoti::FollowWallet(this);
    gameState.NeedHit.Add(this, &KxGame::NeedHit);
    gameState.OfflineRewardCheck.Add(this, &OfflineReward::Check);
    gameState.OfflineRewardInPost.Add(this, &OfflineReward::PayHours);
    // Forced deaths pay no reward.
    KxEventHandler::CallEnemyDeath.Add(this, [this](Enemy* enemy, bool isForce) {
        if (!isForce) RewardKill(*enemy, _stageRewards);
    });
    KxEventHandler::CallVipLevelRefresh.Add(this, [] { Time::SetSpeed(GetTimeScale()); });
    // Until the server has told how long the player was away, no save may move his last time.
    Application::CallPause.Add(this, [](bool isPaused) {
        if (!isPaused) gameState.IsOfflineInit = false;
    });
    // During the start-up a pause leaves the connection alone, because FinishStart opens it. Later
    // each pause closes it and each return opens it again.
    Application::CallPause.Add(this, [this](bool isPaused) {
        if (_isStarted) isPaused ? BackendNotiDisconnect() : BackendNotiConnect();
    });
}

void KxGame::OnStart() {
    _uiSpeech = CvsInGame::ins->GetGameObject().GetComponentInChildren<UISpeech>();
    StartRoutine(IsInitializeCheck());
}

// The shared state must not keep anything of this driver: GetHeroPos holds its pointer and would
// be called on a dead object, and a leftover mode would still forbid things in the title scene.
void KxGame::OnDestroy() {
    BackendNotiDisconnect();
    KxUserData::StopAutoSave();
    Time::SetSpeed(1);
    gameState.HasDriver = gameState.IsOfflineInit = gameState.IsAllEntityStop = false;
    gameState.StageType = eStageType::None;
    gameState.ComingModes.clear();
    gameState.GetHeroPos = {};
}

// Everything below reads tables and the player's record, so it polls once a frame until both are
// there.
Routine KxGame::IsInitializeCheck() {
    while (!KxSpecData::IsInit() || !KxUserData::IsLoaded()) co_await NextFrame();
    RunEach(Utils::RefreshSound, StartOffers, shellState.OfferAttendance, OfflineReward::Check,
            KxUserData::Check5HourPass);

    co_await RealSeconds(0.3);
    KxEventHandler::CallHeroDeath.Add(this, [](Entity*) { KxUserData::AddHeroDieCnt(); });
    // Guarded, so that timers and the rest of the start-up still come if the first stage cannot be
    // started.
    Guard([this] { SetStageType(eStageType::Stage); });
    // The tally is emptied before StartTimers, whose one-second timer counts up inside it.
    ResetStageRewards();
    Time::SetSpeed(GetTimeScale());
    Guard(KxUserData::VipDailyGemCheck);
    StartTimers();

    co_await RealSeconds(0.1);
    FinishStart();
}

void KxGame::FinishStart() {
    _goOpening->Reveal();
    RefreshNoti(false);
    // The order matters: the repairs come before the upload that may send their result, and the
    // autosave and the connection begin only after both.
    RunEach(TitleUserData::AutoRegisterAllProgressData, KxUserData::SetLastVersion, BugProcess,
            NamePlayerInCrashReports, UploadCorrection, KxUserData::SaveGuildUserData,
            KxUserData::StartAutoSave, BackendNotiConnect);
    // Ends the fixed 60 frames of the start-up and takes the player's setting.
    Application::FrameRate = Utils::GetGameFrame();
    // From here on a pause also switches the realtime connection.
    _isStarted = true;
    Background::Run(&Device::ReturnFreeRoom);  // tables and records were read through large texts
}

// Seconds follow the speed of the game, RealSeconds do not. Play time, cooldowns and saves
// therefore keep to the clock when the player speeds the game up, while the time of the stage
// tally runs with the fight.
void KxGame::StartTimers() {
    constexpr bool WaitsFirst = true;
    StartRoutine(Repeat(RealSeconds(60), UpdateQuestPlayTime, WaitsFirst));
    const auto refreshServerTime = [] { KxTimer::TimeCheck(false); };
    StartRoutine(Repeat(Seconds(1800), refreshServerTime, WaitsFirst));
    StartRoutine(Repeat(Seconds(1), [this] { ++_stageRewards._stageRewardStartTime; }));
    StartRoutine(Repeat(RealSeconds(1), [this] { UpdateOneSecRealTime(); }));
    StartRoutine(Repeat(RealSeconds(SecondsBetweenSaves), UpdateLocalSaveData));
    StartRoutine(Repeat(Seconds(10), [] { KxNoti::Check(eNoti::CheckQuestNoti); }));
    const auto remark = [this] { ShowSpeech(eSpeechType::rep_5m); };
    StartRoutine(Repeat(RealSeconds(300), remark, WaitsFirst));
}

// The work is guarded inside the loop, so a run that fails does not end the timer. Without
// waitsFirst the first run comes at once; the interval is then counted from the end of each run.
Routine KxGame::Repeat(Wait interval, std::function<void()> work, bool waitsFirst) {
    if (waitsFirst) co_await interval;
    while (true) {
        Guard(work);
        co_await interval;
    }
}

void KxGame::UpdateOneSecRealTime() {
    if (!shellState.IsSafeMode) _offers.PassSecond();
    // May fall below zero without harm, since NeedHit only asks whether it is above.
    --_needHitSec;
    KxUserData::AddFreeSpinCoolTime(-1);
    KxSpecData::RefreshHotTimeEvent();
}

}  // namespace game
