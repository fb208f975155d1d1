#pragma once
// How models use features of higher layers. Without a feature, a call returns the interface's neutral value: for example, nothing is open,
// a factor is 1, a count is 0, a tutorial is finished. Most interfaces are in this folder.
//
//     Service<IMissions>().AddMissionCurrentValueByType(eMissionType::UnLock, eMissionChildType::Wharf, 3);
//     SetService<IMissions>(this);   // in the mission manager; ends automatically when the manager is destroyed
//
// To register a feature, write one line in its .cpp. It runs at the start of every game:
//
//     static const AtGameStart reef([] { SetService<IReef>(&ReefModel::Inst()); });
//
// A missing feature isn't noticed, because neutral values are valid. MissingServices() lists the interfaces that were used and still have
// no feature; a test plays the game and checks that there are none.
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
    static void RunAll() {
        for (Step step : All()) step();
    }

private:
    static std::vector<Step>& All() {
        static std::vector<Step> all;
        return all;
    }
};
