#pragma once
// Repeats steps at exact intervals in a routine: each wait is measured from the time when the previous wait was due, not from the frame in
// which it ended.
//
//     Beat beat;
//     for (...) co_await beat.After(0.02f);
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"

class Beat {
public:
    auto After(float seconds) {
        constexpr double Nearly = 1e-4;
        due_ += double(seconds);
        return Until([due = due_ - Nearly] { return Clock::Now() >= due; });
    }

private:
    double due_ = Clock::Now();
};
