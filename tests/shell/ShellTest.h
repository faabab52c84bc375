#pragma once

#include "GameTest.h"
#include "core/text/Extensions.h"
#include "engine/ui/input/Reach.h"
#include "engine/ui/widgets/InputField.h"
#include "shell/KxUi.h"
#include "shell/overlay/Permanent.h"

namespace game {

// The permanent objects and the popups' manager, played as a finger would.
class ShellTest : public GameTest {
protected:
    explicit ShellTest(bool hasPopups = true) {
        CreatePermanentObjects();
        if (hasPopups) Templates::Create("KxUi");
    }

    static bool CanTap(std::string_view path) { return Reach::Find(path) != nullptr; }

    static bool WaitFor(std::string_view path) {
        for (int frame = 0; frame < 2000 && !CanTap(path); ++frame) Run();
        return CanTap(path);
    }

    // Waits for the widget, and after the tap for what that sets going.
    static void Tap(std::string_view path, double seconds = 0.5) {
        ASSERT_TRUE(WaitFor(path)) << path << " is out of reach";
        Reach::Tap(*Reach::Find(path));
        Run(seconds);
    }

    static void Write(std::string_view path, const std::string& text) {
        ASSERT_TRUE(WaitFor(path)) << path << " is out of reach";
        Reach::Find(path)->GetComponent<InputField>()->Value = text;
    }

    static void PressBack() {
        Touches::Back(true);
        Run();
        Touches::Back(false);
        Run(0.5);
    }
};

}  // namespace game
