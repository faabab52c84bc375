/*
 * Sets the shop's dots: the gems' one until their tab has been visited, and one for each path with
 * a daily advert package that is ready to take.
 */
#include "core/online/KxIap.h"
#include "core/rules/PlayRules.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/shop/Deliveries.h"
#include "playerdata/shop/ProductUserData.h"
#include "shop/pages/CellPackage.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/live/ShopTables.h"

namespace game {
namespace {

void CheckShopPack(int) {
    if (Utils::IsContentLock(eButtonUnlockType::btn_shop_package)) return;
    const bool hasSeenGems = KxUserData::GetKeyValue("is_noti_first_payment").valueInt != 0;
    KxNoti::Set("tab_shop/subtab_payment", !hasSeenGems && !KxIap::IsStoreClosed);
    std::map<std::string, bool> dots;  // events share the keys of their products
    for (const ShopSpecData* row : KxSpecData::GetShopDatas("ads")) {
        if (row->purchase_type2 != "daily_repeat") continue;
        const ProductUserData* record = KxUserData::GetProduct(row->product_key);
        const bool isPausing = record && record->coolTime > 0;
        // One ready row is enough to light a path that several share. Paths with none are entered
        // too, as false, so that the loop below puts out dots left from before.
        dots[CellPackage::DotPathOf(*row)] |= KxUserData::IsForSale(*row) && !isPausing;
    }
    for (const auto& [path, isLit] : dots) KxNoti::Set(path, isLit);
}

const bool hasShopPackRule = KxNoti::AddRule(eNoti::CheckShopPack, &CheckShopPack);

}  // namespace
}  // namespace game
