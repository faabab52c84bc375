/*
 * Lets a guest tie the account to Google or Apple, and lets the player upload the record by hand
 * or sign out. A link runs as a routine: it asks for an identity, hands it to the backend, and
 * only on success changes the account mode, uploads the record and redraws the panel. The panel
 * keeps no mode of its own but reads it from SignIn at each redraw.
 */
#include "core/online/Replies.h"
#include "core/text/Extensions.h"
#include "engine/ui/Widgets.h"
#include "playerdata/KxUserData.h"
#include "playerdata/store/Loading.h"
#include "shell/Alerts.h"
#include "shell/CvsLoading.h"
#include "shell/UIPopupChild.h"
#include "shell/intro/SignIn.h"

namespace game {

namespace {

constexpr double AccountAlertSeconds = 1.5;
constexpr double SecondsBetweenUploads = 5;
constexpr TweenId UploadRest = "SaveReload";

const char* LinkedKey(eAccountMode mode) {
    return mode == eAccountMode::Google ? "account_desc_2" : "account_desc_1";
}

}  // namespace

// The part of the settings that links, uploads and leaves the account.
class AccountPanel : public UIPopupChild {
public:
    DESCRIBE(AccountPanel, UIPopupChild);

    void OnEnableParentPopup() override { RefreshAccountInfo(); }

private:
    FIELD(Ref<GameObject>, _goGoogle);
    FIELD(Ref<GameObject>, _goApple);
    FIELD(Ref<Text>, _txtLinked);
    FIELD(Ref<Text>, _txtLoginDesc);

    // Link is static and gets the panel as a Ref, so it can finish its work even after the panel
    // has gone.
    HANDLER(OnClickLink, eAccountMode mode) { Routines::Start(Link(mode, this)); }
    HANDLER(OnClickLogOut) { KxUserData::SignOut(); }

    HANDLER(OnClickSave) {
        // This tween moves nothing. While it runs, it marks the 5 seconds of rest that follow a
        // finished upload.
        if (Tween::IsRunning(UploadRest, this)) {
            return KxUi::ShowAlert(ToLocalizedString("save_reload_desc"));
        }
        KxUserData::SaveGuildUserData();
        KxUserData::SavePvpData();
        // The token lives in the capture, so the block holds for as long as the callback is kept.
        KxUserData::SaveServerData([block = CvsLoading::Block("Settings_save"), self = Ref(this)] {
            KxUi::ShowAlert(ToLocalizedString("save_done_desc"));
            if (self)
                Tween::Start(self.Get()).Wait(SecondsBetweenUploads).Id(UploadRest).RealTime();
        });
    }

    // The guest account itself takes the identity. Signing in with it would lead to another account
    // and upload this record over that one's.
    static Routine Link(eAccountMode mode, Ref<AccountPanel> panel) {
        const Token block = CvsLoading::Block(SignIn::OverlayKey(mode));
        const OutsideSignIn::Result identity = co_await SignIn::RequestIdentity(mode);
        bool isLinked = false;
        if (identity.IsSuccess) {
            const BackendReply reply =
                co_await Backend::LinkOutside(identity.Token, static_cast<int>(mode));
            // Here true counts as success, whatever the name suggests.
            isLinked = Utils::CommonError(reply);
        }
        // A sign-in that failed and a link that was refused end in the same message.
        KxUi::ShowAlert(ToLocalizedString(isLinked ? LinkedKey(mode) : "account_desc_4"),
                        AccountAlertSeconds);
        if (!isLinked) co_return;
        SignIn::SetAccountMode(mode);
        // The mode is set before this, because the redraw below reads it back from SignIn.
        KxUserData::SaveServerData();
        if (panel) panel->RefreshAccountInfo();
    }

    void RefreshAccountInfo() {
        const eAccountMode mode = SignIn::AccountMode();
        const bool isGuest = mode == eAccountMode::Guest;
        _goGoogle->SetActive(isGuest && SignIn::IsSupported(eAccountMode::Google));
        _goApple->SetActive(isGuest && SignIn::IsSupported(eAccountMode::Apple));
        _txtLinked->GetGameObject().SetActive(!isGuest);
        // For a guest this gives the Apple key, which does no harm as the text is hidden then.
        _txtLinked->Key = LinkedKey(mode);
        _txtLoginDesc->Key = !isGuest            ? "account_desc_3"
                             : SignIn::CanLink() ? "account_desc"
                                                 : "account_desc_5";
    }
};

COMPONENT(AccountPanel);

}  // namespace game
