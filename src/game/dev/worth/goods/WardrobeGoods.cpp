#include "core/Constants.h"
#include "core/KxEventHandler.h"
#include "game/dev/worth/Purchase.h"
#include "playerdata/KxUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/collection/CostumeUserData.h"
#include "playerdata/growth/WingUserData.h"
#include "tables/collection/CostumeTables.h"
#include "tables/collection/WingTables.h"

namespace game {
namespace {

std::vector<Purchase> ListCostumes() {
    std::vector<Purchase> costumes;
    for (const CostumeSpecData& row : KxSpecData::GetCostumeList()) {
        CostumeUserData& mine = *KxUserData::Mine().Costume().GetCostumeUserData(row.costume_id);
        const auto reach = [&mine](int level) {
            mine._isHave = level > 0;
            mine._level = level;
            KxEventHandler::CallCostumeStatsRefresh();
        };
        const auto say = [&](int from, int to) {
            const auto* before = KxSpecData::GetCostumeLevelInfo(row.costume_id, from);
            const auto* after = KxSpecData::GetCostumeLevelInfo(row.costume_id, to);
            return Promise::OfStat(after->basic_stat_type, from > 0 ? before->basic_stat_value : 0,
                                   after->basic_stat_value);
        };
        if (KxSpecData::GetCostumeLevelInfo(row.costume_id, 1)->basic_stat_type.empty()) continue;
        costumes.push_back(Purchases::NextStep(
            ToText(row.costume_id),
            {mine._isHave ? mine._level : 0, mine.GetMaxLevel(), reach, say}, row.IsShow()));
    }
    return costumes;
}

// What a costume gives once it is legendary.
std::vector<Purchase> ListLegends() {
    std::vector<Purchase> legends;
    for (const CostumeSpecData& row : KxSpecData::GetCostumeList()) {
        if (row.new_special_stat_type == 0) continue;
        CostumeUserData& mine = *KxUserData::Mine().Costume().GetCostumeUserData(row.costume_id);
        const auto reach = [&mine](bool isLegend) {
            mine._isHave = true;
            mine._transcendGrade = isLegend ? Utils::COSTUME_TRANS_GRADE_LEGENDARY : 0;
            KxUserData::Mine().Costume().RefreshNewStatDic();
            KxEventHandler::CallCostumeStatsRefresh();
        };
        const bool isLegend = mine._transcendGrade >= Utils::COSTUME_TRANS_GRADE_LEGENDARY;
        legends.push_back({.Name = ToText(row.costume_id),
                           .Said = Promise::OfTexts("", row.GetSpecialStatInfo()),
                           .Give = [=] { reach(true); },
                           .Prepare = [=] { reach(false); },
                           .Level = isLegend,
                           .IsOnSale = !isLegend && mine._isHave});
    }
    return legends;
}

std::vector<Purchase> ListWings() {
    std::vector<Purchase> wings;
    for (const WingSpecData& row : KxSpecData::GetWings()) {
        const WingLevelSpecData* level = KxSpecData::GetWingLevel(row.wing_id);
        if (!level) continue;
        WingUserData& mine = row.GetWingUserData();
        const auto own = [&mine](bool isOwned) {
            mine._have = isOwned;
            KxEventHandler::CallWingStatsRefresh(true);
        };
        const bool isOpen = row.IsShow() && KxUserData::GetBestStage() >= row.unlock_stage_num;
        wings.push_back({.Name = ToText(row.wing_id),
                         .Said = Promise::OfTexts("", level->OptionToString()),
                         .Give = [=] { own(true); },
                         .Prepare = [=] { own(false); },
                         .Level = mine._have,
                         .IsOnSale = isOpen && !mine._have});
    }
    return wings;
}

const bool areClothesSold = Purchases::Add("costume", &ListCostumes) &&
                            Purchases::Add("costume-legend", &ListLegends) &&
                            Purchases::Add("wing", &ListWings);

}  // namespace
}  // namespace game
