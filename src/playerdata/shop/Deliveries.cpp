/*
 * Keeps the books when a shop row is handed over, and decides beforehand whether a row may be
 * sold. A delivery enters through NoteDelivery, which records the purchase under the ordered key
 * first, then sets the pause, counts bundled rows, opens a pass and lets limited offers finish. A
 * sale is judged by IsForSale, which joins the tests of limit, dates, event, offer and ownership.
 * Both sides unfold a bundle through BundledWith and read a pass out of its key through PassOf, so
 * a change to either shifts what is sold as well as what is noted.
 */
#include "playerdata/shop/Deliveries.h"

#include "core/Constants.h"
#include "core/clock/GameDay.h"
#include "core/clock/KxTimer.h"
#include "core/enums/ShopEnums.h"
#include "core/online/KxIap.h"
#include "core/rewards/Grants.h"
#include "engine/base/Errors.h"
#include "engine/base/Text.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/UserData.h"
#include "playerdata/common/Search.h"
#include "playerdata/shop/LimitPackages.h"
#include "playerdata/shop/Orders.h"
#include "shell/KxNoti.h"
#include "tables/OptionSpecData.h"
#include "tables/guide/GuideTables.h"
#include "tables/live/EventTables.h"
#include "tables/live/ShopTables.h"

namespace game {

namespace {

using KxUserData::Mine;

// The short pause is 1 and not 0 because UpdateProductCoolTime asks for the shop's dot when a
// positive count reaches 0; a pause that starts at 0 would not trigger that.
constexpr int AdvertPause = 300, ShortPause = 1;  // seconds

bool IsOfEvent(const ShopSpecData& row) {
    return row.product_type.starts_with("event_") || row.product_type.starts_with("special_");
}

bool StandsOnShelf(const ShopSpecData& row) {
    return row.product_type == Utils::PRODUCT_TYPE_PACKAGE || IsOfEvent(row);
}

bool IsLook(const RewardData& reward) {
    return reward._eItemType == eItemType::wing || reward._eItemType == eItemType::costume;
}

// "event_200_wing1". It does not ask the clock: an order may be granted after its event.
std::string RecordKeyOfBundled(const ShopSpecData& row) {
    // The key must contain an underscore: without one rfind gives npos and substr throws.
    return row.product_type + row.product_key.substr(row.product_key.rfind('_'));
}

int PauseAfter(const ShopSpecData& row) {
    if (row.purchase_type != "ads") return ShortPause;
    return IsOfEvent(row) ? KxSpecData::GetOptionInt("event_pack_ads_cool_time", AdvertPause)
                          : AdvertPause;
}

// Does nothing unless the package is running as an offer. The finishing check stays last, since it
// may remove the offer that `running` points to.
void CountLimitedPackage(const ShopSpecData& row) {
    ProductUserData* running = KxUserData::GetProgressLimitPackage(row.product_key);
    if (!running) return;
    if (row.first_payment_mul != 0) running->isFirstPayment = 1;
    // With its time at 0, an offer with a time limit is finished by the check below after a single
    // purchase, even if its purchase limit is not reached.
    running->coolTime = 0;
    ++running->buy_cnt;
    KxUserData::CheckDoneAllLimitPackage();
}

// Passes of events are sold under keys that all events share.
bool IsOfRunningEvent(const ShopSpecData& row) {
    const bool isBundle = row.product_type == "bundle";
    // A bundle names in purchase_type2 the product type of the rows it stands for, so that is the
    // shelf to compare. With "event_200" there, it is on sale while the running event has rNo 200.
    const std::string& shelf = isBundle ? row.purchase_type2 : row.product_type;
    const auto isRunning = [&](const char* family, const EventSpecData* event) {
        return event && shelf == Format("{0}_{1}", family, event->rNo);
    };
    if (shelf.starts_with("special_")) {
        return isRunning("special", KxSpecData::GetSpecialEvent()) &&
               Mine().Event().IsWarmingupAllClear();
    }
    if (shelf.starts_with("event_")) return isRunning("event", KxSpecData::GetEvent());
    // A pass of an event needs some event to be running, whichever it is; a row that belongs to no
    // event passes.
    return !row.product_key.starts_with("pass_event_") || KxSpecData::GetEvent();
}

bool IsWithinDates(const ShopSpecData& row) {
    const DateTime now = KxTimer::GetTime();
    // Both dates are inclusive, and an end date of MinimumDateTime means that the sale has no end.
    return row.start_date <= now && (row.end_date == MinimumDateTime || row.end_date >= now);
}

// Repeated packs are there from the start, whatever their conditions say.
bool HasBeenOffered(const ShopSpecData& row) {
    if (row.product_type == "vip_pack") {
        // reward_count_02 is the level to which the pack lifts. A pack for level 5 is refused at
        // level 5, even while its offer is still listed.
        return row.reward_count_02 > KxUserData::GetVipLevel() &&
               FindBy(Mine().Data()._showVipPack, &ProductUserData::product_key, row.product_key);
    }
    // A condition on either side makes the package an offer, which has to be running to be sold.
    const bool isLimited = row.show_condition_type != ePackageShowCondition::none ||
                           row.hide_condition_type != ePackageHideCondition::none;
    return !isLimited || !row.purchase_type2.empty() ||
           KxUserData::IsProgressLimitPackage(row.product_key);
}

// A pass is judged by its paid mark alone. Otherwise one owned costume or wing, or one bundled row
// that is sold out, is enough to refuse the whole row.
bool HasAnyOf(const ShopSpecData& row) {
    if (const auto pass = KxUserData::PassOf(KxIap::ReplaceProductToEventId(row.product_key)))
        return KxUserData::GetPassUserData().GetPaid(pass->Type, pass->Id);
    const auto isSoldOut = [](const ShopSpecData* it) { return KxUserData::IsSoldOut(*it); };
    return std::ranges::any_of(KxUserData::GoodsOf(row), &KxUserData::OwnsLook) ||
           std::ranges::any_of(KxUserData::BundledWith(row), isSoldOut);
}

}  // namespace

bool KxUserData::OwnsLook(const RewardData& reward) {
    if (reward._eItemType == eItemType::wing) {
        const WingUserData* wing = Mine().Wing()._wingList.Find(reward._id);
        return wing && wing->_have == 1;
    }
    if (reward._eItemType != eItemType::costume) return false;
    const CostumeUserData* costume = Mine().Costume()._costumeList.Find(reward._id);
    return costume && costume->_isHave;
}

std::optional<KxUserData::SoldPass> KxUserData::PassOf(std::string_view recordKey) {
    if (!recordKey.starts_with("pass_")) return {};
    // The type lies between the first and the last underscore, so it may contain underscores
    // itself: "pass_event_601_1" gives "event_601" and 1. In "pass_2" both underscores are the
    // same one, last is 4 and first is 5, and there is no pass.
    const std::size_t first = recordKey.find('_') + 1, last = recordKey.rfind('_');
    if (last < first) return {};
    const auto type = NamesOf<ePassType>().Find(recordKey.substr(first, last - first), false);
    const auto id = ParseInt(recordKey.substr(last + 1));
    if (!type || !id) return {};
    return SoldPass{ePassType{*type}, *id};
}

RowList<ShopSpecData> KxUserData::BundledWith(const ShopSpecData& row) {
    if (row.product_type != "bundle") return {};
    RowList<ShopSpecData> bundled = KxSpecData::GetShops(row.purchase_type2);
    // Rows on that shelf without a costume or wing are dropped, so their goods do not come with
    // the bundle.
    std::erase_if(bundled, [](const ShopSpecData* it) {
        return std::ranges::none_of(it->GetRewardDatas(), &IsLook);
    });
    return bundled;
}

// Of a bundle the costumes and wings come first, then the sum of each other kind.
std::vector<RewardData> KxUserData::GoodsOf(const ShopSpecData& row) {
    if (row.product_type != "bundle") return row.GetRewardDatas();
    std::vector<RewardData> goods, others;
    for (const ShopSpecData* bundled : BundledWith(row)) {
        for (const RewardData& reward : bundled->GetRewardDatas()) {
            if (reward._eItemType == eItemType::vipPoint) continue;
            (IsLook(reward) ? goods : others).push_back(reward);
        }
    }
    // Looks stay single entries because each is owned or not; the other kinds are summed, so two
    // rows with 100 of the same item show as one entry of 200.
    std::ranges::move(MergeRewards(others), std::back_inserter(goods));
    return goods;
}

void KxUserData::NoteDelivery(const ShopSpecData& row, std::string_view recordKey, eDelivery way) {
    ProductUserData& record = RecordPurchase(row, recordKey);
    if (row.purchase_type2 == "daily_repeat") {
        record.isDailyRep = 1;
        // What comes by mail waits the full 300 seconds, however the row is paid for; a purchase
        // waits by its purchase type.
        record.coolTime = way == eDelivery::Mail ? AdvertPause : PauseAfter(row);
    }
    // Each counts twice towards its limit.
    for (const ShopSpecData* bundled : BundledWith(row)) {
        ++Mine().Profile().BuyProduct(RecordKeyOfBundled(*bundled)).buy_cnt;
    }
    // The ordered key is read here, not the row's own, because it keeps the number of the event
    // for which the pass was bought.
    if (const std::optional<SoldPass> pass = PassOf(recordKey)) {
        GetPassUserData().SetPaid(pass->Type, pass->Id);
        KxNoti::Check(eNoti::CheckPassAllNoti);
    }
    if (row.product_key.starts_with("day_pack_")) {
        ++GetKeyValue(row.product_key + "_day_count", 0).valueInt;
        KxNoti::Check(eNoti::CheckDayPack);
    }
    if (StandsOnShelf(row)) AddMission(eMissionCondition::shop_package_free, 1);
    if (IsOfEvent(row) && row.purchase_type == "ads") {
        TitleUserData::RegisterAddEventFreeRewardsBuyCount(1);
    }
    // Comes after RecordPurchase, so that IsSoldOut, which decides whether the offer ends, can
    // count this purchase.
    if (row.purchase_type == "iap") CountLimitedPackage(row);
    KxNoti::Check(eNoti::CheckShopPack);
}

bool KxUserData::IsSoldOut(const ShopSpecData& row) {
    // A limit of 0 means no limit. With a limit of 3 the third purchase sells the row out.
    return row.limit_count != 0 && Mine().GetProductBuyCnt(row.product_key) >= row.limit_count;
}

// "week_repeat_1_5" ends on day 1 of the week at 05:00; the hour may be missing.
std::optional<TimeSpan> KxUserData::TimeToWeeklyReset(const ShopSpecData& row) {
    const std::string& rule = row.purchase_type2;
    if (!rule.starts_with("week_repeat_")) return {};
    const std::vector<std::string_view> parts = Split(rule, '_');
    const std::optional<int> day = ParseInt(parts[2]);
    // Splitting "week_repeat_1_5" puts the day in part 2 and the hour in part 3; "week_repeat_1"
    // has three parts and gets hour 0. The test below asks whether both were numbers, so a day or
    // hour of 0 is accepted.
    const std::optional<int> hour = parts.size() > 3 ? ParseInt(parts[3]) : 0;
    if (day && hour) return Utils::NextWeekTimeSpan(*day, *hour);
    ReportError("Shop: " + rule + " names no day and hour");
    return {};
}

bool KxUserData::IsForSale(const ShopSpecData& row) {
    // The first test that fails ends the chain, so the walk through a bundle's goods in HasAnyOf
    // is left for rows that pass the rest.
    return !IsSoldOut(row) && IsWithinDates(row) && IsOfRunningEvent(row) && HasBeenOffered(row) &&
           !HasAnyOf(row);
}

}  // namespace game
