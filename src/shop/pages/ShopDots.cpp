#include "core/rules/PlayRules.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/events/EventUserData.h"
#include "playerdata/shop/ProductUserData.h"
#include "shell/Screen.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/live/EventTables.h"
#include "tables/live/ShopTables.h"

namespace game {
namespace {

// The way to the shelf on which a product stands now; "" if it stands on none.
std::string ShelfOf(const ShopSpecData& row) {
    const auto isOf = [&](const char* family, const EventSpecData* event) {
        return event && row.product_type == Format("{0}_{1}", family, event->rNo);
    };
    if (Contains(row.product_type, "special_")) {
        const bool isOpen = isOf("special", KxSpecData::GetSpecialEvent()) &&
                            KxUserData::Mine().Event().IsWarmingupAllClear();
        return isOpen ? "btn_special_event/shop" : "";
    }
    if (!Contains(row.product_type, "event_")) return "tab_shop";
    return isOf("event", KxSpecData::GetEvent()) ? "btn_event/shop" : "";
}

void CheckShopPack(int) {
    if (Utils::IsContentLock(eButtonUnlockType::btn_shop_package)) return;
    KxNoti::Set("tab_shop/subtab_payment",
                KxUserData::GetKeyValue("is_noti_first_payment").valueInt == 0);
    for (const ShopSpecData* row : KxSpecData::GetShopDatas("ads")) {
        const std::string shelf = row->purchase_type2 == "daily_repeat" ? ShelfOf(*row) : "";
        const ProductUserData* record = KxUserData::GetProduct(row->product_key);
        if (shelf.empty() || (record && !record->isDailyRep)) continue;
        KxNoti::Set(Format("{0}/subtab_pack/{1}", shelf, row->product_key),
                    !record || (record->buy_cnt < row->limit_count && record->coolTime <= 0));
    }
}

const bool hasShopPackRule = KxNoti::AddRule(eNoti::CheckShopPack, &CheckShopPack);

}  // namespace
}  // namespace game
