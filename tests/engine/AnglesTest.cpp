#include "engine/base/Angles.h"

#include <gtest/gtest.h>

namespace engine {

// At these angles the float functions of some libraries are one bit off.
TEST(AnglesTest, EveryMachineFindsTheSameLastBit) {
    EXPECT_EQ(Sine(12.75F), 0.182599127F);
    EXPECT_EQ(Cosine(10.5F), -0.475536942F);
    EXPECT_EQ(AngleOf({1, 2}), 63.434948F);
    EXPECT_EQ(AngleOf({-4, 3}), 143.130096F);
}

}  // namespace engine
