#pragma once
#include <ctime>

// What a clock of the system says. While the machine sleeps, CLOCK_BOOTTIME goes on and CLOCK_MONOTONIC stands still.
inline double SecondsOf(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

// How much time a frame hands to the game. The uptime tells also how long the machine slept, except in a guest system whose host slept: there
// only the date ran on, and the game's own is left behind it. So it is when somebody puts a wrong date right. The game catches up with the
// device and never gets ahead of it: where its own date is later already, because the device's was put back, nothing more has passed.
inline double WithSleep(double uptime, double lag) {
    constexpr double Sleep = 60;  // less is a clock that is corrected by and by
    return lag - uptime > Sleep ? lag : uptime;
}
