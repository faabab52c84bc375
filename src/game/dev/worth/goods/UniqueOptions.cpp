/*
 * Weighs the unique option of each item that has one. Prepare dresses him in plain gear with the
 * item on top and lowers the bonus on unique options until they count for nothing. Give then adds
 * 100 percent, so it needs Prepare to have run before it.
 */
#include "battle/KxEntity.h"
#include "core/KxEventHandler.h"
#include "game/dev/worth/Purchase.h"
#include "playerdata/KxUserData.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"
#include "tables/hero/EquipmentTables.h"

namespace game {
namespace {

void AddToUniqueOptions(double percent) {
    KxEntity::GetHero()->SetAddValueByKey("add_equipment_unique_option_per", percent);
    KxEventHandler::CallHeroTotalStatsRefresh();
}

void Wear(const EquipmentSpecData& item) {
    // Level 0 means not owned, and such an item is added at level 1 before it is worn.
    if (KxUserData::Mine().GetEquipmentUserData(item.rNo)->_level == 0)
        KxUserData::AddEquipment(item.rNo, 1);
    KxUserData::SetEquipmentUserData(item.GetEquipmentType(), item.rNo);
}

// The item has its option alone, and even that counts for nothing yet.
void WearWithoutOption(const EquipmentSpecData& item) {
    // The plain gear goes on first, so that the item then takes only its own slot.
    for (const EquipmentSpecData* plain : KxSpecData::GetEquipments(eGrade::ss, 4)) Wear(*plain);
    Wear(item);
    KxEventHandler::CallEquipStatsRefresh(true);
    // Read after the refresh, so that the bonus is that of the new gear. A bonus of 30 gives -130,
    // which leaves -100, and Give brings that to 0.
    AddToUniqueOptions(-100 - HeroView::GetStats().add_equipment_unique_option_per);
}

// Of the finest gear, with one star each.
std::vector<Purchase> ListUniqueOptions() {
    std::vector<Purchase> options;
    for (const EquipmentSpecData* item : KxSpecData::GetEquipments(eGrade::sss, 1)) {
        const EquipmentUniqueOptionSpecData* option =
            KxSpecData::GetEquipmentUniqueOption(item->rNo);
        if (!option) continue;
        const bool isOwned = KxUserData::Mine().GetEquipmentUserData(item->rNo)->_level > 0;
        options.push_back({.Name = ToText(item->rNo),
                           .Said = Promise::OfTexts("", option->ToStringInfo(1, Stat())),
                           .Give = [] { AddToUniqueOptions(100); },
                           .Prepare = [item] { WearWithoutOption(*item); },
                           .Level = isOwned,
                           .IsOnSale = isOwned,
                           .IsOneBlow = true});
    }
    return options;
}

const bool areOptionsSold = Purchases::Add("unique", &ListUniqueOptions);

}  // namespace
}  // namespace game
