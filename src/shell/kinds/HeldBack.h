#pragma once

#include "core/enums/ItemType.h"

namespace game {

// How much of an item `CurrencyItem::HoldBack` keeps out of the counters now.
double HeldBack(eItemType kind);

}  // namespace game
