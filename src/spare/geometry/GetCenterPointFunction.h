#pragma once
// Centres and bounds of sets of points. Points of the world count with x and z, seen from above.
#include "engine/Math.h"

namespace GetCenterPointFunction {
// 0 without points.
float GetMinX(const std::vector<Vector2>& mPoints);
float GetMaxX(const std::vector<Vector2>& mPoints);
float GetMinY(const std::vector<Vector2>& mPoints);
float GetMaxY(const std::vector<Vector2>& mPoints);

Vector2 GetCenterPoint(const std::vector<Vector2>& mPoints);  // of the box around them
Vector2 GetCenterPoint(const std::vector<Vector3>& p);
Vector2 GetCenterOfGravityPoint(const std::vector<Vector2>& mPoints);  // of the polygon with these corners
Vector2 GetCenterOfGravityPoint(const std::vector<Vector3>& p);
bool GetPointInArea(Vector3 point, const std::vector<Vector3>& p);  // in the box around them
}  // namespace GetCenterPointFunction
