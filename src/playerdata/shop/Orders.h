#pragma once

#include <string_view>
#include <vector>

namespace game {

struct ProductUserData;
struct RewardData;
struct ShopSpecData;

namespace KxUserData {

// As `BuyProduct`, under the key that the product had when it was ordered: its event may be over.
ProductUserData& RecordPurchase(const ShopSpecData& product, std::string_view recordKey);

// The record remembers the receipts whose goods it holds, so that none is paid twice.
bool IsOrderStruckOut(std::string_view receiptId);
void StrikeOutOrder(std::string_view receiptId);

bool HasRoomForEssences(const std::vector<RewardData>& rewards);  // for all that are among them

}  // namespace KxUserData
}  // namespace game
