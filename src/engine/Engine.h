#pragma once
// The frame: every step in its order, with or without a window.
#include <functional>

namespace Engine {
// Real seconds since the last frame; the same seconds give the same results, drawn or not.
void Step(double seconds);
// Steps as often as needed for this much time, at 60 frames a second.
void Run(double seconds);
void Pause();
void Resume(double secondsAway);
void Quit();
// Drawing hangs on the end of the frame when there is a display.
void SetDraw(std::function<void()> draw);
}  // namespace Engine
