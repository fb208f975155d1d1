#include "engine/platform/Device.h"

#include <mutex>

#include "engine/Context.h"

namespace {
struct State {
    Vector2 screen{720, 1280};
    std::optional<Rect> safe;
    Signal<> onScreenChanged;
    std::string language = "en", region = "US", folder;
    bool reachable = true, display = false, quit = false;
    std::function<void(const std::string&)> openLink;

    std::vector<PointerInput> pushed, pointers;
    std::vector<Key> pushedKeys, keys;
    std::string pushedText, text;
};
State& Get() { return Context::Of<State>(); }

// Other threads may post at any time, also between two contexts.
struct Posted {
    std::mutex lock;
    std::vector<std::pair<int, std::function<void()>>> actions;  // and the number of the game that they belong to
};
Posted& GetPosted() {
    static auto* posted = new Posted;
    return *posted;
}
}  // namespace

Vector2 Device::ScreenSize() { return Get().screen; }
void Device::SetScreenSize(Vector2 pixels) {
    pixels = glm::max(pixels, Vector2(1, 1));
    if (Get().screen == pixels) return;
    Get().screen = pixels;
    Get().safe.reset();
    Get().onScreenChanged();
}
Rect Device::SafeArea() { return Get().safe.value_or(Rect{0, 0, Get().screen.x, Get().screen.y}); }
void Device::SetSafeArea(Rect pixels) {
    Get().safe = pixels;
    Get().onScreenChanged();
}
Signal<>& Device::OnScreenChanged() { return Get().onScreenChanged; }

const std::string& Device::Language() { return Get().language; }
void Device::SetLanguage(std::string code) { Get().language = std::move(code); }
const std::string& Device::Region() { return Get().region; }
void Device::SetRegion(std::string code) { Get().region = std::move(code); }
bool Device::NetworkReachable() { return Get().reachable; }
void Device::SetNetworkReachable(bool reachable) { Get().reachable = reachable; }
const std::string& Device::PlayerFolder() { return Get().folder; }
void Device::SetPlayerFolder(std::string path) { Get().folder = std::move(path); }
bool Device::HasDisplay() { return Get().display; }
void Device::SetHasDisplay(bool has) { Get().display = has; }
void Device::SetLinkOpener(std::function<void(const std::string&)> open) { Get().openLink = std::move(open); }
void Device::OpenLink(const std::string& url) {
    if (Get().openLink)
        Get().openLink(url);
    else
        Log::Info("nobody here can open {}", url);
}
void Device::AskToQuit() { Get().quit = true; }
bool Device::WantsToQuit() { return Get().quit; }

void MainThread::Post(std::function<void()> action) {
    std::lock_guard guard(GetPosted().lock);
    GetPosted().actions.emplace_back(Context::Number(), std::move(action));
}

void MainThread::Step() {
    std::vector<std::pair<int, std::function<void()>>> due;
    {
        std::lock_guard guard(GetPosted().lock);
        due.swap(GetPosted().actions);
    }
    for (auto& [game, action] : due) {
        if (game != Context::Number()) continue;  // it was posted in the last frame of a game that has ended
        try {
            action();
        } catch (...) {
            LogFailure("a posted action");
        }
    }
}

void Input::Push(PointerInput event) { Get().pushed.push_back(event); }
void Input::PushKey(Key key) { Get().pushedKeys.push_back(key); }
void Input::PushText(std::string text) { Get().pushedText += text; }
const std::vector<PointerInput>& Input::PointersThisFrame() { return Get().pointers; }
bool Input::KeyPressed(Key key) { return std::find(Get().keys.begin(), Get().keys.end(), key) != Get().keys.end(); }
const std::string& Input::TextThisFrame() { return Get().text; }
void Input::StepBegin() {
    State& s = Get();
    s.pointers = std::exchange(s.pushed, {});
    s.keys = std::exchange(s.pushedKeys, {});
    s.text = std::exchange(s.pushedText, {});
}
