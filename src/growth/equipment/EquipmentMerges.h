#pragma once

#include "growth/equipment/EquipmentRules.h"

namespace game {

inline bool MergesWithMaterial(const EquipmentSpecData& row) {
    return IsSss(row) || IsTopOfSs(row);
}

// Spare copies become copies of the next piece.
class MergeEquipment : public PlayerAction {
public:
    MergeEquipment(const EquipmentSpecData& row, int count) : _row(row), _count(count) {}

    static int MostMerges(const EquipmentSpecData& row);

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;

private:
    void Do() override { KxUserData::AddEquipment(_row.rNo + 1, _count); }

    const EquipmentSpecData& _row;
    int _count;
};

// All that merges without material, upwards, so that new copies merge again.
class MergeAllEquipment : public PlayerAction {
public:
    std::string_view Obstacle() const override;

    std::vector<RewardData> Highest;  // of each type the last step of the run

private:
    void Do() override;
};

// The top of SS becomes an SSS piece by chance; an SSS piece gains a star.
class MergeSssEquipment : public PlayerAction {
public:
    explicit MergeSssEquipment(const EquipmentSpecData& row) : _row(row) {}

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;
    std::string_view LackKey() const override { return "EquipSSSMerge_desc1"; }

    const EquipmentSpecData* Result = nullptr;  // of the last run

private:
    void Do() override;
    eSave Saving() const override { return IsSss(_row) ? eSave::Local : eSave::UploadSoon; }

    const EquipmentSpecData& _row;
};

eItemType SssMaterialOf(int kind);  // 1 to 4

}  // namespace game
