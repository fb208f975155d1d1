#include "engine/platform/Device.h"

#include <mutex>

#include "engine/Context.h"

namespace {
struct DeviceState {
    Vector2 screen{720, 1280};
    std::optional<Rect> safe;
    Signal<> onScreenChanged, onFocusLost;
    std::string language = "en", region = "US", folder;
    bool reachable = true, display = false, quit = false;
    std::function<void(const std::string&)> openLink;

    std::vector<PointerInput> pushed, pointers;
    std::vector<Key> pushedKeys, keys;
    std::string pushedText, text;
};
DeviceState& TheDevice() { return Context::Of<DeviceState>(); }

// Not in the context, because other threads may post at any time, even between two contexts.
struct Posted {
    std::mutex lock;
    std::vector<std::pair<int, std::function<void()>>> actions;  // with the number of the context that each belongs to
};
Posted& GetPosted() {
    static auto* posted = new Posted;
    return *posted;
}
}  // namespace

Vector2 Device::ScreenSize() { return TheDevice().screen; }
void Device::SetScreenSize(Vector2 pixels) {
    pixels = glm::max(pixels, Vector2(1, 1));
    if (TheDevice().screen == pixels) return;
    TheDevice().screen = pixels;
    TheDevice().safe.reset();
    TheDevice().onScreenChanged();
}
Rect Device::SafeArea() { return TheDevice().safe.value_or(Rect{0, 0, TheDevice().screen.x, TheDevice().screen.y}); }
void Device::SetSafeArea(Rect pixels) {
    TheDevice().safe = pixels;
    TheDevice().onScreenChanged();
}
Signal<>& Device::OnScreenChanged() { return TheDevice().onScreenChanged; }
Signal<>& Device::OnFocusLost() { return TheDevice().onFocusLost; }

const std::string& Device::Language() { return TheDevice().language; }
void Device::SetLanguage(std::string code) { TheDevice().language = std::move(code); }
const std::string& Device::Region() { return TheDevice().region; }
void Device::SetRegion(std::string code) { TheDevice().region = std::move(code); }
bool Device::NetworkReachable() { return TheDevice().reachable; }
void Device::SetNetworkReachable(bool reachable) { TheDevice().reachable = reachable; }
const std::string& Device::PlayerFolder() { return TheDevice().folder; }
void Device::SetPlayerFolder(std::string path) { TheDevice().folder = std::move(path); }
bool Device::HasDisplay() { return TheDevice().display; }
void Device::SetHasDisplay(bool has) { TheDevice().display = has; }
void Device::SetLinkOpener(std::function<void(const std::string&)> open) { TheDevice().openLink = std::move(open); }
void Device::OpenLink(const std::string& url) {
    if (TheDevice().openLink)
        TheDevice().openLink(url);
    else
        Log::Info("there is no program to open {}", url);
}
void Device::AskToQuit() { TheDevice().quit = true; }
bool Device::WantsToQuit() { return TheDevice().quit; }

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
        if (game != Context::Number()) continue;  // it was posted for a game that has ended
        try {
            action();
        } catch (...) {
            LogFailure("a posted action");
        }
    }
}

void Input::Push(PointerInput event) { TheDevice().pushed.push_back(event); }
void Input::PushKey(Key key) { TheDevice().pushedKeys.push_back(key); }
void Input::PushText(std::string text) { TheDevice().pushedText += text; }
const std::vector<PointerInput>& Input::PointersThisFrame() { return TheDevice().pointers; }
bool Input::KeyPressed(Key key) { return std::find(TheDevice().keys.begin(), TheDevice().keys.end(), key) != TheDevice().keys.end(); }
const std::string& Input::TextThisFrame() { return TheDevice().text; }
void Input::StepBegin() {
    DeviceState& s = TheDevice();
    s.pointers = std::exchange(s.pushed, {});
    s.keys = std::exchange(s.pushedKeys, {});
    s.text = std::exchange(s.pushedText, {});
}
