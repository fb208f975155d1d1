#include "engine/tween/Ease.h"

namespace {
// The "In" curve of a family such as Sine or Quad. ApplyEase() computes the family's other curves from it, except OutQuad. Back has a
// formula of its own.
float In(int family, float t) {
    switch (family) {
        case 0: return 1 - std::cos(t * (Math::Pi / 2));
        case 1: return t * t;
        case 2: return t * t * t;
        case 3: return t * t * t * t;
        case 4: return t * t * t * t * t;
        case 5: return t <= 0 ? 0 : std::exp2(10 * (t - 1));
        default: return 1 - std::sqrt(std::max(0.0f, 1 - t * t));
    }
}
}  // namespace

float ApplyEase(Ease ease, float t, float overshoot) {
    if (t <= 0) return 0;
    if (t >= 1) return 1;
    if (ease == Ease::Linear || ease == Ease::Custom) return t;
    if (ease == Ease::OutQuad) return t * (2 - t);  // computed directly, because this is the default
    auto back = [&](float x, float s) { return x * x * ((s + 1) * x - s); };
    if (ease == Ease::InBack) return back(t, overshoot);
    if (ease == Ease::OutBack) return 1 - back(1 - t, overshoot);
    if (ease == Ease::InOutBack) return t < 0.5f ? back(t * 2, overshoot * 1.525f) / 2 : 1 - back(2 - t * 2, overshoot * 1.525f) / 2;
    int index = int(ease) - 1, family = index / 4;
    switch (index % 4) {
        case 0: return In(family, t);
        case 1: return 1 - In(family, 1 - t);
        case 2: return t < 0.5f ? In(family, t * 2) / 2 : 1 - In(family, 2 - t * 2) / 2;
        default: return t < 0.5f ? (1 - In(family, 1 - t * 2)) / 2 : (1 + In(family, t * 2 - 1)) / 2;
    }
}

float Curve::At(float time) const {
    if (points.empty()) return time;
    if (time <= points.front().first) return points.front().second;
    for (size_t i = 1; i < points.size(); ++i) {
        auto [t1, v1] = points[i];
        if (time > t1) continue;
        auto [t0, v0] = points[i - 1];
        float x = t1 > t0 ? (time - t0) / (t1 - t0) : 1;
        return v0 + (v1 - v0) * x * x * (3 - 2 * x);
    }
    return points.back().second;
}
