#include "framework/MainLoop.h"

#include "engine/platform/Device.h"
#include "engine/time/Routine.h"

namespace {
std::atomic<std::thread::id> mainThread;

Routine Later(Tracked&, std::shared_ptr<std::function<void()>> action, int milliseconds) {
    co_await Milliseconds(milliseconds);
    (*action)();
}
Routine When(Tracked&, std::shared_ptr<std::function<void()>> action, std::shared_ptr<std::function<bool()>> condition) {
    while (!(*condition)()) co_await Milliseconds(1000);
    (*action)();
}
}  // namespace

void MainLoop::Initialize() { mainThread = std::this_thread::get_id(); }

void MainLoop::Post(std::function<void()> action) {
    if (std::this_thread::get_id() == mainThread)
        action();
    else
        MainThread::Post(std::move(action));
}

void MainLoop::PostDelayed(std::function<void()> action, std::chrono::milliseconds timeSpan) {
    auto kept = std::make_shared<std::function<void()>>(std::move(action));
    Post([kept, timeSpan] { Later(Process, kept, int(timeSpan.count())); });
}

void MainLoop::PostDelayed(std::function<void()> action, std::function<bool()> condition) {
    auto kept = std::make_shared<std::function<void()>>(std::move(action));
    auto test = std::make_shared<std::function<bool()>>(std::move(condition));
    Post([kept, test] { When(Process, kept, test); });
}
