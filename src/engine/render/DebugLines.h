#pragma once
// Lines in the world that stand for one frame, to see what code reckons with.
#include <vector>

#include "engine/Math.h"

namespace DebugLines {
struct Line {
    Vector3 from, to;
    ::Color color;
};
void Add(Vector3 from, Vector3 to, Color color);
const std::vector<Line>& OfThisFrame();
}  // namespace DebugLines
