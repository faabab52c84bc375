#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/data/RowList.h"

namespace game {

enum class ePassType : int;
struct RewardData;
struct ShopSpecData;

// Handing over a row of "Shop", whether it was bought, came by a mail or lies in a bundle.
namespace KxUserData {

struct SoldPass {
    ePassType Type;
    int Id = 0;
};

// The pass that a purchase under this key opens: "pass_stage_2", "pass_event_601_1".
std::optional<SoldPass> PassOf(std::string_view recordKey);

// The costumes and wings for which a bundle stands; nothing for other rows.
engine::RowList<ShopSpecData> BundledWith(const ShopSpecData& row);

bool OwnsLook(const RewardData& reward);  // a costume or wing that he has

// What the row holds besides its VIP points. A bundle holds what its costumes and wings bring.
std::vector<RewardData> GoodsOf(const ShopSpecData& row);

enum class eDelivery { Purchase, Mail };  // they differ in the pause that follows

// Notes all that a delivery changes besides its goods, and lights the dots. The key is the one
// that the product had when it was ordered. The caller grants the goods and saves.
void NoteDelivery(const ShopSpecData& row, std::string_view recordKey, eDelivery way);

// Whether its limit for the day, the week or ever is reached.
bool IsSoldOut(const ShopSpecData& row);
// Until so many a week may be bought again; none for what has another limit.
std::optional<engine::TimeSpan> TimeToWeeklyReset(const ShopSpecData& row);

// Whether he may buy it now. Otherwise it has no card, and the store is never asked. A pause and a
// full bag are no such reason: they pass.
bool IsForSale(const ShopSpecData& row);

}  // namespace KxUserData
}  // namespace game
