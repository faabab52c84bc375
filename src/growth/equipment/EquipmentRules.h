#pragma once

#include "core/ChanceAction.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "tables/hero/EquipmentTables.h"

namespace game {

constexpr int TopStar = 4;
constexpr eEquipmentType EquipmentTypes[] = {eEquipmentType::dagger, eEquipmentType::bow,
                                             eEquipmentType::ring, eEquipmentType::necklace};

// Also of a piece that the player lacks, without an entry in the save.
EquipmentUserData& RecordOf(const EquipmentSpecData& row);
inline bool IsOwned(const EquipmentSpecData& row) { return RecordOf(row)._level > 0; }
bool IsWorn(const EquipmentSpecData& row);

inline bool IsSss(const EquipmentSpecData& row) { return row.grade == "sss"; }
inline bool IsTopOfSs(const EquipmentSpecData& row) {
    return row.grade == "ss" && row.star == TopStar;
}
// The best star that the player has of an SSS piece; any other piece itself.
const EquipmentSpecData& BestStarOf(const EquipmentSpecData& row);
// In the order of the table, and each SSS piece once.
std::vector<const EquipmentSpecData*> GetShownEquipment(eEquipmentType type);
bool OwnsAllSss(eEquipmentType type);

std::string EquipmentName(const EquipmentSpecData& row);  // "SS Dagger", the grade in its colour
std::string MainStatText(const EquipmentSpecData& row, int level);
RewardData RewardOf(const EquipmentSpecData& row, int count);
Price SpareCopiesOf(const EquipmentSpecData& row, double count);

class WearEquipment : public PlayerAction {
public:
    explicit WearEquipment(const EquipmentSpecData& row) : _row(row) {}

    std::string_view Obstacle() const override;

private:
    void Do() override;

    const EquipmentSpecData& _row;
};

double MainStatOf(int equipId);            // at its level; 0 for what the player lacks
int BestEquipmentId(eEquipmentType type);  // by that alone; 0 without any

bool WearsBestEquipment();
bool IsAskedToWear();  // by the guide mission

// Of each type the best piece. Who wears them already may say so to the guide.
class WearBestEquipment : public PlayerAction {
public:
    std::string_view Obstacle() const override;

private:
    void Do() override;
};

bool IsAtTopLevel(const EquipmentSpecData& row);
// What the piece must pass before its next level, if anything.
const EquipmentOverLevelSpecData* GetDueOverLevel(const EquipmentSpecData& row);
int GetNextLevelCap(const EquipmentSpecData& row);  // the first one above its level

class LevelUpEquipment : public PlayerAction {
public:
    explicit LevelUpEquipment(const EquipmentSpecData& row) : _row(row) {}

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;
    std::string_view LackKey() const override { return "eqLevelUp_need"; }

private:
    void Do() override;

    const EquipmentSpecData& _row;
};

class OverLevelEquipment : public ChanceAction {
public:
    explicit OverLevelEquipment(const EquipmentSpecData& row) : _row(row) {}

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;
    std::string_view LackKey() const override { return "eqOver_need"; }
    double Percent() const override;
    Words Wording() const override {
        return {"eqOver_desc1", "eqOver_desc2", "eqOver1", "eqOver2", 1};
    }

private:
    void OnSuccess() override { RecordOf(_row)._overLevelUp = GetNextLevelCap(_row); }

    const EquipmentSpecData& _row;
};

}  // namespace game
