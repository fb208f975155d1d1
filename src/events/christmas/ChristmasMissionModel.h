#pragma once
// A mission of the Christmas event. It stands in one of six lines, of which one mission at a time is shown. What the village itself knows, such
// as a machine's level, is asked for each time; what must be counted is stored.
#include "core/RewardItem.h"
#include "data/records/ChristmasInfo.h"
#include "missions/events/EventMissionSystem.h"

class WharfModel;
class MachineModel;
struct SailingMissionInfo;

struct ChristmasMission {
    enum class TargetType { None, Login, UnlockMachine, UpgradeMachine, UpgradeShip, CompleteOrder, TotalManagerLv, EarnMoney };
    enum class UpdateType { None, Line1, Line2, Line3, Line4, Line5, Line6 };
};

// What its row shows beside that of any mission, and where that leads.
struct IChristmasMissionItem : IMissionItem {
    virtual float GetProgress() const = 0;
    virtual Signal<>& GetUpdateAction() = 0;            // it has changed
    virtual bool OnClickDisMissionItem() const = 0;     // opens where it is done; false when there is no such place
    virtual bool CanGoToTarget() const = 0;

protected:
    ~IChristmasMissionItem() = default;
};

class ChristmasMissionModel : public ChristmasMission,
                              public IEventMission<ChristmasMission::UpdateType, ChristmasMission::TargetType>,
                              public IChristmasMissionItem {
public:
    static std::vector<std::shared_ptr<ChristmasMissionModel>> MakeAll();  // one for each record, line after line

    ChristmasMissionModel(size_t index, const ChristmasMissionData& row);
    int GetId() const override { return row_.Id; }
    UpdateType GetMissionUpdateType() const override { return line_; }
    TargetType GetMissionTargetType() const override { return TargetType(row_.Type); }
    int MissionLineOrder() const { return order_; }
    int TargetMachineId() const { return row_.TargetId; }  // or the wharf's
    const BigInteger& TargetValue() const { return target_; }
    const RewardItem& Reward() const { return reward_; }
    int CompareTo(const ChristmasMissionModel& other) const;  // below 0: it stands before the other

    // ---- its neighbours, also those in other lines
    ChristmasMissionModel* PrevModel() const { return before_.Get(); }
    ChristmasMissionModel* NextModel() const { return next_.Get(); }
    void SetPrevModel(ChristmasMissionModel* mission) { before_ = mission; }
    void SetNextModel(ChristmasMissionModel* mission) { next_ = mission; }
    bool IsLineLastMission() const { return !next_ || next_->line_ != line_; }
    ChristmasMissionModel* Successor() const;  // takes its place once it is claimed: the next of its line that isn't, or its last one; or none

    // ---- how far it is
    BigInteger CurrentProgress() const;
    MissionState GetMissionState() const override;
    void UpdateMission(const BigInteger& value) override;
    void UpdateMission(const BigInteger& value, int target) override;
    void OpenRefresh();  // the village may have moved on unseen, while the event was closed
    Signal<>& GetUpdateAction() override { return OnUpdateProgress; }
    void OnFinishMission(bool directRefreshValue) override;  // marks it and pays

    // ---- what the player reads
    float GetProgress() const override;
    std::string GetProgressStr() const override;
    std::string GetTittleStr() const override;
    std::string GetTargetStr() const override;
    std::string GetRewardStr() const override { return "×" + reward_.GetRewardStr(); }
    std::string GetBg() const override;                                    // what it is about
    bool ShowSpecialItem() const override { return !IsLineLastMission(); }  // another one follows

    bool CanGoToTarget() const override;
    bool OnClickDisMissionItem() const override;

private:
    bool IsCounted() const;                       // nobody else knows how far it is
    BigInteger RefreshFixedValueMission() const;  // what the village says
    void Keep();                                  // stores that, for the time after the last day
    ChristmasMissionInfo& Record() const;         // asked for anew each time, since a cloud save replaces it
    MachineModel* Machine() const;
    WharfModel* Ship() const;
    size_t index_;
    const ChristmasMissionData& row_;
    UpdateType line_ = UpdateType::None;
    int order_ = 0;  // in its line
    BigInteger target_;
    RewardItem reward_;
    Ref<ChristmasMissionModel> before_, next_;
    Signal<> OnUpdateProgress;
};
using ChristmasMissions = EventMissionSystem<ChristmasMissionModel, ChristmasMission::UpdateType, ChristmasMission::TargetType>;
