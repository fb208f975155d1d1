#pragma once
// What operations on scene objects take: an object, one of its components, or a reference to either. A missing or
// destroyed one is a DeadReference, which the frame loop and the event bus contain.
#include "engine/scene/Object.h"

class ObjectArg {
public:
    ObjectArg(GameObject* object) : _object(object) {
        if (!object) throw DeadReference("an operation got no object");
    }
    ObjectArg(const Component* component) : ObjectArg(component ? component->Object() : nullptr) {}
    template <class T>
    ObjectArg(const Ref<T>& reference) : ObjectArg(&*reference) {}

    GameObject* operator->() const { return _object; }
    operator GameObject*() const { return _object; }

private:
    GameObject* _object;
};
