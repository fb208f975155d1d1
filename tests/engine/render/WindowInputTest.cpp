// Events of the desktop, as buttons and text fields receive them.
#include "engine/render/WindowInput.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/assets/Template.h"
#include "engine/platform/Device.h"
#include "engine/render/Window.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Widget.h"

namespace {
struct WindowInputTest : testing::Test {
    void SetUp() override {
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        std::string error;
        window = Window::Open({}, error);
        if (!window) GTEST_SKIP() << "there is no window on this machine: " << error;
        Device::SetScreenSize({window->Width(), window->Height()});
    }
    static GameObject* Build(const char* text) { return Templates::Parse(text, "Test.xml")->Build(); }
    // Sends a mouse event near the middle of the window, one unit further to the right each time, so that the mouse moves.
    void Mouse(SDL_EventType type) {
        SDL_Event event{};
        int x = window->Width() / 2 + ++moves, y = window->Height() / 2;
        event.type = type;
        if (type == SDL_MOUSEMOTION) {
            event.motion.x = x;
            event.motion.y = y;
        } else {
            event.button.button = SDL_BUTTON_LEFT;
            event.button.x = x;
            event.button.y = y;
        }
        Send(event);
    }
    void Press(SDL_Keycode key) {
        SDL_Event event{};
        event.type = SDL_KEYDOWN;
        event.key.keysym.sym = key;
        Send(event);
    }
    void Send(SDL_Event event) {
        SDL_PushEvent(&event);
        WindowInput::PassEvents(*window);
        Engine::Step(0.02);
    }
    Context context;
    std::unique_ptr<Window> window;
    int moves = 0;
};
}  // namespace

// When another window becomes active, this one can miss the mouse's release. A held button must not stay pressed.
TEST_F(WindowInputTest, ReleasesButtonsWhenTheWindowLosesFocus) {
    Tracked owner;
    int clicks = 0;
    auto* button = Build("<Canvas><Image name='Buy' size='200 200' has='Button'/></Canvas>")->Find("Buy")->Get<Button>();
    button->OnClick().Add({&owner, [&] { ++clicks; }});
    int turnsAway = 0;
    Device::OnFocusLost().Add({&owner, [&] { ++turnsAway; }});
    Mouse(SDL_MOUSEBUTTONDOWN);
    ASSERT_TRUE(button->IsPressed());
    EXPECT_EQ(turnsAway, 0);
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    Send(event);
    EXPECT_EQ(turnsAway, 1) << "the loss of focus is reported once, so that timed games can pause";
    Mouse(SDL_MOUSEMOTION);
    EXPECT_FALSE(button->IsPressed());
    Mouse(SDL_MOUSEBUTTONDOWN);  // the player comes back
    Mouse(SDL_MOUSEBUTTONUP);
    EXPECT_EQ(clicks, 1);
}

TEST_F(WindowInputTest, AMovingMouseDoesntReleaseAFinger) {
    auto* button = Build("<Canvas><Image name='Buy' anchor='bottomLeft' pivot='bottomLeft' size='200 200' has='Button'/></Canvas>")->Find("Buy")->Get<Button>();
    SDL_Event event{};
    event.type = SDL_FINGERDOWN;
    event.tfinger.fingerId = 7;
    event.tfinger.x = 0.01f;
    event.tfinger.y = 0.99f;
    Send(event);
    Mouse(SDL_MOUSEMOTION);
    EXPECT_TRUE(button->IsPressed());
}

TEST_F(WindowInputTest, BothEnterKeysEndTyping) {
    GameObject* ui = Build("<Canvas><Image name='Field' size='300 60'><component is='InputField' label='Label'/><Text name='Label' size='280 40'/></Image></Canvas>");
    auto* field = ui->Find("Field")->Get<InputField>();
    for (SDL_Keycode key : {SDLK_RETURN, SDLK_KP_ENTER}) {
        Pointers::Click(*field->Object());
        ASSERT_TRUE(field->IsFocused());
        Press(key);
        EXPECT_FALSE(field->IsFocused()) << SDL_GetKeyName(key);
    }
}

// The desktop can also change the window's size, for example when it places windows side by side. The next start ignores such a size.
TEST_F(WindowInputTest, OnlyADraggedSizeIsThePlayersChoice) {
    SDL_Rect screen{};
    ASSERT_EQ(SDL_GetDisplayBounds(0, &screen), 0);
    const Vector2 full(screen.w, screen.h), before(400, 600);
    struct {
        const char* what;
        std::vector<Vector2> sizes;
        uint32_t milliseconds;  // from one size to the next
        Vector2 chosen;
    } const cases[] = {
        {"dragging an edge", {{410, 600}, {430, 610}, {480, 620}, {500, 640}}, 100, {500, 640}},
        {"maximising and restoring", {full - Vector2(0, 20), before}, 100, before},
        {"windows side by side, several times", {{500, 700}, before, {500, 700}, {300, 700}}, 1000, before},
        {"dragging, then full screen that the desktop doesn't report", {{410, 600}, {430, 610}, {480, 620}, full}, 100, {480, 620}},
        {"dragging until the window is nearly full screen", {{410, 600}, {430, 610}, full - Vector2(1, 0)}, 100, full - Vector2(1, 0)},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        window.reset();
        std::string error;
        window = Window::Open({.width = int(before.x), .height = int(before.y)}, error);
        ASSERT_TRUE(window) << error;
        SDL_Event event{};
        event.type = SDL_WINDOWEVENT;
        event.window.event = SDL_WINDOWEVENT_SIZE_CHANGED;
        for (Vector2 size : c.sizes) {
            SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), int(size.x), int(size.y));
            SDL_FlushEvent(SDL_WINDOWEVENT);  // its time depends on how busy the computer is
            event.window.timestamp += c.milliseconds;
            SDL_PeepEvents(&event, 1, SDL_ADDEVENT, 0, 0);
            window->TakeEvents();
        }
        EXPECT_EQ(window->ChosenSize(), c.chosen);
        EXPECT_FALSE(window->IsMaximised()) << "the next start shows a window of the chosen size";
    }
}
