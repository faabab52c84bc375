#pragma once

#include <span>
#include <string_view>

#include "Prelude.h"
#include "core/enums/ItemType.h"

namespace game {

struct Price {
    eItemType Kind = eItemType::none;
    double Amount = 0;  // 0 asks for nothing, whatever the kind
    int Id = 0;         // of the equipment, skill, card or pet whose spare copies pay

    bool operator==(const Price&) const = default;
};

// Counts, spends and follows whatever our own player keeps an amount of: currencies, materials,
// tickets and spare copies. Asking for an item makes no entry for it.
namespace Wallet {

bool IsCounted(eItemType kind);
double Count(eItemType kind, int id = 0);  // 0 for a kind that is not counted

// Prices that draw on the same counter add up. One that is negative or no number is never met.
bool Has(const Price& price);
bool Has(std::span<const Price> prices);

// All of them or, answering false, none. A counter of whole things pays the whole part of an
// amount. `logTag` tells the log of gems what they bought. The caller saves.
bool Pay(const Price& price, std::string_view logTag = "");
bool Pay(std::span<const Price> prices, std::string_view logTag = "");

// Is raised whenever the count changes, and for some kinds also when a related one does.
Event<>& Changed(eItemType kind);

// For `AddItem`: adds to a currency, material or ticket. False for every other kind.
bool Receive(eItemType kind, double count, std::string_view logTag = "", bool isUiRefresh = true);

}  // namespace Wallet
}  // namespace game
