/*
 * Draws one material of a recipe, with its picture made by the look that rewards use. Below it
 * stands either the hindrance in red or the held amount against the needed one.
 */
#include "shell/cells/CellNeed.h"

#include "core/text/NumberText.h"
#include "shell/cells/RewardLook.h"
#include "tables/hero/EquipmentTables.h"
#include "tables/hero/SkillTables.h"

namespace game {

COMPONENT(CellNeed);

// The count of what the player has in plenty ends at the first of these that covers the need.
constexpr int Plenty[] = {999, 9'999};

static ItemLook LookOfPrice(const Price& price) {
    RewardData thing;
    thing._eItemType = price.Kind;
    thing._itemType = ToName(price.Kind);
    thing._id = price.Id;
    // The look is built from a RewardData, so equipment and skills need their table rows looked up
    // here.
    if (price.Kind == eItemType::equipment) thing._eqSpecData = KxSpecData::GetEquipment(price.Id);
    if (price.Kind == eItemType::skill) thing._skillSpecData = KxSpecData::GetSkill(price.Id);
    return RewardLook::Of(thing).Item;
}

void CellNeed::Show(const Need& need) {
    const auto& [kind, amount, id] = need.Cost;
    _tile->Show(LookOfPrice(need.Cost));
    // Only a hindrance marks the tile as not owned; a shortage shows just in the red count.
    _tile->SetOwned(need.Hindrance.empty());
    if (!need.Hindrance.empty()) {
        _txtCount->Value = "<color=red>" + need.Hindrance;
        return;
    }
    const double held = Wallet::Count(kind, id);
    const auto* most =
        std::ranges::find_if(Plenty, [&amount = amount](int it) { return amount <= it; });
    // Needing 50 and holding 1200 gives "999+"; needing 5000 moves the limit to 9999. A need above
    // 9999 finds no limit, and the test against end keeps it from being dereferenced. An amount of
    // 0 is left out so that the full holding is shown.
    const bool isPlenty = amount > 0 && most != std::end(Plenty) && held > *most;
    _txtCount->Value = Format(amount > 0 ? "<color={0}>{1}</color>/{2}" : "<color={0}>{1}",
                              held >= amount ? "green" : "red",
                              isPlenty ? Utils::GetThousandCommaText(*most) + "+"
                                       : Utils::GetNumberByKMBT(std::floor(held)),
                              Utils::GetNumberByKMBT(amount));
}

}  // namespace game
