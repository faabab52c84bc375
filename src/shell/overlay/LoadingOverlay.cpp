#include "core/text/Extensions.h"
#include "engine/device/Application.h"
#include "engine/object/Manager.h"
#include "engine/storage/StorageNotices.h"
#include "engine/time/Time.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/input/Touches.h"
#include "game/dev/Showcase.h"
#include "services/Store.h"
#include "shell/Alerts.h"
#include "shell/CvsLoading.h"
#include "shell/Links.h"
#include "shell/overlay/Permanent.h"
#include "tables/Localized.h"

namespace game {

namespace {

// Most waits are over before the overlay is seen, so that it does not flicker.
constexpr double SecondsUnseen = 0.25;
constexpr double DimSeconds = 0.15;
constexpr float BackgroundAlpha = 0.7F;
constexpr double NoticeSeconds = 4;
constexpr double NoticeInterval = 5;

}  // namespace

// Shows the state of `CvsLoading`, and the notices of the application.
class LoadingOverlay : public Manager<LoadingOverlay> {
public:
    DESCRIBE(LoadingOverlay);

private:
    FIELD(Ref<Group>, _goRoot);
    FIELD(Ref<Group>, _imgLoadingBg);
    FIELD(Ref<GameObject>, _goPopupNetworkError);
    FIELD(Ref<Text>, _txtNetworkError);
    FIELD(Ref<GameObject>, _btnSupport);
    FIELD(Ref<GameObject>, _popupNetworkError);
    FIELD(Ref<GameObject>, _popupStorageError);

    HANDLER(OnClickQuit) { Application::Quit(); }
    HANDLER(OnClickSupport) { Links::WriteToSupport(_txtNetworkError->Value); }
    HANDLER(OnClickReTry) { CvsLoading::Retry(); }

    void OnPublished() override {
        CvsLoading::CallChanged.Add(this, &LoadingOverlay::Refresh);
        Refresh();
    }

    // A notice waits until its text is loaded. It comes after the routines of this frame, which may
    // show a panel that says the same.
    void OnLateUpdate() override {
        std::vector<std::string>& notices = Application::Notices;
        if (std::erase(notices, StorageNotices::WriteFailed) > 0) WaitForTheDisk();
        if (notices.empty() || Time::RealNow() < _nextNoticeTime) return;
        if (!KxSpecData::HasLocalized(notices.front())) return;
        KxUi::ShowAlert(ToLocalizedString(notices.front()), NoticeSeconds);
        notices.erase(notices.begin());
        _nextNoticeTime = Time::RealNow() + NoticeInterval;
    }

    // What he earned from now on would be lost with the process, so the game stands still.
    static void WaitForTheDisk() {
        if (CvsLoading::HasPanel()) return;
        CvsLoading::ShowStoragePopup([pause = Time::Pause()] {});
    }

    // The panels must be touched, so they lift the block of a request that waits behind them.
    void Refresh() {
        const bool hasFailed = CvsLoading::IsForceError();
        const bool offersRetry = !hasFailed && CvsLoading::IsActiveNetworkError();
        _txtNetworkError->Value = CvsLoading::NetworkErrorText();
        _btnSupport->SetActive(CvsLoading::OffersSupport() && Links::HasSupport());
        _goPopupNetworkError->SetActive(hasFailed);
        _popupNetworkError->SetActive(offersRetry && !CvsLoading::IsAboutStorage());
        _popupStorageError->SetActive(offersRetry && CvsLoading::IsAboutStorage());
        _imgLoadingBg->Alpha = CvsLoading::HidesBackground() ? 0 : BackgroundAlpha;
        ShowWait(CvsLoading::IsActive() && !hasFailed && !offersRetry && !TrialStore::IsAsking());
    }

    void ShowWait(bool isWaiting) {
        GameObject& root = _goRoot->GetGameObject();
        if (root.IsActiveSelf() == isWaiting) return;
        root.SetActive(isWaiting);
        _inputBlock = isWaiting ? Touches::Block() : Token();
        Tween::Kill("", this);
        if (!isWaiting) return;
        _goRoot->Alpha = 0;
        Tween::Start(this).RealTime().Wait(SecondsUnseen).To(_goRoot, &Group::Alpha, 1, DimSeconds);
    }

    Token _inputBlock;
    double _nextNoticeTime = 0;
};

COMPONENT(LoadingOverlay);

void CreatePermanentObjects() {
    if (!LoadingOverlay::ins) Templates::Create("Permanent").SurviveSceneChange();
}

static const bool arePanelsShown =
    Showcase::Add("LoadingOverlay/retry", [] { CvsLoading::ShowPopup({}); }) &&
    Showcase::Add("LoadingOverlay/storage", [] { CvsLoading::ShowStoragePopup({}); }) &&
    Showcase::Add("LoadingOverlay/error", [] {
        CvsLoading::ShowNetworkError(ToLocalizedString("save_unreadable_desc"), true);
    });

}  // namespace game
