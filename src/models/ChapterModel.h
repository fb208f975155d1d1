#pragma once
// A chapter of the harbour, based on its record and its row: its coins, stars and missions, and the models of its rooms, warehouse, market
// and restaurant.
#include "models/CostRes.h"
#include "models/MarketModel.h"
#include "models/RestaurantModel.h"
#include "models/RoomModel.h"
#include "models/WarehouseModel.h"

class ChapterModel : public Tracked {
public:
    explicit ChapterModel(ChapterInfo& info);
    void UpdateInfo(bool isStart);

    int GetId() const { return _data->Id; }
    ChapterInfo& GetChapterInfo() { return _info; }
    BigInteger GetMoney() const { return _info.GetMoney(); }
    void SetMoney(const BigInteger& m, bool /*needTween*/) { _info.SetMoney(m); }
    bool IsUnlocked() const { return _info.isUnlocked; }
    void SetUnlock(bool ul) { _info.isUnlocked = ul; }
    void UnlockChapter();
    bool CanGetReward() const { return _info.GetReward; }
    void SetGetReward(bool isGet) { _info.GetReward = isGet; }
    std::vector<MissionInfo>& GetCurrentMissions() { return _info.missions; }
    std::vector<MissionTrackInfo>& GetMissionTracks() { return _info.missionTrackInfos; }
    void AddMissionTrackInfo(int missionId);
    int GetFixedBoxNum();
    void ReduceFixedBoxNum();
    void ResetFixedBoxNum() { _info.FixedBoxNum = 3; }
    float GetBeltEnerge(WharfIndex wharf) { return BeltEnergy(wharf); }
    void SetBeltEnerge(WharfIndex wharf, float value) { BeltEnergy(wharf) = value; }

    const std::string& GetSceneName() const { return _data->SceneName; }
    float GetIncomePlus() const { return _data->K; }
    int GetChapterType() const { return _data->ChapterType; }
    int GetOrder() const { return _data->Order; }
    int GetChapterOrder() const { return _data->Order; }
    int GetChestId() const { return _data->ChestId; }
    int GetMinAutoLv() const { return _data->MinAutoLv; }
    const std::vector<int>& GetUnlockedMachineIds() const { return _data->UnlockedMachineId; }
    std::string GetDisplayName() const;
    std::string GetSceneInfo() const;
    std::string GetChapterIcon(bool isUnlocked) const { return _data->ChapterIcon + (isUnlocked ? "" : "_dis"); }
    CostRes GetUnlockCost() const { return CostRes(_data->UnlockCost); }
    BigInteger GetMarketUnlockCost() const;
    std::vector<PropInfo> GetUnlockReward() const;

    int GetStarNum() const { return _info.StarLv; }
    bool IsStarMax() const { return _info.StarLv > 4; }
    int GetCurStarExp() const;
    int GetCurStarMaxExp() const;
    float GetStarProgress() const;
    void AddStarExp(int count);  // adds at most one star for each call
    std::vector<PropInfo> GetCurStarRewards() const;

    const std::vector<std::unique_ptr<RoomModel>>& GetRooms() const { return roomModels; }
    std::vector<MachineModel*> GetAllMachine() const;
    MachineModel* GetMachineModelById(int id) const;
    MachineModel* GetMachineModelByIdAndType(int lineId, eMachineType mType) const;
    std::vector<MachineModel*> GetMachineModelsByType(eMachineType mType) const;
    WharfModel* GetWharfModelById(int id) const;
    WarehouseModel* GetWarehouseModel() const { return warehouseModel.get(); }
    MarketModel* GetMarketModel() const { return marketModel.get(); }
    MarketModel* GetMarketModelByType(MarketUpgrade marketUpgrade) const;
    MarketModel* GetProfitMarketModel(int chapterId) const;
    RestaurantModel* GetRestaurantModel() const { return restaurantModel.get(); }

private:
    int ExperienceUpTo(int star) const;
    float& BeltEnergy(WharfIndex wharf);
    const ChapterData* _data = nullptr;
    ChapterInfo& _info;
    std::vector<std::unique_ptr<RoomModel>> roomModels;
    std::vector<std::unique_ptr<MarketModel>> marketModels;
    std::unique_ptr<WarehouseModel> warehouseModel;
    std::unique_ptr<MarketModel> marketModel;
    std::unique_ptr<RestaurantModel> restaurantModel;
    std::vector<int> maxLV;
};
