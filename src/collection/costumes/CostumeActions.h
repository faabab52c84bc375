#pragma once

#include "core/ChanceAction.h"
#include "playerdata/collection/CostumeUserData.h"
#include "tables/collection/CostumeTables.h"

namespace game {

using Costume = const CostumeSpecData*;

// What the player has of it, as a copy: looking makes no entry in the save.
CostumeUserData RecordOf(const CostumeSpecData& row);
bool IsDefaultCostume(const CostumeSpecData& row);  // it never grows
bool IsWorn(const CostumeSpecData& row);
bool IsNewCostume(const CostumeSpecData& row);
bool IsSoldByEvent(const CostumeSpecData& row);  // one that runs now

// The released ones: the default, then the new ones, then by `sorting_idx`.
std::vector<Costume> GetWardrobe(eWeaponType weapon);

// Leaves the training screen for the page of the event that sells it, or says why not.
void GoToCostumeEvent(const CostumeSpecData& row);

class BuyCostume : public PlayerAction {
public:
    explicit BuyCostume(const CostumeSpecData& row) : _row(row) {}

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override { return {{eItemType::gem, _row.purchase_amount}}; }

private:
    void Do() override { KxUserData::AddCostume(_row.costume_id); }
    std::string LogTag() const override;
    eSave Saving() const override { return eSave::Upload; }

    const CostumeSpecData& _row;
};

class WearCostume : public PlayerAction {
public:
    explicit WearCostume(const CostumeSpecData& row) : _row(row) {}

    std::string_view Obstacle() const override;

private:
    void Do() override;

    const CostumeSpecData& _row;
};

// The hero's stats follow when the caller tells of it.
class LevelUpCostume : public PlayerAction {
public:
    explicit LevelUpCostume(const CostumeSpecData& row) : _row(row) {}

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;

private:
    void Do() override;

    const CostumeSpecData& _row;
};

class TranscendCostume : public ChanceAction {
public:
    explicit TranscendCostume(const CostumeSpecData& row) : _row(row) {}

    bool IsDue() const;  // the costume stands at the top level of its grade

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;
    double Percent() const override { return RecordOf(_row).GetTranscendPriceInfo().SuccessPer; }
    Words Wording() const override;

private:
    void OnSuccess() override;

    const CostumeSpecData& _row;
};

}  // namespace game
