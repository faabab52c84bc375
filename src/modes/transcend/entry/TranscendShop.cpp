// The package of the transcend dungeon, and its exchange.

#include "core/Constants.h"
#include "core/clock/GameDay.h"
#include "core/online/GameLogs.h"
#include "core/rules/PlayRules.h"
#include "engine/app/Build.h"
#include "shop/exchange/ExchangeErrand.h"
#include "shop/offers/OfferPopup.h"
#include "shop/pages/CellPackage.h"
#include "shop/store/BuyButton.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/live/EventTables.h"
#include "tables/live/ShopTables.h"

namespace game {

// The number is part of the option's key, so 3 reads "pack_transcend_dungeon_package_reward_3".
static double GetTranscendPackBonus(int number) {
    return KxSpecData::GetOptionValue("pack_transcend_dungeon_package_reward_" + ToText(number));
}

// The offer is drawn from the shop row and the bonus options, and RefreshUI also decides whether
// it can still be bought.
class PopupTranscendDungeonPackage : public OfferPopup {
public:
    DESCRIBE(PopupTranscendDungeonPackage, OfferPopup);

private:
    FIELD(std::vector<Ref<Text>>, _txtRewards);
    FIELD(Ref<ItemList>, _cellRewards);
    FIELD(Ref<GameObject>, _goShowOnBuy);

    void RefreshUI() override {
        const ShopSpecData* row = KxSpecData::GetShop("pack_transcend_dungeon");
        // Without a shop row there is nothing to sell, so the popup closes before anything is
        // drawn.
        if (!row) return ClosePopup();
        ShowProduct(*row);
        _cellRewards->Show(row->GetRewardDatas());
        // The two numberings are shifted: the first text uses "desc3" with bonus 1, the second
        // "desc4" with bonus 2.
        for (int i = 0; i < std::ssize(_txtRewards); ++i) {
            _txtRewards[i]->Value = ToLocalizedStringFormat(
                "transcend_dungeon_package_desc" + ToText(i + 3),
                "<color=green>" + Utils::GetThousandCommaText(GetTranscendPackBonus(i + 1)) +
                    "</color>");
        }
        const bool isOwned = KxUserData::Mine().IsBuyTranscendDungeonPackage();
        // Owning the package swaps the buy button for _goShowOnBuy, so a second purchase is not
        // offered.
        _buy->GetGameObject().SetActive(!isOwned);
        _goShowOnBuy->SetActive(isOwned);
    }
};
COMPONENT(PopupTranscendDungeonPackage);

// Bonus 3 is a discount in percent for owners of the package, rounded up to whole coins: at 20, a
// price of 24 becomes 19.2 and then 20. The sum is done in float, and since the rounding follows
// directly, another number type may shift a price by one.
static double DiscountTranscendPrice(double listed) {
    if (!KxUserData::Mine().IsBuyTranscendDungeonPackage()) return listed;
    const float share = 1 - static_cast<float>(GetTranscendPackBonus(3)) / 100;
    return std::ceil(share * static_cast<float>(listed));
}

static void LogTranscendExchange(const EventExchangeSpecData& row, int coinsBefore, int) {
    Debug::FBLog("transcend_exchange: " + row.reward_type);
    Utils::TranscendExchange(row.rNo, row.reward_type, coinsBefore);
}

// The page and the errand below both take the shop from here, so they work with the same currency
// and prices. Discount and NextReset are handed over as functions, so a package bought later
// counts at the next call.
static ExchangeShop TranscendExchange() {
    return {.Id = Utils::TRANSCEND_EXCHANGE_EVENT_RNO,
            .Currency = eItemType::trans_exchange,
            .LogTag = "초월 교환소",
            .LackKey = "popup_transcend_exchange_desc2",
            .SoldOutKey = "popup_transcend_exchange_desc1",
            .Log = &LogTranscendExchange,
            .Discount = &DiscountTranscendPrice,
            .NextReset = &Utils::GetNext5HourWeek};
}

class RootTranscendExchange : public Component {
public:
    DESCRIBE(RootTranscendExchange);

private:
    FIELD(Ref<ExchangePage>, _page);

    // The shop is described anew on each enable; the page itself holds no state.
    void OnEnable() override { _page->Show(TranscendExchange()); }
};
COMPONENT(RootTranscendExchange);

// In builds that are not for developers the first operand stops the chain and no errand is added.
// The taps are in order, as the exchange tab lies within the transcend tab.
static const bool isTranscendMoneySpent =
    Build::IsDeveloper &&
    ExchangeErrand{
        .Name = "transcend-exchange",
        .Screen = ePopup::PopupDungeon,
        .IsOpen =
            [] { return !Utils::IsContentLock(eButtonUnlockType::btn_transcendence_dungeon); },
        .Shop = &TranscendExchange,
        .Taps = {"tabTranscend", "tabExchange"}}
        .Add();

}  // namespace game
