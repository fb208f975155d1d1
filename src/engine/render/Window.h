#pragma once
// The window, or the hidden surface that stands for it on a machine without a display, with its GL context. What the
// player does arrives as plain data; coordinates are pixels from the lower left corner.
#include <memory>
#include <string>
#include <vector>

#include "engine/Math.h"

struct WindowEvent {
    enum class Kind {
        PointerDown, PointerMove, PointerUp,  // pointer: 0 is the mouse, the others are fingers
        Wheel,                                // position, amount
        KeyDown, KeyUp,                       // key: "Escape", "A", "Back"; repeat while held
        Text,                                 // text typed by the player, UTF-8
        LostFocus,                            // another window is used now, and hears when a button is let go
        Quit,
    };
    Kind kind = Kind::Quit;
    int pointer = 0;
    Vector2 position{0, 0};
    float amount = 0;
    std::string key;
    bool repeat = false;
    std::string text;
};

struct WindowSettings {
    std::string title = "Tidemill";
    int width = 540, height = 960;  // units of the desktop; 0: as large as looks well there
    bool verticalSync = true;
    bool resizable = true;
};

class Window {
public:
    // Null when no window or no usable GL context can be had; `error` then says why.
    static std::unique_ptr<Window> Open(const WindowSettings& settings, std::string& error);
    ~Window();
    // What a window gets that may have this room, its title bar included: what was wished for, as far as it fits.
    static Vector2 SizeWithin(Vector2 room, Vector2 wish);

    int Width() const;   // pixels that are drawn, not the units of the desktop
    int Height() const;
    Vector2 DesktopSize() const;
    bool IsSeen() const;       // false for the hidden surface
    bool IsMinimised() const;  // or a phone shows another app
    bool IsMaximised() const;  // or in full screen, which the desktop may not tell
    // The least time from one frame to the next: as the display shows them, and fewer while another window is used.
    double FrameSeconds() const;
    // Free of notch and rounded corners; the whole window until set.
    Rect SafeArea() const;
    void SetSafeArea(const Rect& area);

    // What has happened since the last call, oldest first.
    std::vector<WindowEvent> TakeEvents();
    void StartTextInput(const Rect& where);  // shows a phone's keyboard
    void StopTextInput();
    bool TakesText() const;
    void Type(const std::string& text);      // as the keyboard does: nothing arrives unless text is taken
    void Show();  // puts the frame that was drawn on the screen
    void SetTitle(const std::string& title);
    void SetIcon(int width, int height, const unsigned char* pixels);  // RGBA, colours multiplied by alpha
    void ComeToFront();
    // In a box of the desktop's own; returns when the player has closed it.
    static void ShowMessageBox(const std::string& sentence);
    static void Copy(const std::string& text);  // for other programs to paste
    // In the player's browser; logged when there is none.
    static void OpenLink(const std::string& url);

private:
    struct Impl;
    explicit Window(std::unique_ptr<Impl> impl);
    static std::unique_ptr<Window> Try(const WindowSettings& settings, std::string& error);
    std::unique_ptr<Impl> impl_;
};
