#include "growth/altar/AltarRules.h"

#include "growth/equipment/EquipmentRules.h"
#include "playerdata/growth/AltarOfDeityUserData.h"
#include "shell/Screen.h"

namespace game {

static std::array<std::pair<int, int>, 3> PiecesOfAltarLevel(const AltarOfDeitySpecData& level) {
    return {{{level.need_equipment_rno_01, level.need_equipment_amount_01},
             {level.need_equipment_rno_02, level.need_equipment_amount_02},
             {level.need_equipment_rno_03, level.need_equipment_amount_03}}};
}

std::vector<Price> PricesOfAltarLevel(const AltarOfDeitySpecData& level) {
    std::vector<Price> prices{{level.need_item_type_01, level.need_item_amount_01},
                              {level.need_item_type_02, level.need_item_amount_02},
                              {level.need_item_type_03, level.need_item_amount_03},
                              {level.need_item_type_04, level.need_item_amount_04}};
    std::erase_if(prices, [](const Price& price) { return !Wallet::IsCounted(price.Kind); });
    for (const auto& [equipId, amount] : PiecesOfAltarLevel(level)) {
        if (equipId != 0)
            prices.push_back(SpareCopiesOf(*KxSpecData::GetEquipment(equipId), amount));
    }
    return prices;
}

std::string AltarDotPath(std::string_view key) {
    return Format("tab_equip/altar_btn/tab_altar_equipment/{0}", key);
}

const AltarOfDeitySpecData* LevelUpAltar::Next() const {
    return KxUserData::GetAltar(_key).GetNextSpecData();
}

// A piece that is named without an amount must be there, but stays.
std::string_view LevelUpAltar::Obstacle() const {
    if (!Next()) return "altar_max_level_desc";
    for (const auto& [equipId, amount] : PiecesOfAltarLevel(*Next())) {
        if (equipId == 0) continue;
        const EquipmentSpecData& row = *KxSpecData::GetEquipment(equipId);
        if (!IsOwned(row) || !Wallet::Has(SpareCopiesOf(row, 1))) return LackKey();
    }
    return "";
}

std::vector<Price> LevelUpAltar::Prices() const {
    return Next() ? PricesOfAltarLevel(*Next()) : std::vector<Price>();
}

void LevelUpAltar::Do() {
    KxUserData::AltarLevelUp(_key, 1);
    KxEventHandler::CallAltarStatsRefresh();
    KxNoti::Check(eNoti::CheckAltarEquipmentLevelUpNoti);
}

static void CheckAltarDots(int) {
    for (const std::string& key : KxSpecData::GetAltarKeyList(eAltarOfDeity::Equipment)) {
        const AltarOfDeitySpecData* next = LevelUpAltar(key).Next();
        KxNoti::Set(AltarDotPath(key), next && KxUserData::CanAltarLevelUp(*next));
    }
}

static const bool hasAltarRule =
    KxNoti::AddRule(eNoti::CheckAltarEquipmentLevelUpNoti, &CheckAltarDots);

}  // namespace game
