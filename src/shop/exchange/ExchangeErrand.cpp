/*
 * Registers an errand that spends the coins of an exchange. DearestOffer picks a row among those
 * that can be bought and are of use, and both the test whether the errand is due and its buying
 * loop ask it anew. BuyDearestOffer then taps that row's cell on the screen instead of calling the
 * purchase itself. What has left the wallet is summed by coin in one map that all errands share.
 */
#include "shop/exchange/ExchangeErrand.h"

#include "core/rules/PlayRules.h"
#include "game/dev/Errands.h"
#include "playerdata/collection/CardUserData.h"
#include "playerdata/collection/CostumeUserData.h"
#include "tables/collection/CardTables.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/live/EventTables.h"

namespace game {

static std::map<eItemType, double> spent;

static bool HasSssCard() {
    return std::ranges::any_of(KxUserData::GetCardList(), [](CardUserData& card) {
        return card.IsHave() && card.GetCardSpecData()->grade == "sss";
    });
}

// For a costume that soon stands at its top level.
static bool LacksTranscendCloth() {
    constexpr int Near = 10;  // levels
    const double held = Wallet::Count(eItemType::costume_transcend_mat);
    return std::ranges::any_of(
        KxUserData::Mine().Costume()._costumeList, [=](const CostumeUserData& costume) {
            // With a top level of 50 this holds from level 41 on: 41 + 10 is above 50, 40 + 10 is
            // not.
            return costume._isHave && costume._level + Near > costume.GetMaxLevel() &&
                   costume.GetTranscendPriceInfo().NeedMat > held;
        });
}

// Not what he has no use for yet. Of what he needs once in a while he keeps one.
static bool IsOfUse(const EventExchangeSpecData& row) {
    const eItemType kind{NamesOf<eItemType>().Find(row.reward_type).value_or(0)};
    switch (kind) {
        using enum eItemType;
        case equipment_disassemble_ticket:
        case equipChangeCurrency:
        case eqMatSSS_random:
            return !Utils::IsContentLock(eButtonUnlockType::btn_equipment_disassemble) &&
                   Wallet::Count(kind) == 0;
        case cardVoucherSSS:
            return HasSssCard() && Wallet::Count(kind) == 0;
        case card_upgrade_mat:
            return HasSssCard();
        case costume_transcend_mat:
            return LacksTranscendCloth();
        default:
            return true;
    }
}

// Of the offers that he can pay; `None` without one. When all others for a coin are sold out, the
// endless one takes the rest.
static int DearestOffer(const ExchangeShop& shop) {
    const std::vector<const EventExchangeSpecData*> rows = shop.Rows();
    // Does not ask whether the offer can be paid now: a limited offer that is still too dear also
    // keeps its coin from going into the endless one.
    const auto isWorthSaving = [&](const std::string& coin) {
        return std::ranges::any_of(rows, [&](const EventExchangeSpecData* row) {
            const Exchange offer(shop, *row);
            return row->exchange_type == coin && !offer.IsEndless() && offer.Left() > 0 &&
                   IsOfUse(*row);
        });
    };
    int dearest = ItemList::None;
    for (int i = 0; i < std::ssize(rows); ++i) {
        const EventExchangeSpecData& row = *rows[i];
        const Exchange offer(shop, row);
        if (!offer.IsAllowed() || !IsOfUse(row)) continue;
        if (offer.IsEndless() && isWorthSaving(row.exchange_type)) continue;
        // Compares the listed prices, before any discount. Among equals the earlier row stays.
        if (dearest == ItemList::None || row.exchange_count > rows[dearest]->exchange_count)
            dearest = i;
    }
    return dearest;
}

static void BuyDearestOffer(const ExchangeShop& shop) {
    const int offer = DearestOffer(shop);
    const Price price = Exchange(shop, *shop.Rows().at(offer)).Prices().front();
    // Read before the taps, so that the difference afterwards is what was really paid. Taps that
    // bought nothing add 0.
    const double coins = Wallet::Count(price.Kind);
    for (int tap = 0; tap < 2; ++tap) {  // the second one confirms
        // The row's index serves as the cell's index because ExchangePage fills its list from the
        // same Rows() in the same order.
        const auto* cell = Finger::Find<ListCell<const EventExchangeSpecData*>>(
            [offer](auto& candidate) { return candidate.Index() == offer; });
        Finger::TryTap({cell, "_btnExchange"});
    }
    spent[price.Kind] += coins - Wallet::Count(price.Kind);
}

bool ExchangeErrand::Add() const {
    constexpr int MostPurchases = 30;
    // Captures copies, so that the stored functions do not depend on this object still existing
    // when they run.
    const auto work = [taps = Taps, shop = Shop] {
        for (const std::string& tap : taps) Finger::Tap(tap);
        // The limit also ends the loop when the taps fail to buy, as the same offer would then be
        // found again and again.
        for (int i = 0; i < MostPurchases && DearestOffer(shop()) != ItemList::None; ++i)
            BuyDearestOffer(shop());
    };
    return Errands::Add(
        {.Name = Name,
         .Kind = eErrand::Spend,
         .Screen = Screen,
         .IsDue = [isOpen = IsOpen,
                   shop = Shop] { return isOpen() && DearestOffer(shop()) != ItemList::None; },
         .Do = work});
}

double ExchangeErrand::Spent(eItemType coin) {
    const auto found = spent.find(coin);
    return found == spent.end() ? 0 : found->second;
}

}  // namespace game
