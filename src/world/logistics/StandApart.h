#pragma once
// Who strolls about stops where nobody else stands or goes.
#include <functional>

#include "engine/Math.h"

class GameObject;
class NavAgent;

// One of the places that `any` names, with room round it if there is such a one; the others are those who walk below `crowd`.
Vector3 StandApart(const GameObject& crowd, const NavAgent& who, const std::function<Vector3()>& any);
