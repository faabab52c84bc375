/*
 * Carries a signed-in player from the title to the battle. Load runs its steps strictly in turn:
 * the player's record, the version check, the tables, then the pictures of the first fight, and it
 * ends by showing the prompt to start. The version check needs the record, and the attack speed
 * limit needs the tables. The tap on the prompt runs LoadGameScene, which keeps the preloaded
 * pictures alive into the new scene.
 */
#include "core/Constants.h"
#include "core/online/KxIap.h"
#include "core/online/Replies.h"
#include "core/text/Extensions.h"
#include "engine/app/Build.h"
#include "engine/object/Scene.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "engine/ui/Preload.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/widgets/Typewriter.h"
#include "game/FirstFight.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/store/Loading.h"
#include "playerdata/store/PushSetting.h"
#include "services/SocialKit.h"
#include "shell/CvsLoading.h"
#include "shell/Links.h"
#include "shell/intro/CanvasIntro.h"
#include "shell/intro/SignIn.h"
#include "tables/OptionSpecData.h"
#include "tables/loading/TableLoading.h"

namespace game {

namespace {

constexpr double SceneBarSeconds = 2;
constexpr double SecondsToFirstFight = 5;
constexpr int UpdateIsNeeded = 2;

}  // namespace

Routine CanvasIntro::Load() {
    while (!SocialKit::Get().IsInitialized()) co_await NextFrame();
    co_await NextFrame();
    _txtDesc->Value = Format("ver: {0}\nnick: {1}\naccount: {2}", Build::Version,
                             Backend::Nickname(), ToName(SignIn::AccountMode()));
    ShowProgress(0, "0%", "");
    // Without the record nothing below can work, so the routine ends here and the start prompt
    // does not appear.
    const bool isLoaded = co_await KxUserData::InitData();
    if (!isLoaded) co_return;
    // The setting is a percentage: 100, the default, gives a volume of 1, and 40 gives 0.4.
    Sound::SetVolume("Music1", KxUserData::GetKeyValue("settings_bgm", 100).valueInt * 0.01F);

    co_await AppVersionCheck();
    co_await LoadTables();
    // A reference into the shared constants, so the assignment below changes the limit for the
    // whole game. The present value is the fallback if the table has no such option.
    double& fastestAttack = Utils::Shared().ATTACK_SPEED_OVER_RIMIT;
    fastestAttack = KxSpecData::GetOptionValue("max_attack_speed", fastestAttack);
    KxIap::SettleCountry();
    co_await FillSceneBar();

    _goProgress->SetActive(false);
    _goStartRoot->SetActive(true);
    _textPlayer->Show("<bounce>" + ToLocalizedString("touch_start") + "</bounce>");
}

// A program that is older than the save would drop its newer fields, so it cannot go on.
Routine CanvasIntro::AppVersionCheck() {
    BackendReply reply;
    co_await Ask(&Backend::GetLatestVersion, &reply);
    // A failure of the service stops the game behind the error panel, which hides this offer.
    while (!Utils::CommonError(reply)) {
        co_await Utils::OfferRetry(reply);
        co_await Ask(&Backend::GetLatestVersion, &reply);
    }
    const JsonValue& latest = reply.Body;
    // Versions are compared as numbers: with 1.25 installed, a save last written by 1.3 makes this
    // program the older one.
    const float installed = ToFloat(Build::Version);
    const bool isOlderThanSave = installed < KxUserData::GetLastVersion();
    const float newest = ToFloat(latest["version"].ToText());
    if (!isOlderThanSave && newest > 0 && installed >= newest) co_return;

    const bool isNeeded = isOlderThanSave || latest["type"].ToWhole() == UpdateIsNeeded;
    _txtUpdate->Key = isNeeded ? "app_update_desc2" : "app_update_desc1";
    // A needed update hides the cancel button, which is the only thing that delivers
    // _updateDeclined. The routine then waits below for good and Load goes no further. Opening the
    // store page does not end the wait either.
    _goUpdateCancel->SetActive(!isNeeded);
    _popupUpdate->SetActive(true);
    co_await _updateDeclined;
    _popupUpdate->SetActive(false);
}

Routine CanvasIntro::LoadTables() {
    return KxSpecData::LoadTables([this](const TableProgress& progress) {
        ShowProgress(progress.Fraction(), progress.PercentText(), progress.SubText());
    });
}

// The bar is full when the pictures are read, but no sooner than in its two seconds.
Routine CanvasIntro::FillSceneBar() {
    _preload = std::make_shared<Preload>();
    Guard([this] { PreloadFirstFight(*_preload); });
    // Both conditions must be met, time and pictures. After one second with half the pictures
    // read, the share is min(0.5, 0.55) = 0.5. After three seconds with still half, it is min(1.5,
    // 0.55) = 0.55, and the bar waits for the pictures.
    for (double time = 0; time < SceneBarSeconds || _preload->Progress() < 1;
         time += Time::RealDelta()) {
        const double share = std::min(time / SceneBarSeconds, 0.1 + 0.9 * _preload->Progress());
        ShowProgress(static_cast<float>(share),
                     Format("<color=#CFCFCF><size=19>(2/2)</size></color> {0}%",
                            static_cast<int>(share * 100)),
                     "Scene Load...");
        co_await NextFrame();
    }
}

void CanvasIntro::ShowProgress(float share, const std::string& percent,
                               const std::string& subject) {
    _goProgress->SetActive(true);
    _gaugeProgress->Value = share;
    _txtProgress->Value = percent;
    _txtLoadingSub->Value = subject;
}

void CanvasIntro::OnClickUpdate() { Links::OpenStorePage(); }
void CanvasIntro::OnClickUpdateCancel() { _updateDeclined.Deliver(true); }

void CanvasIntro::LoadGameScene() {
    KxUserData::PushSetting();
    _goStartRoot->SetActive(false);
    Scene::Load("Game");
    // The empty lambda is there for its capture, which shares ownership of the preload for five
    // real seconds, whatever becomes of this screen and its own share. The timer has no owner for
    // the same reason.
    Tween::After(SecondsToFirstFight, nullptr, [keptUntilThen = _preload] {}).RealTime();
}

}  // namespace game
