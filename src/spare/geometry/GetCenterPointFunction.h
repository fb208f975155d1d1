#pragma once
// Centres and bounds of sets of points. For points of the world, x and z count, as seen from above.
#include "engine/Math.h"

namespace GetCenterPointFunction {
// All four return 0 when there are no points.
float GetMinX(const std::vector<Vector2>& mPoints);
float GetMaxX(const std::vector<Vector2>& mPoints);
float GetMinY(const std::vector<Vector2>& mPoints);
float GetMaxY(const std::vector<Vector2>& mPoints);

Vector2 GetCenterPoint(const std::vector<Vector2>& mPoints);  // centre of the box around the points
Vector2 GetCenterPoint(const std::vector<Vector3>& p);
Vector2 GetCenterOfGravityPoint(const std::vector<Vector2>& mPoints);  // centre of gravity of the polygon with these corners
Vector2 GetCenterOfGravityPoint(const std::vector<Vector3>& p);
bool GetPointInArea(Vector3 point, const std::vector<Vector3>& p);  // whether `point` is in the rectangle around `p`, seen from above
}  // namespace GetCenterPointFunction
