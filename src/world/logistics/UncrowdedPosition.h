#pragma once
// Chooses where people stop, so that they don't all stand in one place.
#include <functional>

#include "engine/Math.h"

class GameObject;
class NavAgent;

// Returns one of the positions that `any` suggests, if possible one that is away from where the other walkers in `crowd` stand or are going.
Vector3 UncrowdedPosition(const GameObject& crowd, const NavAgent& walker, const std::function<Vector3()>& any);
// Returns a random position around a place that many people visit.
Vector3 PositionNear(Vector3 place);
