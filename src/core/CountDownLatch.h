#pragma once
// Waits for several things: runs its action on the count-down that completes the number, and again on each later one.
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
