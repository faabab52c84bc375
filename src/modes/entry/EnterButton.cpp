/*
 * Decides where a tap on a mode's entry button leads. The network and the mode's own rule come
 * first; then a ticket lets the player in, an advert can earn him one, or an alert tells him how
 * long to wait. The test for an advert is shared by the tap and the drawing, so the badge on show
 * matches what a tap will do.
 */
#include "modes/entry/EnterButton.h"

#include "core/KxEventHandler.h"
#include "core/clock/GameDay.h"
#include "core/clock/KxTimer.h"
#include "core/text/Extensions.h"
#include "core/text/TimeText.h"
#include "engine/device/Device.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/KxUserData.h"
#include "playerdata/modes/DungeonUserData.h"
#include "shell/Alerts.h"
#include "shell/ads/KxAds.h"

namespace game {

COMPONENT(EnterButton);

bool EnterButton::RequireNetwork() {
    if (!Device::IsNetworkReachable()) KxUi::ShowAlert(ToLocalizedString("network_error_desc1"));
    return Device::IsNetworkReachable();
}

bool EnterButton::OffersAdvert() const {
    // Tickets in hand go first: an advert is offered only when none is left.
    return !Advert.empty() && KxUserData::GetTicketCnt(Mode) <= 0 &&
           KxUserData::GetAdsTicketCnt(Mode) > 0;
}

void EnterButton::OnEnable() {
    KxEventHandler::CallDungeonTicketRefresh.Add(this, &EnterButton::Redraw, eSpan::Enabled);
    Redraw();
}

void EnterButton::SetDull(bool isDull) {
    _isDull = isDull;
    Redraw();
}

void EnterButton::Redraw() {
    _goAdvert->SetActive(OffersAdvert());
    _goTicket->SetActive(!OffersAdvert());
    // Changes only the look. A tap without a ticket still has to arrive, for the alert that gives
    // the waiting time.
    _button->LooksEnabled = !_isDull && (OffersAdvert() || KxUserData::GetTicketCnt(Mode) > 0);
}

// The tickets of the ranked modes come at five, the others at midnight.
static DateTime NextRefill(eStageType mode) {
    using enum eStageType;
    if (mode == DungeonTranscend || mode == Pvp || mode == PvpPet) return Utils::GetNext5HourDay();
    return KxUserData::Mine().Dungeon().GetDungeonResetTime(true);
}

void EnterButton::OnClickEnter() {
    if (!RequireNetwork() || (MayEnter && !MayEnter())) return;
    if (KxUserData::GetTicketCnt(Mode) > 0) return Act();
    if (!OffersAdvert()) {
        const std::string wait =
            Utils::ReplaceTimeLocalizedType1(NextRefill(Mode) - KxTimer::GetTime());
        return KxUi::ShowAlert(ToLocalizedStringFormat(Lack, wait));
    }
    // The ticket is the player's also when the page has gone meanwhile.
    const auto grant = [mode = Mode, button = Ref(this)] {
        KxUserData::AddTicketCnt(mode, 1);
        KxUserData::AddAdsTicketCnt(mode, -1);
        // Saved before the handler is called, so the earned ticket is stored whatever the handler
        // goes on to do.
        KxUserData::SaveData();
        if (button && button->IsActiveAndEnabled()) button->Act();
    };
    KxAds::ShowRewardedAd(grant, Advert);
}

}  // namespace game
