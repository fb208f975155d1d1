#pragma once
// Runs work on the main thread, at once, after a while, or once something is true.
#include <chrono>
#include <functional>

namespace MainLoop {
void Initialize();  // on the main thread, before anything else here
// At once when called on the main thread, otherwise at the beginning of its next frame.
void Post(std::function<void()> action);
void PostDelayed(std::function<void()> action, std::chrono::milliseconds timeSpan);
// Asked now and then once a second.
void PostDelayed(std::function<void()> action, std::function<bool()> condition);
}  // namespace MainLoop
