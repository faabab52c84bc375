#pragma once

#include "Prelude.h"
#include "core/rewards/RewardData.h"

namespace game {

struct ShopSpecData;

// The one way to buy a row of "Shop": for money, for an advert or for nothing.
namespace Purchase {

struct Item {
    static Item Of(const RewardData& reward);

    DESCRIBE(Item);
    FIELD(std::string, Type){};  // a reward text
    FIELD(double, Count) = 0;    // of a wing or costume: its id
};

// All that a tap fixes. The store keeps it with the payment, and it is granted as it stands, even
// at a later start or after its event. Its field names are a saved format.
struct Offer {
    // The row's goods and VIP points. It knows gem packs, passes, bundles, VIP and two-day packs.
    static Offer Of(const ShopSpecData& row);
    // The same from a shelf of the shop or of an event, with its order of goods.
    static Offer OfPackage(const ShopSpecData& row);

    DESCRIBE(Offer);
    FIELD(std::string, Account);
    FIELD(std::string, ProductKey);
    FIELD(std::string, ProductType);
    FIELD(std::string, RecordKey);  // with the number of its event
    FIELD(std::vector<Item>, Items);
    FIELD(std::string, LogTag) = "package";
    FIELD(double, Seconds) = 6;  // for which the rewards show; 0 is not at all

    const ShopSpecData* Row() const;  // null if the table has lost it
    std::vector<RewardData> Rewards() const;
    bool IsVipPack() const { return ProductType == "vip_pack"; }
    int VipPoints() const;  // those that stand beside the price
    int TimesBought() const;
    bool IsForSale() const;     // see `KxUserData::IsForSale`; also false once its event is over
    int SecondsToWait() const;  // until it can be had again
};

// Records, grants, shows and saves, once, whatever becomes of the screen; `onGranted` runs only if
// the asker still exists. The player is told of a refusal.
void Buy(Offer offer, const Object* asker = nullptr, std::function<void()> onGranted = {});

// Grants what this player has paid for and not received. The game does so at each start.
void GrantOpenOrders();

inline Event<> CallGranted;  // after every purchase

}  // namespace Purchase
}  // namespace game
