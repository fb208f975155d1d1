#pragma once
// Something to do after a delay.
#include "engine/time/Callback.h"

struct FLMTask {
    float second = 0;
    Callback<void()> callback;
};
