#pragma once
// Repeats steps at exact intervals in a routine: each wait is measured from the time when the last one was due, not from the frame that noticed it.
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
