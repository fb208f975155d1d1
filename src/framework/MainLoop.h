#pragma once
// Runs actions on the main thread: immediately, after a delay, or once a condition is true.
#include <chrono>
#include <functional>

#include "engine/time/Callback.h"

namespace MainLoop {
void Initialize();  // call it first, on the main thread
// Runs immediately if called on the main thread, otherwise at the beginning of the next frame.
void Post(std::function<void()> action);
// Delayed actions are dropped when their owners are destroyed.
void PostDelayed(Callback<void()> action, std::chrono::milliseconds timeSpan);
void PostDelayed(Callback<void()> action, Callback<bool()> condition);  // checks the condition immediately, then once a second
}  // namespace MainLoop
