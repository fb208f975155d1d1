#pragma once
#include "core/ObjectArg.h"

namespace ComponentExtensions {
// The rectangle of a UI component; none for components of the world.
inline UiRect* rectTransform(ObjectArg cp) { return cp->Rect(); }
// From one range to another, also beyond their ends.
inline float Remap(float value, float from1, float to1, float from2, float to2) {
    return (value - from1) / (to1 - from1) * (to2 - from2) + from2;
}
}  // namespace ComponentExtensions
