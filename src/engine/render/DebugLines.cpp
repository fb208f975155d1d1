#include "engine/render/DebugLines.h"

#include "engine/Context.h"
#include "engine/time/Clock.h"

namespace {
struct Drawn {
    int frame = 0;
    std::vector<DebugLines::Line> lines;
};
std::vector<DebugLines::Line>& Lines() {
    Drawn& drawn = Context::Of<Drawn>();
    if (std::exchange(drawn.frame, Clock::Frame()) != Clock::Frame()) drawn.lines.clear();
    return drawn.lines;
}
}  // namespace

void DebugLines::Add(Vector3 from, Vector3 to, Color color) { Lines().push_back({from, to, color}); }
const std::vector<DebugLines::Line>& DebugLines::OfThisFrame() { return Lines(); }
