/*
 * Drives widgets with simulated touches, wheel turns, typed text and script commands, and checks
 * what they report. Show builds a page from markup, the listeners write into the shared Log, and
 * TakeLog hands out and empties it, so one event too many fails a test just as a missing one does.
 * Time stands still between calls of Run, so checks on animations and timed widgets come after it.
 * The list tests draw their rows from NumberedRows, which has to outlive the list's use of it.
 */
#include "engine/dev/Commands.h"
#include "engine/time/Time.h"
#include "engine/ui/ScreenTest.h"
#include "engine/ui/input/Reach.h"
#include "engine/ui/widgets/InputField.h"
#include "engine/ui/widgets/Joystick.h"
#include "engine/ui/widgets/ListView.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/Typewriter.h"

namespace engine {

using TouchTest = ScreenTest;

TEST_F(TouchTest, AFingerFindsTheFrontmostWidgetAndSmallOnesFromAfar) {
    Show(R"(
canvas #page
  button #Large 200x200 top left
  button #Small 20x20 top=90 left=210
  button #Dead 200x100 top=150 left interactable=0
  group blockstouches=0
    button #Ghost
)");
    for (const char* name : {"Large", "Small", "Dead", "Ghost"})
        LogEvent(Get<Button>(name).Click, name);
    // Small spans x 210 to 230 and y 90 to 110. The point 195,100 is near it but inside Large, so
    // Large wins; 250,130 misses Small by 20 both ways and still counts; 270,100 is 40 away and
    // hits nothing. At 100,180 Dead lies over Large and swallows the touch without a click.
    for (const Vector2 point : {Vector2{195, 100}, {250, 130}, {270, 100}, {100, 180}})
        Stroke({point});
    // Leaving Large and coming back before the release is no click, so the log gains nothing here.
    Stroke({{100, 100}, {400, 100}, {100, 100}});
    EXPECT_EQ(TakeLog(), (Lines{"Large", "Small"}));
}

TEST_F(TouchTest, AHoldRepeatsInAPauseAndIsAlwaysReleased) {
    Show("canvas #page\n  hold #A 200x200");
    HoldButton& button = Get<HoldButton>("A");
    LogEvent(button.Press, "press");
    LogEvent(button.Act, "hold");
    LogEvent(button.Release, "release");
    LogEvent(button.Click, "click");
    const Token pause = Time::Pause();
    Touches::Press(0, {360, 640});
    // 0.625 seconds are enough for two repeats, although game time is paused. The second after the
    // release shows that the repeats stop.
    Run(0.625);
    Touches::Release(0, {360, 640});
    Run(1);
    EXPECT_EQ(TakeLog(), (Lines{"press", "hold", "hold", "release", "click"}));

    Token block;
    // Four ways to end a hold other than lifting the finger: each must give a release at once and
    // no click. Switching off the page comes last because nothing switches it on again.
    const std::function<void()> ends[] = {&Touches::LoseFocus,
                                          [] {
                                              Touches::Move(0, {0, 0});
                                          },
                                          [&] { block = Touches::Block(); },
                                          [&] { Page->SetActive(false); }};
    for (const auto& end : ends) {
        Touches::Press(0, {360, 640});
        Run();
        end();
        Run(1);
        Touches::Release(0, {360, 640});
        Run();
        // Lifts the block so that the next press gets through; in the rounds that took none the
        // token is empty.
        block.Release();
        EXPECT_EQ(TakeLog(), (Lines{"press", "release"}));
    }
}

TEST_F(TouchTest, ReachKnowsNamesCoversAndBlocks) {
    Show(R"(
canvas #page
  box #Row
    button #Buy
  box #Row
    button #Buy
  canvas #Bar order=2
    button #Tab
  popup #Popup close= hidden
    button #Ok
)");
    GameObject& second = Get("Buy", 1).GetGameObject();
    EXPECT_EQ(Reach::Find("page/Buy[1]"), &second);
    // The name of a container leads to the button inside it, and the index counts from 0 among
    // equal names.
    EXPECT_EQ(Reach::Find("Row[1]"), &second);
    EXPECT_FALSE(Reach::Find("Bar/Buy") || Reach::Find("Ok"));

    // The popup covers the page, so the button below can't be tapped, while Bar with its order of
    // 2 stays reachable above it.
    Get("Popup").GetGameObject().SetActive(true);
    EXPECT_FALSE(Reach::Tap(second));
    EXPECT_TRUE(Reach::Find("Tab"));
    EXPECT_EQ(Reach::Find("Popup"), &Get("Ok").GetGameObject());

    // With its canvas disabled the popup no longer covers the page, though its object is still
    // active.
    Get<Canvas>("Popup").SetEnabled(false);
    Run(1);
    EXPECT_TRUE(Reach::Tap(second));
    EXPECT_EQ(Touches::LastTouchTime(), Time::RealNow());
    // A block also swallows the back key, not just touches on widgets.
    const Token block = Touches::Block();
    Touches::Back(true);
    Run();
    EXPECT_FALSE(Reach::CanTouch(second) || Touches::IsBackPressed());
}

TEST_F(TouchTest, AScriptTapsTheLockOverAButtonAsAFingerDoes) {
    Show(R"(
canvas #page
  button #Open 200x200 top left
    button #Lock
  scroll #List h=200 bottom
    col
      button #Near h=200
      button #Far h=200
)");
    for (const char* name : {"Lock", "Far", "Open"}) LogEvent(Get<Button>(name).Click, name);
    // Lock lies over Open, so a tap aimed at Open lands on Lock. Far starts below the 200 high
    // view of the list and has to be brought into sight before it can be tapped.
    for (const char* name : {"tap Open", "tap Far"}) Routines::Start(Commands::Run(name));
    EXPECT_EQ(TakeLog(), (Lines{"Lock", "Far"}));
}

TEST_F(TouchTest, ADragScrollsInsteadOfClickingAndSpringsBack) {
    Show("canvas #page\n  scroll #A h=200 top\n    col\n      button #B h=600");
    ScrollArea& area = Get<ScrollArea>("A");
    LogEvent(Get<Button>("B").Click, "click");
    // Ten units of movement are still a click. The next stroke is on B, which is 600 high, but
    // below the 200 high view, so it must not count.
    Stroke({{100, 150}, {100, 140}});
    Stroke({{100, 300}});
    EXPECT_EQ(TakeLog(), Lines{"click"});
    Stroke({{100, 50}, {100, 150}});
    // 1 is the top end of the scroll range. Pulling down from there goes beyond it, and the area
    // needs time to spring back.
    EXPECT_GT(area.Position().Y, 1);
    Run(2);
    EXPECT_EQ(area.Position().Y, 1);
    EXPECT_EQ(TakeLog(), Lines());

    // Size and position change while the page is off and must both hold once it is on: 1000 - 200
    // leaves 800 to scroll, and half of that puts B at -400.
    Page->SetActive(false);
    Get("B").H = 1000;
    area.SetPosition({0, 0.5F});
    Page->SetActive(true);
    EXPECT_EQ(PlaceOf("B"), "0,-400 720x1000");
}

// Rows that show their index, if they can.
struct NumberedRows final : ListSource {
    void Show(ListView& list, int count, float position = ListView::Stay) {
        // Count has to be set before Reload, which makes the list ask for its rows.
        Count = count;
        list.Reload(*this, position);
    }
    int GetDataCount() const override { return Count; }
    void SetData(GameObject& row, int index) override {
        // The rows of the layout test are plain boxes without a Text, so a missing label is no
        // error.
        if (Text* label = row.GetComponent<Text>()) label->Value = ToText(index);
    }

    int Count = 0;
};

TEST_F(TouchTest, AListMakesOnlyTheRowsInSightAndUsesThemAgain) {
    Show("text #test-row h=90\ncanvas #page\n  list #A h=250 top cell=test-row gap=10 columns=2");
    ListView& list = Get<ListView>("A");
    NumberedRows rows;
    const auto shown = [&] {
        std::string text;
        for (const Text* row : Page->GetComponentsInChildren<Text>()) {
            // Rows out of use stay in the tree as inactive objects and must not be counted.
            if (row->GetGameObject().IsActive()) text += *row->Value + " ";
        }
        return text;
    };
    // A line takes 90 + 10 = 100, so a view of 250 touches three lines of two rows.
    rows.Show(list, 1001);
    EXPECT_EQ(shown(), "0 1 2 3 4 5 ");
    list.ScrollTo(101);
    Touches::Wheel({100, 100}, 1);
    Run();
    EXPECT_EQ(shown(), "98 99 100 101 102 103 ");
    // Position 0 is the bottom end. 1001 rows make 501 lines, the last with a single row, hence
    // five rows and not six.
    rows.Show(list, 1001, 0);
    EXPECT_EQ(shown(), "996 997 998 999 1000 ");
    list.Reversed = true;
    rows.Show(list, 3);
    EXPECT_EQ(shown(), "2 1 0 ");
    // Rows from both ends and the middle have been shown by now, so a small number of children
    // proves that they are used again.
    EXPECT_LE(list.GetGameObject().ChildList().size(), 8U);
    rows.Show(list, 0);
    EXPECT_EQ(shown(), "");
}

TEST_F(TouchTest, AListHasTheSameRowsWithAndWithoutLayout) {
    Templates::Load("test.ui",
                    "box #test-row h=100\ncanvas #page\n  box h=600\n"
                    "    list #A bottom=220 top cell=test-row");
    NumberedRows rows;
    std::vector<int> shown[2];
    for (const bool isLaidOut : {false, true}) {
        Page = &Templates::Create("page");
        ListView& list = Get<ListView>("A");
        const auto note = [&] {
            // In the first round the list has to work out its rows without this forced layout, and
            // both rounds must agree.
            if (isLaidOut) Canvas::LayOutAll();
            list.ForEachRow([&](GameObject&, int index) { shown[isLaidOut].push_back(index); });
        };
        rows.Show(list, 50, 0);
        note();
        for (const int index : {10, 45}) {
            list.ScrollTo(index);
            note();
        }
        Page->Destroy();
        std::ranges::sort(shown[isLaidOut]);
    }
    EXPECT_EQ(shown[false], shown[true]);
    // The list is 600 - 220 = 380 high, which shows four rows of 100 at each of the three
    // positions.
    EXPECT_EQ(shown[false].size(), 12U);
}

TEST_F(TouchTest, SliderAndJoystickFollowDrags) {
    Show("canvas #page\n  joystick #Stick\n  slider #A w=240 top left max=100 whole");
    Slider& slider = Get<Slider>("A");
    slider.Change.Add(nullptr, [this](float value) { Log.push_back(ToText(value)); });
    // The value is cut to the maximum, and setting it from code reports no change: the log below
    // holds just the two values of the drag.
    slider.Value = 500;
    EXPECT_EQ(*slider.Value, 100);
    Stroke({{70, 20}, {-50, 400}});
    EXPECT_EQ(TakeLog(), (Lines{"25", "0"}));

    Routines::Start(Commands::Run("drag Stick 0 -300 1s"));
    Run(1);
    // A drag of -300 goes up the screen, while the stick counts up as positive. One second later
    // the finger is lifted and the stick is back at zero.
    EXPECT_NEAR(Get<Joystick>("Stick").Direction().Y, 1, 1e-5);
    Run(1);
    EXPECT_EQ(Get<Joystick>("Stick").Direction(), Vector2());
}

TEST_F(TouchTest, AnInputFieldComposesErasesAndKeepsItsLimit) {
    Show("canvas #page\n  input #A limit=4 \"hint\"");
    InputField& field = Get<InputField>("A");
    field.Submit.Add(nullptr, [this](const std::string& text) { Log.push_back(text); });
    EXPECT_EQ(*Get<Text>("A").Value, "hint");
    Routines::Start(Commands::Run("type a"));
    // The line break is dropped and the limit of 4 counts letters, not bytes: "a해님달" stays, 별 no
    // longer fits, and Backspace takes 달. The letter being composed shows in the text but isn't
    // part of Value until Enter.
    Touches::Text("\n해님달별");
    Touches::Key(eKey::Backspace);
    Touches::Compose("잠");
    Run();
    EXPECT_TRUE(Touches::TypingBox());
    EXPECT_EQ(*field.Value, "a해님");
    EXPECT_EQ(*Get<Text>("A").Value, "a해님잠");
    Touches::Key(eKey::Enter);
    Run();
    EXPECT_EQ(TakeLog(), Lines{"a해님잠"});
    EXPECT_FALSE(Touches::TypingBox());
}

TEST_F(TouchTest, ATypewriterCountsLettersWithoutTagsAndReportsOnce) {
    Show("canvas #page\n  typewriter #A speed=4");
    Typewriter& writer = Get<Typewriter>("A");
    LogEvent(writer.Done, "done");
    // Eight letters at 4 a second need two seconds, so this text is replaced halfway and must not
    // report that it is done.
    writer.Show("replaced");
    Run(1);
    writer.Show("<color=red>해님</color>ab");
    // Half a second gives two letters. The tags count for nothing, so the four letters are
    // finished after one second.
    Run(0.5);
    EXPECT_EQ(*Get<Text>("A").ShownLetters, 2);
    Run(0.5);
    EXPECT_FALSE(writer.IsTyping());
    // Skipping a text that is already complete must not report a second time.
    writer.Skip();
    EXPECT_EQ(TakeLog(), Lines{"done"});
}

}  // namespace engine
