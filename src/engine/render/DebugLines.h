#pragma once
// Draws lines in the world for one frame, to show what code computes.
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
