#pragma once

#include "EngineTest.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/layout/Boxes.h"
#include "engine/ui/layout/Canvas.h"

namespace engine {

// A screen of 720 x 1280 without a display. Places count from its upper left corner.
class ScreenTest : public EngineTest {
protected:
    ScreenTest() { Screen::SetSize(720, 1280); }
    ~ScreenTest() override {
        Screen::SetSize(720, 1280);
        Screen::SetUnsafeEdges({});
    }

    // The text holds a template "page", which is created and laid out.
    void Show(const std::string& text) {
        Templates::Load("test.ui", text);
        Page = &Templates::Create("page");
        Canvas::LayOutAll();
    }

    template <class T = Rect>
    T& Get(std::string_view name, int number = 0) {
        return Find<T>(*Page, name, number);
    }

    Box PixelsOf(std::string_view name) {
        Canvas::LayOutAll();
        const Rect& rect = Get(name);
        return Placed(Screen::ToPixels() * rect.GetGameObject().WorldMatrix(), rect.Area());
    }

    // "left,top widthxheight"
    std::string PlaceOf(std::string_view name) {
        const Box box = PixelsOf(name);
        return Format("{0},{1} {2}x{3}", RoundToInt(box.Left), RoundToInt(box.Bottom),
                      RoundToInt(box.Width()), RoundToInt(box.Height()));
    }

    // A finger that comes down on the first point, moves along the others and goes up.
    static void Stroke(const std::vector<Vector2>& points) {
        Touches::Press(0, points.front());
        for (const Vector2 point : points) Touches::Move(0, point);
        Touches::Release(0, points.back());
        Run();
    }

    void LogEvent(Event<>& event, std::string line) {
        event.Add(nullptr, [this, line] { Log.push_back(line); });
    }

    GameObject* Page = nullptr;
};

}  // namespace engine
