#pragma once
// How a model asks a feature that stands above it. Until the feature answers, the interface's neutral answer holds: nothing
// open, factor 1, count 0, tutorials finished. Each interface has a header of its own beside this one.
//
//     Service<IMissions>().AddMissionCurrentValueByType(eMissionType::UnLock, eMissionChildType::Wharf, 3);
//     SetService<IMissions>(this);   // the mission manager, once it is there; it ends with its life
//
// A feature joins the game by one line beside it, which runs whenever a game begins:
//
//     static const AtGameStart reef([] { SetService<IReef>(&ReefModel::Inst()); });
//
// A neutral answer says nothing, so a feature that forgot to answer looks like one that rests. MissingServices() names those that were asked
// and still have nobody; a test plays the game and names them.
#include <vector>

#include "engine/Context.h"
#include "engine/data/TypeName.h"
#include "engine/scene/Ref.h"

template <class T>
struct ServiceSlot {
    Ref<T> other;
    T neutral;
    bool isMissed = false;
};

std::vector<std::string_view> MissingServices();
void ReportMissingService(std::string_view name, bool (*isAnswered)());

template <class T>
T& Service() {
    auto& place = Context::Of<ServiceSlot<T>>();
    T* other = place.other.Get();
    if (other) return *other;
    if (!std::exchange(place.isMissed, true))
        ReportMissingService(TypeName<T>(), [] { return bool(Context::Of<ServiceSlot<T>>().other); });
    return place.neutral;
}
template <class T>
void SetService(T* other) {
    Context::Of<ServiceSlot<T>>().other = other;
}

struct AtGameStart {
    using Step = void (*)();
    explicit AtGameStart(Step step) { All().push_back(step); }
    static void RunAll() {  // all of them
        for (Step step : All()) step();
    }

private:
    static std::vector<Step>& All() {
        static std::vector<Step> all;
        return all;
    }
};
