#include "engine/time/RealTime.h"

#include <gtest/gtest.h>

// The machine sleeps, its host sleeps, or somebody corrects the date. Each row has the seconds since the row before: by the uptime, by the
// device's date, and what the game should count.
TEST(RealTimeTest, CatchesUpWithTheDevicesDate) {
    constexpr double Day = 86400;
    struct {
        const char* what;
        double uptime, date, game;
    } const looks[] = {
        {"the device's date is a day behind the game's", 0.5, 0.5, 0.5},
        {"the date is corrected by a day", 1, 1 + Day, 1},
        {"the machine slept", 3600, 3600, 3600},
        {"its host slept", 1, 28'801, 28'801},
        {"the date is corrected a little", 1, 31, 1},
        {"the date is set back by a day", 1, 1 - Day, 1},
        {"the machine slept while the date was a day behind", 28'800, 28'800, 28'800},
        {"the date is corrected again", 1, 1 + Day, 1},
        {"the date is set a day ahead", 1, 1 + Day, 31 + Day},
    };
    double game = 500'000, date = game - Day;
    for (const auto& look : looks) {
        date += look.date;
        double passed = WithSleep(look.uptime, date - game);
        EXPECT_DOUBLE_EQ(passed, look.game) << look.what;
        game += passed;
    }
}
