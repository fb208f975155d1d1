#pragma once
// Builds widgets on a canvas, and simulates a finger on a screen of 720 x 1280 pixels.
#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/assets/Template.h"
#include "engine/platform/Device.h"
#include "engine/ui/Widget.h"

struct WidgetFixture : testing::Test {
    Context context;
    Tracked owner;
    GameObject* Build(const std::string& text) { return Templates::Parse("<Canvas>" + text + "</Canvas>", "Test.xml")->Build(); }
    void Finger(PointerInput::Kind kind, Vector2 at = {360, 640}) {
        Input::Push({kind, 0, at});
        Engine::Step(1.0 / 60);
    }
    void Tap(Vector2 at = {360, 640}) {
        Finger(PointerInput::Kind::Down, at);
        Finger(PointerInput::Kind::Up, at);
    }
    void Drag(Vector2 from, Vector2 by) {
        Finger(PointerInput::Kind::Down, from);
        for (int i = 1; i <= 10; ++i) Finger(PointerInput::Kind::Move, from + by * (float(i) / 10));
        Finger(PointerInput::Kind::Up, from + by);
    }
};
