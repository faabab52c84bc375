#include "shell/cells/CellNeed.h"

#include "core/text/NumberText.h"
#include "shell/cells/RewardLook.h"
#include "tables/hero/EquipmentTables.h"
#include "tables/hero/SkillTables.h"

namespace game {

COMPONENT(CellNeed);

constexpr int MostShown = 999;  // beside a small need

static ItemLook LookOfPrice(const Price& price) {
    RewardData thing;
    thing._eItemType = price.Kind;
    thing._itemType = ToName(price.Kind);
    thing._id = price.Id;
    if (price.Kind == eItemType::equipment) thing._eqSpecData = KxSpecData::GetEquipment(price.Id);
    if (price.Kind == eItemType::skill) thing._skillSpecData = KxSpecData::GetSkill(price.Id);
    return RewardLook::Of(thing).Item;
}

void CellNeed::Show(const Need& need) {
    const auto& [kind, amount, id] = need.Cost;
    _tile->Show(LookOfPrice(need.Cost));
    _tile->SetOwned(need.Hindrance.empty());
    if (!need.Hindrance.empty()) return _count->ShowShare(0, "<color=red>" + need.Hindrance);
    const double held = Wallet::Count(kind, id);
    const bool isMet = held >= amount;
    const bool isPlenty = held > MostShown && amount > 0 && amount <= MostShown;
    _count->ShowShare(
        isMet ? 1 : held / amount,
        Format(amount > 0 ? "<color={0}>{1}</color>/{2}" : "<color={0}>{1}",
               isMet ? "green" : "red",
               isPlenty ? ToText(MostShown) + "+" : Utils::GetNumberByKMBT(std::floor(held)),
               Utils::GetNumberByKMBT(amount)));
}

}  // namespace game
