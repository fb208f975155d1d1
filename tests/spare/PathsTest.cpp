#include <gtest/gtest.h>

#include "spare/geometry/Bezier.h"
#include "spare/geometry/Radar.h"

TEST(Bezier, StaysAtItsEndsOutsideItsDuration) {
    Bezier curve({0, 0, 0}, {4, 0, 0}, {2, 8, 4}, 2);
    EXPECT_EQ(curve.GetPointAt(-1), Vector3(0, 0, 0));
    EXPECT_EQ(curve.GetPointAt(1), Vector3(2, 4, 2));
    EXPECT_EQ(curve.GetPointAt(5), Vector3(4, 0, 0));
    EXPECT_EQ(Bezier({0, 0, 0}, {4, 0, 0}, {2, 8, 4}, 0).GetPointAt(0), Vector3(4, 0, 0)) << "without a duration, the path is at its end";
}

TEST(Radar, ReachesItsEndPoint) {
    Radar flight({0, 0, 0}, {10, 0, 0}, 2, 10);
    EXPECT_EQ(flight.GetPointAt(2), Vector3(10, 0, 0));
    EXPECT_EQ(flight.GetVertex(), Vector3(5, 5, 0));
    EXPECT_FLOAT_EQ(flight.GetSecAroundY(0), 2);
    EXPECT_EQ(flight.GetSecAroundY(5), -1);
    EXPECT_EQ(flight.GetPointAroundY(5), Vector3(0));
    EXPECT_NEAR(flight.GetSpeedAt(0, 0.1f).y, 9.5f, 1e-4f);  // mean speed from 0 to 0.1 s
    EXPECT_NEAR(flight.GetSpeedAt(1, 0.1f).y, 0.5f, 1e-4f);  // mean speed from 0.9 to 1 s
    EXPECT_EQ(flight.GetPointAroundZ(3), Vector3(0)) << "a depth that is never reached gives 0";

    Radar uphill({1, 2, 3}, {4, 6, 9}, 1.5f);
    EXPECT_NEAR(glm::distance(uphill.GetPointAt(1.5f), Vector3(4, 6, 9)), 0, 1e-5f);
    EXPECT_NEAR(uphill.GetPointAroundZ(6).x, 2.5f, 1e-5f);
    EXPECT_NEAR(uphill.GetCurrentPathLastSec(5), 1, 1e-5f);
}

TEST(Radar, FallsStraightDownWithoutADuration) {
    Log::SetQuiet(true);
    Radar flight({1, 2, 3}, {9, 9, 9}, 0, 10);
    Log::SetQuiet(false);
    EXPECT_EQ(flight.GetPointAt(1), Vector3(1, -3, 3));
}
