#pragma once
// A smooth, flat path through points, made of Bezier curves, for the route on the chart of the sailing adventure. A position on it is the
// distance along it from its first point.
#include <vector>

#include "engine/Math.h"

class BezierPath {
public:
    BezierPath() = default;
    explicit BezierPath(const std::vector<Vector2>& points, bool closed = false, float roundness = 0.3f);
    float Length() const { return at_.empty() ? 0 : at_.back(); }
    Vector2 PointAt(float distance) const;
    float AngleAt(float distance) const;       // degrees counter-clockwise; 0 points to the right
    float DistanceOfPoint(int index) const;    // `index`: position in the constructor's `points`
    float NearestTo(Vector2 point) const;

private:
    size_t Segment(float& distance) const;
    std::vector<Vector2> line_;
    std::vector<float> at_, corners_;
};
