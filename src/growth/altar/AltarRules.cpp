#include "growth/altar/AltarRules.h"

#include "core/rules/PlayRules.h"
#include "growth/equipment/EquipmentRules.h"
#include "playerdata/growth/AltarOfDeityUserData.h"
#include "shell/Screen.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {

std::vector<Price> PricesOfAltarLevel(const AltarOfDeitySpecData& level) {
    std::vector<Price> prices{{level.need_item_type_01, level.need_item_amount_01},
                              {level.need_item_type_02, level.need_item_amount_02},
                              {level.need_item_type_03, level.need_item_amount_03},
                              {level.need_item_type_04, level.need_item_amount_04}};
    std::erase_if(prices, [](const Price& price) { return !Wallet::IsCounted(price.Kind); });
    for (const auto& [equipId, amount] :
         {std::pair(level.need_equipment_rno_01, level.need_equipment_amount_01),
          std::pair(level.need_equipment_rno_02, level.need_equipment_amount_02),
          std::pair(level.need_equipment_rno_03, level.need_equipment_amount_03)}) {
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

std::string_view LevelUpAltar::Obstacle() const {
    if (!Next()) return "altar_max_level_desc";
    return KxUserData::CanAltarLevelUp(*Next()) ? "" : LackKey();
}

std::vector<Price> LevelUpAltar::Prices() const {
    return Next() ? PricesOfAltarLevel(*Next()) : std::vector<Price>();
}

void LevelUpAltar::Do() {
    KxUserData::AltarLevelUp(_key, 1);
    KxEventHandler::CallAltarStatsRefresh();
}

static void CheckAltarDots(int) {
    const bool isOpen = !Utils::IsContentLock(eButtonUnlockType::btn_equipment_altar);
    for (const std::string& key : KxSpecData::GetAltarKeyList(eAltarOfDeity::Equipment)) {
        KxNoti::Set(AltarDotPath(key), isOpen && LevelUpAltar(key).IsAllowed());
    }
}

static const bool hasAltarRule = KxNoti::AddRule(
    eNoti::CheckAltarEquipmentLevelUpNoti, &CheckAltarDots,
    {.Currencies = {eItemType::equipment, eItemType::eqStone, eItemType::eqOverStone,
                    eItemType::eqMatSSS_1, eItemType::eqMatSSS_2, eItemType::eqMatSSS_3,
                    eItemType::eqMatSSS_4, eItemType::altar_eqMat_dagger,
                    eItemType::altar_eqMat_bow, eItemType::altar_eqMat_armor,
                    eItemType::altar_eqMat_boots}});

}  // namespace game
