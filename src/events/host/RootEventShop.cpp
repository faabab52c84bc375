// The shelf of an event. A bundle is a row of the type "bundle" whose `purchase_type2` names the
// shelf; it stands for all the costumes and wings there.

#include "playerdata/shop/Deliveries.h"
#include "shop/pages/CellPackage.h"
#include "shop/store/BuyButton.h"
#include "tables/live/EventTables.h"
#include "tables/live/ShopTables.h"

namespace game {

namespace {

// Collects what the shelf of the running event sells: first the packages on sale, then the bundles
// for that shelf, set in behind the adverts. Without an event the list is empty.
std::vector<Package> PackagesOfRunningEvent() {
    if (!KxSpecData::GetEvent()) return {};
    const std::string shelf = KxSpecData::GetEventTypeToString();
    std::vector<Package> packages = Package::OnSale(shelf);
    const auto isAdvert = [](const Package& it) {
        return Contains(it.Row->product_key, "event_ads_");
    };
    for (const ShopSpecData* bundle : KxSpecData::GetShops("bundle")) {
        if (bundle->purchase_type2 != shelf || !KxUserData::IsForSale(*bundle)) continue;
        // Searching backwards finds the last advert, and base() points just behind it: in advert,
        // advert, A, B the bundle lands before A. Without adverts it is the start of the list. It
        // is sought anew for each bundle because insert may invalidate iterators; a later bundle
        // thus lands in front of an earlier one.
        const auto afterAdverts = std::find_if(packages.rbegin(), packages.rend(), isAdvert).base();
        packages.insert(afterAdverts, {bundle, "CellDummyPackage"});
    }
    return packages;
}

}  // namespace

// Draws a bundle as one cell, with the price and goods of the bundle row itself.
class CellDummyPackage : public ListCell<Package> {
public:
    DESCRIBE(CellDummyPackage);

    void Show(const Package& package) override {
        const ShopSpecData& bundle = *package.Row;
        const RowList<ShopSpecData> linked = KxUserData::BundledWith(bundle);
        // The look comes from the first linked product. With none linked the bundle stands in,
        // since an empty list has no front.
        _packageBgPanel->Refresh(linked.empty() ? bundle : *linked.front());
        _txtTitle->Value = CellPackage::TitleOf(bundle);
        _txtEndTime->GetGameObject().SetActive(false);
        _sale->Show(bundle.sale_value);
        _cellRewards->Show(KxUserData::GoodsOf(bundle));
        _buy->Show(Purchase::Offer::Of(bundle));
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

    // Hands over the function, not a finished list, so the shelf can ask for the packages again.
    void OnEnable() override { _shelf->Show(&PackagesOfRunningEvent); }
};
COMPONENT(RootEventShop);

}  // namespace game
