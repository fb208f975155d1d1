#pragma once
// A mission of the aquarium. In each mission line, earned coins and rolled dice count only for the current mission.
#include "data/tables/EventRows.h"
#include "events/shared/EventMission.h"

class AquariumModel;

class AquariumMissionModel : public EventMission, public IMissionItem {
public:
    AquariumMissionModel(AquariumModel& aquarium, size_t index, const GalleryMissionData& row);
    using EventMission::UpdateMission;
    void UpdateMission() override;                           // resets its saved progress; its reward can be claimed again
    int GetProgressRank() const;                             // 1 if the mission's target is reached, otherwise 0
    int CompareTo(const AquariumMissionModel& other) const;  // negative if listed before `other`; order: claimable, unfinished, claimed

    // ---- IMissionItem
    int GetId() const override { return EventMission::GetId(); }
    std::string GetProgressStr() const override { return EventMission::GetProgressStr(); }
    std::string GetTittleStr() const override;
    std::string GetTargetStr() const override;
    std::string GetRewardStr() const override { return EventMission::GetRewardStr(); }
    using EventMission::OnFinishMission;
    void OnFinishMission(bool /*directRefreshValue*/) override { EventMission::OnFinishMission(); }
    MissionState GetMissionState() const override { return EventMission::GetMissionState(); }
    std::string GetBg() const override;
    bool ShowSpecialItem() const override { return GetMissionTargetType() == MissionTargetType::ManagerLevel; }

protected:
    SailingMissionInfo& Record() const override;
    int BuildingLevel(int building) const override;
    bool IsPast() const override;

private:
    AquariumModel& aquarium_;
    size_t index_;
};
using AquariumMissions = EventMissionSystem<AquariumMissionModel, MissionUpdateType, MissionTargetType>;
