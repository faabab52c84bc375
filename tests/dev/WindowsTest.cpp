#include "game/dev/year/Windows.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/data/JsonValue.h"

namespace game {
namespace {

using engine::JsonValue;

bool IsAmong(const JsonValue& names, const std::string& name) {
    return std::ranges::count(names.Elements(), name, &JsonValue::ToText) > 0;
}

TEST(WindowsTest, ARunIsJudgedByWhatItCanHaveReached) {
    const char* const sum = R"({"region_days": [2.5, 3], "errors": 1, "first_boss_minutes": 2})";
    JsonValue young = JsonValue::Parse(sum);
    Windows::Judge(young, 10, {});
    const JsonValue& missed = young["windows_missed"];
    EXPECT_FALSE(IsAmong(missed, "region_days/0"));
    EXPECT_TRUE(IsAmong(missed, "region_days/1"));     // too early
    EXPECT_FALSE(IsAmong(missed, "region_days/2"));    // may still come
    EXPECT_TRUE(IsAmong(missed, "level_10_minutes"));  // never came
    EXPECT_TRUE(IsAmong(missed, "errors"));

    JsonValue later = JsonValue::Parse(R"({"region_days": [null, null, 30]})");
    Windows::Judge(later, 30, {{30, JsonValue::Parse(R"({"stage": 5})")}});
    EXPECT_FALSE(IsAmong(later["windows_missed"], "region_days/0"));  // before this run
    EXPECT_TRUE(IsAmong(later["windows_missed"], "region_days/2"));
    EXPECT_TRUE(IsAmong(later["windows_missed"], "stage on day 30"));
}

}  // namespace
}  // namespace game
