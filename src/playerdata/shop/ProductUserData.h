#pragma once

#include <list>

#include "Prelude.h"

namespace game {

// The purchases of one product, or an offer of it that is running.
struct ProductUserData {
    SAVED(ProductUserData);
    FIELD(std::string, product_key);
    FIELD(int, isFirstPayment) = 0;
    FIELD(std::string, lastFirstPaymentResetTime){};
    FIELD(int, buy_cnt) = 0;  // in this day or week
    FIELD(int, total_buy_cnt) = 0;
    FIELD(int, coolTime) = 0;  // seconds
    FIELD(int, isDailyRep) = 0;
    FIELD(std::string, _resetTime){};
    FIELD(int, isShow) = 0;
    FIELD(int, isReShow) = 0;
};

using ProductList = std::list<ProductUserData>;

namespace KxUserData {

ProductUserData* GetProduct(std::string_view productKey);

// Records one purchase. A key that the shop does not know changes nothing and gives null.
ProductUserData* BuyProduct(std::string_view productKey);

void AddPayCnt();
void AddPayPrice(float price);
void UpdateProductCoolTime();  // once a second
void CheckAdsRemovePackage();

}  // namespace KxUserData
}  // namespace game
