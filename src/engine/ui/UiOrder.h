#pragma once
// The order in which canvases lie on each other, for drawing (back to front) and for taps.
#include <vector>

#include "engine/Math.h"

class Canvas;
class GameObject;

namespace UiOrder {
struct Sheet {
    int order;
    Canvas* canvas;  // with what hangs below it, other canvases left out
};
std::vector<Sheet> Sheets();  // back to front
// Whether something of an item of a row, column or grid may lie between these corners, in the UI world. What hangs on an
// item may stand out by the item's own size, and is not looked for further away.
bool MayReach(const GameObject& item, Vector2 low, Vector2 high);
}  // namespace UiOrder
