#pragma once
// Whom a callback or a tween belongs to.
#include "engine/scene/Object.h"

namespace Owners {
// Whether the id is the object's own, or that of one of its components.
inline bool Holds(const GameObject& object, Tracked::Id id) {
    if (id.stamp == 0) return false;
    auto components = object.Components();
    return object.Identity() == id || std::any_of(components.begin(), components.end(), [&](const Component* c) { return c->Identity() == id; });
}
}  // namespace Owners
