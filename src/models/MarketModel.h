#pragma once
// A chapter's market, based on its record: a main model with the houses, heaps and coins, and further models for the upgrades. The
// restaurant's houses use MarketRoomModel, too.
#include <memory>

#include "data/records/TradeInfo.h"
#include "data/tables/TradeRows.h"
#include "engine/scene/Ref.h"
#include "models/BuildPanels.h"

class MarketRoomModel : public Tracked, public IMarketRoomBuildPanelModel {
public:
    explicit MarketRoomModel(MarketRoomInfo& info);

    BigInteger GetUnlockCost() override;
    int GetId() override { return _info.Id; }
    std::string GetTittleText() override;
    std::string GetDescText() override;
    std::string GetIcon() override;
    void SetBuildProgress(BuildProgress progress) override;
    std::string GetCostIcon() override { return "Common/ic_money_blackborder"; }
    int GetCostPropId() override { return int(ePropId::Money); }

    BuildProgress GetBuildProgress() const { return _info.selfProgress; }
    int GetCurrentBuyNumLv() const { return _info.capacityLv; }
    void SetBuyNumLv(int value);
    int GetCurrentRefreshTimeLv() const { return _info.speedLv; }
    void SetRefreshTimeLv(int value);
    int GetCurrentBuyNum() const { return BuyNum(_info.capacityLv); }
    int GetNextBuyNum() const { return BuyNum(_info.capacityLv + 1); }
    int GetCurrentRefreshTime() const { return RefreshTime(_info.speedLv); }
    int GetNextRefreshTime() const { return RefreshTime(_info.speedLv + 1); }
    BigInteger GetCurrentBuyNumCost() const;
    BigInteger GetCurrentRefreshTimeCost() const;
    bool GetCurrentHyperState() const { return _info.speedLv >= _data->RefreshTimeEvolveLv; }
    int GetHyperHouseLv() const { return _data->RefreshTimeEvolveLv; }
    int GetBuyNumMaxLv() const { return _data->BuyNumMaxLv; }
    int GetRefreshTimeMaxLv() const { return _data->RefreshTimeMaxLv; }
    int GetInitialBuyNum() const { return _data->InitialBuyNum; }
    int GetBuyNumValue() const { return _data->BuyNumValue; }
    BigInteger GetInitialBuyNumCost() const;
    float GetBuyNumCostValue() const { return _data->BuyNumCostValue; }
    int GetInitialRefreshTime() const { return _data->InitialRefreshTime; }
    int GetRefreshTimeValue() const { return _data->RefreshTimeValue; }
    BigInteger GetInitialRefreshTimeCost() const;
    float GetRefreshTimeCostValue() const { return _data->RefreshTimeCostValue; }
    void Register(ICameraTargetFinder<MarketRoomModel>* finder) { _targetFinder = finder; }
    void Unregister() { _targetFinder = nullptr; }
    ICameraTargetFinder<MarketRoomModel>* GetTargetFinder() const { return _targetFinder.Get(); }

private:
    int BuyNum(int lv) const;
    int RefreshTime(int lv) const;
    const MarketHouseData* _data;
    MarketRoomInfo& _info;
    Ref<ICameraTargetFinder<MarketRoomModel>> _targetFinder;
};

class MarketModel : public Tracked, public IBuildPanelModel {
public:
    explicit MarketModel(MarketInfo& info);  // the main model, the only one with houses
    MarketModel(MarketInfo& info, MarketUpgrade market);
    MarketModel(MarketInfo& info, MarketUpgrade market, int room);
    MarketModel(MarketInfo& info, MarketUpgrade market, const MarketData* data);

    // ---- construction
    BuildProgress GetBuildProgress() override { return _info.selfProgress; }
    void SetBuildProgress(BuildProgress progress) override;
    std::string GetDescText() override;
    std::string GetTittleText() override;
    BigInteger GetCostMoney() override;
    float GetMaxUnlockTime() override;
    float GetUnlockTimeSceonds() override;
    void SetUnlockTime(DateTime time) override;
    std::string GetIcon() override { return "Common/preview_supermarket"; }
    DateTime GetUnlockTime() override;

    static constexpr int MaxLineCount = SeafoodCount / KindsPerRoom;
    static int LineCount();  // one in the second chapter, two in the third, then three

    // ---- levels by market line. An index without a line throws std::out_of_range
    int GetProfitLv(int roomValue) const { return _info.profitLv.at(size_t(roomValue)); }
    int GetCapacityLv(int roomValue) const { return _info.CapacityLvList.at(size_t(roomValue)); }
    int GetEfficiencyLv(int roomValue) const { return _info.EfficiencyLvList.at(size_t(roomValue)); }
    int GetQueueLv(int roomValue) const { return _info.QueueLvList.at(size_t(roomValue)); }
    void SetProfitLv(int roomValue, int level);
    void SetCapacityLv(int roomValue, int level) { SetLevel(MarketUpgrade::Capacity, roomValue, level); }
    void SetEfficiencyLv(int roomValue, int level) { SetLevel(MarketUpgrade::Efficiency, roomValue, level); }
    void SetQueueLv(int roomValue, int level) { SetLevel(MarketUpgrade::Queue, roomValue, level); }
    BigInteger GetCurrentProfitLvUpCost(int roomValue) const { return Price(GetProfitLv(roomValue)); }
    BigInteger GetCurrentCapacityLvUpCost(int roomValue) const { return Price(GetCapacityLv(roomValue)); }
    BigInteger GetCurrentEfficiencyLvUpCost(int roomValue) const { return Price(GetEfficiencyLv(roomValue)); }
    BigInteger GetCurrentQueueLvUpCost(int roomValue) const { return Price(GetQueueLv(roomValue)); }
    float GetCurrentProfit(int room, int levelsMore = 0) const;
    int GetCurrentCapacity() const;
    int GetCurrentCapacity(int room) const;
    int GetCurrentQueue(int room) const;
    float GetCurrentEfficiency(int room) const;

    // ---- crates and coins
    std::vector<int>& GetInsideCasesHeap();
    std::vector<int>& GetoutsideCasesHeap();
    int GetCurrentSeafoodCapacity(SeafoodType seafoodType);
    int GetCurrentSeafoodCapacityByRoom(int index);
    int GetCurrentInsideRemainingCount() const;
    int GetCurrentOutsideRemainingCount() const;
    int GetMoneySelected() const { return _info.moneyCollected; }
    void SetMoneySelected(int value) { _info.moneyCollected = value; }
    BigInteger GetRewardMoney() const;
    void SetReawrdMoney(const BigInteger& value);

    const std::vector<std::unique_ptr<MarketRoomModel>>& GetRoomModels() const { return roomModels; }
    MarketRoomModel* GetMarketRoomModelById(int id) const;
    MarketInfo& GetInfo() { return _info; }
    MarketUpgrade GetMarketUpgrade() const { return marketUpgrade; }
    int GetDataChapterId() const { return _data->ChapterId; }
    int GetDataId() const { return _data->Id; }
    int GetRoomIndex() const { return roomIndex; }
    void SetRoomIndex(int room) { roomIndex = room; }
    BigInteger GetLvUpInitialCost() const;
    float GetLvUpCostValue() const { return _data->UpgradeCostValue; }
    float GetInitialValue() const { return _data->InitialValue; }
    float GetUpgradeValue() const { return _data->UpgradeValue; }
    int GetMaxLevel() const { return _data->MaxLevel; }
    int GetFormulaType() const { return _data->FormulaType; }

private:
    void FillLevels();
    void SetLevel(MarketUpgrade kind, int room, int level);
    std::vector<int>& Levels(MarketUpgrade kind);
    BigInteger Price(int level) const;
    bool IsOf(MarketUpgrade kind) const;
    const MarketData* _data;
    MarketInfo& _info;
    std::vector<std::unique_ptr<MarketRoomModel>> roomModels;
    MarketUpgrade marketUpgrade = MarketUpgrade::Profit;
    int roomIndex = 0;
};

template <class Models>
MarketRoomModel* FindHouse(const Models& houses, int id) {
    auto found = std::find_if(houses.begin(), houses.end(), [&](const auto& house) { return house->GetId() == id; });
    return found == houses.end() ? nullptr : found->get();
}
