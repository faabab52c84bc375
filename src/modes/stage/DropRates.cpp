/*
 * Lists what a stage gives, with the chance of each drop as text. One pass over the drop rows sums
 * their weights and the raises from the hero's stats, and a second turns each weight into a share
 * of that sum. Experience comes first and has no chance text.
 */
#include "modes/stage/DropRates.h"

#include "core/rewards/Rewards.h"
#include "engine/ui/Widgets.h"
#include "shell/cells/CellReward.h"
#include "shell/kinds/ItemList.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"
#include "tables/modes/StageTables.h"

namespace game {

class CellDropRate : public ListCell<DropRate> {
public:
    DESCRIBE(CellDropRate);

    void Show(const DropRate& drop) override {
        _cell->Init(drop.Reward);
        _txtPer->Value = drop.Chance;
    }

private:
    FIELD(Ref<CellReward>, _cell);
    FIELD(Ref<Text>, _txtPer);
};
COMPONENT(CellDropRate);

// Stats are in percent and come back as a fraction, 50 as 0.5. A part of the type's name is enough
// to match, and types with neither word get 0.
static double RaiseOf(const StageDropSpecData& row) {
    const auto holds = [&](const char* word) {
        return row.drop_item_type.find(word) != std::string::npos;
    };
    const Stat& stats = HeroView::GetStats();
    return 0.01 * (holds("essence")    ? stats.essence_drop_per
                   : holds("eqMatSSS") ? stats.eq_mat_sss_drop_per
                                       : 0);
}

static std::string ChanceText(double percent, double raise) {
    const std::string plain = Format(percent >= 1 ? "{0:F2}%" : "{0:0.####}%", percent);
    // Starts from the chance rounded to four decimals, as small chances are written: 0.12346
    // becomes 0.1235, and a raise of 0.5 adds 0.06175.
    const double bonus = std::nearbyint(percent * 1e4) / 1e4 * raise;
    if (bonus <= 0) return plain;
    return plain + "\n<color=orange>" + Format(percent >= 1 ? "{0:F2}%" : "+({0:0.#####}%)", bonus);
}

std::vector<DropRate> GetDropRates(int stage) {
    std::vector<DropRate> rates;
    if (const StageMonsterSpecData* monster = KxSpecData::GetStageMonster(stage))
        rates.push_back({*Utils::ReplaceRewardData("exp", monster->exp)});

    const RowList<StageDropSpecData>& rows = KxSpecData::GetStageDropItemList(stage);
    double raises = 0, total = 0;
    for (const StageDropSpecData* row : rows) {
        raises += RaiseOf(*row);
        total += row->drop_item_prob;
    }
    total += raises;
    for (const StageDropSpecData* row : rows) {
        const auto reward = Utils::ReplaceRewardData(row->drop_item_type, row->drop_item_count);
        // A drop without a reward is not listed, but its weight stays in the total, so the other
        // shares do not grow.
        if (!reward || total <= 0) continue;
        // Gold alone gives up the sum of the raises: with gold 60, another drop 38 and raises 2,
        // the total is 100 and they show 58% and 38%.
        const double weight = row->drop_item_prob - (row->drop_item_type == "gold" ? raises : 0);
        rates.push_back({*reward, ChanceText(weight / total * 100, RaiseOf(*row))});
    }
    return rates;
}

}  // namespace game
