/*
 * Takes the player from the title to a signed-in account with a nickname. OnStart runs Init, which
 * prepares the backend on the first visit and then picks the token, the guest identity or the
 * login buttons. Each way in ends in LoginSuccess, which asks for a name if there is none and
 * otherwise starts Load. Requests that can be repeated go through Ask, and refusals lead back to
 * the buttons or to an alert.
 */
#include "shell/intro/CanvasIntro.h"

#include "backend/AccountKind.h"
#include "core/clock/KxTimer.h"
#include "core/online/Replies.h"
#include "core/text/Extensions.h"
#include "engine/device/Application.h"
#include "engine/draw/Display.h"
#include "engine/figure/Figure.h"
#include "engine/object/Scene.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/input/Touches.h"
#include "engine/ui/widgets/InputField.h"
#include "engine/ui/widgets/Typewriter.h"
#include "game/dev/Showcase.h"
#include "services/Analytics.h"
#include "services/SocialKit.h"
#include "shell/Alerts.h"
#include "shell/CvsLoading.h"
#include "shell/dialogs/Nickname.h"
#include "shell/intro/SignIn.h"
#include "shell/overlay/Permanent.h"
#include "tables/Localized.h"

namespace game {

namespace {

constexpr double SecondsBeforeInit = 0.7;
constexpr double SeriousAlertSeconds = 4;
constexpr int Conflict = 409;
constexpr const char* Logos[] = {"logo", "logo-jp", "logo-tw", "logo-en"};  // by language

// These two keys are their own Korean text.
constexpr auto BlockedKey = "차단된 유저";
constexpr auto DeletionPendingKey =
    "데이터는 바로 삭제되지 않고, 호출 시간과 가장 가까운 시간 정시에 전부 삭제됩니다.";

void BuildIntro() {
    CreatePermanentObjects();
    KxSpecData::PreloadLocalized();
    Instantiate<CanvasIntro>();
}

// The comma expression is there for its first half: it registers the scene during static
// initialisation, and the value is always true.
const bool hasScene = (Scene::Define("Intro", &BuildIntro), true);

void StartSocialKit() {
    // The kit outlives this screen, so a return from the game finds it initialised and only
    // activates it again.
    SocialKit& kit = SocialKit::Get();
    if (kit.IsInitialized()) return kit.ActivateApp();
    kit.Initialize([] { SocialKit::Get().ActivateApp(); });
}

// A refusal that is not a block. The guest routines read it as no account being found under this
// identity, and offer to create one or tell of a pending deletion.
bool IsUnknown(const BackendReply& reply) {
    return reply.Failure == eFailure::Other && !SignIn::IsBlocked(reply);
}

Routine StartAnalytics() {
    const bool isUsable = co_await Analytics::Get().CheckDependencies();
    if (isUsable) Analytics::Get().LogEvent("test_event", "count", "1");
}

}  // namespace

void CanvasIntro::OnCreate() {
    Time::SetSpeed(1);
    Display::SetRenderScale(1);
    StartSocialKit();
    // The language's number is the index, so Logos must keep the order of the language enum and
    // have an entry for each language.
    _logo->ModelName = Logos[static_cast<int>(KxSpecData::GetLanguage())];
    _goGoogleLoginBtn->SetActive(SignIn::IsSupported(eAccountMode::Google));
    _goIosLoginBtn->SetActive(SignIn::IsSupported(eAccountMode::Apple));
    shellState.ShowRetryOrQuitPopup.Add(this, &CvsLoading::ShowPopup);
}

void CanvasIntro::OnStart() {
    Sound::PlayMusic("title");
    StartRoutine(StartAnalytics());
    StartRoutine(Init());
}

void CanvasIntro::OnUpdate() {
    // While the loading canvas has a panel up, the back key is left alone here. Otherwise it first
    // closes the nickname or guest popup, and only with neither open does it toggle the exit
    // question.
    if (!Touches::IsBackPressed() || CvsLoading::HasPanel()) return;
    if (_popupNickName->IsActiveSelf() || _goGuestPopup->IsActiveSelf()) return ShowLoginBtns();
    _goExitPopup->SetActive(!_goExitPopup->IsActiveSelf());
}

// Leaves the last reply in the caller's variable, whether it succeeded or not, so callers must
// still check it. The pointer stays valid because they await this routine while the variable is in
// their own frame.
Routine CanvasIntro::Ask(Backend::Request (*send)(), BackendReply* reply) {
    while (true) {
        *reply = co_await send();
        if (!Utils::IsMendable(*reply)) co_return;
        co_await Utils::OfferRetry(*reply);
    }
}

Routine CanvasIntro::Init() {
    co_await RealSeconds(SecondsBeforeInit);
    // The backend stays initialised for the life of the program, so a return from the game skips
    // both its start and the time check.
    const bool isFirstVisit = !Backend::IsInitialized();
    if (isFirstVisit) {
        BackendReply reply;
        co_await Ask(&Backend::Initialize, &reply);
        // CommonError answers true when the reply can be used, here and in the other routines, so
        // the negation is the failure.
        if (!Utils::CommonError(reply)) {
            if (!CvsLoading::IsForceError()) {
                CvsLoading::ShowNetworkError(ToLocalizedString("network_error_2"));
            }
            co_return;
        }
        // Turns the callback of TimeCheck into something to await: the routine goes on only when
        // the callback has delivered.
        const Pending<bool> hasTime;
        KxTimer::TimeCheck(true, [hasTime] { hasTime.Deliver(true); });
        co_await hasTime;
    }
    // With nothing remembered the player has to choose. A remembered guest signs in afresh on the
    // first visit, but on a return from the game he uses the token like everybody else.
    if (!SignIn::IsRemembered()) {
        SignIn::ForgetDevice();
        ShowLoginBtns();
    } else if (isFirstVisit && SignIn::IsRememberedGuest()) {
        co_await GuestLogin();
    } else {
        co_await TokenLogin();
    }
}

// Only a refusal ends what the device remembers; a lost connection says nothing about the account.
Routine CanvasIntro::TokenLogin() {
    BackendReply reply;
    co_await Ask(&Backend::SignInWithToken, &reply);
    if (reply.Failure == eFailure::Other || reply.Failure == eFailure::BadAccessToken) {
        TellIfBlocked(reply);
        SignIn::ForgetDevice();
        ShowLoginBtns();
    } else if (Utils::CommonError(reply)) {
        LoginSuccess();
    }
}

Routine CanvasIntro::GuestLogin() {
    // The token lives as long as the routine, so the block covers the retries as well.
    const Token block = CvsLoading::Block("guestLogin");
    BackendReply reply;
    co_await Ask(&SignIn::AsGuest, &reply);
    // He may have been linked without the device hearing of it, or the device has lost its id.
    if (IsUnknown(reply) && SignIn::IsRememberedGuest())
        co_await Ask(&Backend::SignInWithToken, &reply);
    if (Utils::CommonError(reply)) {
        LoginSuccess();
        co_return;
    }
    // This must come before the last line, since it also closes the guest popup that the last line
    // may open.
    ShowLoginBtns();
    TellIfBlocked(reply);
    _goGuestPopup->SetActive(IsUnknown(reply));
}

Routine CanvasIntro::GuestSignUp() {
    const Token block = CvsLoading::Block("guestLogin");
    BackendReply reply;
    co_await Ask(&SignIn::SignUpAsGuest, &reply);
    if (Utils::CommonError(reply)) {
        _goGuestPopup->SetActive(false);
        // Signing up is followed by an ordinary guest login, which leads on to LoginSuccess.
        co_await GuestLogin();
    } else if (reply.StatusCode == Conflict) {
        // It may be his own sign-up, whose answer was lost.
        co_await Ask(&SignIn::AsGuest, &reply);
        if (Utils::CommonError(reply)) {
            _goGuestPopup->SetActive(false);
            LoginSuccess();
        } else if (IsUnknown(reply)) {
            // The id is taken, yet signing in with it is refused without a block. This is treated
            // as an account that awaits its deletion.
            KxUi::ShowAlert(ToLocalizedString(DeletionPendingKey), SeriousAlertSeconds);
        } else {
            TellIfBlocked(reply);
        }
    } else {
        KxUi::ShowAlert(ToLocalizedString("network_error"));
    }
}

Routine CanvasIntro::OutsideLogin(eAccountMode mode) {
    const Token block = CvsLoading::Block(SignIn::OverlayKey(mode));
    // Two steps: the outside service names the player, then the backend signs him in with that
    // identity's token. Nothing is sent to the backend if the first step fails.
    const OutsideSignIn::Result identity = co_await SignIn::RequestIdentity(mode);
    if (!identity.IsSuccess) co_return KxUi::ShowAlert(ToLocalizedString("network_error"));
    const BackendReply reply =
        co_await Backend::SignInOutside(identity.Token, static_cast<int>(mode));
    if (reply.IsSuccess()) {
        LoginSuccess();
    } else if (SignIn::IsBlocked(reply)) {
        TellIfBlocked(reply);
    } else {
        // Without a connection the buttons stay, so that he can try again.
        if (reply.Failure != eFailure::Client) Utils::CommonError(reply);
        KxUi::ShowAlert(ToLocalizedString("network_error"));
    }
}

void CanvasIntro::TellIfBlocked(const BackendReply& refusal) {
    if (!SignIn::IsBlocked(refusal)) return;
    _txtDesc->Value = ToLocalizedString(BlockedKey);
    KxUi::ShowAlert(_txtDesc->Value, SeriousAlertSeconds);
}

// Runs twice for a player without a nickname. The first pass opens the name popup and stops there.
// OnClickNickName calls it again when the name is accepted, and this time the popup closes and
// Load starts.
void CanvasIntro::LoginSuccess() {
    _goLoginBtnRoot->SetActive(false);
    // What the backend reports is noted, not the button that was tapped, so a guest who has since
    // been linked gets his real mode.
    SignIn::SetAccountMode(eAccountMode{Backend::AccountKind()});
    SignIn::Remember();
    const bool needsName = Backend::Nickname().empty();
    _popupNickName->SetActive(needsName);
    if (needsName) {
        _input->Value = "";
        // Gives the button its look for an empty name, without relying on the field to report the
        // change.
        OnTypeNickName("");
        _input->Focus();
    } else {
        StartRoutine(Load());
    }
}

void CanvasIntro::ShowLoginBtns() {
    _popupNickName->SetActive(false);
    _goGuestPopup->SetActive(false);
    _goLoginBtnRoot->SetActive(true);
}

void CanvasIntro::OnClickGuest() { StartRoutine(GuestLogin()); }
void CanvasIntro::CreateGuestAccount() { StartRoutine(GuestSignUp()); }
void CanvasIntro::OnClickOutsideLogin(eAccountMode mode) { StartRoutine(OutsideLogin(mode)); }
void CanvasIntro::OnClickQuit() { Application::Quit(); }

void CanvasIntro::OnTypeNickName(std::string name) { _btnName->LooksEnabled = !name.empty(); }

void CanvasIntro::OnClickNickName() {
    // The answer can come after this screen has gone, so the callback holds a reference that it
    // checks first.
    SubmitNickname(*_input, [self = Ref(this)] {
        if (self) self->LoginSuccess();
    });
}

COMPONENT(CanvasIntro);

// The title of a new device, after these taps.
static void ShowTitle(std::initializer_list<const char*> taps) {
    Backend::OpenInMemory();
    Scene::Load("Intro");
    // Init waits 0.7 seconds and then for the backend, so the buttons are not there as soon as the
    // scene is loaded.
    Finger::WaitUntil([] { return Finger::CanTap("btnGuest"); });
    for (const char* button : taps) Finger::Tap(button);
}

static const bool isTitleShown =
    Showcase::Add("CanvasIntro/sign-in", [] { ShowTitle({}); }) &&
    Showcase::Add("CanvasIntro/guest", [] { ShowTitle({"btnGuest"}); }) &&
    Showcase::Add("CanvasIntro/name", [] {
        ShowTitle({"btnGuest", "btnGuestYes"});
    });

}  // namespace game
