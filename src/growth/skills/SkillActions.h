#pragma once

#include <vector>

#include "core/PlayerAction.h"

namespace game {

struct SkillSpecData;

// One more level of a skill, for spare copies of it.
class LevelUpSkill : public PlayerAction {
public:
    explicit LevelUpSkill(const SkillSpecData& row) : _row(row) {}

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;
    std::string_view LackKey() const override { return "skill_need_copies_desc"; }

private:
    void Do() override;

    const SkillSpecData& _row;
};

// Puts an owned skill into a slot of the active preset, in place of whatever is there.
class EquipSkill : public PlayerAction {
public:
    static constexpr std::string_view NoFreeSlot = "skill_slot_choose_desc";

    // Slots count from 1; -1 is the first free one.
    explicit EquipSkill(const SkillSpecData& row, int slot = -1);

    std::string_view Obstacle() const override;

private:
    void Do() override;

    const SkillSpecData& _row;
    int _slot;
};

// What more copies would make of a skill, if all went into levels.
struct SkillForecast {
    int Start = 0;  // its level now, or the one with which it would begin
    int Level = 0;
    int CopiesLeft = 0;
    int NextNeed = 0;  // 0 at the top level
};
SkillForecast ForeseeSkillLevels(const SkillSpecData& row, int addedCopies);

int GetSkillLevel(const SkillSpecData& row);  // 0 for one that is not owned
bool IsSkillEquipped(const SkillSpecData& row);
void UnEquipSkill(const SkillSpecData& row);
// The skill in a slot of a tab, counted from 0; null for an empty one.
const SkillSpecData* GetSkillInSlot(std::string_view skillType, int slotIdx);

}  // namespace game
