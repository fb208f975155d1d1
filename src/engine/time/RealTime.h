#pragma once
#include <ctime>

// Reads a clock of the system. While the machine sleeps, CLOCK_BOOTTIME continues and CLOCK_MONOTONIC stops.
inline double SecondsOf(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

// The seconds that a frame gives to the game. `uptime` is the time since the last frame, including the machine's sleep. `lag` says how far
// the game's date is behind the device's. It exceeds `uptime` when a virtual machine's host has slept, or when somebody has corrected a
// date that was behind: the game then catches up. When the device's date was set back, only `uptime` counts.
inline double WithSleep(double uptime, double lag) {
    constexpr double Sleep = 60;  // seconds; a smaller difference is a clock that is being corrected gradually
    return lag - uptime > Sleep ? lag : uptime;
}
