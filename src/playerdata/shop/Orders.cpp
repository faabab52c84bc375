/*
 * Remembers up to 100 receipts in one key value, which both functions read as a single string.
 */
#include "playerdata/shop/Orders.h"

#include "engine/base/Text.h"
#include "playerdata/KeyValueUserData.h"

namespace game {

// Holds the newest first, each with a "#" behind it.
static constexpr std::string_view StruckOrdersKey = "granted_orders";

bool KxUserData::IsOrderStruckOut(std::string_view receiptId) {
    const std::string& struck = Mine().GetKeyValue(StruckOrdersKey).valueStr;
    return Contains('#' + struck, Format("#{0}#", receiptId));
}

void KxUserData::StrikeOutOrder(std::string_view receiptId) {
    constexpr int MostRemembered = 100;
    std::string struck = Format("{0}#{1}", receiptId, GetKeyValue(StruckOrdersKey).valueStr);
    if (std::ranges::count(struck, '#') > MostRemembered) {
        // Starting before the final "#" finds the one that closes the second-oldest receipt, so
        // "c#b#a#" is cut to "c#b#".
        struck.resize(struck.rfind('#', struck.size() - 2) + 1);
    }
    SetKeyValue(StruckOrdersKey, std::move(struck));
}

}  // namespace game
