#pragma once
// A parameter type for functions on scene objects: an object, one of its components, or a reference to either. Throws DeadReference for
// null and for a reference whose object was destroyed; the frame loop and the event bus catch that.
#include "engine/scene/Object.h"

class ObjectArg {
public:
    ObjectArg(GameObject* object) : _object(object) {
        if (!object) throw DeadReference("a function was called without an object");
    }
    ObjectArg(const Component* component) : ObjectArg(component ? component->Object() : nullptr) {}
    template <class T>
    ObjectArg(const Ref<T>& reference) : ObjectArg(&*reference) {}

    GameObject* operator->() const { return _object; }
    operator GameObject*() const { return _object; }

private:
    GameObject* _object;
};
