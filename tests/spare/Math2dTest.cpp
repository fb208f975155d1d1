#include "spare/geometry/Math2d.h"

#include <gtest/gtest.h>

#include "spare/geometry/GetCenterPointFunction.h"

namespace {
Math2d::Grid Make(int rows, int columns, std::vector<float> values) {
    Math2d::Grid grid({rows, columns});
    for (int i = 0; i < rows * columns; ++i) grid[{i / columns, i % columns}] = values[size_t(i)];
    return grid;
}
}  // namespace

TEST(Math2d, ResamplesGrids) {
    Math2d::Grid small = Make(2, 2, {1, 2, 3, 6});
    Math2d::Grid zoomed = Math2d::ZoomBilinearInterpAsync(small, 4, 4).get();
    EXPECT_EQ((zoomed[{1, 1}]), 3);  // the mean of all four cells
    EXPECT_EQ((zoomed[{1, 2}]), 2);  // the last column of `small` isn't interpolated
    EXPECT_EQ((zoomed[{3, 3}]), 6);

    Math2d::Grid large = Make(3, 3, {0, 1, 2, 3, 4, 5, 6, 7, 8});
    EXPECT_EQ(Math2d::BilinearInterp(large, 2, 2).get(), Make(2, 2, {0, 1.5f, 4.5f, 6}));
    EXPECT_EQ(Math2d::BilinearInterp(large, 3, 3).get(), large);  // nothing beyond the edge is read
}

TEST(Math2d, BlursGridsExceptTheirBorder) {
    Math2d::Grid grid = Make(3, 3, {0, 0, 0, 0, 9, 0, 0, 0, 0});
    Math2d::GaussianBlur(grid, 1.5f, 1, false);
    EXPECT_NEAR((grid[{1, 1}]), 9 * 0.1478f, 0.01f);
    EXPECT_EQ((grid[{0, 1}]), 0);

    Math2d::Grid even({9, 9}, 5.0f), async = even;
    even[{4, 4}] = async[{4, 4}] = 50;
    Math2d::GaussianBlur(even, 1, 2, true);
    Math2d::GaussianBlurAsync(async, 1, 2, true).get();
    EXPECT_EQ(even, async);
    EXPECT_EQ((even[{2, 2}]), 5) << "cells outside the circle aren't blurred";
    EXPECT_GT((even[{4, 5}]), 5);
}

TEST(Math2d, CalculatesHeightsAndDistancesOfThrows) {
    float range = Math2d::ParabolaGetMaxDis(10, 30);
    EXPECT_NEAR(Math2d::ParabolaGetHeight(30, 10, range), 0, 1e-4f);
    EXPECT_NEAR(Math2d::ParabolaGetAngle({0, 0, 0}, {range, 0, 0}, 10), 30, 1e-3f);
    EXPECT_NEAR(Math2d::ParabolaGetDis(10, 30, 0), range, 1e-4f);
    float x = Math2d::ParabolaGetDis(10, 30, 1);
    EXPECT_NEAR(Math2d::ParabolaGetHeight(30, 10, x), 1, 1e-4f);
    EXPECT_GT(x, range / 2) << "the point is on the way down";
    EXPECT_EQ(Math2d::ParabolaGetDis(10, 30, 5), 0);
}

TEST(Math2d, FindsPointsInsidePolygons) {
    std::vector<Vector2> hook = {{0, 0}, {4, 0}, {4, 4}, {2, 4}, {2, 2}, {0, 2}};
    struct { Vector2 point; bool open, closed; } cases[] = {
        {{1, 1}, true, true}, {{3, 3}, true, true}, {{1, 3}, false, false}, {{5, 1}, false, false}, {{4, 1}, false, true}, {{2, 2}, false, true}, {{1, 2}, false, true}};
    for (int winding = 0; winding < 2; ++winding) {
        for (const auto& c : cases) {
            EXPECT_EQ(Math2d::IsPointInsidePolygon(c.point, hook, false), c.open) << c.point.x << " " << c.point.y;
            EXPECT_EQ(Math2d::IsPointInsidePolygon(c.point, hook, true), c.closed) << c.point.x << " " << c.point.y;
        }
        std::reverse(hook.begin(), hook.end());
    }
    EXPECT_FALSE(Math2d::IsPointInsidePolygon({0, 0}, {}, true));
}

TEST(Math2d, FindsWhereSegmentsCross) {
    struct { Vector2 p0, p1, q0, q1; bool crosses; Vector2 at; } cases[] = {
        {{0, 0}, {4, 4}, {0, 4}, {4, 0}, true, {2, 2}}, {{0, 0}, {4, 0}, {4, -1}, {4, 1}, true, {4, 0}},
        {{0, 0}, {1, 1}, {0, 4}, {4, 0}, false, {0, 0}}, {{0, 0}, {4, 0}, {0, 1}, {4, 1}, false, {0, 0}}, {{1, 1}, {1, 1}, {0, 0}, {2, 2}, false, {0, 0}}, {{3, 3}, {4, 4}, {0, 4}, {4, 0}, false, {0, 0}}};
    for (const auto& c : cases) {
        Vector2 at(9, 9);
        EXPECT_EQ(Math2d::SegmentIntersection(at, c.p0, c.p1, c.q0, c.q1), c.crosses);
        EXPECT_EQ(at, c.at);
    }
}

TEST(GetCenterPointFunction, FindsCentresAndBounds) {
    using namespace GetCenterPointFunction;
    std::vector<Vector3> triangle = {{0, 5, 0}, {6, 9, 0}, {0, 7, 3}};
    EXPECT_EQ(GetCenterPoint(triangle), Vector2(3, 1.5f));
    EXPECT_EQ(GetCenterOfGravityPoint(triangle), Vector2(2, 1));
    EXPECT_EQ(GetCenterOfGravityPoint(std::vector<Vector2>{{0, 0}, {3, 0}, {6, 0}, {6, 6}, {0, 6}}), Vector2(3, 3)) << "an additional corner on an edge changes nothing";
    EXPECT_TRUE(GetPointInArea({6, -1, 3}, triangle));
    EXPECT_FALSE(GetPointInArea({3, 6, 3.1f}, triangle));
    EXPECT_TRUE(GetPointInArea({0, 1, 0}, {}));
}
