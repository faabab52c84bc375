#pragma once

#include "growth/dice/DiceSource.h"
#include "playerdata/growth/SkillUserData.h"
#include "tables/hero/SkillTables.h"

namespace game {

constexpr int RuneSlotCount = 5;

int LevelForRuneSlot(int slotIdx);  // counted from 0
int OpenRuneSlots(int skillLevel);
bool HasEmptyRuneSlot(int skillId);         // an open one, of a skill that he owns
std::vector<double> GetRuneGradeWeights();  // from C to SS

// What a rune does with this value, or with those from `least` to `most`.
std::string RuneText(const SkillRuneSpecData& rune, float least, float most);

// The runes of one skill, on the page that the active preset uses.
class RuneDice : public DiceSource {
public:
    explicit RuneDice(const SkillSpecData& row);

    const SkillSpecData& Row() const { return _row; }

    std::vector<DiceLine> Lines() const override;
    void SetLock(int line, bool isLocked) override;
    using DiceSource::Prices;
    std::vector<Price> Prices(int locks) const override;
    std::string_view Obstacle() const override;
    std::string_view LackKey() const override { return "skillrune_roll_desc3"; }
    int ChosenSet() const override;
    void ChooseSet(int set) override;

    // Two or more runes of grade SS make a set. The hero's stats may add a percentage to it.
    int SetSize() const;
    std::string SetText(double addedPercent) const;

private:
    std::vector<int> Roll() override;

    SkillUserData* Skill() const;  // null unless the player has it
    std::span<const SkillRuneUserData> Page() const;
    bool FitsSlot(const SkillRuneSpecData& rune, int slotIdx) const;

    const SkillSpecData& _row;
};

}  // namespace game
