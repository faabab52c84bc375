/*
 * Records purchases and runs the pauses that follow them. BuyProduct looks up the row and turns
 * its key into the one for the current event; RecordPurchase then does the counting, and
 * NoteDelivery enters there directly with the key of an older order. UpdateProductCoolTime counts
 * down the same records that purchases create. The offer to remove the adverts also lives among
 * them, which is why it can have a record before it is bought.
 */
#include "playerdata/shop/ProductUserData.h"

#include "core/Constants.h"
#include "core/KxEventHandler.h"
#include "core/clock/KxTimer.h"
#include "core/online/GameLogs.h"
#include "core/online/KxIap.h"
#include "core/text/Extensions.h"
#include "engine/base/Errors.h"
#include "engine/data/Json.h"
#include "game/GameState.h"
#include "playerdata/UserData.h"
#include "playerdata/common/Counters.h"
#include "playerdata/shop/Deliveries.h"
#include "playerdata/shop/Orders.h"
#include "playerdata/shop/Vip.h"
#include "shell/Alerts.h"
#include "shell/KxNoti.h"
#include "tables/OptionSpecData.h"
#include "tables/live/ShopTables.h"

namespace game {

RECORD(ProductUserData);

namespace {

void CountPayment(const ShopSpecData& product, std::string_view loggedKey) {
    // Has to be read before AddPayCnt below, or no payment would be logged as the first.
    if (KxUserData::GetPayCnt() == 0) {
        Utils::BackendLog_FirstPayment(KxUserData::GetStage(), KxUserData::GetPlayTime(),
                                       product.price, loggedKey);
    }
    Utils::BackendLog_Payment(loggedKey);
    KxUserData::AddPayCnt();
    KxUserData::AddPayPrice(product.price);
}

}  // namespace

ProductUserData* KxUserData::GetProduct(std::string_view productKey) {
    return Mine().Profile().GetProduct(productKey);
}

ProductUserData* KxUserData::BuyProduct(std::string_view productKey) {
    const ShopSpecData* product = KxSpecData::GetShop(productKey);
    if (!product) {
        ReportError("The shop has no product " + std::string(productKey));
        return nullptr;
    }
    return &RecordPurchase(*product, KxIap::ReplaceProductToEventId(productKey));
}

ProductUserData& KxUserData::RecordPurchase(const ShopSpecData& product,
                                            std::string_view recordKey) {
    const std::string& key = product.product_key;
    // Compared by the table's key, since the recorded one may have been changed for an event.
    if (key == Utils::PRODUCT_KEY_ADS_REMOVE) {
        Mine().Data()._adsRemove = 1;
        Mine().Profile()._stageClearAdsData.ReceiveAllMissingReward();
        Mine().Data()._offline.PayBonus();
        KxNoti::Check(eNoti::CheckCloverBuffNoti);
    }
    // Store purchases count as payments; what is got for an advert or in another way leaves the
    // count and the sum alone.
    if (product.purchase_type == "iap") CountPayment(product, recordKey);
    ProductUserData& record = Mine().Profile().BuyProduct(recordKey);
    if (key == Utils::PRODUCT_KEY_ADS_REMOVE) shellState.RefreshRemoveAdsButton();
    if (product.first_payment_mul != 0) record.isFirstPayment = 1;
    RemoveShowVipPack(key);
    // Rows without a weekly limit give no time here and keep the reset time they had.
    if (const std::optional<TimeSpan> wait = TimeToWeeklyReset(product))
        record._resetTime = ToDateString(KxTimer::GetTime() + *wait);
    KxEventHandler::CallCloverStatsRefresh();
    return record;
}

void KxUserData::AddPayCnt() { AddTo(Mine().Data()._payCnt, 1); }

void KxUserData::AddPayPrice(float price) { Mine().Data()._payPrice += price; }

void KxUserData::UpdateProductCoolTime() {
    if (!gameState.HasDriver) return;
    for (ProductUserData& product : Mine().Profile()._productDats) {
        // The first test stops the count at 0, so the dot is checked once, on the step from 1 to
        // 0, and not on each later second.
        if (product.coolTime > 0 && --product.coolTime == 0) KxNoti::Check(eNoti::CheckShopPack);
    }
}

// Until the offer has been shown, each call starts its countdown anew.
void KxUserData::CheckAdsRemovePackage() {
    const std::string_view key = Utils::PRODUCT_KEY_ADS_REMOVE;
    ProductUserData& offer =
        FindOrAdd(Mine().Profile()._productDats, &ProductUserData::product_key, key);
    // Nothing more to do once the adverts are gone or the offer has been shown; from then on the
    // countdown is left to run out.
    if (Mine().IsAdsRemove() || offer.isShow == 1) return;
    const OptionSpecData* option = KxSpecData::GetOption(key);
    // value_0 is the mission level from which the offer is made: with 30 it starts at 30, not at
    // 29. value_1 is its time in seconds.
    if (!option || option->value_0 > Mine().Mission()._missionLv) return;
    offer.coolTime = Truncate<int>(option->value_1);
    shellState.RefreshRemoveAdsButton();
}

}  // namespace game
