#include "core/lists/ShortScrollView.h"

#include "EngineTest.h"
#include "engine/ui/widgets/ScrollArea.h"

namespace game {
namespace {

// Asks to be seen when it shows a negative number.
class CellNumber : public CellBase<int> {
public:
    DESCRIBE(CellNumber);

    void Refresh(const int& number) override {
        Number = number;
        if (number < 0) Focusing();
    }

    int Number = 0;
};
COMPONENT(CellNumber);

class ShortScrollViewTest : public EngineTest {
protected:
    ShortScrollViewTest() {
        Templates::Load("numbers.ui", "col CellNumber h=100\nscroll #TestNumbers 200x200\n  col\n");
        Area = Templates::Create("TestNumbers").GetComponent<ScrollArea>();
    }

    float Position() const { return Area->Position().Y; }

    ScrollArea* Area;
};

TEST_F(ShortScrollViewTest, CellsAreMadeWhenNeededAndOnlyHiddenAfterwards) {
    ShortScrollView<CellNumber> view(*Area, *Area, 2);
    const auto shown = [&] {
        std::vector<int> numbers;
        for (const CellNumber* cell : view.GetCells()) {
            EXPECT_EQ(cell->IsUsed(), cell->GetGameObject().IsActive());
            if (cell->IsUsed()) numbers.push_back(cell->Number);
        }
        return numbers;
    };
    EXPECT_TRUE(shown().empty());
    view.AddPreloadCells({&Instantiate<CellNumber>()});
    EXPECT_EQ(view.GetCells().at(2)->Index(), 2);
    for (const std::vector<int>& items : {std::vector{5, 6, 7, 8}, {9}, {}}) {
        view.Refresh(items);
        EXPECT_EQ(shown(), items);
        EXPECT_EQ(Area->Content().Children().size(), 4U);
    }
}

TEST_F(ShortScrollViewTest, ARowIsAShareOfTheCellsThatWereMade) {
    ShortScrollView<CellNumber> view(*Area, *Area, 1);
    view.MoveY(0);
    EXPECT_EQ(Position(), 1);
    view.SetCellLength(11);
    for (const auto& [row, position] : {std::pair{-3, 1.0F}, {10, 0}, {5, 0.5F}, {11, 0.5F}}) {
        view.MoveY(row);
        EXPECT_EQ(Position(), position) << row;
    }
    view.DoMoveY(10, false, 1);
    Run(0.5);
    EXPECT_GT(Position(), 0);
    EXPECT_LT(Position(), 0.5F);
    Run(1);
    EXPECT_EQ(Position(), 0);
}

TEST_F(ShortScrollViewTest, ACellThatAsksIsScrolledToOnce) {
    ShortScrollView<CellNumber> view(*Area, *Area);
    view.Refresh({1, 2, 3, -4, 5});
    EXPECT_EQ(Position(), 0.25F);
    Area->SetPosition({0, 1});
    view.Refresh({1, 2, 3, 4, 5});
    EXPECT_EQ(Position(), 1);
}

}  // namespace
}  // namespace game
