#pragma once
// Where people stop who stroll about: not where others stand.
#include <functional>

#include "engine/Math.h"

class GameObject;
class NavAgent;

// One of the places that `any` names, with room round it if there is such a one; the others are those who walk below `crowd`.
Vector3 UncrowdedPosition(const GameObject& crowd, const NavAgent& who, const std::function<Vector3()>& any);
// Somewhere round a place to which many go.
Vector3 PositionNear(Vector3 place);
