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
    const double saved = KxUserData::GetSummonCount() * GemsOfSummon * Share - paid;
    return std::clamp(saved, 0.0, open);
}

bool AreForSummon(eSummonType type) {
    using enum eButtonUnlockType;
    const std::pair<eSummonType, eButtonUnlockType> kinds[] = {
        {eSummonType::equipment, tab_shop},
        {eSummonType::skill, content_skill_summon},
        {eSummonType::card, content_card_summon},
        {eSummonType::pet_char, content_pet_char_summon},
        {eSummonType::altar, btn_equipment_altar}};
    std::vector<eSummonType> open;
    for (const auto& [kind, button] : kinds) {
        if (!Utils::IsContentLock(button)) open.push_back(kind);
    }
    constexpr int Draws = 30;
    const Summon large(type, Summon::Button2);
    return !open.empty() && open[KxUserData::GetSummonCount() / Draws % open.size()] == type &&
           large.IsAllowed() &&
           large.Prices().front().Amount + ForCostumes() + ForWings() <=
               Wallet::Count(eItemType::gem);
}

}  // namespace game::GemSavings
