#include "spare/geometry/GetCenterPointFunction.h"

namespace {
using Points = std::vector<Vector2>;

struct Bounds {
    Vector2 min{0}, max{0};
    explicit Bounds(const Points& points) {
        if (!points.empty()) min = max = points[0];
        for (Vector2 point : points) {
            min = glm::min(min, point);
            max = glm::max(max, point);
        }
    }
};

Points FromAbove(const std::vector<Vector3>& points) {
    Points flat;
    for (const Vector3& point : points) flat.emplace_back(point.x, point.z);
    return flat;
}
}  // namespace

float GetCenterPointFunction::GetMinX(const Points& mPoints) { return Bounds(mPoints).min.x; }
float GetCenterPointFunction::GetMaxX(const Points& mPoints) { return Bounds(mPoints).max.x; }
float GetCenterPointFunction::GetMinY(const Points& mPoints) { return Bounds(mPoints).min.y; }
float GetCenterPointFunction::GetMaxY(const Points& mPoints) { return Bounds(mPoints).max.y; }

Vector2 GetCenterPointFunction::GetCenterPoint(const Points& mPoints) {
    Bounds bounds(mPoints);
    return (bounds.min + bounds.max) * 0.5f;
}
Vector2 GetCenterPointFunction::GetCenterPoint(const std::vector<Vector3>& p) { return GetCenterPoint(FromAbove(p)); }

Vector2 GetCenterPointFunction::GetCenterOfGravityPoint(const Points& mPoints) {
    float area = 0;
    Vector2 sum(0);
    for (size_t i = 1; i <= mPoints.size(); ++i) {
        Vector2 cur = mPoints[i % mPoints.size()], prev = mPoints[i - 1];
        float c = (cur.x * prev.y - cur.y * prev.x) * 0.5f;
        area += c;
        sum += (cur + prev) * c / 3.0f;
    }
    return sum / area;
}
Vector2 GetCenterPointFunction::GetCenterOfGravityPoint(const std::vector<Vector3>& p) { return GetCenterOfGravityPoint(FromAbove(p)); }

bool GetCenterPointFunction::GetPointInArea(Vector3 point, const std::vector<Vector3>& p) {
    Bounds bounds(FromAbove(p));
    return point.x >= bounds.min.x && point.x <= bounds.max.x && point.z >= bounds.min.y && point.z <= bounds.max.y;
}
