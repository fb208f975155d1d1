#include "engine/nav/BezierPath.h"

BezierPath::BezierPath(const std::vector<Vector2>& points, bool closed, float roundness) {
    int n = int(points.size());
    if (n == 0) return;
    constexpr int Steps = 16;
    auto at = [&](int i) { return closed ? points[size_t((i % n + n) % n)] : points[size_t(std::clamp(i, 0, n - 1))]; };
    std::vector<size_t> corners;
    int legs = n < 2 ? 0 : closed ? n : n - 1;
    for (int i = 0; i < legs; ++i) {
        Vector2 a = at(i), b = at(i + 1);
        Vector2 before = at(i + 1) - at(i - 1), after = at(i + 2) - at(i);
        float length = glm::distance(a, b) * roundness;
        auto along = [&](Vector2 way) { return glm::length(way) > 1e-6f ? glm::normalize(way) * length : Vector2(0, 0); };
        Vector2 c1 = a + along(before), c2 = b - along(after);
        corners.push_back(line_.size());
        for (int s = 0; s < Steps; ++s) {
            float t = float(s) / Steps, u = 1 - t;
            line_.push_back(a * (u * u * u) + c1 * (3 * u * u * t) + c2 * (3 * u * t * t) + b * (t * t * t));
        }
    }
    if (!closed || legs == 0) corners.push_back(line_.size());
    line_.push_back(at(legs));
    at_.push_back(0);
    for (size_t i = 1; i < line_.size(); ++i) at_.push_back(at_.back() + glm::distance(line_[i - 1], line_[i]));
    for (size_t c : corners) corners_.push_back(at_[c]);
}

// Returns the index of the end point of the straight piece at `distance`. Changes `distance` to the position on that piece, from 0 at its
// start to 1 at its end.
size_t BezierPath::Segment(float& distance) const {
    size_t i = size_t(std::upper_bound(at_.begin(), at_.end(), distance) - at_.begin());
    i = std::clamp<size_t>(i, 1, at_.size() - 1);
    float span = at_[i] - at_[i - 1];
    distance = span > 0 ? Math::Clamp01((distance - at_[i - 1]) / span) : 0;
    return i;
}

Vector2 BezierPath::PointAt(float distance) const {
    if (line_.empty()) return {0, 0};
    if (line_.size() == 1) return line_[0];
    size_t i = Segment(distance);
    return glm::mix(line_[i - 1], line_[i], distance);
}

float BezierPath::AngleAt(float distance) const {
    if (line_.size() < 2) return 0;
    size_t i = Segment(distance);
    Vector2 way = line_[i] - line_[i - 1];
    return Math::Degrees(std::atan2(way.y, way.x));
}

float BezierPath::DistanceOfPoint(int index) const { return index >= 0 && index < int(corners_.size()) ? corners_[size_t(index)] : 0; }

float BezierPath::NearestTo(Vector2 point) const {
    float best = 0, least = std::numeric_limits<float>::max();
    for (size_t i = 1; i < line_.size(); ++i) {
        Vector2 way = line_[i] - line_[i - 1];
        float square = glm::dot(way, way), t = square > 0 ? Math::Clamp01(glm::dot(point - line_[i - 1], way) / square) : 0;
        if (float d = glm::distance(point, line_[i - 1] + way * t); d < least) {
            least = d;
            best = at_[i - 1] + (at_[i] - at_[i - 1]) * t;
        }
    }
    return best;
}
