#pragma once
// A task of the aquarium. In each line one follows the other: what is earned or thrown counts for the one whose turn it is.
#include "events/shared/EventTask.h"

class AquariumModel;

class AquariumMissionModel : public EventTask {
public:
    AquariumMissionModel(AquariumModel& aquarium, size_t place, const GalleryMissionData& row);
    using EventTask::Told;

protected:
    SailingMissionInfo& Record() const override;
    int BuildingLevel(int building) const override;

private:
    AquariumModel& aquarium_;
    size_t place_;
};
using AquariumMissions = EventMissionSystem<AquariumMissionModel, TaskLine, TaskGoal>;
