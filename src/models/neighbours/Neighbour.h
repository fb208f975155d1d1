#pragma once
// How a model asks a feature that stands above it. Until the feature answers, the interface's neutral answer holds: nothing
// open, factor 1, count 0, tutorials finished. Each interface has a header of its own beside this one.
//
//     Ask<IMissions>().AddMissionCurrentValueByType(eMissionType::UnLock, eMissionChildType::Wharf, 3);
//     Answer<IMissions>(this);   // the mission manager, once it is there; it ends with its life
//
// A feature joins the game by one line beside it, which runs whenever a game begins:
//
//     static const JoinsGame reef([] { Answer<IReef>(&ReefModel::Inst()); });
#include <vector>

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

struct JoinsGame {
    using Step = void (*)();
    explicit JoinsGame(Step step) { All().push_back(step); }
    static std::vector<Step>& All() {
        static std::vector<Step> all;
        return all;
    }
};
