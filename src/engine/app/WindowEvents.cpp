#include "engine/app/WindowEvents.h"

#include <SDL.h>

#include "engine/app/FrameLoop.h"
#include "engine/device/Application.h"
#include "engine/draw/Display.h"
#include "engine/draw/Screen.h"
#include "engine/ui/input/Touches.h"

namespace engine {

constexpr int MouseFinger = 0;

static Vector2 MousePlace() {
    int x = 0;
    int y = 0;
    SDL_GetMouseState(&x, &y);
    return Vector2{static_cast<float>(x), static_cast<float>(y)} * Display::PixelsPerPoint();
}

static void TakeButton(const SDL_MouseButtonEvent& event) {
    if (event.button != SDL_BUTTON_LEFT || event.which == SDL_TOUCH_MOUSEID) return;
    const Vector2 point{static_cast<float>(event.x), static_cast<float>(event.y)};
    const auto tell = event.state == SDL_PRESSED ? Touches::Press : Touches::Release;
    tell(MouseFinger, point * Display::PixelsPerPoint());
}

static void TakeFinger(const SDL_TouchFingerEvent& event, void (*tell)(int, Vector2)) {
    const Vector2 size = Screen::Pixels();
    tell(MouseFinger + 1 + static_cast<int>(event.fingerId & 0xffff),
         {event.x * size.X, event.y * size.Y});
}

static void TakeKey(const SDL_KeyboardEvent& event) {
    const SDL_Keycode key = event.keysym.sym;
    const bool isDown = event.state == SDL_PRESSED;
    if ((key == SDLK_ESCAPE || key == SDLK_AC_BACK) && !event.repeat) Touches::Back(isDown);
    if (isDown && key == SDLK_BACKSPACE) Touches::Key(eKey::Backspace);
    if (isDown && (key == SDLK_RETURN || key == SDLK_KP_ENTER)) Touches::Key(eKey::Enter);
}

// A window that nobody can see is a game in the background. Seeded runs know no such breaks.
static void SetHidden(bool isHidden) {
    if (!Application::IsSeeded) FrameLoop::SetPaused(isHidden);
}

static void TakeChange(const SDL_WindowEvent& event) {
    switch (event.event) {
        case SDL_WINDOWEVENT_FOCUS_LOST:
            return Touches::LoseFocus();
        case SDL_WINDOWEVENT_MINIMIZED:
            return SetHidden(true);
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_MAXIMIZED:
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            return SetHidden(false);
        default:
            return;
    }
}

static void Take(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
        case SDL_APP_TERMINATING:
            return Application::Quit();
        case SDL_APP_WILLENTERBACKGROUND:
            return SetHidden(true);
        case SDL_APP_DIDENTERFOREGROUND:
            return SetHidden(false);
        case SDL_WINDOWEVENT:
            return TakeChange(event.window);
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            return TakeButton(event.button);
        case SDL_MOUSEMOTION:
            if (event.motion.which == SDL_TOUCH_MOUSEID || !(event.motion.state & SDL_BUTTON_LMASK))
                return;
            return Touches::Move(MouseFinger, MousePlace());
        case SDL_MOUSEWHEEL:
            return Touches::Wheel(MousePlace(), event.wheel.preciseY);
        case SDL_FINGERDOWN:
            return TakeFinger(event.tfinger, &Touches::Press);
        case SDL_FINGERMOTION:
            return TakeFinger(event.tfinger, &Touches::Move);
        case SDL_FINGERUP:
            return TakeFinger(event.tfinger, &Touches::Release);
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            return TakeKey(event.key);
        case SDL_TEXTINPUT:
            return Touches::Text(event.text.text);
        case SDL_TEXTEDITING:
            return Touches::Compose(event.edit.text);
        default:
            return;
    }
}

// The keyboard and the typing help are there only while a field takes text.
static void FollowTyping() {
    const std::optional<Box> box = Touches::TypingBox();
    if (box.has_value() == (SDL_IsTextInputActive() == SDL_TRUE)) return;
    if (!box) return SDL_StopTextInput();
    const auto points = [](float pixels) {
        return static_cast<int>(pixels / Display::PixelsPerPoint());
    };
    SDL_Rect area{points(box->Left), points(box->Bottom), points(box->Width()),
                  points(box->Height())};
    SDL_SetTextInputRect(&area);
    SDL_StartTextInput();
}

void TakeWindowEvents() {
    for (SDL_Event event; SDL_PollEvent(&event);) Take(event);
    FollowTyping();
}

}  // namespace engine
