#pragma once

#include "shell/Screen.h"
#include "stats/sources/CardStats.h"

namespace game {

class CellSynergy;
struct CardSynergySpecData;

// The sets that the worn cards form, the largest first.
std::vector<SynergySet> GetWornSynergies();

std::string GetSynergyText(const CardSynergySpecData& tier);

// The tiers of one synergy: `synergy-tiers` in place, or a `synergy-box` over the screen that goes
// at the next tap.
class CardSynergyInfo : public Component {
public:
    DESCRIBE(CardSynergyInfo);

    // With a count of worn cards the tiers that it does not reach are grey.
    void Init(int synergyType, int count = 0);

private:
    FIELD(Ref<CellSynergy>, _cellSynergy);
    FIELD(Ref<ItemList>, _cells);
    FIELD(bool, _isBox) = false;
    HANDLER(Hide) { GetGameObject().SetActive(false); }

    void OnDisable() override;
};

}  // namespace game
