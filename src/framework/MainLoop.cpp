#include "framework/MainLoop.h"

#include <atomic>
#include <thread>

#include "engine/platform/Device.h"
#include "engine/time/Routine.h"

namespace {
std::atomic<std::thread::id> mainThread;

Routine RunLater(Tracked&, Callback<void()> action, int milliseconds) {
    co_await Milliseconds(milliseconds);
    action();
}
Routine RunWhen(Tracked&, Callback<void()> action, Callback<bool()> condition) {
    while (action.IsAlive() && condition.IsAlive()) {
        if (condition()) {
            action();
            co_return;
        }
        co_await Milliseconds(1000);
    }
}
}  // namespace

void MainLoop::Initialize() { mainThread = std::this_thread::get_id(); }

void MainLoop::Post(std::function<void()> action) {
    if (std::this_thread::get_id() == mainThread)
        action();
    else
        MainThread::Post(std::move(action));
}

void MainLoop::PostDelayed(Callback<void()> action, std::chrono::milliseconds timeSpan) {
    Post([action, timeSpan] { RunLater(NoOwner, action, int(timeSpan.count())); });
}

void MainLoop::PostDelayed(Callback<void()> action, Callback<bool()> condition) {
    Post([action, condition] { RunWhen(NoOwner, action, condition); });
}
