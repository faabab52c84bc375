#include "GameTest.h"
#include "engine/dev/Aside.h"
#include "game/dev/worth/Promise.h"
#include "game/dev/worth/Yields.h"

namespace game {
namespace {

TEST(WorthTest, ATryAsideLeavesNothingBehind) {
    int value = 1;
    const JsonValue answer = TryAside([&] { return JsonValue(++value); });
    EXPECT_EQ(answer.ToWhole(), 2);
    EXPECT_EQ(value, 1);
    EXPECT_THROW(TryAside([]() -> JsonValue { throw DataError("no"); }), DataError);
}

TEST(WorthTest, ATextPromisesWhatItsBonusSays) {
    struct Case {
        const char* From;
        const char* To;
        double Share;
    };
    for (const auto& [from, to, share] : {
             Case{"", "Attack <color=green>+20%</color>", 0.2},
             Case{"Attack +20%", "Attack +80%", 0.5},
             Case{"", "Damage x1.6 to a lone target", 0.6},
             Case{"", "10% chance for Attack +60% for 5s, up to 5 stacks", 0.06},
             Case{"Deal 300% damage", "Deal 360% damage", 0.2},
             Case{"", "Ultra Attack +1.5B%", 15'000},
         }) {
        EXPECT_NEAR(Promise::OfTexts(from, to).Share, share, 1e-9) << to;
    }
    EXPECT_TRUE((Promise{.Text = "Final Damage +20% for 10s"}.IsAboutAll()));
    EXPECT_FALSE((Promise{.Text = "Power Attack Damage +20%"}.IsAboutAll()));
}

TEST(WorthTest, LuckIsNoGrowth) {
    const std::vector<Yields> before = {
        {{"wild", 5}}, {{"steady", 20}, {"wild", 9}}, {{"steady", 30}, {"wild", 4}}};
    const std::vector<Yields> after = {{{"wild", 9}, {"rare", 1}},
                                       {{"steady", 22}, {"wild", 6}, {"rare", 1}},
                                       {{"steady", 33}, {"wild", 8}}};
    const std::vector<Change> grown = FindGrowth(before, after, true);
    ASSERT_EQ(grown.size(), 1U);
    EXPECT_EQ(grown[0].Where, "steady");
    EXPECT_NEAR(grown[0].Share, 0.1, 1e-9);
}

}  // namespace
}  // namespace game
