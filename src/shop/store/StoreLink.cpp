/*
 * Connects the game to its store, keeps the prices it lists, and starts payments. OnStart sets a
 * timer and the Connect routine going side by side, and both end in LogProductDefinitions, which
 * settles currency and country and marks the store initialized. The KxIap functions read that
 * state through StoreLink::ins, so they must cope with there being none. Paid but ungranted orders
 * are handed out last, once the store has answered and the game has started.
 */
#include "shop/store/StoreLink.h"

#include <set>

#include "backend/Backend.h"
#include "core/online/KxIap.h"
#include "engine/device/Device.h"
#include "engine/object/Manager.h"
#include "game/KxGame.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/Resets.h"
#include "playerdata/growth/EssenceUserData.h"
#include "services/Store.h"
#include "shell/Screen.h"
#include "shop/store/Purchase.h"
#include "tables/live/ShopTables.h"

namespace game {

namespace {

constexpr TweenId StoreTimeOut = "KxIapFail";
constexpr double StorePatience = 15;

// Events share the keys of their products.
std::vector<Store::Product> Catalogue() {
    std::vector<Store::Product> products;
    // Holds views into the table rows rather than copies. The first row with a key wins, so its
    // price goes into the catalogue and later rows with the same key are dropped.
    std::set<std::string_view> known;
    for (const ShopSpecData* row : KxSpecData::GetIapShopDatas()) {
        if (row->product_key.empty() || !known.insert(row->product_key).second) continue;
        products.push_back({row->product_key, row->price});
    }
    return products;
}

const char* CountryNameOf(std::string_view group) {
    constexpr std::pair<std::string_view, const char*> Names[] = {{"KR", "South Korea"},
                                                                  {"JP", "Japan"},
                                                                  {"CN", "China"},
                                                                  {"US", "United States"},
                                                                  {"RU", "Russia"}};
    for (const auto& [code, name] : Names) {
        if (code == group) return name;
    }
    return "Other";
}

// It has no owner, since the answer may come after the scene has ended.
Routine AwaitPayment(std::string productId, std::string note, std::function<void()> onPaid) {
    // Held by the routine until it ends, so input stays blocked through the answer and through
    // onPaid, and is released after a refusal too. The parameters are values because the caller
    // has returned long before the answer comes.
    const Token block = CvsLoading::Block("IAP_BuyProduct");
    const Pending<bool> outcome = Store::Get().Buy(productId, note);
    const bool isPaid = co_await outcome;
    if (isPaid) onPaid();
}

}  // namespace

// Connects to the store when the game's scene starts.
class StoreLink : public Manager<StoreLink> {
public:
    DESCRIBE(StoreLink);

    bool _isStoreInitialized = false;
    bool _isConnected = false;
    std::map<std::string, std::string, std::less<>> _localizedPriceNameDic;

private:
    void OnStart() override {
        KxIap::IsStoreClosed = false;
        KxIap::IsoCurrencyCode() = KxUserData::GetIsoCurrencyCode();
        // Ends the wait of whoever polls IsStoreInitialized when the store stays silent for 15
        // seconds. Connect is not cancelled, so a late answer runs LogProductDefinitions a second
        // time and opens the store after all; listeners of CallStoreInitialized must bear being
        // called twice.
        Tween::After(StorePatience, this,
                     [this] {
                         KxUi::ShowAlert("Failed to load in-app product");
                         LogProductDefinitions({});
                     })
            .Id(StoreTimeOut)
            .RealTime();
        StartRoutine(Connect());
    }

    Routine Connect() {
        const Pending<Store::Listings> answer = Store::Get().Connect(Catalogue());
        const Store::Listings listings = co_await answer;
        Tween::Kill(StoreTimeOut, this);
        // An empty answer means no connection, yet it takes the same path with no listings, so the
        // country is still settled.
        _isConnected = listings.has_value();
        LogProductDefinitions(listings.value_or(std::vector<Store::Listing>()));
        while (!KxGame::ins || !KxGame::ins->IsStarted()) co_await NextFrame();
        // Reached after a failed connection as well.
        Purchase::GrantOpenOrders();
    }

    // Arenas and rankings wait for the country, so this runs with and without a store.
    void LogProductDefinitions(const std::vector<Store::Listing>& listings) {
        std::string& currency = KxIap::IsoCurrencyCode();
        for (const Store::Listing& listing : listings) {
            // A currency saved in the profile wins; otherwise the first listing that names one
            // does. With "KRW" saved, a listing in "USD" changes nothing.
            if (currency.empty()) currency = listing.Currency;
            _localizedPriceNameDic[listing.Id] = listing.Price;
        }
        // Must come before the next line, which reads the settled country code.
        KxIap::SettleCountry();
        Backend::SetCountry(CountryNameOf(KxUserData::Mine().CountryCode()));
        if (KxUserData::GetIsoCurrencyCode().empty()) KxUserData::SetIsoCurrencyCode(currency);
        Guard(KxUserData::Check5HourPass);
        // Both flags are set before the refreshes and the event below, whose listeners may ask for
        // them.
        _isStoreInitialized = true;
        KxIap::IsStoreClosed = !_isConnected;
        // A button and a dot may lead to nothing now.
        shellState.RefreshDayPack();
        KxNoti::Check(eNoti::CheckShopPack);
        KxIap::CallStoreInitialized();
    }
};

COMPONENT(StoreLink);

// A scene without a StoreLink counts as initialized, or WaitForCountry would never end there.
bool KxIap::IsStoreInitialized() { return !StoreLink::ins || StoreLink::ins->_isStoreInitialized; }

Routine KxIap::WaitForCountry() {
    // A known country returns before the block is taken, so input is not interrupted.
    if (!KxUserData::Mine().CountryCode().empty()) co_return;
    const Token block = CvsLoading::Block("Notice_wait_country");
    while (!IsStoreInitialized()) co_await NextFrame();
}

std::string KxIap::GetPrice(std::string_view productId) {
    if (!StoreLink::ins) return "";
    const auto& prices = StoreLink::ins->_localizedPriceNameDic;
    const auto found = prices.find(productId);
    return found == prices.end() ? "" : found->second;
}

// True means only that the payment has begun. Its result comes later through onPaid, which is not
// called if the payment fails.
bool KxIap::BuyProduct(const std::string& productId, const std::string& note,
                       std::function<void()> onPaid) {
    if (CvsLoading::IsActive()) return false;
    if (!Device::IsNetworkReachable()) {
        KxUi::ShowAlert(ToLocalizedString("network_error_desc1"));
        return false;
    }
    if (!KxUserData::CanBuyWingEssence(productId)) return false;
    if (!StoreLink::ins || !StoreLink::ins->_isConnected) return false;
    Routines::Start(AwaitPayment(productId, note, std::move(onPaid)));
    return true;
}

}  // namespace game
