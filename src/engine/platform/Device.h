#pragma once
// What the machine and its player hand to the engine: the window sets the real things, tests and the robot their own.
#include <functional>
#include <string>

#include "engine/Math.h"
#include "engine/time/Callback.h"

namespace Device {
Vector2 ScreenSize();            // pixels
void SetScreenSize(Vector2 pixels);
Rect SafeArea();                 // pixels, y up; the whole screen unless set
void SetSafeArea(Rect pixels);
Signal<>& OnScreenChanged();
Signal<>& OnFocusLost();  // another window is used now; this one may still be seen, and goes on

const std::string& Language();   // "en", "de", "zh-TW" ...
void SetLanguage(std::string code);
const std::string& Region();     // "US"
void SetRegion(std::string code);
bool NetworkReachable();
void SetNetworkReachable(bool reachable);

const std::string& PlayerFolder();  // saves, downloads, logs
void SetPlayerFolder(std::string path);
bool HasDisplay();               // false: nothing is drawn, everything else runs
void SetHasDisplay(bool has);
void OpenLink(const std::string& url);  // logged when nobody can open it
void SetLinkOpener(std::function<void(const std::string&)> open);
void AskToQuit();                // the frame loop's owner ends after this frame
bool WantsToQuit();
}  // namespace Device

// Work handed over by other threads, run at the beginning of the next frame in posting order.
namespace MainThread {
void Post(std::function<void()> action);
void Step();
}  // namespace MainThread

// Fingers and keys. Positions are pixels from the lower left corner.
struct PointerInput {
    enum class Kind { Down, Move, Up, Wheel } kind;
    int finger = 0;       // 0 is the mouse
    Vector2 position;
    float wheel = 0;      // a step pinches by 10 %
};
enum class Key { Back, Enter, Backspace, Delete, Left, Right, Home, End };

namespace Input {
void Push(PointerInput event);
void PushKey(Key key);
void PushText(std::string text);
// During the frame's steps:
const std::vector<PointerInput>& PointersThisFrame();
bool KeyPressed(Key key);        // in this frame
const std::string& TextThisFrame();
void StepBegin();                // takes over what was pushed since the last frame
}  // namespace Input
