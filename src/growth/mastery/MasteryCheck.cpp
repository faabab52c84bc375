// No point may be spent on an ability that the player does not have.

#include "core/text/Extensions.h"
#include "engine/dev/Checks.h"
#include "growth/mastery/MasteryTree.h"

namespace game {
namespace {

struct Improvement {
    int Node;
    int Ability;  // without which the node does nothing
};

constexpr Improvement Improvements[] = {
    {12, 11}, {13, 11}, {18, 16}, {29, 28}, {30, 28}, {31, 28}, {34, 33}, {35, 33}, {43, 33},
    {39, 33}, {39, 38}, {40, 38}, {71, 70}, {72, 70}, {75, 74}, {76, 74}, {77, 74}, {84, 83},
    {85, 83}, {86, 83}, {89, 88}, {90, 88}, {91, 88}, {93, 92}, {94, 92}, {95, 92},
};

bool IsReachedAround(std::span<const MasteryPlace> shape, int place, int ability) {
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
    for (const eMasteryType type :
         {eMasteryType::attack, eMasteryType::skill, eMasteryType::battle}) {
        const std::vector<MasteryNode> tree = GetMasteryTree(type);
        const auto placeOf = [&](int id) {
            const auto node = std::ranges::find(tree, id, [](auto& one) { return one.Row->rNo; });
            return static_cast<int>(node - tree.begin());
        };
        for (const auto& [node, ability] : Improvements) {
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

[[maybe_unused]] static const bool isChecked =
    Checks::Add(eCheck::Tables, [](Checks::Faults& faults) {
        std::ranges::move(FindIdleMasteries(MasteryPlaces()), std::back_inserter(faults));
    });

}  // namespace game
