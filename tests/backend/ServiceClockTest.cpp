/*
 * Checks the time that TellTime derives from a device whose date may be set wrongly. Each case is
 * a chain of visits: the mark left by one visit is read at the next, together with the device's
 * date, its steady clock and the name of its boot. Within one boot the steady clock decides; after
 * another boot the date has to be weighed against the mark.
 */
#include "backend/service/ServiceClock.h"

#include <gtest/gtest.h>

#include <vector>

namespace game::service {
namespace {

using std::chrono::hours;

TEST(ServiceClock, NeitherTakesNorGivesWhenTheDateIsSet) {
    constexpr int Year = 365 * 24, Month = 31 * 24;
    // In hours since the first visit, at which all clocks showed 0.
    struct Visit {
        // Steady starts anew with each boot, so two values compare only under the same Boot.
        int Date, Steady;
        const char* Boot;
        int Expected;
    };
    // In "lost while off", the date moves from -Year to 8 - Year across a boot, so 8 hours count.
    // Setting it to 20 within boot "c" adds just the steady clock's 1, which gives 9. After boot
    // "d" the date of 30 is ahead of that and is taken as it stands.
    const struct {
        const char* Story;
        std::vector<Visit> Visits;
    } cases[] = {
        {"nothing is set", {{8, 8, "a", 8}, {100, 1, "b", 100}}},
        {"forward and back again", {{Year, 1, "a", 1}, {2, 2, "a", 2}, {10, 0, "b", 10}}},
        {"back and forward again", {{-Year, 1, "a", 1}, {2, 2, "a", 2}}},
        {"lost while off, put right later",
         {{-Year, 0, "b", 0}, {8 - Year, 0, "c", 8}, {20, 1, "c", 9}, {30, 0, "d", 30}}},
        {"wrong for good: nights still pass", {{1 - Year, 1, "a", 1}, {9 - Year, 0, "b", 9}}},
        {"put right while off: no year is added", {{1 - Year, 1, "a", 1}, {30, 0, "b", 30}}},
        {"forward while off: no day comes twice",
         {{Year, 0, "b", Year}, {1, 1, "b", Year + 1}, {9, 0, "c", Year + 9}}},
        {"a start far in the future is taken back",
         {{72 * Year, 0, "b", 72 * Year}, {1, 1, "b", 72 * Year + 1}, {9, 0, "c", 9}}},
        {"but not to before the game came out",
         {{72 * Year, 0, "b", 72 * Year}, {-Year, 0, "c", 72 * Year}}},
        {"the same mistake again: neither the year nor the day counts, but the nights do",
         {{72 * Year, 0, "b", 72 * Year},
          {9, 0, "c", 9},
          {72 * Year, 0, "d", 9},
          {72 * Year + 8, 0, "e", 17},
          {18, 0, "f", 18}}},
        {"what was lived day by day is not taken back",
         {{72 * Year, 0, "b", 72 * Year},
          {9, 0, "c", 9},
          {Year, 0, "d", Year},
          {2 * Year, 0, "e", 2 * Year},
          {10, 0, "f", 2 * Year},
          {18, 0, "g", 2 * Year + 8}}},
        {"a year away counts, though a wrong date was put right before it",
         {{72 * Year, 0, "b", 72 * Year},
          {9, 0, "c", 9},
          {Month, 0, "d", Month},
          {3 * Year, 0, "e", 3 * Year}}},
        {"forward and back at each start: nothing adds up",
         {{240, 0, "b", 240}, {1, 0, "c", 240}, {241, 0, "d", 241}, {2, 0, "e", 241}}},
        {"two systems, nine hours apart",
         {{10, 0, "b", 10}, {2, 0, "c", 10}, {12, 0, "d", 12}, {4, 0, "e", 12}, {37, 0, "f", 37}}},
        {"a device that does not name its boots", {{8, 1, "", 8}, {20, 2, "", 20}}},
    };
    const engine::Clock::Moment start = engine::MakeDateTime(2027, 1, 4);
    for (const auto& c : cases) {
        // Every case begins with the same mark, made at the start in boot "a" with the steady
        // clock at 0.
        std::string mark = ClockMark{start, {start, {}, "a"}}.ToText();
        for (const Visit& visit : c.Visits) {
            const DeviceTime device{start + hours(visit.Date), hours(visit.Steady), visit.Boot};
            // The mark travels as text between visits, so anything ToText or Read dropped would
            // show in the next visit.
            const ClockMark now = TellTime(ClockMark::Read(mark), device);
            // Dividing by an hour gives a plain number that compares with Expected.
            EXPECT_EQ((now.Told - start) / hours(1), visit.Expected) << c.Story;
            mark = now.ToText();
        }
    }
}

}  // namespace
}  // namespace game::service
