#include "tutorial/MovingHole.h"

#include <gtest/gtest.h>

TEST(MovingHoleTest, CirclesCloseInStepByStep) {
    MovingHole hole;
    hole.Open({100, 50}, MovingHole::Shape::Circle);
    EXPECT_EQ(hole.Current(), Vector4(100, 50, 2000, 0));
    for (float radius = 1900; radius >= 200; radius -= 100) {
        hole.Step();
        ASSERT_EQ(hole.Current(), Vector4(100, 50, radius, 0));
        ASSERT_FALSE(hole.HasArrived());
    }
    hole.Step();
    EXPECT_EQ(hole.Current(), Vector4(100, 50, 200, 2000));
    EXPECT_TRUE(hole.HasArrived());
}

TEST(MovingHoleTest, RectanglesCloseInOnTheirTarget) {
    struct {
        float width;
        int frames;
    } const cases[] = {{400, 30}, {20, 1}};
    for (const auto& c : cases) {
        MovingHole hole;
        hole.Open({0, 0}, MovingHole::Shape::Rectangle, {c.width, 200});
        EXPECT_EQ(hole.Current(), Vector4(0, 0, 2000, 2000));
        int frames = 0;
        while (!hole.HasArrived() && frames < 100) hole.Step(), ++frames;
        EXPECT_EQ(frames, c.frames);
        EXPECT_EQ(hole.Current(), Vector4(-c.width / 2, -100, c.width / 2, 100));
    }
}

// The hole follows when the camera moves, or when a row slides in.
TEST(MovingHoleTest, FollowsItsTarget) {
    for (auto shape : {MovingHole::Shape::Circle, MovingHole::Shape::Rectangle}) {
        MovingHole moved, still;
        moved.Open({0, 0}, shape, {100, 100});
        still.Open({30, -40}, shape, {100, 100});
        for (int i = 0; i < 60; ++i) {
            if (i == 7) moved.MoveTo({30, -40});
            moved.Step(), still.Step();
        }
        EXPECT_LT(glm::distance(moved.Current(), still.Current()), 0.01f);
    }
}
