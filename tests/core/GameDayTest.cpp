/*
 * Checks the game's calendar: days and weeks that turn at 04:00 or 05:00, the hours in which
 * arenas and dungeons are closed, and the texts for spans of time. SetNow moves the game clock,
 * SetOptions and SetTexts replace settings, and the functions under test read these along with the
 * player's data. The daily and weekly resets are reckoned from the stored date of the last reset,
 * not from the clock. Many cases sit one second apart, to show on which side a boundary falls.
 */
#include "core/clock/GameDay.h"

#include "CoreTest.h"
#include "core/clock/KxTimer.h"
#include "core/text/Extensions.h"
#include "core/text/TimeText.h"
#include "playerdata/UserData.h"

namespace game {
namespace {

using namespace std::chrono_literals;
using namespace Utils;
using GameDay = CoreTest;

// 4 January 2027 is a Monday.
TEST_F(GameDay, ResetsComeAtTheFirstFiveOClockAfterTheLast) {
    // Columns are the last reset, the next daily one and the next weekly one. A last reset at
    // exactly 05:00:00 belongs to the new day, so the second row moves on to Tuesday and to the
    // following Monday. From late Sunday both fall on the same morning.
    const char* const cases[][3] = {
        {"2027-01-04 04:59:59", "2027-01-04 05:00:00", "2027-01-04 05:00:00"},
        {"2027-01-04 05:00:00", "2027-01-05 05:00:00", "2027-01-11 05:00:00"},
        {"2027-01-10 23:00:00", "2027-01-11 05:00:00", "2027-01-11 05:00:00"}};
    for (const auto& [last, day, week] : cases) {
        KxUserData::Mine().Data()._lastBackendResetDate = last;
        EXPECT_EQ(ToText(GetNext5HourDay()), day);
        EXPECT_EQ(ToText(GetNext5HourWeek()), week);
    }
    EXPECT_EQ(ToText(GetGuildDungeonEndDateTime()), "2027-01-10 04:00:00");
}

TEST_F(GameDay, ANewPlayerIsStampedOnlyWithAKnownTime) {
    std::string& last = KxUserData::Mine().Data()._lastBackendResetDate;
    last = "";
    // After the reset the time is unknown, so the call must not write a stamp. The reference taken
    // above shows what the calls store.
    KxTimer::Reset();
    GetNext5HourWeek();
    EXPECT_EQ(last, "");
    SetNow("2027-01-06 12:00:00");
    EXPECT_EQ(ToText(GetNext5HourWeek()), "2027-01-11 05:00:00");
    EXPECT_EQ(last, "2027-01-06 12:00:00");
}

TEST_F(GameDay, WeeksEndOnTheirHour) {
    SetNow("2027-01-04 03:00:00");
    EXPECT_EQ(GetCristalRankRemainTime(), 1h);
    SetNow("2027-01-04 04:00:00");
    EXPECT_EQ(GetCristalRankRemainTime(), 7 * 24h);
    // Day 0 is Sunday: from Monday 04:00 to Sunday 04:00 is six days.
    EXPECT_EQ(NextWeekTimeSpan(0, 4), 6 * 24h);
    SetNow("2023-10-09 04:59:59");
    EXPECT_EQ(KxTimer::GetNowWeekNumber(), 0);
    SetNow("2023-10-09 05:00:00");
    EXPECT_EQ(KxTimer::GetNowWeekNumber(), 1);
}

TEST_F(GameDay, ClosedHoursLeaveTheirFirstAndLastSecondOpen) {
    // A text that is not a time leaves the arenas closing after 03:55:00. The 04:30:00 set further
    // down moves that start, which opens 04:00:00.
    SetOptions({{"pvp_can_not_enter", 0, "not a time"}});
    KxUserData::Mine().CountryCode() = "KR";
    const struct {
        std::string Time;
        bool AreArenasOpen;
        bool AreDungeonsOpen;
    } cases[] = {{"03:55:00", true, true},   {"03:55:01", false, true},  {"03:59:30", false, true},
                 {"03:59:31", false, false}, {"05:00:59", false, false}, {"05:01:00", true, true}};
    for (const auto& [time, areArenasOpen, areDungeonsOpen] : cases) {
        SetNow("2027-01-04 " + time);
        EXPECT_EQ(CanEnterPVPBattle(), areArenasOpen) << time;
        EXPECT_EQ(IsBetween4And5Hour(), !areDungeonsOpen) << time;
    }
    SetOptions({{"pvp_can_not_enter", 0, "04:30:00"}});
    SetNow("2027-01-04 04:00:00");
    EXPECT_TRUE(CanEnterPVPBattle());
    // Without a country code the arena stays shut even at an hour that was just open.
    KxUserData::Mine().CountryCode() = "";
    EXPECT_FALSE(CanEnterPVPBattle());
}

TEST_F(GameDay, SpansShowTheirTwoLargestUnits) {
    SetTexts({{"dd", "d"},
              {"hh", "h"},
              {"mm", "m"},
              {"sec", "s"},
              {"just_ago", "just now"},
              {"days_ago", "{0} days"},
              {"minutes_ago", "{0} minutes"}});
    // 3661 seconds are 1h 1m 1s, and the third unit is dropped. A negative span shows as 0s here,
    // while the Dot2 form puts the sign on both units.
    const std::pair<TimeSpan, const char*> cases[] = {
        {48h, "2d 0h"}, {3661s, "1h 1m"}, {60s, "1m 0s"}, {-5s, "0s"}};
    for (const auto& [span, text] : cases) EXPECT_EQ(ReplaceTimeLocalizedType1(span), text);
    EXPECT_EQ(ReplaceTimeLocalizedType1_Dot2(-65s), "-1m -5s");
    EXPECT_EQ(ReplaceTimeLocalizedType2(100h + 4s), "100:00:04");

    // Units are cut, not rounded: 30 hours are 1 day. A date in the future reads like one of this
    // minute.
    const std::pair<TimeSpan, const char*> ago[] = {{30h, "1 days"},
                                                    {24000h, "1,000 days"},
                                                    {59min, "59 minutes"},
                                                    {59s, "just now"},
                                                    {-30h, "just now"}};
    for (const auto& [span, text] : ago)
        EXPECT_EQ(DateAgoToString(ToDateString(KxTimer::GetTime() - span)), text);
}

}  // namespace
}  // namespace game
