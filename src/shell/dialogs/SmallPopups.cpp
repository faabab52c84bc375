/*
 * Holds small dialogs whose buttons hand over to other services: quitting with or without a save,
 * the store page, and the way to the settings for linking an account.
 */
#include "engine/device/Application.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/layout/Canvas.h"
#include "game/dev/Showcase.h"
#include "playerdata/KxUserData.h"
#include "shell/CvsLoading.h"
#include "shell/KxUi.h"
#include "shell/Links.h"
#include "shell/intro/SignIn.h"

namespace game {

// What the back key asks when no popup is open.
class PopupExit : public Popup {
public:
    DESCRIBE(PopupExit, Popup);

private:
    HANDLER(OnClickExit) {
        // The callback owns the block, so input stays blocked while the save runs. Quitting waits
        // for the callback, as leaving at once could cut the save short.
        KxUserData::SaveServerData([block = CvsLoading::Block("EXIT")] { Application::Quit(); });
    }
    HANDLER(OnClickExitNoSave) { Application::Quit(); }
};

class PopupReview : public Popup {
public:
    DESCRIBE(PopupReview, Popup);

private:
    HANDLER(OnClickReview) { Links::OpenStorePage(); }
};

// Invites a guest to link an account.
class PopupLoginReferral : public Popup {
public:
    DESCRIBE(PopupLoginReferral, Popup);

private:
    FIELD(Ref<Text>, _txtDesc);
    FIELD(Ref<GameObject>, _goNow);

    void OnCreate() override {
        // Asked once, at creation: where linking is not possible the button goes and the text
        // changes with it.
        _goNow->SetActive(SignIn::CanLink());
        if (!SignIn::CanLink()) _txtDesc->Key = "account_desc_5";
    }

    HANDLER(OnClickNow) {
        // Closes this popup too, so the settings open with nothing beneath them.
        KxUi::AllClosePopup();
        KxUi::OpenPopup(ePopup::PopupSettings);
    }
};

COMPONENT(PopupExit);
COMPONENT(PopupReview);
COMPONENT(PopupLoginReferral);

static const bool areSmallPopupsShown = Showcase::Add("PopupExit") &&
                                        Showcase::Add("PopupReview") &&
                                        Showcase::Add("PopupRankLoginReferral");

}  // namespace game
