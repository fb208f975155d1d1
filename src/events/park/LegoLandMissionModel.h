#pragma once
// A mission of the theme park. Missions form three lines. In the second, a mission counts only after the one before it is claimed; all
// others count from the start.
#include "data/tables/EventRows.h"
#include "events/shared/EventMission.h"

class LegoLandMissionModel : public EventMission {
public:
    LegoLandMissionModel(size_t index, const LegoMissionData& row);
    bool CanJumpMission() const override;
    void JumpMission() override;
    int CompareTo(const LegoLandMissionModel& other) const;  // below 0 if this mission comes first; by line, then by position

protected:
    SailingMissionInfo& Record() const override;
    int BuildingLevel(int building) const override;
    bool IsPast() const override;
    bool Waits() const override { return GetMissionUpdateType() == MissionUpdateType::LINE_2; }

private:
    size_t index_;  // index of its record
};
using LegoLandMissions = EventMissionSystem<LegoLandMissionModel, MissionUpdateType, MissionTargetType>;
