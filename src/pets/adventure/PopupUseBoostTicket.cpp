/*
 * Offers an advert and three tickets that shorten the trip of one party, and runs the chosen one
 * as a BoostAdventure. Init keeps the address of the party and fills the list; each cell holds its
 * own copy of the offer. The refresh event redraws the cells and the time, the one-second event
 * just the time, and both close the popup when the party is no longer away. A table check at the
 * end compares the tips of the tickets with their minutes.
 */
#include "pets/adventure/PopupUseBoostTicket.h"

#include "engine/dev/Checks.h"
#include "engine/ui/Translation.h"
#include "pets/adventure/AdventureActions.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/pets/PetUserData.h"
#include "shell/ads/KxAds.h"

namespace game {

COMPONENT(PopupUseBoostTicket);

class CellBoostTicket : public ListCell<BoostAdventure> {
public:
    DESCRIBE(CellBoostTicket);

    void Show(const BoostAdventure& boost) override {
        _boost = boost;
        _txtDesc->Value = ToLocalizedStringFormat("popup_boost_save_time", boost.Minutes());
        _btnAds->GetGameObject().SetActive(boost.IsAds());
        _btnUse->GetGameObject().SetActive(!boost.IsAds());
        // This changes the looks alone. A click on an offer that is not allowed still reaches the
        // handlers, which pass it straight to Try.
        _btnAds->LooksEnabled = _btnUse->LooksEnabled = boost.IsAllowed();
        // An advert has no ticket to name or count, so it leaves before those lines.
        if (boost.IsAds()) return ShowAdverts();
        _txtTitle->Value = ToLocalizedString(ToName(boost.Ticket()));
        if (const auto tickets =
                Utils::ReplaceRewardData(ToName(boost.Ticket()), Wallet::Count(boost.Ticket())))
            _cellReward->Init(*tickets);
    }

private:
    FIELD(Ref<CellRewardNew>, _cellReward);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtDesc);
    FIELD(Ref<Text>, _txtAdsRemainCount);
    FIELD(Ref<Button>, _btnAds);
    FIELD(Ref<Button>, _btnUse);

    void ShowAdverts() {
        const int left = KxUserData::GetPetAdventureRemainAdsCount();
        _txtTitle->Value = ToLocalizedString("boost_ads");
        // With 2 left of 5 it reads 2 / 5; with none left the first number turns red.
        _txtAdsRemainCount->Value =
            Format(left > 0 ? "{0} / {1}" : "<color=red>{0}</color> / {1}", left,
                   KxSpecData::GetOptionInt("pet_adventure_ads_info", 0));
        _cellReward->InitAds();
    }

    HANDLER(OnclickUse) {
        // While a message is open, a further click must not ask or use a ticket again.
        if (KxUi::IsPopupActive(ePopup::PopupMessage)) return;
        // The answer may come after the cell has been redrawn, so the lambda holds its own copy of
        // the offer. That copy is const inside the lambda, hence a fresh one for Try.
        const auto use = [boost = *_boost] { KxUi::Try(BoostAdventure(boost)); };
        // The question is put only for an allowed ticket that overshoots; a refused one would make
        // the player confirm in vain.
        if (!_boost->IsAllowed() || !_boost->Overshoots()) return use();
        KxUi::Confirm(ToLocalizedString("boost_warnning_desc"), use);
    }

    HANDLER(OnclickAds) {
        const auto use = [boost = *_boost] { KxUi::Try(BoostAdventure(boost)); };
        // Tested before the advert starts, so that nobody watches one for a boost that is refused.
        if (!_boost->IsAllowed()) return use();
        KxAds::ShowRewardedAd(use, "Ads Boost Ticket");
    }

    // Empty until Show, and the handlers read it unchecked.
    std::optional<BoostAdventure> _boost;
};
COMPONENT(CellBoostTicket);

void PopupUseBoostTicket::Init(AdventurePetData& party) {
    using enum eItemType;
    _party = &party;
    // The order matters to the errand: its RowOf expects the advert at index 0 and boost_ticket_1
    // at index 1, with the others following by enum value.
    _scrollView->Show(std::vector<BoostAdventure>{
        {party, none}, {party, boost_ticket_1}, {party, boost_ticket_2}, {party, boost_ticket_3}});
    RefreshTime();
}

void PopupUseBoostTicket::OnEnable() {
    // Clears what an earlier opening left, as there is no time to show before Init sets a party.
    _txtRemaining->Value = "";
    KxEventHandler::CallRefreshPetAdventureUI.Add(this, &PopupUseBoostTicket::RefreshRows,
                                                  eSpan::Enabled);
    KxEventHandler::CallOneSecend.Add(this, &PopupUseBoostTicket::RefreshTime, eSpan::Enabled);
}

// A tick that comes after this finds no party and does nothing.
void PopupUseBoostTicket::OnHidden() { _party = nullptr; }

void PopupUseBoostTicket::RefreshRows() {
    _scrollView->Redraw();
    Celebrate({.Sparks = &_txtRemaining->GetGameObject(), .Pop = &_txtRemaining->GetGameObject()});
    // Comes last because it may close the popup.
    RefreshTime();
}

void PopupUseBoostTicket::RefreshTime() {
    if (!_party) return;
    _txtRemaining->Value = Utils::ReplaceTimeLocalizedType2(_party->GetRemainTime());
    if (_party->IsAdventuring()) return;
    // Closing may lead to OnHidden, which clears `_party`, so nothing below may use the party.
    ClosePopup();
    KxNoti::Check(eNoti::CheckPetAdventureNoti);
}

// The tips name the minutes themselves.
static void CheckBoostTips(Checks::Faults& faults) {
    Translation::ForEachLanguage([&](std::string_view language) {
        for (const char* ticket : {"boost_ticket_1", "boost_ticket_2", "boost_ticket_3"}) {
            const std::string tip = ToLocalizedString(std::string(ticket) + "_tooltip_desc");
            std::string named;
            // All digits of the tip are joined into one number: a tip with a lone 30 gives 30, but
            // one with 1 hour 30 would give 130 and be reported. A tip may therefore hold no other
            // digits.
            std::ranges::copy_if(tip, std::back_inserter(named),
                                 [](char letter) { return '0' <= letter && letter <= '9'; });
            const int minutes = KxSpecData::GetOptionInt(ticket);
            if (named != ToText(minutes))
                faults.push_back(Format("{0}, {1}: the tip names {2} minutes, and it saves {3}",
                                        ticket, language, named, minutes));
        }
    });
}

// Initialising this constant is what registers the check.
static const bool areBoostTipsChecked = Checks::Add(eCheck::Tables, &CheckBoostTips);

}  // namespace game
