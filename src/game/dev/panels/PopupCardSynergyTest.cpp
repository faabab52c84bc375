// For developers: synergies chosen by hand, to watch them in the fight.

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "collection/synergies/CardSynergyInfo.h"
#include "engine/dev/Commands.h"
#include "engine/object/Scene.h"
#include "game/dev/Shortcuts.h"
#include "game/dev/Showcase.h"
#include "tables/collection/CardTables.h"

namespace game {
namespace {

// Needs a hero in the fight, which the command makes sure of through EnsureGame. If the Card
// source were of another type, the cast to a reference would throw std::bad_cast.
CardStats& GetCardStats() {
    return dynamic_cast<CardStats&>(
        KxEntity::GetHeroEntity()->_heroStats.GetSource(eStatSource::Card));
}

class CellCardTest : public ListCell<int> {
public:
    DESCRIBE(CellCardTest);

    void Show(const int& synergyType) override {
        _type = synergyType;
        const auto& sets = GetCardStats().GetSynergies();
        // A type without an entry among the synergies is shown with a count of 0.
        _tiers->Init(_type, sets.contains(_type) ? sets.at(_type)._cnt : 0);
    }

private:
    FIELD(Ref<CardSynergyInfo>, _tiers);

    HANDLER(OnClick, int tier) {
        const auto& tiers = KxSpecData::GetCardSynergysType(_type);
        // Tiers count from 0: of three, 2 is the last, and 3 adds nothing. Show then reads the
        // stats again, so the cell displays what they hold and not what was clicked.
        if (tier < std::ssize(tiers))
            GetCardStats().AddTestSynergy(_type, tiers[tier]->synergy_cnt);
        Show(_type);
    }

    HANDLER(OnClickUnEq) {
        GetCardStats().ClearCardTest(_type);
        Show(_type);
        KxUi::ShowAlert(ToLocalizedString("un_equip"));
    }

    int _type = 0;
};
COMPONENT(CellCardTest);

class PopupCardSynergyTest : public Component {
public:
    DESCRIBE(PopupCardSynergyTest);

private:
    static constexpr int TypesOnPage = 5;

    FIELD(Ref<ItemList>, _cellCardTest);

    // The test starts before a click on a page can fill the list with cells that add to it.
    void OnCreate() override { GetCardStats().TestStart(); }

    HANDLER(OnClickTest, int page) {
        std::vector<int> types;
        // Types count from 1 and pages from 0, so page 0 lists 1 to 5 and page 2 lists 11 to 15.
        for (int row = 1; row <= TypesOnPage; ++row) types.push_back(page * TypesOnPage + row);
        _cellCardTest->Show(std::move(types));
    }

    HANDLER(Close) { GetGameObject().Destroy(); }
};
COMPONENT(PopupCardSynergyTest);

void OpenSynergyTest() { Templates::Create("PopupCardSynergyTest"); }

Routine RunSynergyTest(Commands::Words) {
    co_await Shortcuts::EnsureGame();
    OpenSynergyTest();
}

// The panel joins the showcase only if adding the command has returned true.
const bool hasSynergyTest =
    Commands::Add("synergies", "opens a panel that sets the cards' synergies by hand",
                  &RunSynergyTest) &&
    Showcase::Add("PopupCardSynergyTest", &OpenSynergyTest);

}  // namespace
}  // namespace game
