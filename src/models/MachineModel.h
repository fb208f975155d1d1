#pragma once
// A processing machine's income, cycle time, prices, jumps and looks, based on its record and its row. SpecialMachineModel derives from
// this class, because the Christmas village has its own rows, coins and managers.
#include "core/Events.h"
#include "data/records/ChapterInfo.h"
#include "data/tables/HarbourRows.h"
#include "engine/scene/Ref.h"
#include "models/BuildPanels.h"
#include "models/LevelTable.h"
#include "models/UpgradeItemHandler.h"

class WharfModel;

class MachineModel : public Tracked, public UpgradeItemHandler, public IMachineBuildPanel {
public:
    explicit MachineModel(MachineInfo& info);

    ManagerModel* Manager();  // null if the tables have no manager for this machine
    // The machine that must be built before this one; null for none.
    virtual MachineModel* PreMachineModel();
    virtual WharfModel* Wharf();  // the wharf whose ship brings the machine's seafood

    // ---- the upgrade panel
    bool IsHandlerUnlock() override { return info.isUnlocked; }
    int GetId() override { return info.dataId; }
    std::string GetTitleName() override;
    std::string IncomeDesc() override;
    int GetNeedFishCount() override;
    float GetCurrentSpeed() override;
    std::string CurIconImg() override;
    std::string TarIconImg() override { return BoxIcon(GetCurrentLv()); }
    std::string ProfitIconImg() override { return "WorkerTopPanelItem/ic_money_blackborder"; }
    ManagerModel* GetManager() override { return Manager(); }
    int GetCurrentIncomeLv() override { return info.lv; }
    void SetIncomeLv(int value) override;
    int GetCurrentSpeedLv() override { return info.speedLv; }
    void SetSpeedLv(int value) override;
    bool SpeedCurrentLevelIsJump() override { return LevelTable::Holds(data->OutputLevel, info.speedLv); }
    int GetNextSpeedJumpLv() override { return LevelTable::GetNextJumpLv(data->OutputLevel, info.speedLv, SpeedMaxLv()); }
    int GetNextIncomeJumpLv() override { return LevelTable::GetNextJumpLv(data->IncomeJumpLv, info.lv, IncomeMaxLv()); }
    int GetNextNeedManagerLv() override { return LevelTable::Entry(data->NeedManagerLv, GetNextIncomeJumpLvIndex()); }
    int GetCurrentIncomeJumpLv() override { return LevelTable::GetCurrentJumpLv(data->IncomeJumpLv, info.lv); }
    int GetCurrentSpeedJumpLv() override { return LevelTable::GetCurrentJumpLv(data->OutputLevel, info.speedLv); }
    std::string IconStr(OperationType type) override;
    std::string InfoDesStr(OperationType type) override;
    std::string ButtonInfoStr(OperationType type) override;
    std::string NextLevelDesc(OperationType type) override;
    bool OpenNextShowIcon(OperationType) override { return true; }
    bool IsIncomeLvMax() override { return info.lv >= IncomeMaxLv(); }
    bool IsSpeedLvMax() override { return info.speedLv >= SpeedMaxLv(); }
    BigInteger GetCurrentIncomeLvUpCost() override;
    float GetNextIncomJumpValue() override { return LevelTable::GetCurrentJumpValue(data->IncomeJumpLv, data->IncomeJumpValue, GetNextIncomeJumpLv(), 1.0f); }
    float GetCurrentIncomeJumpValue() override { return LevelTable::GetCurrentJumpValue(data->IncomeJumpLv, data->IncomeJumpValue, info.lv, 1.0f); }
    std::string GetNextShowIcon() override { return BoxIcon(GetCurrentLv() + 1); }
    BigInteger GetCurrentSpeedLvUpCost() override;
    int GetNextEvolDiamond() override;
    std::string ItemIconImg() override;
    std::string ItemIcon() override { return TarIconImg(); }
    int GetCurrentCaseGenerateTimes() override { return LevelTable::GetCurrentJumpValue(data->OutputLevel, data->Output, info.speedLv, 1); }
    bool SpeedNextLevelIsJump() override { return LevelTable::Holds(data->OutputLevel, info.speedLv + 1); }
    void Register(ICameraTargetFinder<UpgradeItemHandler>* cameraTargetFinder) override { _targetFinder = cameraTargetFinder; }
    void UnRegister() override { _targetFinder = nullptr; }
    ICameraTargetFinder<UpgradeItemHandler>* GetCameraTargetFinder() override { return _targetFinder.Get(); }

    // ---- the build panel
    BigInteger GetUnlockCost() override { return _unlockCost; }
    std::string GetSubTittle() override;
    std::string GetTittle() override { return GetTitleName(); }
    std::string GetCostStr() override { return ""; }
    std::string GetMachineIcon() override;
    std::string GetCostIcon() override { return ""; }
    bool CanUnlock() override;
    GameType GetGameType() override { return GameType::Normal; }
    bool GetExtraBoolInfo() override { return false; }
    std::string GetExtraSpriteInfo() override { return ""; }
    std::string GetExtraStringInfo() override { return ""; }
    void OnClickBuild() override;
    bool OnClickBuyMoney() override { return false; }

    // ---- record and row
    const MachineInfo& Record() const { return info; }
    // Creates a model for another record of the same machine, to calculate with other levels.
    virtual std::unique_ptr<MachineModel> ModelFor(MachineInfo& record) const { return std::make_unique<MachineModel>(record); }
    int GetMachineId() const { return data->Id; }
    virtual SeafoodType GetSeaFoodType() const { return SeafoodType(data->Type - 1); }
    eMachineType GetMachineType() const { return info.machineType; }
    bool IsUnlocked() const { return info.isUnlocked; }
    int GetPositionId() const { return info.positionId; }
    int GetSpeedLv() const { return info.speedLv; }
    int GetMachineTypeNum() const { return data->Type; }
    int GetPosIdNum() const { return data->Number; }
    int GetPosId() const { return data->Number - 1; }
    int GetRoomPos() const { return data->RoomId; }
    int GetUnlockNeedMachine() const { return data->UnlockMachineCondition; }
    float GetOrderValue() const { return data->OrderValue; }
    int GetMaxProductLevel() const { return data->MaxProductLv; }
    float GetBaseSpeed() const { return data->NeedTime; }
    float GetSpeedLvUpValue() const { return data->NeedTimeValue; }
    float GetLvUpCostValue() const { return data->IncomeCostValue; }
    float GetIncomeJumpExtra() const { return data->IncomeJumpExtra; }
    float GetSpeedLvUpCostValue() const { return data->NeedTimeCostValue; }
    const std::vector<int>& GetIncomeJumpLv() const { return data->IncomeJumpLv; }
    const std::vector<float>& GetIncomeJumpValue() const { return data->IncomeJumpValue; }
    const std::vector<int>& GetChangeLv() const { return data->ChangeLv; }
    const std::vector<int>& GetOutPutJumpLv() const { return data->OutputLevel; }
    const std::vector<int>& GetOutPutCount() const { return data->Output; }
    const std::vector<int>& GetNeedManagerLv() const { return data->NeedManagerLv; }
    const std::vector<int>& GetEvolDiamond() const { return data->EvolveDiamond; }
    static LevelTable::Levels GetMachineLv();  // income levels at which the product level can rise
    const BigInteger& GetBaseIncome() const { return _baseIncome; }
    const BigInteger& GetIncomeValue() const { return _incomeValue; }
    virtual int IncomeMaxLv() const;
    virtual int SpeedMaxLv() const;

    std::string GetMachineName() const;
    std::string GetAssetName(bool isData) const;
    virtual int GetCurrentLv() const;  // product level, 1 to 4
    virtual int GetCurrentAppearanceLv() const;
    int GetMeshIndex() const;
    bool BringsProduct(int incomeLv) override;
    int GetNextAppearanceChangeLv() const { return LevelTable::GetNextJumpLv(data->ChangeLv, info.lv, IncomeMaxLv()); }
    // Index of the last level in the list GetMachineLv() that the machine has reached, limited by MaxProductLv; -1 if it has reached none.
    int GetCurrentIncomeJumpLvIndex() const;
    int GetNextIncomeJumpLvIndex() const;
    // Coins for each cycle, without the bonuses that WithBuffs() applies.
    virtual BigInteger GetCurrentIncome();
    // Applies the bonuses for all machines: double income and, in the harbour, the skill of the manager SailingTerminator.
    virtual BigInteger WithBuffs(const BigInteger& income) const;
    BigInteger GetCurrentIncomePerMin();
    float GetCurrentAccel() { return data->NeedTime / GetCurrentSpeed(); }
    float GetCurrentLvSecPerCase() const { return 1; }
    float GetCurrentLvCasePerSec() const { return 1; }
    float GetSecPerCase(int) const { return 1; }
    BigInteger GetBaseLvUpCost() const { return Discounted(_baseLvUpCost); }
    BigInteger GetSpeedLvUpCost() const { return Discounted(_speedLvUpCost); }
    virtual void SetUnlocked(bool value);

protected:
    MachineModel(MachineInfo& info, const MachineData* data);
    virtual ManagerModel* FindManager();
    virtual const char* IconAtlas() const { return "SeafoodIcon"; }
    virtual BigInteger Discounted(const BigInteger& price) const;
    virtual void ReportLevel(OperationType type, const Json& parameters);  // reports the new level to analytics
    virtual void OnUpgraded(OperationType type);                           // reports the upgrade to missions and other counters
    std::string BoxIcon(int productLevel) const;
    MachineInfo& info;
    const MachineData* data;

private:
    int LevelReached(LevelTable::Levels levels, int most) const;
    void Evolve(Events event);
    bool askedManager_ = false;
    Ref<ManagerModel> _manager;
    Ref<MachineModel> _preMachineModel;
    BigInteger _unlockCost, _baseIncome, _incomeValue, _baseLvUpCost, _speedLvUpCost;
    Ref<ICameraTargetFinder<UpgradeItemHandler>> _targetFinder;
};
