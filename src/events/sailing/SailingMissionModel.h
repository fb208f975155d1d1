#pragma once
// A mission of the sailing adventure. It counts something that the player does, mostly in the harbour, and pays points. Daily missions are
// reset each day.
#include "data/records/SailingInfo.h"
#include "data/tables/EventRows.h"
#include "missions/events/EventMissionSystem.h"

struct SailingMissionKinds {
    enum class MissionUpdateType { None, Daily, Challenge };
    enum class MissionTargetType {
        None, OpenEvent, SignIn, UpgradeMachine, WatchAd, OpenChest, UnlockHawaii, GetMoney, ConsumeDiamond, CompleteOrder, GetConstructionPoints,
        UnlockManagersCount,
    };
};

class SailingMissionModel : public SailingMissionKinds,
                            public IEventMission<SailingMissionKinds::MissionUpdateType, SailingMissionKinds::MissionTargetType>,
                            public IMissionItem {
public:
    static constexpr const char* MissionStringPrefix = "SailingAdventure_Mission_{0}";
    explicit SailingMissionModel(const ActivityMissionData& row) : m_data(&row) {}

    int GetId() const override { return m_data->ActivityMissionId; }
    MissionUpdateType GetMissionUpdateType() const override { return MissionUpdateType(m_data->RefreshType); }
    MissionTargetType GetMissionTargetType() const override { return MissionTargetType(m_data->ActivityMissionType); }
    BigInteger Target() const;
    BigInteger CurrentProgress() const;
    int Reward() const { return m_data->RewardAmount; }

    MissionState GetMissionState() const override;
    bool CanGetReward() const { return GetMissionState() == MissionState::Ready; }
    using IEventMission::UpdateMission;
    void UpdateMission() override;  // begins the mission again on a new day
    void UpdateMission(const BigInteger& value) override;
    void OnFinishMission(bool directRefreshValue) override;
    bool IsFinish() const { return GetMissionState() == MissionState::Finish; }
    int GetProgressRank() const;                            // 1 when its target is reached, otherwise 0
    int CompareTo(const SailingMissionModel& other) const;  // below 0: this one comes first

    std::string GetProgressStr() const override;
    std::string GetTittleStr() const override;
    std::string GetTargetStr() const override;
    std::string GetRewardStr() const override;
    std::string GetBg() const override;
    bool ShowSpecialItem() const override { return GetMissionTargetType() == MissionTargetType::GetConstructionPoints; }

private:
    SailingMissionInfo& Info() const;
    const ActivityMissionData* m_data;
};
