#include "events/shared/Visits.h"

#include "engine/numbers/Random.h"
#include "engine/scene/Object.h"

VisitorData::VisitorData(const GameObject& place, ITownPointProvider& building)
    : TargetPosition(place.Position()), Facing(place.Angles().y), EndPosition(building.GetEndPoint()), building_(building) {}

void VisitPlaces::Add(const GameObject& root, ITownPointProvider& building, const Callback<void(VisitorCom&)>& onEnter) {
    for (const GameObject* child : root.Children()) {
        Place& place = places_.emplace_back(std::make_unique<VisitorData>(*child, building));
        place.data->OnEnterBuilding.Add(onEnter);
    }
}

VisitorData* VisitPlaces::Take() {
    auto free = std::count_if(places_.begin(), places_.end(), [](const Place& place) { return !place.isTaken; });
    if (free == 0) return nullptr;
    int skip = Random::Shared().Range(0, int(free));
    for (Place& place : places_) {
        if (place.isTaken || skip-- > 0) continue;
        place.isTaken = true;
        return place.data.get();
    }
    return nullptr;
}

VisitorData* VisitPlaces::TakeOrShare() {
    if (VisitorData* free = Take()) return free;
    return places_.empty() ? nullptr : places_[size_t(Random::Shared().Range(0, int(places_.size())))].data.get();
}

bool VisitPlaces::GiveBack(const VisitorData& data) {
    for (Place& place : places_) {
        if (place.data.get() != &data) continue;
        place.isTaken = false;
        return true;
    }
    return false;
}
