/*
 * Lists the floors of the tower with their needs, rewards and state, and starts the climb. The
 * number of floors won decides what is marked: a cell compares its own number with it, and the
 * page uses it to scroll and to choose between the enter button and the sign for the top. Both
 * read it afresh whenever they are drawn.
 */
#include "core/rewards/RewardData.h"
#include "core/text/Extensions.h"
#include "modes/dungeons/LevelRun.h"
#include "modes/entry/DungeonPage.h"
#include "modes/entry/EnterButton.h"
#include "tables/modes/DungeonTables.h"

namespace game {

class CellTower : public ListCell<const DungeonRewardSpecData*> {
public:
    DESCRIBE(CellTower);

    void Show(const DungeonRewardSpecData* const& floor) override {
        static constexpr Color Pillows[] = {{1, 1, 1, 1}, {0.85F, 0.92F, 1, 1}, {1, 1, 0.8F, 1}};
        const int won = LevelRun::GetLevelsWon(eStageType::DungeonTower);
        const int number = floor->difficulty;
        _txtTitle->Value = ToLocalizedStringFormat("floor", number);
        // The tints take turns by threes: floor 7 gets index 1, floor 9 index 0.
        _imgPillow->Tint = Pillows[number % std::size(Pillows)];
        _needs->Show(*floor);
        _cellRewards->Show(floor->GetRewardDatas(eStageType::DungeonTower));
        // With 4 floors won, floors 1 to 4 are marked and faded, floor 5 is the current one, and
        // those above have no mark.
        _goClear->SetActive(number <= won);
        _goCurStagePanel->SetActive(number == won + 1);
        _shade->Alpha = number <= won ? 0.5F : 1;
    }

private:
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Image>, _imgPillow);
    FIELD(Ref<LevelNeeds>, _needs);
    FIELD(Ref<ItemList>, _cellRewards);
    FIELD(Ref<GameObject>, _goClear);
    FIELD(Ref<GameObject>, _goCurStagePanel);
    FIELD(Ref<Group>, _shade);
};
COMPONENT(CellTower);

// The floors of the tower, the highest on top. It takes no ticket and has no sweep.
class RootTowerDungeon : public Component {
public:
    DESCRIBE(RootTowerDungeon);

private:
    static constexpr int FloorsAboveTheNext = 3;

    FIELD(Ref<ItemList>, _scroll);
    FIELD(Ref<GameObject>, _btn);
    FIELD(Ref<GameObject>, _goTop);
    FIELD(Ref<GameObject>, _checkBox);

    HANDLER(OnClickEnter) {
        if (!GetGameObject().GetComponentInParent<Popup>()->IsActive()) return;
        if (EnterButton::RequireNetwork()) EnterDungeon(eStageType::DungeonTower);
    }

    void OnEnable() override {
        const auto& floors = KxSpecData::GetDungeonRewardList(eStageType::DungeonTower);
        const int won = LevelRun::GetLevelsWon(eStageType::DungeonTower);
        const int left = static_cast<int>(floors.size()) - won;
        _scroll->Show(std::vector<const DungeonRewardSpecData*>(floors.rbegin(), floors.rend()));
        // In the reversed list the next floor to win has index left - 1. With 20 floors and 12
        // won, left is 8, the next floor is at 7, and scrolling to 4 keeps three floors above it.
        _scroll->ScrollTo(std::max(left - 1 - FloorsAboveTheNext, 0));
        _btn->SetActive(left > 0);
        _goTop->SetActive(left <= 0);
        // To lead on, a win needs at least one more floor behind the next.
        _checkBox->SetActive(left > 1);
    }
};
COMPONENT(RootTowerDungeon);

}  // namespace game
