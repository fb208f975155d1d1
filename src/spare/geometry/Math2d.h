#pragma once
// Functions for grids (resizing and blurring), the flight of thrown bodies, segments and polygons. Grids are rows by columns. Functions that
// return a future work on another thread. Of these, GaussianBlurAsync() changes the caller's grid: don't use the grid until it is done.
#include <future>

#include "spare/words/MultiArray.h"
#include "engine/Math.h"

namespace Math2d {
using Grid = MultiArray<float, 2>;

std::future<Grid> ZoomBilinearInterpAsync(Grid array_In, int newWidth, int newHeight);
std::future<Grid> BilinearInterp(Grid array, int length_0, int length_1);
// Blurs the grid in place, except for a border of `r` cells. With isCircle, only the cells inside a circle are blurred.
void GaussianBlur(Grid& array, float dev, int r, bool isCircle);
std::future<void> GaussianBlurAsync(Grid& array, float dev, int r, bool isCircle);

// The next functions calculate the flight of a body that is thrown with the speed `v`. Angles are in degrees, and the gravity is 9.8.
float ParabolaGetHeight(float angle, float v, float x);
float ParabolaGetMaxDis(float v, float angle);
float ParabolaGetAngle(Vector3 start, Vector3 end, float v);
float ParabolaGetDis(float v, float angle, float height);  // distance where the body falls to `height`; 0 above its highest point

// Returns false and the point (0, 0) when the segments are parallel or don't cross.
bool SegmentIntersection(Vector2& intersection, Vector2 p0, Vector2 p1, Vector2 q0, Vector2 q1);
bool IsPointInsidePolygon(Vector2 p, const std::vector<Vector2>& poly, bool containEdge);
}  // namespace Math2d
