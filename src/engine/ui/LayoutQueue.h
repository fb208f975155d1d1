#pragma once
// For tools that look at what the interface does: which rows, columns and fitted texts will be laid out anew before the next picture.
#include <vector>

#include "engine/scene/Ref.h"

class GameObject;

namespace Layout {
const std::vector<Ref<GameObject>>& Waiting();  // some more than once; perhaps gone since
}  // namespace Layout
