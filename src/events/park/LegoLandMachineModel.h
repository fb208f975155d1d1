#pragma once
// A ride of the theme park. Coins raise it; blocks open it, and pay for the levels that bring a star and now and then a new look.
#include "events/shared/EventBuildingModel.h"

struct LegoMachineData;

class LegoLandMachineModel : public EventBuildingModel {
public:
    static constexpr int AppearanceLevels[] = {1, 50, 100};
    LegoLandMachineModel(size_t index, const LegoMachineData& row);
    void SetPrevModel(LegoLandMachineModel* before) { before_ = before; }
    LegoLandMachineModel* PrevModel() const { return before_.Get(); }
    bool CanBuild() const { return !before_ || before_->IsUnlock(); }  // rides open in their order

    void SetMachineLevel(int value) { SetLv(value); }
    Signal<int>& onMachineLevelChanged = onBuildingLvChanged;
    int StarLv() const;                  // 0 to 4
    int NextStarLv() const;              // the level that brings the next one
    int CurrentAppearanceLevel() const;  // 0 while it is locked, then 1 to 3
    Signal<int> onMachineAppearanceChanged;
    bool NextIsBlocksLv() const;
    int GetUnlockBlockCost() const;
    int GetCurrentUpgradeBlockCost() const;  // of a level that costs blocks
    BigInteger GetCurrentUpgradeCost() const { return EventBuildingModel::GetCurrentLvUpCost(); }  // of all others, in coins
    ePropId CostKind() const override;
    BigInteger GetCurrentLvUpCost() const override;

    int Piece() const;                   // kept with the ride; nothing brings them yet
    void SetMachinePiece(int count);
    Signal<> onMachinePieceChanged;

    // ---- while it is a present
    std::string GetTittle() override;
    std::string GetMachineIcon() override;
    bool CanUnlock() override;
    bool GetExtraBoolInfo() override;  // the blocks suffice
    std::string GetExtraSpriteInfo() override;
    std::string GetExtraStringInfo() override;
    bool OnClickBuyMoney() override;

protected:
    int& Level() const override;
    float IncomeFactor() const override;
    void Announce(int before) override;
    void PayUnlock() override;

private:
    size_t index_;  // of its record
    const LegoMachineData& row_;
    Ref<LegoLandMachineModel> before_;
};
