#pragma once
// Grids of numbers made larger, smaller or soft, throws on level ground, segments and polygons. Grids are rows by
// columns. The asynchronous forms work on another thread; leave the grid alone until they are done.
#include <future>

#include "spare/words/MultiArray.h"
#include "engine/Math.h"

namespace Math2d {
using Grid = MultiArray<float, 2>;

std::future<Grid> ZoomBilinearInterpAsync(Grid array_In, int newWidth, int newHeight);
std::future<Grid> BilinearInterp(Grid array, int length_0, int length_1);
// In place, with a border of r cells left as it is; a circle softens only what lies inside it.
void GaussianBlur(Grid& array, float dev, int r, bool isCircle);
std::future<void> GaussianBlurAsync(Grid& array, float dev, int r, bool isCircle);

// A throw at speed v and an angle in degrees, under a gravity of 9.8.
float ParabolaGetHeight(float angle, float v, float x);
float ParabolaGetMaxDis(float v, float angle);
float ParabolaGetAngle(Vector3 start, Vector3 end, float v);
float ParabolaGetDis(float v, float angle, float height);  // where it comes down through a height; 0 when it never does

// False, and no point, for segments that don't cross or lie on one line.
bool SegmentIntersection(Vector2& intersection, Vector2 p0, Vector2 p1, Vector2 q0, Vector2 q1);
bool IsPointInsidePolygon(Vector2 p, const std::vector<Vector2>& poly, bool containEdge);
}  // namespace Math2d
