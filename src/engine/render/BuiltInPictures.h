#pragma once
// Pictures that the renderer itself needs.
#include "engine/render/Picture.h"

namespace BuiltInPictures {
// One metre of a belt: an arrow in the direction of travel, which is down.
Picture BeltMarks();

constexpr float ShadeReach = 0.75f;   // metres from the outer edge of a soft shade's picture to its centre
constexpr float ShadeSpread = 0.45f;  // metres by which the shade extends beyond the object's foot
// How much light an object takes from the ground around it, as a disc with the radius ShadeReach.
Picture SoftShade();
}  // namespace BuiltInPictures
