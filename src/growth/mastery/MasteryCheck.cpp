// No point may be spent on an ability that the player does not have.

#include "core/text/Extensions.h"
#include "engine/dev/Checks.h"
#include "growth/mastery/MasteryTree.h"
#include "tables/hero/Masteries.h"

namespace game {
namespace {

// One row ties one node to one ability. A node that needs two abilities, such as BoomBurns, takes
// two rows, and each is checked on its own.
struct Improvement {
    int Node;
    int Ability;  // without which the node does nothing
};

constexpr Improvement Improvements[] = {
    {Masteries::AngerChance, Masteries::Anger},
    {Masteries::AngerSpeed, Masteries::Anger},
    {Masteries::WeakeningChance, Masteries::Weakening},
    {Masteries::FocusRecovery, Masteries::Focus},
    {Masteries::FocusChance, Masteries::Focus},
    {Masteries::MoreFocus, Masteries::Focus},
    {Masteries::BurnChance, Masteries::Burn},
    {Masteries::MoreBurn, Masteries::Burn},
    {Masteries::BurnAtOnce, Masteries::Burn},
    {Masteries::BoomBurns, Masteries::Burn},
    {Masteries::BoomBurns, Masteries::Boom},
    {Masteries::BossBoom, Masteries::Boom},
    {Masteries::MoreStunChance, Masteries::StunChance},
    {Masteries::StunTime, Masteries::StunChance},
    {Masteries::QuickerStreak, Masteries::Streak},
    {Masteries::StrongerStreak, Masteries::Streak},
    {Masteries::LongerStreak, Masteries::Streak},
    {Masteries::RhythmHealing, Masteries::Rhythm},
    {Masteries::RhythmRecovery, Masteries::Rhythm},
    {Masteries::RhythmDamage, Masteries::Rhythm},
    {Masteries::MoreResurrections, Masteries::Resurrection},
    {Masteries::FreshSkills, Masteries::Resurrection},
    {Masteries::ResurrectionGuard, Masteries::Resurrection},
    {Masteries::SoonerEndurance, Masteries::Endurance},
    {Masteries::EnduranceAgainstBosses, Masteries::Endurance},
    {Masteries::EnduranceAgainstMonsters, Masteries::Endurance},
};

// Walks back from a place towards the start and tells whether some way gets there without touching
// the ability. In the shape of MasteryTree.cpp, place 5 needs 1 or 2: around 1 it is reached by 5,
// 2, 0, but around 0 it is not. The walk ends because places there need only earlier ones.
bool IsReachedAround(std::span<const MasteryPlace> shape, int place, int ability) {
    // Tested before the start is recognised, so that an ability standing at the start cannot be
    // walked around.
    if (place == ability) return false;
    const auto& needs = shape[place].Needs;
    const auto isOpen = [&](int before) {
        return before != MasteryPlace::None && IsReachedAround(shape, before, ability);
    };
    return needs.front() == MasteryPlace::None || std::ranges::any_of(needs, isOpen);
}

}  // namespace

std::vector<std::string> FindIdleMasteries(std::span<const MasteryPlace> shape) {
    std::vector<std::string> faults;
    for (const eMasteryType type : MasteryTrees) {
        const std::vector<MasteryNode> tree = GetMasteryTree(type);
        // Gives the index in the tree, which is also the index in the shape because GetMasteryTree
        // keeps the order of places. An id that is not in this tree gives the size of the tree.
        const auto placeOf = [&](int id) {
            const auto node = std::ranges::find(tree, id, [](auto& one) { return one.Row->rNo; });
            return static_cast<int>(node - tree.begin());
        };
        for (const auto& [node, ability] : Improvements) {
            // A node of another tree is skipped here. If only the ability is elsewhere, its place
            // lies past the end, no way back meets it, and the node is reported.
            if (const int place = placeOf(node);
                place < std::ssize(tree) && IsReachedAround(shape, place, placeOf(ability)))
                faults.push_back(
                    Format("HeroMastery: a way to {0} leads around {1}, without which "
                           "it does nothing",
                           node, ability));
        }
    }
    return faults;
}

// Adds the check while the program starts. It passes the shape in use, though FindIdleMasteries
// takes any shape that has a place for each node of the trees.
static const bool isChecked = Checks::Add(eCheck::Tables, [](Checks::Faults& faults) {
    std::ranges::move(FindIdleMasteries(MasteryPlaces()), std::back_inserter(faults));
});

}  // namespace game
