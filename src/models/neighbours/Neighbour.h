#pragma once
// How a model asks a feature that stands above it. Until the feature answers, the interface's neutral answer holds: nothing
// open, factor 1, count 0, tutorials finished. Each interface has a header of its own beside this one.
//
//     Ask<IMissions>().AddMissionCurrentValueByType(eMissionType::UnLock, eMissionChildType::Wharf, 3);
//     Answer<IMissions>(this);   // the mission manager, once it is there; it ends with its life
#include "engine/Context.h"
#include "engine/scene/Ref.h"

template <class T>
struct NeighbourPlace {
    Ref<T> other;
    T neutral;
};
template <class T>
T& Ask() {
    auto& place = Context::Of<NeighbourPlace<T>>();
    T* other = place.other.Get();
    return other ? *other : place.neutral;
}
template <class T>
void Answer(T* other) {
    Context::Of<NeighbourPlace<T>>().other = other;
}
