#pragma once
// Hands the game what the window reports: fingers, the wheel, keys, and letters while a text field asks for them.
class Window;

namespace WindowInput {
struct News {
    bool wantsToQuit = false, isTouched = false;
};
News Hand(Window& window);
}  // namespace WindowInput
