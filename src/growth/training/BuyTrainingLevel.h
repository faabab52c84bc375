#pragma once

#include <vector>

#include "core/PlayerAction.h"

namespace game {

struct TrainingSpecData;

// One more level of a training, for gold.
class BuyTrainingLevel : public PlayerAction {
public:
    explicit BuyTrainingLevel(const TrainingSpecData& row) : _row(row) {}

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override { return {{eItemType::gold, Gold()}}; }
    std::string_view LackKey() const override { return "need_gold_desc"; }

    int Level() const;
    double Gold() const;
    bool IsFull() const;
    bool IsUnlocked() const;

private:
    void Do() override;

    const TrainingSpecData& _row;
};

// The rows that the player works on: of each type the first that is not full, and the last grade
// once it is begun.
std::vector<const TrainingSpecData*> GetOpenTrainings();

// Null when the gold is enough for none of them.
const TrainingSpecData* GetCheapestTraining();

}  // namespace game
