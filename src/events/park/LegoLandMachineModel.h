#pragma once
// A ride of the theme park. Opening it costs coins and blocks. Levels that bring a star cost blocks, and some of them also bring a new
// look; all other levels cost coins.
#include "events/shared/EventBuildingModel.h"

struct LegoMachineData;

class LegoLandMachineModel : public EventBuildingModel {
public:
    static constexpr int AppearanceLevels[] = {1, 50, 100};
    LegoLandMachineModel(size_t index, const LegoMachineData& row);
    void SetPrevModel(LegoLandMachineModel* before) { before_ = before; }
    LegoLandMachineModel* PrevModel() const { return before_.Get(); }
    bool CanBuild() const { return !before_ || before_->IsUnlock(); }  // whether the ride before it is open; true for the first

    void SetMachineLevel(int value) { SetLv(value); }
    Signal<int>& onMachineLevelChanged = onBuildingLvChanged;
    int StarLv() const;                  // 0 to 4
    int NextStarLv() const;              // level that brings the next star
    int CurrentAppearanceLevel() const;  // 0 while it is locked, then 1 to 3
    Signal<int> onMachineAppearanceChanged;
    bool NextIsBlocksLv() const;
    int GetUnlockBlockCost() const;
    int GetCurrentUpgradeBlockCost() const;                                                        // blocks for the next star, or for opening the ride
    BigInteger GetCurrentUpgradeCost() const { return EventBuildingModel::GetCurrentLvUpCost(); }
    ePropId CostKind() const override;
    BigInteger GetCurrentLvUpCost() const override;

    int Piece() const;  // saved with the ride, but nothing gives pieces yet
    void SetMachinePiece(int count);
    Signal<> onMachinePieceChanged;

    // ---- locked ride
    std::string GetTittle() override;
    std::string GetMachineIcon() override;
    std::string GetCostStr() override;  // price in coins; GetExtraStringInfo() has that in blocks
    bool CanUnlock() override;
    bool GetExtraBoolInfo() override;  // whether the player has enough blocks to open the ride
    std::string GetExtraSpriteInfo() override;
    std::string GetExtraStringInfo() override;
    bool OnClickBuyMoney() override;

protected:
    int& Level() const override;
    float IncomeFactor() const override;
    void Announce(int before) override;
    void PayUnlock() override;

private:
    size_t index_;  // index of its record
    const LegoMachineData& row_;
    Ref<LegoLandMachineModel> before_;
};
