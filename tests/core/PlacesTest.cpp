/*
 * Checks the helpers for angles and random places in a scene. Angles are in degrees, with 0
 * pointing up and growing against the clock, and the random places are measured from the object
 * they surround.
 */
#include "core/scene/Places.h"

#include <cmath>
#include <set>

#include "EngineTest.h"

namespace game {

using namespace Utils;
using PlacesTest = EngineTest;

TEST_F(PlacesTest, AnglesRunFromUpAgainstTheClock) {
    // Full turns forward stay 360 while -360 becomes 0, so callers must take both as the same
    // direction. Infinity and NaN give 0.
    for (const auto& [angle, normal] : {std::pair{-30.0F, 330},
                                        {725, 5},
                                        {360, 360},
                                        {720, 360},
                                        {-360, 0},
                                        {INFINITY, 0},
                                        {NAN, 0}}) {
        EXPECT_EQ(GetNormalizedAngle(angle), normal) << angle;
    }
    EXPECT_EQ(GetZangleFromTwoPosition({}, {1, 0, 0}), 270);
    EXPECT_EQ(GetZangleFromTwoPosition({}, {0, 1, 0}), 0);
    // Left is 90, and the third argument is taken off: 90 - 30 = 60.
    EXPECT_EQ(GetZangleFromTwoPosition({}, {-1, 0, 0}, 30), 60);
    EXPECT_EQ(GetZangleFromTwoPosition({}, {}), 270);
    // With X_AND_Z the height of 5 is ignored and Z takes the part of up.
    EXPECT_EQ(GetAngleFromTwoPosition({}, {0, 5, 1}, AXIS::X_AND_Z), 0);
}

TEST_F(PlacesTest, APlaceWithAMinimumLiesInOneOfFourCorners) {
    GameObject& middle = GameObject::Create("Hero");
    middle.Position = Vector3{10, 20, 3};
    std::set<std::pair<bool, bool>> corners;
    // With both signs equally likely, a hundred tries miss a corner about once in 10^12 runs.
    for (int i = 0; i < 100; ++i) {
        const Vector3 way = GetRandomPos(middle, 1, 2, 5, 6) - middle.WorldPosition();
        EXPECT_NEAR(std::abs(way.X), 1.5, 0.5);
        EXPECT_NEAR(std::abs(way.Y), 5.5, 0.5);
        EXPECT_EQ(way.Z, 0);
        corners.emplace(way.X < 0, way.Y < 0);
    }
    EXPECT_EQ(corners.size(), 4U);
}

}  // namespace game
