#pragma once
// What the upgrade panel needs from the model of a machine or a restaurant's bench. Icons are names of sprites.
#include <string>

#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"
#include "models/ICameraTargetFinder.h"

class ManagerModel;

struct UpgradeItemHandler {
    virtual bool IsHandlerUnlock() = 0;
    virtual int GetId() = 0;
    virtual std::string GetTitleName() = 0;
    virtual std::string IncomeDesc() = 0;
    virtual int GetNeedFishCount() = 0;
    virtual float GetCurrentSpeed() = 0;  // seconds for each cycle
    virtual std::string CurIconImg() = 0;
    virtual std::string TarIconImg() = 0;
    virtual std::string ProfitIconImg() = 0;
    virtual ManagerModel* GetManager() = 0;
    virtual int GetCurrentIncomeLv() = 0;
    virtual void SetIncomeLv(int value) = 0;
    virtual int GetCurrentSpeedLv() = 0;
    virtual void SetSpeedLv(int value) = 0;
    virtual bool SpeedCurrentLevelIsJump() = 0;
    virtual int GetNextSpeedJumpLv() = 0;
    virtual int GetNextIncomeJumpLv() = 0;
    virtual int GetNextNeedManagerLv() = 0;
    // Increases the level and pays `coins`, or only gems for a speed jump. First check that there is a next level and that the player can pay.
    void BuyLevel(OperationType type, BigInteger coins);
    bool IsManagerLevelTooLow();  // the next income level is a jump, and the manager's level is too low for it
    virtual bool BringsProduct(int /*incomeLv*/) { return false; }
    virtual int GetCurrentIncomeJumpLv() = 0;
    virtual int GetCurrentSpeedJumpLv() = 0;
    virtual std::string IconStr(OperationType type) = 0;
    virtual std::string InfoTitleStr(OperationType type);  // the same title for all models
    virtual std::string InfoDesStr(OperationType type) = 0;
    virtual std::string ButtonInfoStr(OperationType type) = 0;
    // How the next level changes the income, such as "+1.2K/min"; empty if the panel doesn't show it.
    virtual std::string NextLevelDesc(OperationType) { return ""; }
    virtual bool OpenNextShowIcon(OperationType type) = 0;
    virtual bool IsIncomeLvMax() = 0;
    virtual bool IsSpeedLvMax() = 0;
    virtual BigInteger GetCurrentIncomeLvUpCost() = 0;
    virtual float GetNextIncomJumpValue() = 0;
    virtual float GetCurrentIncomeJumpValue() = 0;
    virtual std::string GetNextShowIcon() = 0;
    virtual BigInteger GetCurrentSpeedLvUpCost() = 0;
    virtual int GetNextEvolDiamond() = 0;
    virtual std::string ItemIconImg() = 0;
    virtual std::string ItemIcon() = 0;
    virtual int GetCurrentCaseGenerateTimes() = 0;
    virtual bool SpeedNextLevelIsJump() = 0;
    virtual void Register(ICameraTargetFinder<UpgradeItemHandler>* cameraTargetFinder) = 0;
    virtual void UnRegister() = 0;
    virtual ICameraTargetFinder<UpgradeItemHandler>* GetCameraTargetFinder() = 0;

protected:
    ~UpgradeItemHandler() = default;
};
