/*
 * Answers questions about products and wheel slices from two tables, using indexes over their
 * columns. Product lookups by number or key give one row, while those by group or way of purchase
 * give lists. GetIapShopDatas goes through GetShopDatas, and GetRewardDatas gathers a product's
 * numbered reward columns into one list.
 */
#include "tables/live/ShopTables.h"

#include "engine/data/Table.h"
#include "tables/OptionLists.h"
#include "tables/RewardColumns.h"

namespace game {

static const Table<ShopSpecData> products("Shop");
static const RowsBy productIds(products, &ShopSpecData::rNo);
// Keys aren't unique here: `First` gives one row of a key, `All` gives the rows that share it.
static const RowsBy productKeys(products, &ShopSpecData::product_key);
static const RowsBy productTypes(products, &ShopSpecData::product_type);
static const RowsBy purchaseTypes(products, &ShopSpecData::purchase_type);

static const Table<SpinSpecData> slices("Spin");
static const RowsBy wheels(slices, &SpinSpecData::spin_type);

std::vector<RewardData> ShopSpecData::GetRewardDatas() const {
    return MakeRewards({{reward_type_01, reward_count_01},
                        {reward_type_02, reward_count_02},
                        {reward_type_03, reward_count_03},
                        {reward_type_04, reward_count_04}});
}

const ShopSpecData* KxSpecData::GetShop(int rNo) { return productIds.First(rNo); }

const ShopSpecData* KxSpecData::GetShop(std::string_view productKey, std::string_view productType) {
    // An empty group skips the filter. Otherwise the rows that share the key are scanned, since
    // the first of them may belong to another group.
    if (productType.empty()) return productKeys.First(productKey);
    return FirstRow(productKeys.All(productKey),
                    [&](const ShopSpecData& row) { return row.product_type == productType; });
}

const std::vector<ShopSpecData>& KxSpecData::GetShops() { return products.All(); }

const RowList<ShopSpecData>& KxSpecData::GetShops(std::string_view productType) {
    return productTypes.All(productType);
}

const RowList<ShopSpecData>& KxSpecData::GetShopDatas(std::string_view purchaseType) {
    return purchaseTypes.All(purchaseType);
}

const RowList<ShopSpecData>& KxSpecData::GetIapShopDatas() { return GetShopDatas("iap"); }

const RowList<SpinSpecData>& KxSpecData::GetSpinSpecDatas(int type) { return wheels.All(type); }

}  // namespace game
