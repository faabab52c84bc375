/*
 * Takes a nickname from a field to the service and sells a later change for one ticket.
 * SubmitNickname turns away names that need no request and starts Rename, which waits for the
 * reply and runs the callback only on acceptance. The popup therefore pays inside that callback,
 * so a refused name costs nothing.
 */
#include "shell/dialogs/Nickname.h"

#include "backend/Backend.h"
#include "core/KxEventHandler.h"
#include "core/online/Replies.h"
#include "core/text/Extensions.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/layout/Canvas.h"
#include "engine/ui/widgets/InputField.h"
#include "game/dev/Showcase.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/KxUserData.h"
#include "shell/CvsLoading.h"
#include "shell/KxUi.h"
#include "shell/kinds/Prices.h"

namespace game {

namespace {

constexpr auto OverlayKey = "PopupNickName";
constexpr int NameIsTaken = 409;

void Tell(std::string_view key) { KxUi::ShowAlert(ToLocalizedString(key)); }

Routine Rename(std::string name, Ref<InputField> input, std::function<void()> onAccepted) {
    // Held until the routine ends, retries included. SubmitNickname looks for the same key, so a
    // second tap meanwhile starts nothing.
    const Token block = CvsLoading::Block(OverlayKey);
    BackendReply reply = co_await Backend::ChangeNickname(name);
    // The title cannot go on without a first name.
    while (Utils::IsMendable(reply) && Backend::Nickname().empty()) {
        co_await Utils::OfferRetry(reply);
        reply = co_await Backend::ChangeNickname(name);
    }
    // True here means that the service took the name.
    if (Utils::CommonError(reply)) {
        onAccepted();
        KxEventHandler::CallNickNameRefresh(name);
        Tell("nick_alert_3");
    } else if (reply.Failure == eFailure::Other) {
        // Status 409 gives the same alert as typing one's present nickname; any other refusal
        // gives nick_alert_5.
        Tell(reply.StatusCode == NameIsTaken ? "nick_alert_4" : "nick_alert_5");
        // The field may have been destroyed during the wait.
        if (input) input->Value = "";
    }
}

}  // namespace

void SubmitNickname(InputField& input, std::function<void()> onAccepted) {
    if (CvsLoading::IsActive(OverlayKey)) return;
    input.Blur();
    const std::string name = input.Value;
    if (name.empty()) return Tell("nick_alert_1");
    if (!IsValidName(name)) return Tell("nick_alert_2");
    if (name == Backend::Nickname()) return Tell("nick_alert_4");
    Routines::Start(Rename(name, &input, std::move(onAccepted)));
}

// Another nickname, for a ticket.
class PopupNickChange : public Popup {
public:
    DESCRIBE(PopupNickChange, Popup);

    void OnEnablePopup() override {
        Popup::OnEnablePopup();
        _input->Value = "";
        _btnChange->Show(Price{eItemType::nick_change, 1});
    }

    void OnHidden() override { _input->Blur(); }

private:
    FIELD(Ref<InputField>, _input);
    FIELD(Ref<PriceButton>, _btnChange);

    HANDLER(OnClickConfirm) {
        if (!Wallet::Has({eItemType::nick_change, 1})) return Tell("nick_change_empty");
        // The popup may be gone when the reply comes, so only closing it depends on the Ref; the
        // ticket is paid and saved regardless.
        SubmitNickname(*_input, [self = Ref(this)] {
            Wallet::Pay({eItemType::nick_change, 1});
            KxUserData::SaveData();
            if (self) self->ClosePopup();
        });
    }
};

COMPONENT(PopupNickChange);

static const bool isNickChangeShown = Showcase::Add("PopupNickChange");

}  // namespace game
