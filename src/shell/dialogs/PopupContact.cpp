/*
 * Opens a mail to the support for a chosen topic, and deletes the account once a second touch
 * confirms it.
 */
#include "core/text/Extensions.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/layout/Canvas.h"
#include "game/dev/Showcase.h"
#include "playerdata/KxUserData.h"
#include "playerdata/store/Loading.h"
#include "shell/KxUi.h"
#include "shell/Links.h"
#include "shell/widgets/TwoTouchChecker.h"

namespace game {

// Mails to the support by topic, and the end of the account.
class PopupContact : public Popup {
public:
    DESCRIBE(PopupContact, Popup);

    // Hidden here so that the popup does not come back with the delete panel still open.
    void OnHidden() override { _goDeletePopup->SetActive(false); }

private:
    FIELD(std::vector<Ref<Text>>, _list);
    FIELD(Ref<GameObject>, _goDeletePopup);

    // The topic is an index into _list, counted from 0; `at` throws if the template passes one
    // beyond the list.
    HANDLER(OnClickEvent, int topic) { Links::WriteToSupport(_list.at(topic)->Value); }

    HANDLER(OnClickDeleteAccount) {
        // The first tap fails this check and only shows the alert.
        if (_deleteCheck.IsTwoTouch()) return KxUserData::DeleteAccount();
        KxUi::ShowAlert(ToLocalizedString("ios_desc3"));
    }

    TwoTouchChecker _deleteCheck{*this, 2};
};

COMPONENT(PopupContact);

static const bool isContactShown =
    Showcase::Add("PopupContact/topics") && Showcase::Add("PopupContact/delete", [] {
        Showcase::Open(ePopup::PopupContact);
        Finger::Tap("btnDeleteAccount");
    });

}  // namespace game
