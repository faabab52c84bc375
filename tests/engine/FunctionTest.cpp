#include "engine/base/Function.h"

#include <gtest/gtest.h>

#include "Allocations.h"

namespace engine {

TEST(FunctionTest, ACopyHasCapturesOfItsOwnAndTheLastReleasesThem) {
    const auto kept = std::make_shared<int>();
    Function<int()> counter = [kept, count = 0]() mutable { return ++count; };
    counter();
    Function<int()> copy = counter;
    EXPECT_EQ(counter(), 2);
    EXPECT_EQ(copy(), 2);

    copy = std::move(counter);
    EXPECT_EQ(kept.use_count(), 2);
    EXPECT_EQ(AllocationsOf([&] { counter = copy; }), 0U);
    copy = counter = {};
    EXPECT_EQ(kept.use_count(), 1);
}

TEST(FunctionTest, WhatIsEmptyStaysEmpty) {
    void (*none)() = nullptr;
    EXPECT_FALSE(Function<void()>(none));
    EXPECT_FALSE(Function<void()>(std::function<void()>()));
    EXPECT_THROW(Function<void()>()(), std::bad_function_call);
}

}  // namespace engine
