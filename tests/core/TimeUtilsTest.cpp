/*
 * Tests the formatting of durations and dates, and date arithmetic. Words and units come from a
 * translator that the tests replace with a simple one, so the expected texts depend on no language
 * file. Tests about the current time set the clock and its zone first, which makes the results
 * exact.
 */
#include "core/TimeUtils.h"

#include <gtest/gtest.h>

#include "core/DateUtils.h"
#include "engine/Context.h"
#include "engine/time/Clock.h"
#include "engine/ui/Widget.h"

using namespace TimeUtils;

TEST(TimeUtils, FormatsDurationsForTimers) {
    Context fresh;
    Text::SetTranslator([](const std::string&) { return std::string("{0}d"); });
    // Seconds are rounded before they are split, so 119.6 becomes 02:00 and never 01:60. From
    // 86400 on the three formats differ: a field for days, just the days, or hours that go on past
    // 24.
    struct { double seconds; const char *exact, *days, *hours; } cases[] = {
        {0, "00:00", "00:00", "00:00"}, {59, "00:59", "00:59", "00:59"}, {119.6, "02:00", "02:00", "02:00"}, {76679.7, "21:18:00", "21:18:00", "21:18:00"},
        {3600, "01:00:00", "01:00:00", "01:00:00"}, {86399, "23:59:59", "23:59:59", "23:59:59"},
        {86400, "01:00:00:00", "1d", "24:00:00"}, {90061, "01:01:01:01", "1d", "25:01:01"}, {97509, "01:03:05:09", "1d", "27:05:09"}};
    for (const auto& c : cases) {
        EXPECT_EQ(GetTimeStrExact(c.seconds), c.exact);
        EXPECT_EQ(GetTimeStrForBlackFriday(c.seconds), c.days);
        EXPECT_EQ(GetTimeStrJustHour(c.seconds), c.hours);
    }
    EXPECT_EQ(GetTimeStrExact(65, true), "01:00:05");
    EXPECT_EQ(DateUtils::GetTimeDurationStr(90061.5f, "{0}d {1}h {2}m {3}s"), "1d 1h 1m 1.5s");
}

TEST(TimeUtils, FormatsMinutesWithUnits) {
    Context fresh;
    // Turns the end of the key into the unit, so the expected words also show which key was asked
    // for.
    Text::SetTranslator([](const std::string& key) { return "{0} " + key.substr(std::string("Common_Single").size()); });
    // 0 is raised to 1 minute, and units of zero are left out. Once there are days, minutes are
    // dropped: 1559 is 1 day, 1 hour and 59 minutes.
    for (auto [minutes, words] : {std::pair{0, "1 Minute"}, {59, "59 Minute"}, {60, "1 Hour"}, {125, "2 Hour 5 Minute"}, {1439, "23 Hour 59 Minute"}, {1559, "1 Day 1 Hour"}, {60480, "42 Day"}, {8699, "6 Day"}})
        EXPECT_EQ(GetDateTimeStr(minutes), words);
}

TEST(TimeUtils, UsesTheGamesClockForDates) {
    Context fresh;
    // Two hours ahead of UTC, the local date is already the leap day. 01:30:15 is 5415 s after
    // midnight, which leaves 80985. The Unix time below still counts in UTC.
    Clock::SetZone(120);
    Clock::SetUtc(DateTime(2024, 2, 28, 23, 30, 15));
    EXPECT_EQ(GetDateTimeStr(), "2024-02-29 01:30:15");
    EXPECT_EQ(SecondsToMidnight(), 80985);
    EXPECT_EQ(GetNowSec(), 1709163015);
    EXPECT_EQ(GetDateTime(GetDateTimeStr()), GetDateTime());
    EXPECT_EQ(GetDateTime("yesterday"), DateTime());
    EXPECT_EQ(DateUtils::GetUtcTick(GetDateTime()), DateUtils::NowUtcTick());
    EXPECT_EQ(DateUtils::SecondTicksToUnixDateTime(1709163015), Clock::UtcNow());
    EXPECT_EQ(GetTimeSub(DateTime(2024, 1, 1), DateTime(2024, 1, 2)), 86400);
}

TEST(TimeUtils, FindsTheNextMonday) {
    struct { int day; int monday; } cases[] = {{5, 5}, {6, 12}, {10, 12}, {11, 12}, {12, 12}};  // 5 August 2024 is a Monday
    // A Monday is its own next Monday, even at 15:00, and the time of day is dropped.
    for (const auto& c : cases) EXPECT_EQ(GetNextMonday(DateTime(2024, 8, c.day, 15)), DateTime(2024, 8, c.monday)) << c.day;
}
