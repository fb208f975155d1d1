#pragma once
// A task of the Christmas event. It stands in one of six lines, of which one task at a time is shown. What the village itself knows, such
// as a machine's level, is asked for each time; what must be counted is stored.
#include "core/RewardItem.h"
#include "data/records/ChristmasInfo.h"
#include "missions/events/EventMissionSystem.h"

class WharfModel;
class MachineModel;

struct ChristmasMission {
    enum class TargetType { None, Login, UnlockMachine, UpgradeMachine, UpgradeShip, CompleteOrder, TotalManagerLv, EarnMoney };
    enum class UpdateType { None, Line1, Line2, Line3, Line4, Line5, Line6 };
};

class ChristmasMissionModel : public ChristmasMission, public IEventMission<ChristmasMission::UpdateType, ChristmasMission::TargetType> {
public:
    static void MakeAll();  // one for each record
    static ChristmasMissionModel* GetChristmasMissionModel(int id);  // or none
    // What the panel shows: the first of each line that isn't claimed, or its last one.
    static std::vector<ChristmasMissionModel*> Shown();

    ChristmasMissionModel(size_t place, const ChristmasMissionData& row);
    int GetId() const override { return row_.Id; }
    UpdateType GetMissionUpdateType() const override { return line_; }
    TargetType GetMissionTargetType() const override { return TargetType(row_.Type); }
    void UpdateMission(const BigInteger& value) override;
    void UpdateMission(const BigInteger& value, int target) override;

    MissionState GetMissionState() const;
    float GetProgress() const;
    std::string GetProgressStr() const;
    std::string GetTittleStr() const;
    std::string GetRewardStr() const { return "x" + reward_.GetRewardStr(); }
    std::string Picture() const;
    void OnFinishMission();  // marks it and pays

    bool CanGoToTarget() const;
    bool OnClickDisMissionItem() const;  // opens where it is done; false when there is no such place

private:
    SailingMissionInfo& Record() const;  // asked for anew each time, since a cloud save replaces it
    BigInteger CurrentProgress() const;
    MachineModel* Machine() const;
    WharfModel* Wharf() const;
    size_t place_;
    const ChristmasMissionData& row_;
    UpdateType line_ = UpdateType::None;
    int order_ = 0;  // in its line
    BigInteger target_;
    RewardItem reward_;
    Ref<ChristmasMissionModel> before_;  // in its line
};
using ChristmasMissions = EventMissionSystem<ChristmasMissionModel, ChristmasMission::UpdateType, ChristmasMission::TargetType>;
