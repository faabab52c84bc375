/*
 * Offers the next level of each mastery node in the trees as a purchase, with the promise read
 * from the node's descriptions and the sale closed while the node is locked.
 */
#include "core/KxEventHandler.h"
#include "game/dev/worth/Purchase.h"
#include "growth/mastery/MasteryTree.h"
#include "playerdata/growth/MasteryUserData.h"

namespace game {
namespace {

Purchase SellMastery(const MasteryNode& node) {
    const auto reach = [id = node.Row->rNo](int level) {
        KxUserData::GetMasterys().GetEnlisted(id)._level = level;
        KxEventHandler::CallMasteryStatsRefresh();
    };
    const auto say = [&](int from, int to) {
        // Level 0 has no description to ask for, so the first level is set against an empty text.
        return Promise::OfTexts(from > 0 ? node.GetMasteryDesc(from) : "", node.GetMasteryDesc(to));
    };
    return Purchases::NextStep(ToText(node.Row->rNo),
                               {node.Level(), node.Row->max_level, reach, say}, !node.IsLocked());
}

std::vector<Purchase> ListMasteries() {
    std::vector<Purchase> masteries;
    for (const eMasteryType type : MasteryTrees) {
        for (const MasteryNode& node : GetMasteryTree(type)) masteries.push_back(SellMastery(node));
    }
    return masteries;
}

const bool areMasteriesSold = Purchases::Add("mastery", &ListMasteries);

}  // namespace
}  // namespace game
