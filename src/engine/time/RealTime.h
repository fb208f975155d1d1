#pragma once
#include <ctime>

// Reads a clock of the system. While the machine sleeps, CLOCK_BOOTTIME continues and CLOCK_MONOTONIC stops.
inline double SecondsOf(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

// Minutes by which the device's local time is ahead of UTC at this Unix time.
inline int MinutesEastOfUtc(std::time_t when = std::time(nullptr)) {
    std::tm local{};
    tzset();  // localtime_r may keep the time zone that was set when the game started
    localtime_r(&when, &local);
    return int(local.tm_gmtoff / 60);
}

// Returns the seconds that have passed for the game since the last frame. `uptime` is the time since the last frame, including the machine's
// sleep. `lag` is the time by which the game's date is behind the device's. It exceeds `uptime` when a virtual machine's host has slept, or when
// somebody has set the device's date ahead of the game's: the game then catches up. When the device's date was set back, only `uptime` counts.
inline double WithSleep(double uptime, double lag) {
    constexpr double Sleep = 60;  // seconds; smaller differences are ignored, such as small corrections of the date
    return lag - uptime > Sleep ? lag : uptime;
}
