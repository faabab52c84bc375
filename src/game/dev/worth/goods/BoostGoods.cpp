// What money, adverts and runs give for a while.

#include "core/KxEventHandler.h"
#include "core/rules/PlayRules.h"
#include "core/text/Extensions.h"
#include "game/dev/Showcase.h"
#include "game/dev/worth/Purchase.h"
#include "growth/clover/CloverActions.h"
#include "modes/transcend/run/Augments.h"
#include "playerdata/KxUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/events/EventUserData.h"
#include "playerdata/shop/ProductUserData.h"
#include "shop/pages/CellPackage.h"
#include "tables/OptionSpecData.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/live/ShopTables.h"
#include "tables/modes/TranscendTables.h"

namespace game {
namespace {

std::vector<Purchase> ListClovers() {
    std::vector<Purchase> clovers;
    for (const Clover clover : AllClovers()) {
        const auto run = [id = clover.Id](int seconds) {
            KxUserData::Mine().Clover()._cloverList.GetEnlisted(id)._endTime = seconds;
            KxEventHandler::CallCloverStatsRefresh();
        };
        const std::string& stat = clover.Tuning().desc2;
        clovers.push_back({.Name = stat,
                           .Said = Promise::OfStat(stat, 0, clover.StatValue()),
                           .Give = [=] { run(StartClover::Seconds); },
                           .Prepare = [=] { run(0); },
                           .IsOnSale = KxUserData::GetBestStage() >= clover.FirstStage()});
    }
    return clovers;
}

std::vector<Purchase> ListFestivalBuffs() {
    const SpecialBuffOptions buff = EventUserData::GetSpeicialBuffOptions();
    return {Purchases::StatLine("item", "item_drop_per", buff.ItemDrop),
            Purchases::StatLine("gold", "gold_drop_per", buff.GoldDrop),
            Purchases::StatLine("exp", "exp_add_per", buff.Exp)};
}

// The gifts of a run in the transcend dungeon, each after those that it improves.
std::vector<Purchase> ListAugments() {
    std::vector<Purchase> gifts;
    const bool isOpen = !Utils::IsContentLock(eButtonUnlockType::btn_transcendence_dungeon);
    for (const TranscendenceDungeonAugmentationSpecData& row : KxSpecData::GetAugmentations()) {
        if (row.is_show != 1) continue;
        const auto prepare = [first = row.requirement_rNo] {
            Showcase::StartMode(eStageType::DungeonTranscend);
            std::vector<int> before;
            for (int id = first; id != 0; id = KxSpecData::GetAugmentation(id)->requirement_rNo)
                before.insert(before.begin(), id);
            for (const int id : before) Augments::AddAgumentation(id);
        };
        gifts.push_back({.Name = ToText(row.rNo),
                         .Said = Promise::OfTexts(
                             "", ToLocalizedStringFormat(row.desc_key, row.option_value0,
                                                         row.option_value1, row.option_value2)),
                         .Give = [id = row.rNo] { Augments::AddAgumentation(id); },
                         .Prepare = prepare,
                         .IsOnSale = isOpen,
                         .IsOneBlow = true});
    }
    return gifts;
}

// Packages whose text says that they last.
std::vector<Purchase> ListPackages() {
    std::vector<Purchase> packages;
    for (const ShopSpecData& row : KxSpecData::GetShops()) {
        const std::string text = CellPackage::DescriptionOf(row);
        if (!Contains(text, "for good")) continue;
        const bool isOwned = KxUserData::GetProduct(row.product_key) != nullptr;
        packages.push_back({.Name = row.product_key,
                            .Said = Promise::OfTexts("", text),
                            .Give =
                                [&row] {
                                    KxUserData::BuyProduct(row.product_key);
                                    KxEventHandler::CallCloverStatsRefresh();
                                },
                            .Level = isOwned,
                            .IsOnSale = !isOwned});
    }
    return packages;
}

const bool areBoostsSold =
    Purchases::Add("clover", &ListClovers) && Purchases::Add("festival", &ListFestivalBuffs) &&
    Purchases::Add("package", &ListPackages) && Purchases::Add("gift", &ListAugments);

}  // namespace
}  // namespace game
