/*
 * Puts lists, tabs, a price, a countdown, a stepper and claims on a small canvas and works them by
 * taps and passing frames. Make builds a canvas whose root holds a KindsHost and returns the
 * wanted component from under it; the choose, change and done attributes in the template name that
 * host's handlers. Whatever the handlers hear goes into Heard, which the tests compare whole, so a
 * wrong order, a repeat or a stray call shows up.
 */
#include "core/clock/KxTimer.h"
#include "engine/ui/input/Reach.h"
#include "playerdata/CurrencyUserData.h"
#include "shell/Screen.h"
#include "shell/ShellTest.h"

namespace game {
namespace {

class CountedCell : public ListCell<int> {
public:
    DESCRIBE(CountedCell);

    void Show(const int& item) override {
        Item = item;
        // Counts every call, even one with the same item, so that a test can tell one redraw from
        // three.
        ++Showings;
    }
    void SetSelected(bool isSelected) override { IsSelected = isSelected; }

    int Item = 0;
    int Showings = 0;
    bool IsSelected = false;
};
COMPONENT(CountedCell);

class KindsHost : public Component {
public:
    DESCRIBE(KindsHost);

    // All three handlers write to one list, so the order between different widgets is kept as
    // well. A flag arrives as 1 or 0, and -1 stands for an event without a value.
    HANDLER(OnNumber, int number) { Heard.push_back(number); }
    HANDLER(OnFlag, bool isOn) { Heard.push_back(isOn); }
    HANDLER(OnDone) { Heard.push_back(-1); }

    std::vector<int> Heard;
};
COMPONENT(KindsHost);

// Five gems for whoever asks first.
class GemGift final : public Claim {
public:
    explicit GemGift(eClaim state) : _state(state) {}

    eClaim State() const override { return _state; }
    std::vector<RewardData> Offer() const override {
        return {{._eItemType = eItemType::gem, ._itemType = "gem", ._cnt = 5}};
    }

private:
    // The offer stays the same after this; only the state tells that the gift is gone.
    void Take() override { _state = eClaim::Taken; }

    eClaim _state;
};

class KindsTest : public ShellTest {
protected:
    // Replaces the former host, so references from an earlier call must not be used after the next
    // one. T has to occur under the new host, because the result of the search is dereferenced
    // unchecked.
    template <class T>
    T& Make(const std::string& lines) {
        const std::string name = "Host" + ToText(++_hosts);
        Templates::Load("counted.ui", "box CountedCell h=100\nbox #TestPage\nbox #OtherPage");
        Templates::Load(name + ".ui", "canvas #" + name + " KindsHost\n" + lines);
        // Destroyed before the next is created, so that paths such as "CountedCell[1]" cannot find
        // widgets of the former round.
        if (Host) Host->GetGameObject().Destroy();
        Host = Templates::Create(name).GetComponent<KindsHost>();
        return *Host->GetGameObject().template GetComponentInChildren<T>();
    }

    // False both for an object that is hidden and for one that was never made; a test that cares
    // about the difference has to ask Find itself.
    bool Shows(std::string_view path) const {
        const GameObject* object = Host->GetGameObject().Find(path);
        return object && object->IsActive();
    }

    using Numbers = std::vector<int>;
    Ref<KindsHost> Host;

private:
    // Static because each test gets a fixture of its own: a plain member would start again at
    // Host1 and reuse a template name.
    static inline int _hosts = 0;
};

TEST_F(KindsTest, EveryListKeepsItsChosenItemAndRedrawsOnceAFrame) {
    for (const std::string kind : {"item-list", "item-grid"}) {
        auto& list = Make<ItemList>("  " + kind + " cell=CountedCell choose=OnNumber");
        list.Show(Numbers{10, 20, 30});
        Tap("CountedCell[1]");
        EXPECT_EQ(Host->Heard, Numbers{1});

        // The choice follows the item, not the index: 20 was chosen at index 1 and is now
        // expected, still selected, at index 0.
        list.Show(Numbers{20, 30});
        const std::vector<CountedCell*> cells = list.Cells<CountedCell>();
        ASSERT_EQ(cells.size(), 2U);
        EXPECT_TRUE(cells[0]->Item == 20 && cells[0]->IsSelected && !cells[1]->IsSelected);

        const int before = cells[0]->Showings;
        // Three requests before the next frame may cost one showing only, hence before + 1.
        for (int i = 0; i < 3; ++i) list.Redraw();
        Run(0.1);
        EXPECT_EQ(cells[0]->Showings, before + 1);

        // With 20 gone there is nothing to carry the choice over to. The list of doubles after it
        // must throw, since the cell takes int.
        list.Show(Numbers{30});
        EXPECT_EQ(list.SelectedIndex(), ItemList::None);
        EXPECT_THROW(list.Show(std::vector{0.5}), DataError);
    }
}

TEST_F(KindsTest, AnEmptyListSaysSo) {
    auto& list = Make<ItemList>("  item-list #List cell=CountedCell empty=empty");
    list.Show(Numbers{});
    EXPECT_TRUE(Shows("List/_goEmpty"));
    list.Show(Numbers{1});
    EXPECT_FALSE(Shows("List/_goEmpty"));
}

// The first tab is locked, so the one that opens by itself is index 1. OtherPage serves two tabs,
// and its absence at the start shows that pages are not made ahead.
constexpr auto ThreePages = R"(  box #Pages
  tabs pages=@Pages change=OnNumber
    tab page=OtherPage path=shop/locked type=btn_wing
    tab page=TestPage path=shop/test
    tab page=OtherPage path=shop/other)";

TEST_F(KindsTest, APageIsMadeAtItsFirstShowingAndALockedTabTellsWhy) {
    Make<CommonTab>(ThreePages);
    Run(0.1);
    EXPECT_TRUE(Shows("Pages/TestPage"));
    EXPECT_EQ(Host->GetGameObject().Find("Pages/OtherPage"), nullptr);

    Tap("tab[0]");
    EXPECT_EQ(Alerts.size(), 1U);
    Tap("tab[2]");
    EXPECT_TRUE(Shows("Pages/OtherPage") && !Shows("Pages/TestPage"));
    EXPECT_EQ(Host->Heard, (Numbers{1, 2}));
}

TEST_F(KindsTest, TheGuideChoosesTheOpenTabOnItsPathBeforeTheFirstIsChosen) {
    const auto& tabs = Make<CommonTab>(ThreePages);
    // Has to come before the first Run, in which the tabs would otherwise choose index 1. Heard
    // then holds 2 alone, and the later lead to the locked tab changes nothing.
    GuideStop::LeadThrough(Host->GetGameObject(), "shop/other/btn_buy");
    Run(0.1);
    GuideStop::LeadThrough(Host->GetGameObject(), "shop/locked");
    EXPECT_EQ(tabs.Selected(), 2);
    EXPECT_EQ(Host->Heard, Numbers{2});
}

TEST_F(KindsTest, APriceAndAMoneyBarFollowTheWallet) {
    auto& price = Make<PriceButton>("  price-button\n  money #Bar item=eqOverStone");
    const Button& button = *price.GetGameObject().GetComponent<Button>();
    const Text& held = Find<Text>(Host->GetGameObject(), "_txtCnt");
    price.Show(Price{eItemType::eqOverStone, 7});
    EXPECT_FALSE(button.LooksEnabled);
    Wallet::Receive(eItemType::eqOverStone, 7);
    // The wallet's change reaches the button and the bar with a frame, not inside Receive.
    Run();
    EXPECT_TRUE(button.LooksEnabled);
    EXPECT_EQ(held.Value, "7");
}

TEST_F(KindsTest, ACountdownEndsOnceAndNeverInsideUntil) {
    auto& countdown = Make<Countdown>("  countdown \"limit_time\" done=OnDone");
    countdown.Until(KxTimer::GetTime() + std::chrono::minutes(5));
    Run(0.1);
    EXPECT_EQ(Host->Heard, Numbers{});
    // A time already past still does not call the handler from within Until; the -1 comes with the
    // frames after it, and one second of them brings no second.
    countdown.Until(KxTimer::GetTime() - std::chrono::minutes(5));
    EXPECT_EQ(Host->Heard, Numbers{});
    Run(1);
    EXPECT_EQ(Host->Heard, Numbers{-1});
    EXPECT_FALSE(Contains(*Find<Text>(Host->GetGameObject(), "_txtTime").Value, "-"));
}

TEST_F(KindsTest, ControlsTellOnlyWhatThePlayerHasChanged) {
    auto& stepper =
        Make<Stepper>("  stepper ends max=3 change=OnNumber\n  check-box change=OnFlag");
    // From 1, Less does nothing at the lower end, More gives 2, Max gives 3, and the last More
    // does nothing at the upper end. SetRange then cuts 3 down to 2 without telling the host, so
    // only 2 and 3 are heard before the check box's 1 and 0.
    for (const char* button : {"btnLess", "btnMore", "btnMax", "btnMore"}) Tap(button, 0.1);
    stepper.SetRange(1, 2);
    EXPECT_EQ(stepper.Value(), 2);
    Tap("check-box");
    Tap("check-box");
    EXPECT_EQ(Host->Heard, (Numbers{2, 3, 1, 0}));
}

TEST_F(KindsTest, AClaimIsTakenOnceAndItsScreenHearsOfIt) {
    for (const std::string cell : {"ClaimRow", "ClaimCell"}) {
        auto& list = Make<ItemList>("  item-list cell=" + cell + " change=OnDone");
        list.Show(std::vector<ClaimItem>{{std::make_shared<GemGift>(eClaim::Ready)}});
        const double before = Wallet::Count(eItemType::gem);
        GameObject& widget = *Reach::Find(cell == "ClaimRow" ? "btnClaim" : "ClaimCell");
        // Reach::Tap is used directly because it runs no frames: the second tap meets the same
        // widget before the screen could react to the first.
        Reach::Tap(widget);
        Reach::Tap(widget);
        EXPECT_EQ(Wallet::Count(eItemType::gem), before + 5);
        EXPECT_EQ(Host->Heard, Numbers{-1});
        Run(2);
        if (CanTap("TooltipPanel")) Tap("TooltipPanel");
    }
}

TEST_F(KindsTest, AStatComesApartIntoNameAndAmounts) {
    const StatText stat = StatText::Of("attack_damage_per", 12, 15);
    // Name must be free of the amount, while the amounts carry their own sign and percent mark:
    // "+12%" and "+15%".
    EXPECT_FALSE(stat.Name.empty() || Contains(stat.Name, "12"));
    EXPECT_EQ(stat.Value + stat.Next, "+12%+15%");
}

}  // namespace
}  // namespace game
