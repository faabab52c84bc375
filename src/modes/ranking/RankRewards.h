#pragma once

#include <map>

#include "modes/ranking/RankParts.h"

namespace game {

// What a ranking pays to some places at the end of its week.
struct RankRewardInfo {
    int startRank = 0;
    int endRank = 0;
    int rewardItemCount = 0;
    std::string rewardChartName;
    std::map<std::string, std::string> rewardItems;  // "item_type1" to "item_count4"

    static RankRewardInfo Read(const JsonValue& row);
};

// Goes on a `rewards` strip.
class PVPRewardsPanel : public Component {
public:
    DESCRIBE(PVPRewardsPanel);

    void Refresh(const std::map<std::string, std::string>& rewardItems);
    void Refresh(std::vector<RewardData> rewards);
};

// `rank-rewards`
class RankRewardList : public Component {
public:
    DESCRIBE(RankRewardList);

    // Whenever it has come into view. After a failure it shows what it had.
    void Show(const std::optional<std::string>& rankingId);

private:
    FIELD(Ref<ItemList>, _scrollView);

    Routine Load(std::string rankingId);
};

}  // namespace game
