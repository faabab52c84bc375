/*
 * Tries small shared widgets one at a time, without the popups' manager: red dots, overlay keys,
 * the two-tap check, the tooltip, the flight into a button and picture animation. Most tests build
 * a canvas from a few template lines or a bare GameObject, then alternate calls with Run. Several
 * of the rules are about time, so the lengths given to Run are chosen to fall just before or after
 * a limit.
 */
#include "GameTest.h"
#include "engine/draw/Display.h"
#include "engine/draw/Screen.h"
#include "shell/CvsLoading.h"
#include "shell/KxNoti.h"
#include "shell/widgets/KxUIBlackHole.h"
#include "shell/widgets/SimpleAnimation.h"
#include "shell/widgets/TooltipPanel.h"
#include "shell/widgets/TwoTouchChecker.h"

namespace game {
namespace {

class SharedWidgetsTest : public GameTest {
protected:
    static GameObject& Make(const std::string& name, const std::string& lines) {
        // The lines follow the name directly, so they must begin with a line break to become
        // children of the canvas.
        Templates::Load(name + ".ui", "canvas #" + name + lines);
        return Templates::Create(name);
    }
};

TEST_F(SharedWidgetsTest, ADotLightsForWholeSegmentsInTheirPlace) {
    // Lights this path and those above it. "3/1" is the beginning of its text but not a whole
    // segment, and a segment from the middle does not count as a path of its own.
    KxNoti::SetNoti("btn_menu/btn_attendance_check/3/12");
    const std::pair<const char*, bool> cases[] = {{"btn_menu", true},
                                                  {"btn_menu/btn_attendance_check/3/12", true},
                                                  {"btn_menu/btn_attendance_check/3/1", false},
                                                  {"btn_attendance_check", false},
                                                  {"", false}};
    for (const auto& [path, isLit] : cases) EXPECT_EQ(KxNoti::IsShow(path), isLit) << path;

    const GameObject& dot =
        *Make("Dotted", "\n  reddot #Dot _myPath=btn_menu").Find("Dot/_goRedDot");
    EXPECT_TRUE(dot.IsActive());
    // Clearing, unlike asking, goes by a part of the text: "attendance" is no whole segment, yet
    // it puts out the path and with it the dot on btn_menu.
    KxNoti::ClearAll("attendance");
    Run();
    EXPECT_FALSE(dot.IsActive());
}

TEST_F(SharedWidgetsTest, TwoOwnersOfOneOverlayKeyDoNotEndEachOther) {
    Token first = CvsLoading::Block("save");
    Component& second = *Templates::Create("box").GetComponent<Rect>();
    Component& third = *Templates::Create("box").GetComponent<Rect>();
    // The second owner asks twice but counts once, so a single call with false ends its share.
    // After the token is released the third still holds the key, until its object is switched off.
    for (const Component* owner : {&second, &second, &third})
        CvsLoading::SetActive(*owner, true, "save");
    CvsLoading::SetActive(second, false, "save");
    first.Release();
    Run();
    EXPECT_TRUE(CvsLoading::IsActive("save"));
    third.GetGameObject().SetActive(false);
    Run();
    EXPECT_FALSE(CvsLoading::IsActive());
}

TEST_F(SharedWidgetsTest, ASecondTapCountsOnlyInTime) {
    TwoTouchChecker checker(GameObject::Create("cell"), 2);
    EXPECT_FALSE(checker.IsTwoTouch());
    // Past the two seconds, so the next tap is a first one again; 1.9 seconds after that one is in
    // time. A completed pair starts over, which is why the last call gives false.
    Run(2.1);
    EXPECT_FALSE(checker.IsTwoTouch());
    Run(1.9);
    EXPECT_TRUE(checker.IsTwoTouch());
    EXPECT_FALSE(checker.IsTwoTouch());
}

TEST_F(SharedWidgetsTest, ASecondTapMeansWhatTheFirstOneAsked) {
    TwoTouchChecker checker(GameObject::Create("page"), 2);
    EXPECT_FALSE(checker.IsTwoTouch(1));
    // A different number does not complete the pair but begins a new one, which the next 2 then
    // completes.
    EXPECT_FALSE(checker.IsTwoTouch(2));
    EXPECT_TRUE(checker.IsTwoTouch(2));
}

TEST_F(SharedWidgetsTest, ATooltipStaysOnTheScreen) {
    Display::Open({}, false);
    const Token closing(&Display::Close);
    GameObject& screen = Make("Tipped", "\n  box #Edge 80x80 left=0\n  TooltipPanel hidden");
    KxUi::ShowTooltip(Find<Rect>(screen, "Edge"), 400, "reward", "reward");
    Rect& box = Find<Rect>(screen, "_content");
    // Settles the box's size and place before they are read.
    box.RebuildNow();
    // The tooltip is 400 wide, so 200 left of its middle is its left edge, which must stay inside
    // the screen although its target sits at the border. Its lower edge must lie above 40, half
    // the target's height.
    EXPECT_GT(box.GetGameObject().WorldPosition().X - 200, -Screen::Units().X / 2);
    EXPECT_GT(box.GetGameObject().WorldPosition().Y - box.Size().Y / 2, 40);
}

TEST_F(SharedWidgetsTest, AnOfferFliesOnlyToAButtonThatIsThere) {
    GameObject& popup = GameObject::Create("popup");
    GameObject& body = GameObject::Create("body", &popup);
    int done = 0;
    // With no button set, the callback comes at once and the popup stays.
    KxUIBlackHole::StartBlackHole(popup, body, eBlackHole::stageButton, [&] { ++done; });
    EXPECT_TRUE(done == 1 && popup.IsActive());

    KxUIBlackHole::Set(eBlackHole::stageButton, GameObject::Create("button"));
    KxUIBlackHole::StartBlackHole(popup, body, eBlackHole::stageButton, [&] { ++done; });
    Run(0.4);
    EXPECT_TRUE(done == 2 && !popup.IsActive());
    // The flight must leave the body at full size, or the popup would show it shrunken next time.
    EXPECT_EQ(*body.Scale, (Vector3{1, 1, 1}));
}

TEST_F(SharedWidgetsTest, FramesPauseBetweenRoundsAndCompleteOnce) {
    auto& player =
        *Make("Flipped",
              "\n  image SimpleUIAnimation _imgComponent=@ _sprites=gold,gem _cycleDelay=0.5")
             .GetComponentInChildren<SimpleUIAnimation>();
    player.Play();
    // Samples every 0.25 seconds, starting at once. The third and fourth are the pause of 0.5,
    // spent on the first picture; the fifth begins the next round.
    for (int i = 0; i < 6; ++i, Run(0.25)) Log.push_back(player.GetImage().Sprite);
    EXPECT_EQ(TakeLog(), (Lines{"gold", "gem", "gold", "gold", "gold", "gem"}));

    player.ChangeAniType(eAnimType::One);
    player.OnComplete([this] { Log.push_back("done"); }).Play();
    Run(0.4);
    EXPECT_EQ(Log, Lines());
    Run(2);
    EXPECT_EQ(Log, Lines{"done"});
}

}  // namespace
}  // namespace game
