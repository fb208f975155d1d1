#pragma once
// Runs a step and logs its failure under the name `what`, so that the next steps still run.
#include "engine/time/Callback.h"

template <class Step>
void Try(const char* what, Step&& step) {
    try {
        step();
    } catch (...) {
        LogFailure(what);
    }
}
