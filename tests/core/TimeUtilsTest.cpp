#include "core/TimeUtils.h"

#include <gtest/gtest.h>

#include "core/DateUtils.h"
#include "engine/Context.h"
#include "engine/time/Clock.h"
#include "engine/ui/Widget.h"

using namespace TimeUtils;

TEST(TimeUtils, TimersShowDurations) {
    struct { double seconds; const char *exact, *days, *hours; } cases[] = {
        {0, "00:00", "00:00", "00:00"}, {59, "00:59", "00:59", "00:59"}, {119.6, "01:60", "01:60", "01:60"},
        {3600, "01:00:00", "01:00:00", "01:00:00"}, {86399, "23:59:59", "23:59:59", "23:59:59"},
        {86400, "01:00:00:00", "01d", "24:00:00"}, {90061, "01:01:01:01", "01d", "25:01:01"}, {97509, "01:03:05:09", "01d", "27:05:09"}};
    for (const auto& c : cases) {
        EXPECT_EQ(GetTimeStrExact(c.seconds), c.exact);
        EXPECT_EQ(GetTimeStrForBlackFriday(c.seconds), c.days);
        EXPECT_EQ(GetTimeStrJustHour(c.seconds), c.hours);
    }
    EXPECT_EQ(GetTimeStrExact(65, true), "01:00:05");
    EXPECT_EQ(GetTimeStr24H(90061), "010101");
    EXPECT_EQ(GetTimeStr24H(5405), "013005");
    EXPECT_EQ(GetTimeStrChinese(65), "01分05秒");
    EXPECT_EQ(DateUtils::GetTimeDurationStr(90061.5f, "{0}d {1}h {2}m {3}s"), "1d 1h 1m 1.5s");
}

TEST(TimeUtils, MinutesInWords) {
    Context fresh;
    Text::SetTranslator([](const std::string& key) { return std::string(key == "Common_SingleHour" ? " Hour " : " Minute"); });
    EXPECT_EQ(GetDateTimeStr(0), "1 minute");
    EXPECT_EQ(GetDateTimeStr(59), "59 minute");
    EXPECT_EQ(GetDateTimeStr(60), "1 hour 1 minute");
    EXPECT_EQ(GetDateTimeStr(125), "2 hour 5 minute");
}

TEST(TimeUtils, DatesFollowTheHandedInClock) {
    Context fresh;
    Clock::SetZone(120);
    Clock::SetUtc(DateTime(2024, 2, 28, 23, 30, 15));
    EXPECT_EQ(GetDateTimeStr(), "2024-02-29 01:30:15");
    EXPECT_EQ(GetNowSec(), 1709163015);
    EXPECT_EQ(GetNowMilliSec(), 1709163015000);
    EXPECT_EQ(GetDateTime(GetDateTimeStr()), GetDateTime());
    EXPECT_EQ(GetDateTime("yesterday"), DateTime());
    EXPECT_EQ(DateUtils::GetUtcTick(GetDateTime()), DateUtils::NowUtcTick());
    EXPECT_EQ(DateUtils::SecondTicksToUnixDateTime(1709163015), Clock::UtcNow());
    EXPECT_EQ(GetTimeSub(DateTime(2024, 1, 1), DateTime(2024, 1, 2)), 86400);
}

TEST(TimeUtils, TheNextMonday) {
    struct { int day; int monday; } cases[] = {{5, 5}, {6, 12}, {10, 12}, {11, 12}, {12, 12}};  // 5 August 2024 is a Monday
    for (const auto& c : cases) EXPECT_EQ(GetNextMonday(DateTime(2024, 8, c.day, 15)), DateTime(2024, 8, c.monday)) << c.day;
}

TEST(TimeUtils, NetTimeFallsBackToTheNextServerAndThenToTheDevice) {
    Context fresh;
    Log::SetQuiet(true);
    Clock::SetZone(60);
    Clock::SetUtc(DateTime(2024, 1, 1));
    std::map<std::string, std::string> servers;
    std::vector<std::string> asked, times;
    auto ask = [&] {
        asked.clear();
        GetNetTime({Process, [&](DateTime time) { times.push_back(time.ToText()); }});
    };
    ask();  // no way to ask
    SetNetClock([&](const std::string& url, auto answer) { asked.push_back(url); answer(servers[url]); }, "one", "two");
    ask();  // both fail
    EXPECT_EQ(asked, (std::vector<std::string>{"one", "two"}));
    servers["two"] = "Sun, 06 Nov 1994 08:49:37 GMT";
    ask();
    servers["one"] = "Sat, 31 Dec 2022 23:30:00 GMT";
    ask();
    EXPECT_EQ(asked, (std::vector<std::string>{"one"}));
    servers["one"] = "Sun, 99 Abc 1994 08:49:37 GMT";
    ask();
    EXPECT_EQ(times, (std::vector<std::string>{"2024-01-01 01:00:00", "2024-01-01 01:00:00", "1994-11-06 09:49:37", "2023-01-01 00:30:00", "1994-11-06 09:49:37"}));
    Log::SetQuiet(false);
}
