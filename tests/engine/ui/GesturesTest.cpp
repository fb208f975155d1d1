#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/assets/Template.h"
#include "engine/platform/Device.h"
#include "engine/ui/Gestures.h"

struct GesturesTest : testing::Test {
    Context context;
    Tracked owner;
    std::string log;
    float spread = 1, pixels = 0;
    int ends = 0;
    GesturesTest() {
        Templates::Parse("<Canvas><Image anchor='bottom' pivot='bottom' size='720 100'/></Canvas>", "Bar.xml")->Build();
        Gestures::OnTap().Add({&owner, [this](Vector2 at) { log += fmt::format("tap {} ", at.y); }});
        Gestures::OnDrag().Add({&owner, [this](Vector2, Vector2 way) { log += fmt::format("drag {} ", way.x); }});
        Gestures::OnDragEnd().Add({&owner, [this](Vector2 speed) { log += speed.x > 0 ? "right " : "rest "; }});
        Gestures::OnPinch().Add({&owner, [this](const Gestures::Pinch& pinch) {
                                    spread *= pinch.factor;
                                    pixels += pinch.pixels;
                                }});
        Gestures::OnPinchEnd().Add({&owner, [this] { ++ends; }});
    }
    void Finger(PointerInput::Kind kind, Vector2 at, int finger = 0) {
        Input::Push({kind, finger, at});
        Engine::Step(1.0 / 60);
    }
};

TEST_F(GesturesTest, ReportsTouchesThatNoWidgetTakes) {
    using Kind = PointerInput::Kind;
    for (float y : {640.0f, 50.0f}) {
        Finger(Kind::Down, {300, y});
        Finger(Kind::Up, {303, y});
    }
    EXPECT_EQ(std::exchange(log, ""), "tap 640 ");
    Finger(Kind::Down, {300, 640});
    Finger(Kind::Move, {340, 640});
    Finger(Kind::Move, {400, 50});  // also drags over the bar, because it began in the world
    Finger(Kind::Up, {400, 50});
    EXPECT_EQ(std::exchange(log, ""), "drag 40 drag 60 right ");
    Finger(Kind::Down, {300, 600});
    Finger(Kind::Down, {300, 700}, 1);
    Finger(Kind::Move, {300, 800}, 1);
    EXPECT_EQ(ends, 0);
    Finger(Kind::Up, {300, 800}, 1);
    EXPECT_EQ(ends, 1);
    Finger(Kind::Move, {340, 600});
    Finger(Kind::Up, {340, 600});
    EXPECT_NEAR(spread, 2, 1e-4f);
    EXPECT_EQ(log, "");  // a pinch isn't a tap, and the remaining finger doesn't drag immediately
    Finger(Kind::Down, {300, 600});
    Finger(Kind::Move, {340, 600});
    Finger(Kind::Down, {300, 700}, 1);  // a second finger ends the drag of the first one
    EXPECT_EQ(std::exchange(log, ""), "drag 40 rest ");
    Finger(Kind::Up, {300, 700}, 1);
    Finger(Kind::Up, {340, 600});
    EXPECT_EQ(log, "");
    ends = 1;
    Input::Push({Kind::Wheel, 0, {300, 50}, 1});
    Engine::Step(1.0 / 60);
    EXPECT_NEAR(spread, 2, 1e-4f) << "the wheel over a widget doesn't zoom the world behind it";
    EXPECT_EQ(ends, 1);
    Input::Push({Kind::Wheel, 0, {300, 640}, 1});
    Engine::Step(1.0 / 60);
    EXPECT_NEAR(spread, 2.2f, 1e-4f);
    EXPECT_EQ(pixels, 100 + 75);
    EXPECT_EQ(ends, 2);
}

// A thumb that has rested at the screen's edge for a second doesn't keep another finger from tapping.
TEST_F(GesturesTest, ReportsTapsBesideARestingThumb) {
    using Kind = PointerInput::Kind;
    struct {
        double rests;
        float moves;  // how far the thumb moves while the other finger is on the screen
        const char* heard;
    } const cases[] = {{1.1, 0, "tap 640 "}, {0.3, 0, ""}, {1.1, 60, ""}};
    for (const auto& c : cases) {
        Finger(Kind::Down, {20, 300}, 1);
        Engine::Run(c.rests);
        Finger(Kind::Down, {400, 640}, 2);
        if (c.moves > 0) Finger(Kind::Move, {20 + c.moves, 300}, 1);
        Finger(Kind::Up, {400, 640}, 2);
        EXPECT_EQ(std::exchange(log, ""), c.heard) << c.rests << ' ' << c.moves;
        Finger(Kind::Up, {20 + c.moves, 300}, 1);
        EXPECT_EQ(std::exchange(log, ""), "") << "the thumb itself taps nothing";
        Engine::Run(1);
    }
}

TEST_F(GesturesTest, DragsWithTheFingerThatRemainsAfterAPinch) {
    using Kind = PointerInput::Kind;
    for (double stays : {0.05, 0.2}) {
        Finger(Kind::Down, {300, 600}, 1);
        Finger(Kind::Down, {300, 700}, 2);
        Finger(Kind::Move, {300, 800}, 2);
        Finger(Kind::Up, {300, 800}, 2);
        Engine::Run(stays);
        Finger(Kind::Move, {340, 600}, 1);
        Finger(Kind::Up, {340, 600}, 1);
        EXPECT_EQ(std::exchange(log, ""), stays < 0.15 ? "" : "drag 40 right ") << stays;
    }
}

// Slow hands hold the mouse button for seconds. A finger that stays longer than a second is a resting thumb.
TEST_F(GesturesTest, OnlyFingersHaveALongestTap) {
    using Kind = PointerInput::Kind;
    for (auto [finger, lasts, heard] : {std::tuple(1, 0.9, "tap 640 "), {1, 1.2, ""}, {0, 5.0, "tap 640 "}}) {
        Finger(Kind::Down, {300, 640}, finger);
        Engine::Run(lasts);
        Finger(Kind::Up, {300, 640}, finger);
        EXPECT_EQ(std::exchange(log, ""), heard) << "finger " << finger << ", " << lasts << " s";
    }
}

// A panel has closed under the player's finger: they may drag the world behind it, but haven't tapped it.
TEST_F(GesturesTest, IgnoresQuickTapsBehindAClosedPanel) {
    using Kind = PointerInput::Kind;
    GameObject* panel = Templates::Parse("<Canvas><Image size='720 1280' has='Button'/></Canvas>", "Panel.xml")->Build();
    for (int i = 0; i < 3; ++i) {
        Finger(Kind::Down, {300, 640});
        Finger(Kind::Up, {300, 640});
        panel->SetActive(false);
    }
    EXPECT_EQ(log, "");
    Finger(Kind::Down, {300, 640});
    Finger(Kind::Move, {340, 640});
    Finger(Kind::Up, {340, 640});
    EXPECT_EQ(std::exchange(log, ""), "drag 40 right ");
    Engine::Run(0.5);
    Finger(Kind::Down, {300, 640});
    Finger(Kind::Up, {300, 640});
    EXPECT_EQ(log, "tap 640 ");
}
