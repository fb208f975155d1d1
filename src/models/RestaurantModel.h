#pragma once
// A chapter's restaurant: its construction, its warehouse, the boxes outside, its houses, and its benches with their income, speed and prices.
#include "models/MarketModel.h"
#include "models/UpgradeItemHandler.h"

class CookingBenchModel : public Tracked, public IMarketRoomBuildPanelModel, public UpgradeItemHandler {
public:
    explicit CookingBenchModel(CookingBenchInfo& info);

    int ChapterId() const { return m_info.chapterId; }
    int Id() const { return m_info.BenchId; }
    int IncomeLv() const { return m_info.BenchLv; }
    int EfficiencyLv() const { return m_info.CookLv; }
    int IncomeMaxLevel() const { return m_data->IncomeMaxLv; }
    int EfficiencyMaxLevel() const { return m_data->EfficiencyMaxLv; }

    int GetId() override { return m_info.BenchId; }
    BuildProgress GetBuildProgress() const { return m_info.progress; }
    void SetBuildProgress(BuildProgress progress) override;
    BigInteger GetUnlockCost() override;  // in building points
    void SetBeachLv(int value);
    void SetCookLv(int value) { m_info.CookLv = value; }
    BigInteger GetIncome(int lv) const;  // building points for each dish
    BigInteger GetCurrentIncome() const { return GetIncome(m_info.BenchLv); }
    BigInteger GetNextIncome() const { return GetIncome(m_info.BenchLv + 1); }
    BigInteger GetIncomeLvUpCost(int lv) const;
    BigInteger GetEfficiencyUpCost(int lv) const;
    BigInteger GetCurrentEfficiencyUpCost() const { return GetEfficiencyUpCost(m_info.CookLv); }
    float GetProcessTime(int lv) const;
    float GetCurrentProcessTime() const { return GetProcessTime(m_info.CookLv); }
    float GetNextProcessTime() const { return GetProcessTime(m_info.CookLv + 1); }
    BigInteger GetCurrentEvolCost() const;
    int GetCurrentSushiLv() const { return m_info.BenchLv >= EvolveLv() ? 1 : 0; }
    const std::vector<int>& GetOutPutJumpLv() const { return m_data->EnvolveLv; }
    int IncomeMaxLv() const { return m_data->IncomeMaxLv; }
    int SpeedMaxLv() const { return m_data->EfficiencyMaxLv; }

    // ---- cooking: a fish becomes portions, portions become sushi. None of this is saved
    static constexpr int PortionsOfAFish = 3;
    void AddBenchFish(SeafoodType type);
    bool CanGetFish() const { return m_benchFood > 0; }
    void AddCuttingSushi();
    int GetAddSushiCount() const;
    bool CanCreatSushi() const { return m_cuttingBoardFood > 0; }
    void CreateSushi() { m_cuttingBoardFood -= CanCreatSushi(); }
    void Clear() { m_benchFood = m_cuttingBoardFood = 0; }
    SeafoodType GetCurrentType() const { return m_currentType; }
    int GetBenchFood() const { return m_benchFood; }
    int GetCuttingBoardFood() const { return m_cuttingBoardFood; }

    // ---- the build panel
    std::string GetTittleText() override { return GetTitleName(); }
    std::string GetDescText() override;
    std::string GetIcon() override { return "Common/seafood_workbench"; }
    std::string GetCostIcon() override { return "Common/ic_village_coin"; }
    int GetCostPropId() override { return int(ePropId::ConstructionPoints); }

    // ---- the upgrade panel
    bool IsHandlerUnlock() override { return m_info.progress == BuildProgress::Unlock; }
    std::string GetTitleName() override;
    std::string IncomeDesc() override;
    int GetNeedFishCount() override { return -1; }
    float GetCurrentSpeed() override { return GetCurrentProcessTime(); }
    std::string CurIconImg() override { return "SeafoodIcon/seafood_01"; }
    std::string TarIconImg() override { return "SeafoodIcon/seafood_box_1_1"; }
    std::string ProfitIconImg() override { return "WorkerTopPanelItem/ic_village_coin"; }
    ManagerModel* GetManager() override;
    int GetCurrentIncomeLv() override { return m_info.BenchLv; }
    void SetIncomeLv(int value) override { SetBeachLv(value); }
    int GetCurrentSpeedLv() override { return m_info.CookLv; }
    void SetSpeedLv(int value) override { SetCookLv(value); }
    bool SpeedCurrentLevelIsJump() override { return false; }
    int GetNextSpeedJumpLv() override { return m_data->EfficiencyMaxLv; }
    int GetNextIncomeJumpLv() override { return m_info.BenchLv < EvolveLv() ? EvolveLv() : m_data->IncomeMaxLv; }
    int GetNextNeedManagerLv() override { return 0; }
    int GetCurrentIncomeJumpLv() override { return m_info.BenchLv < EvolveLv() ? 1 : EvolveLv(); }
    int GetCurrentSpeedJumpLv() override { return 1; }
    std::string IconStr(OperationType type) override;
    std::string InfoDesStr(OperationType type) override;
    std::string ButtonInfoStr(OperationType type) override;
    bool OpenNextShowIcon(OperationType type) override;
    bool IsIncomeLvMax() override { return m_info.BenchLv >= m_data->IncomeMaxLv; }
    bool IsSpeedLvMax() override { return m_info.CookLv >= m_data->EfficiencyMaxLv; }
    BigInteger GetCurrentIncomeLvUpCost() override { return GetIncomeLvUpCost(m_info.BenchLv); }
    float GetNextIncomJumpValue() override { return 1; }
    float GetCurrentIncomeJumpValue() override { return 1; }
    std::string GetNextShowIcon() override;
    BigInteger GetCurrentSpeedLvUpCost() override { return GetCurrentEfficiencyUpCost(); }
    int GetNextEvolDiamond() override { return 0; }
    std::string ItemIconImg() override { return "WorkerTopPanelItem/ic_money_blackborder"; }
    std::string ItemIcon() override { return ItemIconImg(); }
    int GetCurrentCaseGenerateTimes() override { return -1; }
    bool SpeedNextLevelIsJump() override { return false; }
    void Register(ICameraTargetFinder<UpgradeItemHandler>* cameraTargetFinder) override { _targetFinder = cameraTargetFinder; }
    void UnRegister() override { _targetFinder = nullptr; }
    ICameraTargetFinder<UpgradeItemHandler>* GetCameraTargetFinder() override { return _targetFinder.Get(); }

private:
    int EvolveLv() const { return m_data->EnvolveLv.empty() ? m_data->IncomeMaxLv : m_data->EnvolveLv[0]; }
    CookingBenchInfo& m_info;
    const CantingData* m_data;
    int m_benchFood = 0, m_cuttingBoardFood = 0;
    SeafoodType m_currentType = SeafoodType::Salmon;
    Ref<ICameraTargetFinder<UpgradeItemHandler>> _targetFinder;
};

class RestaurantModel : public Tracked, public IBuildPanelModel {
public:
    explicit RestaurantModel(RestaurantInfo& info);

    // The highest id of an open bench; 0 if none is open. The scene's layout depends on it.
    int Lv() const { return lv; }
    void CheckUnlock();
    CookingBenchModel* GetBenchModel(int id) const;
    const std::vector<std::unique_ptr<CookingBenchModel>>& GetAllBenchModel() const { return m_cookingBenchModels; }
    const std::vector<std::unique_ptr<MarketRoomModel>>& GetRoomModels() const { return roomModels; }
    MarketRoomModel* GetMarketRoomModelById(int id) const { return FindHouse(roomModels, id); }
    BigInteger GetIncomePerMin() const;

    BuildProgress GetBuildProgress() override { return m_info.buildProgress; }
    void SetBuildProgress(BuildProgress progress) override;
    std::string GetDescText() override { return "restaurant"; }
    std::string GetTittleText() override;
    BigInteger GetCostMoney() override { return 0; }
    float GetMaxUnlockTime() override;
    float GetUnlockTimeSceonds() override;
    void SetUnlockTime(DateTime time) override;
    std::string GetIcon() override { return "Common/preview_dining"; }
    DateTime GetUnlockTime() override;

    // ---- warehouse, with up to 50 of each seafood
    void ClearWarehouse();
    bool GetRandomSeafood(SeafoodType& res) const;
    void RemoveSeafood(SeafoodType type);
    void AddToWarehouse(std::vector<RestaurantCasesInfo> casesInfos);
    void AddToWarehouse(RestaurantCasesInfo casesInfos);  // also removes an equal box from the heap outside the restaurant
    int GetStock(SeafoodType type) const;
    // ---- heaps of boxes outside
    void AddBoxToFactoryOutside(SeafoodType type, int count) { m_info.factoryOutCases.push_back({type, count}); }
    void AddBoxToRastaurantOutside(int count);
    std::vector<RestaurantCasesInfo>& GetFactoryOutCases() { return m_info.factoryOutCases; }
    std::vector<RestaurantCasesInfo>& GetRestaurantOutCases() { return m_info.restaurantOutCases; }

private:
    RestaurantInfo& m_info;
    std::vector<std::unique_ptr<CookingBenchModel>> m_cookingBenchModels;
    std::vector<std::unique_ptr<MarketRoomModel>> roomModels;
    int lv = 0;
};
