#pragma once
// Runs a step that must not keep the next ones from running: what goes wrong in it is logged under this name.
#include "engine/time/Callback.h"

template <class Step>
void Try(const char* what, Step&& step) {
    try {
        step();
    } catch (...) {
        LogFailure(what);
    }
}
