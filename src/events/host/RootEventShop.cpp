// The shelf of an event. A bundle is a row of the type "bundle" whose `purchase_type2` names the
// shelf; it stands for all the costumes and wings there.

#include "playerdata/shop/Orders.h"
#include "playerdata/shop/ProductUserData.h"
#include "shop/pages/CellPackage.h"
#include "shop/store/BuyButton.h"
#include "tables/live/EventTables.h"
#include "tables/live/ShopTables.h"

namespace game {

namespace {

bool IsWingOrCostume(const RewardData& reward) {
    return reward._eItemType == eItemType::wing || reward._eItemType == eItemType::costume;
}

RowList<ShopSpecData> LinkedTo(const ShopSpecData& bundle) {
    RowList<ShopSpecData> linked = KxSpecData::GetShops(bundle.purchase_type2);
    std::erase_if(linked, [](const ShopSpecData* row) {
        return std::ranges::none_of(row->GetRewardDatas(), &IsWingOrCostume);
    });
    return linked;
}

// "event_200_wing1". It does not ask the clock: an order may be granted after its event.
std::string RecordKeyOfLinked(const ShopSpecData& row) {
    return row.product_type + row.product_key.substr(row.product_key.rfind('_'));
}

bool IsBundleOnSale(const ShopSpecData& bundle) {
    const auto isBought = [](const ShopSpecData* row) {
        return KxUserData::Mine().GetProductBuyCnt(RecordKeyOfLinked(*row)) > 0;
    };
    return KxUserData::Mine().GetProductBuyCnt(bundle.product_key) == 0 &&
           std::ranges::none_of(LinkedTo(bundle), isBought);
}

// Wings and costumes first, then the sum of each other kind, with the bundle's own VIP points.
Purchase::Offer OfferOfBundle(const ShopSpecData& bundle) {
    Purchase::Offer offer = Purchase::Offer::Of(bundle);
    offer.Kind = "bundle";
    offer.LogTag = "limit_package";
    std::vector<RewardData> goods, others;
    for (const ShopSpecData* row : LinkedTo(bundle)) {
        for (const RewardData& reward : row->GetRewardDatas()) {
            if (reward._eItemType == eItemType::vipPoint) continue;
            (IsWingOrCostume(reward) ? goods : others).push_back(reward);
        }
    }
    std::ranges::copy(MergeRewards(others), std::back_inserter(goods));
    auto place = offer.Items.begin();
    for (const RewardData& reward : goods) {
        place = offer.Items.insert(place, Purchase::Item::Of(reward)) + 1;
    }
    return offer;
}

// A linked product counts twice towards its limit.
void CompleteBundle(const Purchase::Offer& offer) {
    const ShopSpecData* bundle = offer.Row();
    if (!bundle) return;
    for (const ShopSpecData* row : LinkedTo(*bundle)) {
        ++KxUserData::RecordPurchase(*row, RecordKeyOfLinked(*row)).buy_cnt;
    }
}

const bool isBundleKnown = Purchase::AddKind("bundle", &CompleteBundle);

std::vector<Package> PackagesOfRunningEvent() {
    if (!KxSpecData::GetEvent()) return {};
    const std::string shelf = KxSpecData::GetEventTypeToString();
    std::vector<Package> packages = Package::OnSale(shelf);
    const auto isAdvert = [](const Package& it) {
        return Contains(it.Row->product_key, "event_ads_");
    };
    for (const ShopSpecData* bundle : KxSpecData::GetShops("bundle")) {
        if (bundle->purchase_type2 != shelf || !IsBundleOnSale(*bundle)) continue;
        const auto afterAdverts = std::find_if(packages.rbegin(), packages.rend(), isAdvert).base();
        packages.insert(afterAdverts, {bundle, "CellDummyPackage"});
    }
    return packages;
}

}  // namespace

class CellDummyPackage : public ListCell<Package> {
public:
    DESCRIBE(CellDummyPackage);

    void Show(const Package& package) override {
        const ShopSpecData& bundle = *package.Row;
        const RowList<ShopSpecData> linked = LinkedTo(bundle);
        const Purchase::Offer offer = OfferOfBundle(bundle);
        std::vector<RewardData> goods = offer.Rewards();
        std::erase_if(goods, [](auto& it) { return it._eItemType == eItemType::vipPoint; });
        _packageBgPanel->Refresh(linked.empty() ? bundle : *linked.front());
        _txtTitle->Value = CellPackage::TitleOf(bundle);
        _txtEndTime->GetGameObject().SetActive(false);
        _sale->Show(bundle.sale_value);
        _cellRewards->Show(std::move(goods));
        _buy->Show(offer);
    }

private:
    FIELD(Ref<PackageBgPanel>, _packageBgPanel);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtEndTime);
    FIELD(Ref<ItemList>, _cellRewards);
    FIELD(Ref<SaleBadge>, _sale);
    FIELD(Ref<BuyButton>, _buy);
};
COMPONENT(CellDummyPackage);

class RootEventShop : public Component {
public:
    DESCRIBE(RootEventShop);

private:
    FIELD(Ref<PackageShelf>, _shelf);

    void OnEnable() override { _shelf->Show(&PackagesOfRunningEvent); }
};
COMPONENT(RootEventShop);

}  // namespace game
