#pragma once
// Runs work on the main thread, at once, after a while, or once something is true.
#include <chrono>
#include <functional>

#include "engine/time/Callback.h"

namespace MainLoop {
void Initialize();  // on the main thread, before anything else here
// At once when called on the main thread, otherwise at the beginning of its next frame.
void Post(std::function<void()> action);
// These end with their owners.
void PostDelayed(Callback<void()> action, std::chrono::milliseconds timeSpan);
void PostDelayed(Callback<void()> action, Callback<bool()> condition);  // asked now and then once a second
}  // namespace MainLoop
