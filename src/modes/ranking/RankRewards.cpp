/*
 * Fetches the reward bands of a ranking and lists them with their places and items. Rows of the
 * reply become plain records, and the list shows a cell for a record. The cell passes the places
 * to the rank icon and the raw item fields to the rewards strip, where they are turned into
 * rewards.
 */
#include "modes/ranking/RankRewards.h"

#include "backend/Backend.h"

namespace game {

COMPONENT(PVPRewardsPanel);
COMPONENT(RankRewardList);

RankRewardInfo RankRewardInfo::Read(const JsonValue& row) {
    // Text that does not parse as a whole number counts as 0, so one bad field does not cost the
    // row.
    const auto whole = [&](const char* key) { return ParseInt(row[key].ToText()).value_or(0); };
    RankRewardInfo info{whole("startRank"),
                        whole("endRank"),
                        whole("rewardItemCount"),
                        row["rewardChartName"].ToText(),
                        {}};
    for (const auto& [key, value] : row["rewardItems"].Members())
        info.rewardItems[key] = value.ToText();
    return info;
}

void PVPRewardsPanel::Refresh(const std::map<std::string, std::string>& rewardItems) {
    const auto cell = [&](const std::string& name) {
        for (const auto& [key, value] : rewardItems) {
            // A key need only contain the name, but item_type1 must match in full, or a key like
            // item_type10 would pass for it. Empty values are passed over and the search goes on.
            const bool fits = name == "item_type1" ? key == name : Contains(key, name);
            if (fits && !value.empty()) return value;
        }
        return std::string();
    };
    std::vector<RewardData> rewards;
    for (const std::string slot : {"1", "2", "3", "4"}) {
        const std::string type = cell("item_type" + slot);
        const std::optional<double> count = ParseDouble(cell("item_count" + slot));
        // A slot without a type or a readable count is left out and the later ones close up: slots
        // 1 and 3 alone give two rewards side by side.
        if (type.empty() || !count) continue;
        if (const auto reward = Utils::ReplaceRewardData(type, *count)) rewards.push_back(*reward);
    }
    Refresh(std::move(rewards));
}

void PVPRewardsPanel::Refresh(std::vector<RewardData> rewards) {
    GetGameObject().GetComponent<ItemList>()->Show(std::move(rewards));
}

class CellRankReward : public ListCell<RankRewardInfo> {
public:
    DESCRIBE(CellRankReward);

    void Show(const RankRewardInfo& info) override {
        _imgRow->Skin =
            PVPRankIconPanel::RowSkin(info.startRank == info.endRank ? info.endRank : 0);
        _pvpRankPanel->Refresh(info.startRank, info.endRank);
        _pvpRewardsPanel->Refresh(info.rewardItems);
    }

private:
    FIELD(Ref<Image>, _imgRow);
    FIELD(Ref<PVPRankIconPanel>, _pvpRankPanel);
    FIELD(Ref<PVPRewardsPanel>, _pvpRewardsPanel);
};
COMPONENT(CellRankReward);

void RankRewardList::Show(const std::optional<std::string>& rankingId) {
    _scrollView->GetGameObject().SetActive(rankingId.has_value());
    if (!rankingId) return KxUi::ShowAlert(ToLocalizedString("not_finding_user_data"), 2.5);
    StartRoutine(Load(*rankingId));
}

// Takes the id by value, since the routine goes on after Show has returned and must not hold a
// reference to its argument.
Routine RankRewardList::Load(std::string rankingId) {
    const Token block = CvsLoading::Block("GetRankRewards");
    const BackendReply reply = co_await Backend::GetRankRewards(rankingId);
    if (!reply.IsSuccess()) co_return;
    std::vector<RankRewardInfo> bands;
    for (const JsonValue& row : reply.Body["rows"].Elements())
        bands.push_back(RankRewardInfo::Read(row));
    _scrollView->Show(std::move(bands));
}

}  // namespace game
