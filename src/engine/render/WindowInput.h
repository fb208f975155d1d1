#pragma once
// Passes the window's events to the game: mouse and fingers, the wheel, keys, and typed text while a text field wants it.
class Window;

namespace WindowInput {
struct Result {
    bool wantsToQuit = false, isTouched = false;
};
Result PassEvents(Window& window);
}  // namespace WindowInput
