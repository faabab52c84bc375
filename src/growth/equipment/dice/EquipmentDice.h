#pragma once

#include <map>

#include "growth/dice/DiceSource.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "tables/hero/EquipmentTables.h"

namespace game {

// An option's value is its least one and a whole number of steps, from 0 to the top step.
int TopStepOf(const DiceOptionSpecData& option);
float ValueAtStep(const DiceOptionSpecData& option, int step);

// The bonus options of one piece of equipment.
class EquipmentDice : public DiceSource {
public:
    explicit EquipmentDice(const EquipmentSpecData& row);

    const EquipmentSpecData& Row() const { return _row; }
    std::vector<double> GradeWeights() const;  // from C to SS

    std::vector<DiceLine> Lines() const override;
    void SetLock(int line, bool isLocked) override { Set().at(line)._isLock = isLocked; }
    using DiceSource::Prices;
    std::vector<Price> Prices(int locks) const override;
    std::string_view Obstacle() const override;
    std::string_view LackKey() const override;
    int ChosenSet() const override { return Item().GetDicePreset()._diceSlotIdx; }
    void ChooseSet(int set) override { Item().GetDicePreset()._diceSlotIdx = set; }

    // What automatic rolling looks for: the least step of each stat, at the stop grade or above.
    std::map<std::string, int> Wishes;
    RowList<DiceOptionSpecData> OptionsToWishFor() const;
    bool IsWished(int line) const;

private:
    std::vector<int> Roll() override;

    EquipmentUserData& Item() const;
    EquipmentUserData::DiceSet& Set();  // with its lines, which are made at the first change
    RowList<DiceOptionSpecData> Candidates() const;

    const EquipmentSpecData& _row;
};

}  // namespace game
