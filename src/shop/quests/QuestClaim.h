#pragma once

#include "core/Claim.h"
#include "tables/live/QuestTables.h"

namespace game {

// A row of "Quest", of whatever type: a task, or a milestone for so many tasks that were claimed.
class QuestClaim final : public Claim {
public:
    explicit QuestClaim(const QuestSpecData& row) : _row(row) {}

    bool IsMilestone() const { return _row.order_type == "top"; }
    std::string Text() const;

    eClaim State() const override;
    std::vector<RewardData> Offer() const override;
    Steps Progress() const override;
    std::string DotPath() const override;
    std::string AdvertName() const override { return "quest_" + _row.quest_type; }

    static std::string LogTagOfAll(eQuestType type);

private:
    void Take() override;
    std::string LogTag() const override;

    const QuestSpecData& _row;
};

}  // namespace game
