#pragma once

#include <array>
#include <span>

#include "core/PlayerAction.h"
#include "tables/hero/GrowthTables.h"

namespace game {

// One place of the tree, which has the same shape for all types of mastery.
struct MasteryPlace {
    static constexpr int None = -1;

    int Column;  // 0 to 4
    int Row;
    std::array<int, 2> Needs{None, None};  // the places before it, of which one is enough
};

std::span<const MasteryPlace> MasteryPlaces();

// The trees that have a tab. The others are retired.
inline constexpr std::array MasteryTrees{eMasteryType::attack, eMasteryType::skill,
                                         eMasteryType::battle};

// A line for each node that a tree of this shape gives to a player whom it does not help.
std::vector<std::string> FindIdleMasteries(std::span<const MasteryPlace> shape);

// A row of the table at its place, as the active preset has it.
struct MasteryNode {
    const MasterySpecData* Row = nullptr;
    std::vector<const MasterySpecData*> Needs{};

    int Level() const;
    bool IsMaxLevel() const { return Level() >= Row->max_level; }
    bool HasHeroLevel() const;
    bool IsNeedCellLevel() const;  // a node before it is high enough, or there is none
    bool IsLocked() const { return !HasHeroLevel() || !IsNeedCellLevel(); }
    std::string LockText() const;
    std::string GetMasteryDesc(int level) const;
};

// In the order of the places. Rows for which there is no place are left out.
std::vector<MasteryNode> GetMasteryTree(eMasteryType type);

class LearnMastery : public PlayerAction {
public:
    explicit LearnMastery(MasteryNode node) : _node(std::move(node)) {}

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;
    std::string_view LackKey() const override { return "need_mastery_point_desc"; }

private:
    void Do() override;

    MasteryNode _node;
};

// Takes back all points of one type in the active preset.
class ResetMastery : public PlayerAction {
public:
    explicit ResetMastery(eMasteryType type) : _type(type) {}

private:
    void Do() override;

    eMasteryType _type;
};

int GetSpentMasteryPoints(eMasteryType type, int presetIdx);

}  // namespace game
