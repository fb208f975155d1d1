#pragma once
// A task of the theme park. All count from the start, but for those of the second line, where each waits for the one before it.
#include "events/shared/EventTask.h"

class LegoLandMissionModel : public EventTask {
public:
    LegoLandMissionModel(LegoLandMissionInfo& record, const LegoMissionData& row);
    using EventTask::Told;

protected:
    SailingMissionInfo& Record() const override { return record_; }
    int BuildingLevel(int building) const override;
    bool Waits() const override { return GetMissionUpdateType() == TaskLine::Line2; }

private:
    LegoLandMissionInfo& record_;
};
using LegoLandMissions = EventMissionSystem<LegoLandMissionModel, TaskLine, TaskGoal>;
