#pragma once
// The order in which canvases lie on each other, for drawing (back to front) and for taps.
#include <vector>

class Canvas;

namespace UiOrder {
struct Sheet {
    int order;
    Canvas* canvas;  // with what hangs below it, other canvases left out
};
std::vector<Sheet> Sheets();  // back to front
}  // namespace UiOrder
