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
//
// A neutral answer says nothing, so a feature that forgot to answer looks like one that rests. Unanswered() names those that were asked
// and still have nobody; a test plays the game and names them.
#include <vector>

#include "engine/Context.h"
#include "engine/data/TypeName.h"
#include "engine/scene/Ref.h"

template <class T>
struct NeighbourPlace {
    Ref<T> other;
    T neutral;
    bool isMissed = false;
};

std::vector<std::string_view> Unanswered();
void MissNeighbour(std::string_view name, bool (*isAnswered)());

template <class T>
T& Ask() {
    auto& place = Context::Of<NeighbourPlace<T>>();
    T* other = place.other.Get();
    if (other) return *other;
    if (!std::exchange(place.isMissed, true))
        MissNeighbour(TypeName<T>(), [] { return bool(Context::Of<NeighbourPlace<T>>().other); });
    return place.neutral;
}
template <class T>
void Answer(T* other) {
    Context::Of<NeighbourPlace<T>>().other = other;
}

struct JoinsGame {
    using Step = void (*)();
    explicit JoinsGame(Step step) { All().push_back(step); }
    static void Join() {  // all of them
        for (Step step : All()) step();
    }

private:
    static std::vector<Step>& All() {
        static std::vector<Step> all;
        return all;
    }
};
