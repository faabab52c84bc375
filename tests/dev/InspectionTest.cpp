#include "game/dev/gallery/Inspection.h"

#include "GameTest.h"
#include "engine/ui/Widgets.h"
#include "shell/CvsLoading.h"

namespace game {
namespace {

using InspectionTest = GameTest;

constexpr std::string_view FaultyScreen = R"(
canvas #FaultyScreen order=45
  blocker bleed
  col
    text #Sound 400x80 wrap 'Hush 1,250 monsters, and then 30 more of them on the way home.'
    text #Key h=40 'no_such_key'
    text #Word h=40 'receive'
    text #Place h=40 'Hush {0} monsters'
    text #Narrow 60x24 "master"
    text #Number 72x60 '144.76AX'
    image #Picture 40x40
    row #Row 100x40
      box 80x40
      box 80x40
    button #Closes h=80 click=hide:@FaultyScreen
    button #Reveals h=80 click=show:@Later
    button #Throws h=80
    button #Waits h=80
    text #Later h=40 'Lv.{1}' hidden
)";

bool IsTold(const Lines& faults, std::string_view where, std::string_view what) {
    return std::ranges::any_of(faults, [&](const std::string& fault) {
        return Contains(fault, where) && Contains(fault, what);
    });
}

TEST_F(InspectionTest, EachKindOfFaultIsFoundAndNamed) {
    Templates::Load("faulty", FaultyScreen);
    const auto show = [] {
        GameObject& screen = Templates::Create("FaultyScreen");
        Find<Image>(screen, "Picture").Sprite = "no-such-picture";
        Find<Button>(screen, "Throws").Click.Add(nullptr, [] { throw DataError("it broke"); });
        Button& waits = Find<Button>(screen, "Waits");
        waits.Click.Add(nullptr, [&waits] { CvsLoading::SetActive(waits, true, "for ever"); });
    };
    Inspection inspection;
    inspection.Inspect({"FaultyScreen/all", {}, show});

    const std::pair<const char*, const char*> expected[] = {
        {"FaultyScreen/all [kr, 720x1280] Key:", "raw key"},
        {" Word:", "raw key"},
        {" Place:", "not filled"},
        {"[en, 720x1280] Narrow:", "does not fit"},
        {" Number:", "number wraps"},
        {" Picture:", "unknown picture"},
        {" Row:", "too short"},
        {"tap on Reveals] Later:", "not filled"},
        {"tap on Throws]", "it broke"},
        {"tap on Waits]", "stayed for 15 s"}};
    const std::string all = testing::PrintToString(inspection.Faults);
    for (const auto& [where, what] : expected) {
        EXPECT_TRUE(IsTold(inspection.Faults, where, what)) << where << what << " in " << all;
    }
    EXPECT_FALSE(IsTold(inspection.Faults, " Sound:", "")) << all;
}

TEST_F(InspectionTest, APopupNeedsAStateThatShowsIt) {
    Inspection inspection;
    inspection.FindUnshownPopups({{"PopupReview/new"}}, "PopupExit,PopupReview");
    inspection.Inspect({"PopupReview/nothing", {}, [] {}});
    ASSERT_EQ(inspection.Faults.size(), 2U);
    EXPECT_TRUE(IsTold(inspection.Faults, "PopupExit", "no state"));
    EXPECT_TRUE(IsTold(inspection.Faults, "PopupReview/nothing", "is not shown"));
}

}  // namespace
}  // namespace game
