#pragma once
// For tools that check the interface: the rows, columns, grids and fitters that will be laid out before the next frame is drawn.
#include <vector>

#include "engine/scene/Ref.h"

class GameObject;

namespace Layout {
const std::vector<Ref<GameObject>>& Waiting();  // may contain an object several times, or an inactive or destroyed one
}  // namespace Layout
