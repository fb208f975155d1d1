#pragma once
// What the panels for buildings and ships need from their models. Icons are names of sprites; empty for none.
#include <string>

#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"
#include "engine/time/DateTime.h"
#include "framework/AppStatic.h"
#include "models/ICameraTargetFinder.h"

class ManagerModel;

// A machine, a wharf, or a building of an event world.
struct IMachineBuildPanel {
    virtual BigInteger GetUnlockCost() = 0;
    virtual std::string GetSubTittle() = 0;
    virtual std::string GetTittle() = 0;
    virtual std::string GetCostStr() = 0;
    virtual std::string GetMachineIcon() = 0;
    virtual std::string GetCostIcon() = 0;
    virtual bool CanUnlock() = 0;
    virtual GameType GetGameType() = 0;
    virtual bool GetExtraBoolInfo() = 0;
    virtual std::string GetExtraSpriteInfo() = 0;
    virtual std::string GetExtraStringInfo() = 0;
    virtual void OnClickBuild() = 0;
    virtual bool OnClickBuyMoney() = 0;

protected:
    ~IMachineBuildPanel() = default;
};

// A wharf with its ship.
struct IShipDetailPanelModel {
    virtual bool IsUnlocked() = 0;
    virtual std::string GetTittle() = 0;
    virtual ManagerModel* GetManager() = 0;
    virtual std::string GetDesc() = 0;
    virtual std::string GetGenerateTimes() = 0;
    virtual std::string GetIconSprite() = 0;
    virtual std::string GetMoneySprite() = 0;
    virtual bool EnoughCost(const BigInteger& cost) = 0;
    virtual std::string GetAmountItemDesc() = 0;
    virtual int GetAmountLv() = 0;
    virtual int GetCurrentShipAppearanceJumpLv() = 0;
    virtual int GetNextShipAppearanceJumpLv() = 0;
    virtual BigInteger GetAmountLvUpCost() = 0;
    virtual void OnAmountUpgrade(const BigInteger& cost) = 0;
    virtual bool NeedJumpBeforeStop() = 0;
    virtual std::string GetSpeedItemDesc() = 0;
    virtual int GetSpeedLv() = 0;
    virtual BigInteger GetSpeedLvUpCost() = 0;
    virtual void OnSpeedUpgrade(const BigInteger& cost) = 0;
    virtual void Register(ICameraTargetFinder<IShipDetailPanelModel>* finder) = 0;
    virtual void Unregister() = 0;
    virtual ICameraTargetFinder<IShipDetailPanelModel>* GetCameraTargetFinder() = 0;

protected:
    ~IShipDetailPanelModel() = default;
};

// The market or the restaurant, which take time to build.
struct IBuildPanelModel {
    virtual BuildProgress GetBuildProgress() = 0;
    virtual void SetBuildProgress(BuildProgress progress) = 0;
    virtual std::string GetDescText() = 0;
    virtual std::string GetTittleText() = 0;
    virtual BigInteger GetCostMoney() = 0;
    virtual float GetMaxUnlockTime() = 0;      // seconds until the building is finished
    virtual float GetUnlockTimeSceonds() = 0;  // seconds that the construction takes in all
    virtual void SetUnlockTime(DateTime time) = 0;
    virtual std::string GetIcon() = 0;
    virtual DateTime GetUnlockTime() = 0;

protected:
    ~IBuildPanelModel() = default;
};

// A house of the market or the restaurant, or a restaurant's bench.
struct IMarketRoomBuildPanelModel {
    virtual BigInteger GetUnlockCost() = 0;
    virtual int GetId() = 0;
    virtual std::string GetTittleText() = 0;
    virtual std::string GetDescText() = 0;  // what the building brings
    virtual std::string GetIcon() = 0;
    virtual void SetBuildProgress(BuildProgress progress) = 0;
    virtual std::string GetCostIcon() = 0;
    virtual int GetCostPropId() = 0;

protected:
    ~IMarketRoomBuildPanelModel() = default;
};
