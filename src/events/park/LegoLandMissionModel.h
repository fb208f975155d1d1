#pragma once
// A task of the theme park. All count from the start, but for those of the second line, where each waits for the one before it.
#include "data/tables/EventRows.h"
#include "events/shared/EventTask.h"

class LegoLandMissionModel : public EventTask {
public:
    LegoLandMissionModel(size_t place, const LegoMissionData& row);
    bool CanJumpMission() const override;
    void JumpMission() override;
    int CompareTo(const LegoLandMissionModel& other) const;  // line after line

protected:
    SailingMissionInfo& Record() const override;
    int BuildingLevel(int building) const override;
    bool IsPast() const override;
    bool Waits() const override { return GetMissionUpdateType() == MissionUpdateType::LINE_2; }

private:
    size_t place_;  // of its record
};
using LegoLandMissions = EventMissionSystem<LegoLandMissionModel, MissionUpdateType, MissionTargetType>;
