/*
 * Runs the shop popup with its pages for packages and gems. The popup greets, gives thanks after a
 * grant and turns to a wanted package, while each page fills itself when it is enabled. The
 * packages page leaves its cards to a PackageShelf, and the gems page collects its rows by number.
 * At the end stand an errand that takes free packages by taps, and the scenes for the showcase.
 */
#include "shop/pages/PopupShop.h"

#include "core/Constants.h"
#include "core/online/KxIap.h"
#include "core/rules/PlayRules.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/ProfileUserData.h"
#include "shop/pages/CellPackage.h"
#include "shop/store/BuyButton.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/live/ShopTables.h"

namespace game {

COMPONENT(PopupShop);

// The packages page, which is also a stop for guides: ShowWay finds the product whose number lies
// on the path and has the shelf scroll to it.
class RootShopPackage : public Component, public GuideStop {
public:
    DESCRIBE(RootShopPackage);

    FIELD(Ref<PackageShelf>, _shelf);

    void ShowWay(std::string_view guidePath) override {
        // Goes through the whole table, not just what is on sale. For a product without a card
        // PackageScroll does nothing.
        for (const ShopSpecData* row : KxSpecData::GetShops(Utils::PRODUCT_TYPE_PACKAGE)) {
            if (LiesOn(Format("pack_{0}", row->rNo), guidePath)) {
                _shelf->PackageScroll(row->product_key);
            }
        }
    }

private:
    // What is free stands first, and that is what a visit begins with.
    void OnEnable() override {
        // The shelf keeps this function and calls it long after OnEnable has returned, so it must
        // not capture anything short-lived.
        _shelf->Show([] { return Package::OnSale(Utils::PRODUCT_TYPE_PACKAGE); });
        _shelf->GetGameObject().GetComponent<ItemList>()->ScrollTo(0);
    }
};

COMPONENT(RootShopPackage);

// A pack of gems.
class CellCurrency : public ListCell<const ShopSpecData*> {
public:
    DESCRIBE(CellCurrency);

    // Needs both a multiplier and a product that was never bought. It is static so that the page
    // can put the same question to all its rows.
    static bool IsFirstPayment(const ShopSpecData* row) {
        return row->first_payment_mul > 0 &&
               KxUserData::Mine().Profile().IsFirstBuyProduct(row->product_key);
    }

    void Show(const ShopSpecData* const& row) override {
        // With a count of 500 and a multiplier of 2, the pack reads 500 as its plain amount and
        // 1,000 as the one for a first payment.
        const auto amount = [&](double factor) {
            return "x" + Utils::GetThousandCommaText(row->reward_count_01 * factor);
        };
        const bool isFirst = IsFirstPayment(row);
        _imgPack->Sprite = CellPackage::PictureOf(*row);
        _txtTitle->Value = CellPackage::TitleOf(*row);
        _txtCnt->Value = amount(1);
        _txtSaleValue->Value = ToLocalizedStringFormat("shop_currency", row->sale_value);
        _txtSaleValue->GetGameObject().SetActive(!row->sale_value.empty());
        _txtMultiply->Value = Format("x{0}", row->first_payment_mul);
        _txtAddRewardAmount->Value = amount(row->first_payment_mul);
        // The texts above are filled in either case; isFirst decides just which of these marks are
        // seen.
        for (const Ref<GameObject>& mark : _goFirstPayments) mark->SetActive(isFirst);
        _buy->Show(Purchase::Offer::Of(*row));
    }

private:
    FIELD(Ref<Image>, _imgPack);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtCnt);
    FIELD(Ref<Text>, _txtSaleValue);
    FIELD(Ref<Text>, _txtMultiply);
    FIELD(Ref<Text>, _txtAddRewardAmount);
    FIELD(std::vector<Ref<GameObject>>, _goFirstPayments);
    FIELD(Ref<BuyButton>, _buy);
    HANDLER(OnBought) {
        Celebrate({.Flash = &GetGameObject(), .Pop = &_imgPack->GetGameObject(), .Sound = ""});
    }
};

COMPONENT(CellCurrency);

class RootShopCurrency : public Component {
public:
    DESCRIBE(RootShopCurrency);

private:
    FIELD(Ref<ItemList>, _cells);
    FIELD(Ref<GameObject>, _goFirstPaymentPanel);

    void OnEnable() override {
        Purchase::CallGranted.Add(this, &RootShopCurrency::RefreshUI, eSpan::Enabled);
        RefreshUI();
    }

    void RefreshUI() {
        std::vector<const ShopSpecData*> rows;
        // The rows must be numbered without a gap. An empty list asks for gem_1, one of six rows
        // for gem_7, and the first key without a row ends the search, so whatever follows a gap
        // would not be shown.
        while (const auto* row = KxSpecData::GetShop(Format("gem_{0}", rows.size() + 1))) {
            rows.push_back(row);
        }
        // Has to come before the rows are moved into the list below.
        _goFirstPaymentPanel->SetActive(std::ranges::any_of(rows, &CellCurrency::IsFirstPayment));
        _cells->Show(std::move(rows));
    }
};

COMPONENT(RootShopCurrency);

void PopupShop::OnEnable() {
    _txtSaying->Key = KxIap::IsStoreClosed ? "shop_closed_greeting" : "shop_greeting";
    // Added before the open orders are granted, so that a grant made there is thanked for too.
    Purchase::CallGranted.Add(this, &PopupShop::Thank, eSpan::Enabled);
    Purchase::GrantOpenOrders();  // one may have waited for room
}

// The thanks stay until the popup is next enabled, when OnEnable puts the greeting back.
void PopupShop::Thank() {
    _txtSaying->Key = "shop_thanks";
    _keeper->Cheer();
}

void PopupShop::OnTabChosen(int tab) {
    // Tabs count from 0 and their texts from 1, so Gems, which is 2, reads "shop_tab_3".
    _txtTitle->Key = Format("shop_tab_{0}", tab + 1);
    if (tab != Gems) return;
    // A visit to the gems puts out their dot for good. The value is stored first because the check
    // reads it.
    KxUserData::SetKeyValue("is_noti_first_payment", 1);
    KxNoti::Check(eNoti::CheckShopPack);
}

void PopupShop::PackageScroll(std::string_view productKey) {
    // The tab is turned first: enabling the page fills the shelf and scrolls it to the start,
    // which would undo a scroll made earlier.
    OnClickBottomBtn(Packages);
    _tab->Page<RootShopPackage>(Packages)->_shelf->PackageScroll(productKey);
}

namespace {

// OnSale also lists packages that are in their pause, so being free isn't enough; the wait must be
// over as well.
bool IsFreeNow(const ShopSpecData& row) {
    return row.purchase_type == "free" && Purchase::Offer::Of(row).SecondsToWait() <= 0;
}

bool HasFreePackage() {
    return std::ranges::any_of(Package::OnSale(Utils::PRODUCT_TYPE_PACKAGE),
                               [](const Package& package) { return IsFreeNow(*package.Row); });
}

void TakeFreePackages() {
    // Turning to the gems is enough here, since OnTabChosen then puts out their dot.
    if (KxNoti::IsShow("tab_shop/subtab_payment")) Finger::TryTap("tabGems");
    if (!Finger::TryTap("tabPackages")) return;
    const auto isFree = [](CellPackage& cell) { return IsFreeNow(cell.Row()); };
    // Both conditions are asked anew in each round. A package that was taken and now waits drops
    // out, and a tap that finds nothing to hit ends the loop even if the data still names a free
    // package.
    while (HasFreePackage() && Finger::TryTap({Finger::Find<CellPackage>(isFree), "btnBuy"})) {
    }
}

// Due for the same two things that TakeFreePackages deals with, a free package or the lit dot of
// the gems, and not before the packages are unlocked.
const bool hasShopErrand =
    Errands::Add({.Name = "free-packs",
                  .Screen = ePopup::PopupShop,
                  .IsDue =
                      [] {
                          return !Utils::IsContentLock(eButtonUnlockType::btn_shop_package) &&
                                 (HasFreePackage() || KxNoti::IsShow("tab_shop/subtab_payment"));
                      },
                  .Do = &TakeFreePackages});

void ShowShopTab(const char* tab) {
    Showcase::Open(ePopup::PopupShop);
    Finger::Tap(tab);
}

void ShowPackagesFrom(const char* productKey) {
    Showcase::Open(ePopup::PopupShop);
    KxUi::GetOpenPopup<PopupShop>()->PackageScroll(productKey);
}

const bool areShopPagesShown =
    Showcase::Add("PopupShop/packs", {.Day = 7}, [] { ShowShopTab("tabPackages"); }) &&
    Showcase::Add("PopupShop/packs-pause", {.Day = 7},
                  [] {
                      // Takes two daily packages ahead of the visit and gives the second 290
                      // seconds still to wait, then has the dots worked out again from these
                      // records.
                      KxUserData::BuyProduct("pack_daily_free");
                      ProductUserData* taken = KxUserData::BuyProduct("pack_daily_ads_gem");
                      taken->coolTime = 290;
                      taken->isDailyRep = 1;
                      KxNoti::Check(eNoti::CheckShopPack);
                      ShowShopTab("tabPackages");
                  }) &&
    Showcase::Add("PopupShop/packs-once", {.Day = 7}, [] { ShowPackagesFrom("pack_start"); }) &&
    Showcase::Add("PopupShop/packs-bonus", {.Day = 120},
                  [] { ShowPackagesFrom("pack_eq_mat_buff"); }) &&
    Showcase::Add("PopupShop/packs-arena", {.Day = 7},
                  [] { ShowPackagesFrom("pack_offline_reward_add_per"); }) &&
    Showcase::Add("PopupShop/packs-weekly", {.Day = 7},
                  [] { ShowPackagesFrom("pack_week_card"); }) &&
    Showcase::Add("PopupShop/gems", {.Day = 7}, [] { ShowShopTab("tabGems"); }) &&
    Showcase::Add("PopupShop/gems-bought", {.Day = 7},
                  [] {
                      // Bought beforehand, so that the page shows these packs next to others that
                      // were not bought here.
                      for (const char* key : {"gem_1", "gem_3", "gem_6"})
                          KxUserData::BuyProduct(key);
                      ShowShopTab("tabGems");
                  }) &&
    Showcase::Measure("shop_open_ms",
                      "PopupShop,PopupSummonPer,PopupVip,PopupLimitShopPackage,Popup2DayPackage,"
                      "PopupADRemovePackage,PopupGuildPlusPackage");

}  // namespace
}  // namespace game
