/*
 * Shows the festival's shop, with packs on one page and an exchange on another. Each page fills
 * itself when it is enabled, looking up the running festival to choose its goods, while the popup
 * only selects the tab. The errand and the showcases use the same exchange and the same tabs.
 */
#include "engine/app/Build.h"
#include "events/festival/Festival.h"
#include "events/festival/FestivalPopup.h"
#include "game/dev/Showcase.h"
#include "playerdata/events/EventUserData.h"
#include "shop/exchange/ExchangeErrand.h"
#include "shop/pages/CellPackage.h"
#include "tables/live/EventTables.h"

namespace game {

class RootTicketHeroShop : public Component {
public:
    DESCRIBE(RootTicketHeroShop);

private:
    FIELD(Ref<PackageShelf>, _shelf);

    void OnEnable() override {
        // The shelf gets a function rather than a list, so the festival is looked up when it is
        // called. Type "sun" and number 3 would give the shelf "sun_3"; without a festival it is
        // empty.
        _shelf->Show([] {
            const EventSpecData* festival = KxSpecData::GetSpecialEvent();
            return festival
                       ? Package::OnSale(Format("{0}_{1}", festival->event_type, festival->rNo))
                       : std::vector<Package>();
        });
    }
};
COMPONENT(RootTicketHeroShop);

static ExchangeShop FestivalExchange() {
    const EventSpecData* festival = KxSpecData::GetSpecialEvent();
    // Number 0 stands in when no festival runs, so the pointer is not followed.
    return ExchangeShop::OfEvent(festival ? festival->rNo : 0);
}

class RootTicketHeroExchange : public Component {
public:
    DESCRIBE(RootTicketHeroExchange);

private:
    FIELD(Ref<ExchangePage>, _page);

    void OnEnable() override { _page->Show(FestivalExchange()); }
};
COMPONENT(RootTicketHeroExchange);

class PopupTicketHeroShop : public FestivalPopup {
public:
    DESCRIBE(PopupTicketHeroShop, FestivalPopup);

private:
    FIELD(Ref<CommonTab>, _tab);

    // Each showing during a festival starts on the first tab, whichever was open before.
    void Begin(const EventSpecData&) override { _tab->Select(0); }
};
COMPONENT(PopupTicketHeroShop);

static const bool hasFestivalExchangeErrand =
    Build::IsDeveloper &&
    ExchangeErrand{.Name = "festival-exchange",
                   .Screen = ePopup::PopupTicketHero,
                   .IsOpen = [] { return KxUserData::Mine().Event().IsWarmingupAllClear(); },
                   .Shop = &FestivalExchange,
                   .Taps = {"btnFestivalShop", "tabFestivalExchange"}}
        .Add();

static void ShowFestivalShop() {
    // The shop is closed in the hub until all warm-ups are taken, so the showcase takes them too.
    VisitFestival(WarmingUpClaim::Count());
    Showcase::Give("special_exchange", 180);
    Showcase::Open(ePopup::PopupTicketHeroShop);
}

static const bool isFestivalShopShown =
    Showcase::Add("PopupTicketHeroShop/packs", {.Day = 30}, &ShowFestivalShop) &&
    Showcase::Add("PopupTicketHeroShop/exchange", {.Day = 30}, [] {
        ShowFestivalShop();
        Finger::Tap("tabFestivalExchange");
    });

}  // namespace game
