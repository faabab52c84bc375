/*
 * Runs limited offers from start to finish and lets a finished one return. StartPackages adds what
 * is due to the list of running offers, and CheckDoneAllLimitPackage takes out what is over. Three
 * places must agree: that list, the string of finished keys, and a key value per product with its
 * latest start or finish time. A first finish writes the time from which the rest before a return
 * is counted; a finish for good writes a mark that rules out a return. Both ways end in
 * RemoveLimitPackage, which drops the offer, clears its dot and saves.
 */
#include "playerdata/shop/LimitPackages.h"

#include "core/Constants.h"
#include "core/clock/KxTimer.h"
#include "core/rules/PlayRules.h"
#include "core/text/Extensions.h"
#include "engine/base/Text.h"
#include "playerdata/UserData.h"
#include "playerdata/shop/Deliveries.h"
#include "shell/KxNoti.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/live/ShopTables.h"

namespace game {

namespace {

using KxUserData::Mine;

// In place of the time of a package that will never come back.
constexpr char Ended[] = "end";

// The key value that holds when a package was started or finished.
std::string TimeKey(std::string_view productKey) {
    return "limit_re_show_time_" + std::string(productKey);
}

// Setting and clearing the dot must use the same path, or a removed offer would leave its dot lit.
std::string DotPath(const std::string& productKey) { return "tab_shop/subtab_pack/" + productKey; }

// Whether a finished package has rested for so many seconds and may come back.
bool HasRested(const ShopSpecData& product, std::int64_t seconds) {
    // A re_show_time of 0 means that the package does not come back, even when no finish time is
    // stored.
    if (product.re_show_time == 0) return false;
    const std::string& since = KxUserData::GetKeyValue(TimeKey(product.product_key)).valueStr;
    if (since.empty()) return true;
    // The mark is tested before the conversion because it is no date. With 3600 seconds, a package
    // finished at 10:00 has rested from 11:00 on.
    return !Contains(since, Ended) && KxTimer::GetTime() - ToDateTime(since) >= TimeSpan(seconds);
}

bool MeetsShowCondition(const ShopSpecData& product) {
    const auto isReached = [&](int progress) {
        // A value that is not a number can't be reached, and a counted purchase keeps the package
        // from starting.
        const std::optional<int> need = ParseInt(product.show_condition_value);
        return need && progress >= *need && Mine().GetProductBuyCnt(product.product_key) == 0;
    };
    switch (product.show_condition_type) {
        case ePackageShowCondition::mission:
            return isReached(Mine().Mission()._missionLv);
        case ePackageShowCondition::stage:
            return isReached(KxUserData::GetBestStage());
        default:
            // Without a mission or stage to wait for, a package starts at once if something can
            // end it. With no condition at all it is no offer, and HasBeenOffered lets it be sold
            // without one.
            return product.hide_condition_type != ePackageHideCondition::none;
    }
}

void StartPackages(std::string_view productType) {
    for (const ShopSpecData* product : KxSpecData::GetShops(productType)) {
        if (KxUserData::IsProgressLimitPackage(product->product_key)) continue;
        // A key among the finished ones makes this start a return, which first needs its rest; one
        // finished for good fails there because of its mark.
        const bool isReShow = KxUserData::IsDoneLimitPackage(product->product_key);
        if (isReShow && !HasRested(*product, product->re_show_time)) continue;
        if (MeetsShowCondition(*product)) KxUserData::AddProgressLimitPackage(*product, isReShow);
    }
}

void Finish(const std::string& productKey, bool isForGood) {
    // The first finish goes through the list of finished keys; the second overwrites the time with
    // the mark instead.
    if (!isForGood) return KxUserData::AddDoneLimitPackage(productKey);
    KxUserData::SetKeyValue(TimeKey(productKey), Ended);
    KxUserData::RemoveLimitPackage(productKey);
}

void FinishIfOver(const ProductUserData& offer, const ShopSpecData& product) {
    // The key is taken from the table's row, not from the offer, because finishing removes the
    // offer while the key is still in use.
    const std::string& key = product.product_key;
    // Being sold out comes first, so it also ends offers whose hide value is no number. It is for
    // good if the package has been finished before.
    if (KxUserData::IsSoldOut(product)) return Finish(key, KxUserData::IsDoneLimitPackage(key));
    const std::optional<int> limit = ParseInt(product.hide_condition_value);
    if (!limit) return;
    if (product.hide_condition_type == ePackageHideCondition::limit_time_sec) {
        if (offer.coolTime <= 0) Finish(key, offer.isReShow == 1);
    } else if (product.hide_condition_type == ePackageHideCondition::mission) {
        // The limit itself still counts as inside: with 10 the offer stands at mission 10 and ends
        // at 11. A returned package is spared, since the mission is still past the limit and would
        // end it again at once.
        const bool isPast = Mine().Mission()._missionLv > *limit;
        if (isPast && !KxUserData::IsDoneLimitPackage(key)) Finish(key, false);
    }
}

}  // namespace

void KxUserData::CheckLimitPackage(std::string_view productType) {
    StartPackages(Utils::PRODUCT_TYPE_PACKAGE);
    if (productType == Utils::PRODUCT_TYPE_LIMIT_MISSION ||
        productType == Utils::PRODUCT_TYPE_LIMIT_STAGE) {
        StartPackages(productType);
    }
}

void KxUserData::AddProgressLimitPackage(const ShopSpecData& product, bool isReShow) {
    const bool hasPopup = product.show_condition_type != ePackageShowCondition::none;
    ProductUserData& offer = GetProgressLimitPackageList().emplace_back();
    offer.product_key = product.product_key;
    offer.isReShow = isReShow;
    // An offer without a show condition has no popup to wait for and is marked as shown from the
    // start.
    offer.isShow = !hasPopup;
    if (product.hide_condition_type == ePackageHideCondition::limit_time_sec) {
        offer.coolTime = ParseInt(product.hide_condition_value).value_or(0);
    }
    // A return leaves the stored finish time alone; a first start notes its own time, which the
    // finish later replaces.
    if (!isReShow) SetKeyValue(TimeKey(product.product_key), KxTimer::ToStringTime());
    if (hasPopup && product.product_type == Utils::PRODUCT_TYPE_PACKAGE &&
        !Utils::IsContentLock(eButtonUnlockType::btn_shop_package)) {
        KxNoti::SetNoti(DotPath(product.product_key));
    }
    SaveData();
}

// An offer that moves up into the place of a finished one waits for the next call.
void KxUserData::CheckDoneAllLimitPackage() {
    const ProductList& offers = GetProgressLimitPackageList();
    // Goes by position and looks up the size again on each pass, because finishing erases from the
    // list and would leave an iterator dangling. If A of A, B, C ends at 0, B moves there and the
    // next pass looks at C.
    for (std::ptrdiff_t i = 0; i < std::ssize(offers); ++i) {
        const ProductUserData& offer = *std::next(offers.begin(), i);
        if (const auto* product = KxSpecData::GetShop(offer.product_key))
            FinishIfOver(offer, *product);
    }
}

void KxUserData::AddDoneLimitPackage(std::string productKey) {
    SetKeyValue(TimeKey(productKey), KxTimer::ToStringTime());
    std::string& done = Mine().Data()._doneLimitPackageKeys;
    // Each key needs a "#" on both sides to be found whole: "#" grows to "#a#" and then to
    // "#a#b#". Without them a key could match inside a longer one.
    if (done.empty()) done = "#";
    done += productKey + "#";
    RemoveLimitPackage(std::move(productKey));
}

// The key comes by value: a caller may pass the product_key of the very offer that is erased here,
// and the path of the dot needs it afterwards.
void KxUserData::RemoveLimitPackage(std::string productKey) {
    RemoveFirst(GetProgressLimitPackageList(), &ProductUserData::product_key, productKey);
    KxNoti::ClearNoti(DotPath(productKey));
    SaveData();
}

bool KxUserData::IsDoneLimitPackage(std::string_view productKey) {
    std::string& done = Mine().Data()._doneLimitPackageKeys;
    if (done.empty()) return false;
    // In "a#b#" a search for "#a#" would miss the first key. The missing sign is put into the
    // record itself, so this question may change the record.
    if (!done.starts_with('#')) done.insert(done.begin(), '#');
    return Contains(done, Format("#{0}#", productKey));
}

bool KxUserData::IsProgressLimitPackage(std::string_view productKey) {
    return GetProgressLimitPackage(productKey) != nullptr;
}

bool KxUserData::IsEndLimitPackage(std::string_view productKey) {
    if (IsProgressLimitPackage(productKey) || !IsDoneLimitPackage(productKey)) return false;
    const ShopSpecData* product = KxSpecData::GetShop(productKey);
    if (!product) {
        ReportError("The shop has no package " + std::string(productKey));
        return false;
    }
    const std::int64_t duration = ParseInt(product->hide_condition_value).value_or(0);
    // Counts as ended until the rest and the duration have both gone by: 86400 and 3600 give 90000
    // seconds after the finish. One that can't return stays ended.
    return !HasRested(*product, product->re_show_time + duration);
}

ProductList& KxUserData::GetProgressLimitPackageList() {
    return Mine().Data()._progressLimitPackage;
}

ProductUserData* KxUserData::GetProgressLimitPackage(std::string_view productKey) {
    // The pointer leads into the list and is good until that offer is removed.
    return FindBy(GetProgressLimitPackageList(), &ProductUserData::product_key, productKey);
}

std::vector<ProductUserData*> KxUserData::GetProgressLimitPackageList(
    std::string_view productType) {
    ProductList& all = GetProgressLimitPackageList();
    // Sorts the stored list itself, not a copy. The nodes of a std::list stay where they are, so
    // pointers to offers survive it, but positions do not.
    all.sort([](const auto& a, const auto& b) { return a.coolTime < b.coolTime; });
    std::vector<ProductUserData*> offers;
    for (ProductUserData& offer : all) {
        const ShopSpecData* product = KxSpecData::GetShop(offer.product_key);
        if (product && !IsSoldOut(*product) && product->product_type == productType) {
            offers.push_back(&offer);
        }
    }
    return offers;
}

ProductUserData* KxUserData::GetProgressLimitPackage(std::string_view productKey,
                                                     std::string_view productType) {
    // Stricter than the search by key alone: a sold-out offer or one of another type gives null.
    for (ProductUserData* offer : GetProgressLimitPackageList(productType)) {
        if (offer->product_key == productKey) return offer;
    }
    return nullptr;
}

}  // namespace game
