/*
 * Small parts that templates put around screens: a sheet that keeps the field sharp, a money row
 * that makes room for the cross, a help button and a standing figure. Sheets share one counter,
 * from which ApplyRenderScale works out how finely the field is drawn.
 */
#include "shell/frames/Frames.h"

#include "engine/draw/Display.h"
#include "engine/ui/Widgets.h"
#include "shell/Alerts.h"
#include "shell/widgets/TooltipPanel.h"

namespace game {

constexpr float ScaleBehindPopups = 0.1F;

static int sheetsShown = 0;

void ApplyRenderScale() {
    // A sheet counts as one popup that may be open: with a sheet and one popup the scale is 1,
    // with a second popup 0.1, and without a sheet one popup is enough for 0.1.
    const bool isInView = KxUi::GetPopupCount() <= (sheetsShown > 0 ? 1 : 0);
    Display::SetRenderScale(isInView ? 1 : ScaleBehindPopups);
}

class BottomSheet : public Component {
public:
    DESCRIBE(BottomSheet);

private:
    void OnEnable() override { Count(1); }
    void OnDisable() override { Count(-1); }

    static void Count(int change) {
        // Enabling and disabling come in pairs, which brings the count back to 0.
        sheetsShown += change;
        ApplyRenderScale();
    }
};

// Marks a screen that has a cross in its corner.
class FullScreen : public Component {
public:
    DESCRIBE(FullScreen);
};

// The money of a page makes room for that cross, whichever screen the page stands in.
class MoneyRow : public Component {
public:
    DESCRIBE(MoneyRow);

private:
    static constexpr float BesideCross = 88;

    void OnCreate() override {
        if (!GetGameObject().GetComponentInParent<FullScreen>()) return;
        GetGameObject().GetComponent<Rect>()->Right = BesideCross;
    }
};

// `help topic=popup_pvp` tells "popup_pvp_tooltip_title" and "popup_pvp_tooltip_desc".
class HelpButton : public Component {
public:
    DESCRIBE(HelpButton);

private:
    static constexpr float TooltipWidth = 550;

    FIELD(std::string, Topic);
    HANDLER(OnClickHelp) {
        KxUi::ShowTooltip(*GetGameObject().GetComponent<Rect>(), TooltipWidth,
                          Topic + "_tooltip_title", Topic + "_tooltip_desc");
    }
};

void Stand::Cheer() {
    if (!_figure->Has("happy")) return;
    _figure->Play("happy");
    // An earlier return to idle would cut this cheer short.
    Tween::Kill("", this);
    Tween::After(_figure->LengthOf("happy"), this, [this] { _figure->Play("idle"); }).RealTime();
}

COMPONENT(Stand);
COMPONENT(BottomSheet);
COMPONENT(FullScreen);
COMPONENT(MoneyRow);
COMPONENT(HelpButton);

}  // namespace game
