#pragma once
// A callback, and the seconds until it should run.
#include "engine/time/Callback.h"

struct FLMTask {
    float second = 0;
    Callback<void()> callback;
};
