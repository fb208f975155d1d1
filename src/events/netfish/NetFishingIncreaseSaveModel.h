#pragma once
// One of the player's upgrades of net fishing: its level, its effect, and the price of the next level.
#include "data/records/NetFishInfo.h"
#include "engine/time/Callback.h"
#include "events/netfish/NetFishingModels.h"

class NetFishingIncreaseSaveModel : public Tracked, public ModelTemplate<NetFishInfo> {
public:
    using UpgradeType = NetFishingUpgradeModel::UpgradeType;
    explicit NetFishingIncreaseSaveModel(const NetFishingUpgradeModel& upgradeModel) : _upgradeModel(upgradeModel) {}

    Signal<> OnLevelUp;
    UpgradeType GetUpgradeType() const { return _upgradeModel.FishingUpgradeType(); }
    int GetMaxLv() const { return _upgradeModel.MaxLevel(); }
    int GetLv() const { return Level(); }
    void SetLv(int level);    // doesn't take pearls: the caller pays
    int GetPrice() const;     // pearls for the next level, with the manager's discount
    bool CanUpgrade() const;  // whether the player can buy the next level now
    float GetValue() const { return _upgradeModel.GetValue(GetLv()); }
    float GetNextValue() const { return _upgradeModel.GetValue(NextLv()); }
    float GetRewardTime() const { return _upgradeModel.GetRewardTime(GetLv()); }
    float GetNextRewardTime() const { return _upgradeModel.GetRewardTime(NextLv()); }

private:
    int& Level() const;  // refers to the player's record
    int NextLv() const { return GetLv() >= GetMaxLv() ? GetLv() : GetLv() + 1; }
    const NetFishingUpgradeModel& _upgradeModel;
};
