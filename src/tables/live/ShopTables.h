#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Prelude.h"
#include "core/enums/ShopEnums.h"
#include "engine/base/DateTime.h"
#include "engine/data/RowList.h"

namespace game {

struct RewardData;

// A row of the table "Shop": a product.
struct ShopSpecData {
    DESCRIBE(ShopSpecData);
    FIELD(int, rNo) = 0;
    FIELD(DateTime, start_date){};
    FIELD(DateTime, end_date){};
    FIELD(std::string, sale_value);
    FIELD(std::string, product_name);
    FIELD(std::string, product_key);  // several rows may share one
    FIELD(std::string, ui_title_text_color);
    FIELD(std::string, ui_gradation_color);
    FIELD(std::string, ui_bg_key);
    FIELD(std::string, product_type);    // the group in which it is listed
    FIELD(std::string, purchase_type);   // "iap", "ads", "free" or "gem"
    FIELD(std::string, purchase_type2);  // when it can be bought again
    FIELD(int, vip_point) = 0;
    FIELD(float, price) = 0;
    FIELD(int, first_payment_mul, eRule::Optional) = 1;
    FIELD(int, limit_count) = 0;
    FIELD(ePackageShowCondition, show_condition_type){};
    FIELD(std::string, show_condition_value);
    FIELD(ePackageHideCondition, hide_condition_type){};
    FIELD(std::string, hide_condition_value);
    FIELD(std::string, reward_type_01);
    FIELD(int, reward_count_01) = 0;
    FIELD(std::string, reward_type_02);
    FIELD(int, reward_count_02) = 0;
    FIELD(std::string, reward_type_03);
    FIELD(int, reward_count_03) = 0;
    FIELD(std::string, reward_type_04);
    FIELD(int, reward_count_04) = 0;
    FIELD(int, re_show_time) = 0;  // not 0: a limited package may come back

    std::vector<RewardData> GetRewardDatas() const;
};

// A row of the table "Spin": one slice of a wheel.
struct SpinSpecData {
    DESCRIBE(SpinSpecData);
    FIELD(int, rNo) = 0;
    FIELD(int, spin_type) = 0;
    FIELD(std::string, reward_type_01);
    FIELD(int, reward_count_01) = 0;
    FIELD(int, prob) = 0;
};

namespace KxSpecData {

const ShopSpecData* GetShop(int rNo);

// The first row of a product, in one group if that is given.
const ShopSpecData* GetShop(std::string_view productKey, std::string_view productType = {});

const std::vector<ShopSpecData>& GetShops();
const RowList<ShopSpecData>& GetShops(std::string_view productType);
const RowList<ShopSpecData>& GetShopDatas(std::string_view purchaseType);
const RowList<ShopSpecData>& GetIapShopDatas();

const RowList<SpinSpecData>& GetSpinSpecDatas(int type);

}  // namespace KxSpecData
}  // namespace game
