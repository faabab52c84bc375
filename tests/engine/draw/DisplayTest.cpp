#include "engine/draw/Display.h"

#include <SDL.h>

#include "EngineTest.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "engine/figure/Battlefield.h"
#include "engine/ui/Preload.h"

namespace engine {
namespace {

constexpr Color Blue{0, 0, 1, 1};
constexpr Color Magenta{1, 0, 1, 1};

class DisplayTest : public EngineTest {
protected:
    DisplayTest() { Display::Open({180, 320}, false); }
    ~DisplayTest() override {
        Display::Close();
        Display::SetRenderScale(1);
        Screen::SetSize(720, 1280);
    }

    static Sprite& Patch(Color color, float y = 0, GameObject* parent = nullptr) {
        GameObject& object = GameObject::Create("patch", parent);
        object.Position = Vector3{0, y, 0};
        Sprite& sprite = object.AddComponent<Sprite>();
        sprite.Image = "white";
        sprite.Width = sprite.Height = 400;
        sprite.Tint = color;
        return sprite;
    }

    static Color Middle() { return Display::ReadPixel(90, 160); }
};

TEST_F(DisplayTest, TheWorldIsSortedByOrderThenByFeetAndLeavesCanvasesOut) {
    Sprite& near = Patch(Red, -1);
    Sprite& far = Patch(Blue, 1);
    GameObject& canvas = GameObject::Create("canvas");
    canvas.AddComponent<Surface>();
    Patch(White, 0, &canvas).Order = 5;
    EXPECT_EQ(Middle(), Blue);
    near.Stands = far.Stands = true;
    EXPECT_EQ(Middle(), Red);
    far.Order = 1;
    EXPECT_EQ(Middle(), Blue);
    far.Alpha = 0.5F;
    EXPECT_NEAR(Middle().R, 0.5, 0.01);
    EXPECT_NEAR(Middle().B, 0.5, 0.01);
}

TEST_F(DisplayTest, ThePictureIsTheSameAfterALostDeviceAndWhenCoarse) {
    Patch(Red);
    EXPECT_EQ(Middle(), Red);
    SDL_Event lost{SDL_RENDER_DEVICE_RESET};
    SDL_PushEvent(&lost);
    EXPECT_EQ(Middle(), Red);
    Display::SetRenderScale(0.1F);
    EXPECT_EQ(Middle(), Red);
    EXPECT_NE(Display::ReadPixel(170, 310), Red);
}

TEST_F(DisplayTest, AFieldFillsATallScreenWhereverTheCameraIs) {
    Display::Open({180, 420}, false);
    Camera& camera = GameObject::Create("camera").AddComponent<Camera>();
    camera.Background = Magenta;
    EXPECT_EQ(Middle(), Magenta);
    GameObject::Create("field").AddComponent<Battlefield>().SceneryName = "meadow";
    for (const Vector3 place : {Vector3{-500, 4.5F, 0}, Vector3{9.6F, -4.5F, 0}}) {
        camera.GetGameObject().Position = place;
        for (const int y : {0, 140, 280, 419}) {
            EXPECT_GT(Display::ReadPixel(0, y).G, 0.2) << y;
            EXPECT_GT(Display::ReadPixel(179, y).G, 0.2) << y;
        }
    }
}

using CameraTest = EngineTest;

TEST_F(CameraTest, ItsSizeIsHalfTheViewAndShakesLastOneFrame) {
    Camera& camera = GameObject::Create("camera").AddComponent<Camera>();
    camera.GetGameObject().Position = Vector3{3, 2, -10};
    camera.Size = 6;
    EXPECT_NEAR(camera.ToCanvas({3, 8, 0}).Y, 640, 0.01);
    EXPECT_NEAR(camera.ToWorld({0, -640}).Y, -4, 0.01);
    const Matrix still = camera.ToPixels();
    camera.AddShake({1, 0});
    camera.AddShake({2, 0});
    EXPECT_NEAR(camera.ToPixels().X, still.X - 320, 0.01);
    Run();
    EXPECT_EQ(camera.ToPixels(), still);
}

TEST_F(DisplayTest, PreloadedPixelsGoToTheTextureOrEndWithThePreload) {
    const Page& drawn = *Atlas::FindPicture("star")->Source;
    const Page& unused = *Atlas::FindPicture("lock")->Source;
    {
        Preload preload;
        for (const char* name : {"star", "lock", "star", "no such art"}) preload.AddArt(name);
        EXPECT_EQ(preload.Progress(), 0);
        Run();
        EXPECT_EQ(preload.Progress(), 1);
        EXPECT_EQ(drawn.Painted, drawn.Pixels());
        Patch(White).Image = "star";
        Display::Show();
        EXPECT_TRUE(drawn.Painted.empty());
        EXPECT_FALSE(unused.Painted.empty());
    }
    EXPECT_TRUE(unused.Painted.empty());
}

}  // namespace
}  // namespace engine
