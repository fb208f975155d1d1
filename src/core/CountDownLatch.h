#pragma once
// Runs an action when CountDown() has been called `howMany` times, and again on each further call.
#include "engine/time/Callback.h"

class CountDownLatch {
public:
    CountDownLatch(int howMany, Callback<void()> whenComplete) : _howMany(howMany), _whenComplete(std::move(whenComplete)) {}

    void CountDown() {
        if (++_count >= _howMany) _whenComplete();
    }

private:
    int _howMany;
    int _count = 0;
    Callback<void()> _whenComplete;
};
