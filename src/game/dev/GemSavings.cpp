/*
 * Decides whether a kind of summon may be paid for now, after setting gems aside for wings and
 * costumes. The reserves are worked out anew at each call from the player's records and the
 * tables, so nothing is stored here. A summon is approved only if it is the kind whose turn it is
 * and the wallet covers its price plus both reserves.
 */
#include "game/dev/GemSavings.h"

#include <algorithm>

#include "collection/costumes/CostumeActions.h"
#include "collection/summon/Summon.h"
#include "core/rules/PlayRules.h"
#include "growth/wings/BuyWing.h"
#include "playerdata/daily/SpinAndSummon.h"
#include "tables/collection/WingTables.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game::GemSavings {

double ForWings() {
    if (Utils::IsContentLock(eButtonUnlockType::btn_wing)) return 0;
    for (const int id : KxSpecData::GetWingIdList()) {
        const WingSpecData& row = *KxSpecData::GetWing(id);
        if (row.event_id == 0 && !HasWing(id) && !BuyWing(row).IsStageLocked())
            return row.need_item_amount;
    }
    return 0;
}

// The record knows how much he has summoned, and with that about how much he has earned.
double ForCostumes() {
    constexpr double Share = 0.1, GemsOfSummon = 10;
    if (Utils::IsContentLock(eButtonUnlockType::btn_costume)) return 0;
    double paid = 0, open = 0;
    for (const CostumeSpecData& row : KxSpecData::GetCostumeList())
        (RecordOf(row)._isHave ? paid : open) += row.purchase_amount;
    // With 500 summons and 300 paid for costumes, 500 * 10 * 0.1 - 300 leaves 200. The clamp makes
    // an overspent share 0 and keeps no more than the missing costumes cost.
    const double saved = KxUserData::GetSummonCount() * GemsOfSummon * Share - paid;
    return std::clamp(saved, 0.0, open);
}

// The altars count no summons of their own, so every fifth time is theirs.
static eSummonType NextSummon() {
    constexpr int Draws = 30, Turns = 5;
    // Whole division makes blocks of 30: counts 0 to 29 go to the altar, 30 to 149 to the others,
    // 150 to 179 to the altar again.
    if (!Utils::IsContentLock(eButtonUnlockType::btn_equipment_altar) &&
        KxUserData::GetSummonCount() / Draws % Turns == 0) {
        return eSummonType::altar;
    }
    // The lowest level wins, and the experience decides between equal levels.
    return std::ranges::min(OpenSummons(), {}, [](eSummonType type) {
        return std::pair(KxUserData::GetSummonLevel(type), KxUserData::GetSummonExpPer(type));
    });
}

bool AreForSummon(eSummonType type) {
    const Summon large(type, Summon::Button2);
    return type == NextSummon() && large.IsAllowed() &&
           large.Prices().front().Amount + ForCostumes() + ForWings() <=
               Wallet::Count(eItemType::gem);
}

}  // namespace game::GemSavings
