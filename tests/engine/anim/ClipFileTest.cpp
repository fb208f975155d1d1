#include <gtest/gtest.h>

#include "engine/anim/ClipPlayer.h"

// A lamp that turns endlessly: each round ends 360 degrees after its start, and the lamp must not slow down there.
TEST(ClipFile, FullTurnsKeepTheirSpeedAcrossTheLoop) {
    ClipFile file = ClipFile::Parse("clip turn 6 loop\n  Light turn 0: 0 0 0, 2: 0 120 0, 4: 0 240 0, 6: 0 360 0\n");
    const auto& track = file.clips.at(0).tracks.at(0);
    for (float t : {0.01f, 1.0f, 3.3f, 5.99f}) EXPECT_NEAR(track.At(t, 6, true).y, 60 * t, 0.01f) << t;
}
