#include "engine/time/RealTime.h"

#include <gtest/gtest.h>

// A machine that sleeps, its host that sleeps, and a date that somebody corrects. Everything in seconds.
TEST(RealTimeTest, CountsWhatTheUptimeOrOnlyTheDateTells) {
    RealTime time(1000, 500'000);
    struct {
        const char* what;
        double uptime, date, since;
    } const looks[] = {
        {"a frame", 1000.5, 500'000.5, 0.5},
        {"the machine slept", 4600.5, 503'600.5, 3600},
        {"its host slept", 4601.5, 532'401.5, 28'801},
        {"a frame", 4602, 532'402, 0.5},
        {"the date is corrected a little", 4603, 532'433, 1},
        {"somebody puts it back for a while", 4604, 532'404 - 86'400, 1},
        {"and forward again", 4605, 532'405, 1},
    };
    for (const auto& look : looks) EXPECT_DOUBLE_EQ(time.SinceLast(look.uptime, look.date), look.since) << look.what;
}
