#pragma once

#include "core/PlayerAction.h"
#include "shell/cells/CellNeed.h"

namespace game {

struct SkillSpecData;

// Makes copies of an SSS skill from spare copies of other skills and material.
class MergeSkill : public PlayerAction {
public:
    MergeSkill(const SkillSpecData& row, int count) : _row(row), _count(count) {}

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;
    std::vector<Need> Needs() const;

private:
    void Do() override;

    const SkillSpecData& _row;
    int _count;
};

RewardData RewardOf(const SkillSpecData& row, int count);
void OpenSkillMerge(const SkillSpecData& row);
void GiveAllFor(const MergeSkill& merge);  // for showcases and tests

}  // namespace game
