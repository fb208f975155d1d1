#pragma once
// The rows of the tables that aren't in HarbourRows.h or EventRows.h, for example market, restaurant, missions, gift calendar, achievements
// and shop. The head of each table in content/tables/ explains its columns. A column's position in FIELDS is its number in the built file:
// add new columns at the end.
#include <string>
#include <vector>

#include "engine/data/Fields.h"

struct MarketData {
    int Id = 0;
    std::string Name;
    int FormulaType = 0;
    float InitialValue = 0, UpgradeValue = 0;
    int MaxLevel = 0;
    std::string InitialCost;
    float UpgradeCostValue = 0;
    int ChapterId = 0, CounterId = 0;
    FIELDS(Id, Name, FormulaType, InitialValue, UpgradeValue, MaxLevel, InitialCost, UpgradeCostValue, ChapterId, CounterId)
};

struct MarketHouseData {
    int Id = 0, ChapterCondition = 0;
    std::string Cost;
    int InitialBuyNum = 0, BuyNumValue = 0;
    std::string InitialBuyNumCost;
    float BuyNumCostValue = 0;
    int BuyNumMaxLv = 0, InitialRefreshTime = 0, RefreshTimeValue = 0;
    std::string InitialRefreshTimeCost;
    float RefreshTimeCostValue = 0;
    int RefreshTimeMaxLv = 0, RefreshTimeEvolveLv = 0, Location = 0;
    FIELDS(Id, ChapterCondition, Cost, InitialBuyNum, BuyNumValue, InitialBuyNumCost, BuyNumCostValue, BuyNumMaxLv, InitialRefreshTime,
           RefreshTimeValue, InitialRefreshTimeCost, RefreshTimeCostValue, RefreshTimeMaxLv, RefreshTimeEvolveLv, Location)
};

struct CantingData {
    int Id = 0, SushiCounterId = 0, ChapterId = 0;
    std::string UnlockCost;
    int IncomeMaxLv = 0, Income = 0, IncomeValue = 0;
    std::string IncomeCost;
    float IncomeCostValue = 0;
    std::vector<int> EnvolveLv;
    std::string EnvolvePoint;
    int EfficiencyMaxLv = 0;
    std::vector<float> ProcessTime;
    std::string EfficiencyCost;
    float EfficiencyCostValue = 0;
    FIELDS(Id, SushiCounterId, ChapterId, UnlockCost, IncomeMaxLv, Income, IncomeValue, IncomeCost, IncomeCostValue, EnvolveLv,
           EnvolvePoint, EfficiencyMaxLv, ProcessTime, EfficiencyCost, EfficiencyCostValue)
};

struct MissionData {
    int Id = 0, MissionID = 0;
    std::string TargetValue, Reward, Desc;
    int MissionType = 0, MissionChildType = 0, ExtParam = 0, StarExperience = 0, StarGroup = 0, MainTask = 0, SceneId = 0;
    FIELDS(Id, MissionID, TargetValue, Reward, Desc, MissionType, MissionChildType, ExtParam, StarExperience, StarGroup, MainTask, SceneId)
};

struct GuideData {
    int GuideId = 0, Type = 0;
    std::string Target, Desc;
    int NextGuideId = 0, SavePoint = 0;
    FIELDS(GuideId, Type, Target, Desc, NextGuideId, SavePoint)
};

struct LoginActivityData {
    int Id = 0, Index = 0;
    std::string Desc, Props, Icon;
    FIELDS(Id, Index, Desc, Props, Icon)
};

struct AchievementData {
    int Id = 0;
    std::string Remark, GPId;
    int Type = 0, SubType1 = 0, SubType2 = 0;
    FIELDS(Id, Remark, GPId, Type, SubType1, SubType2)
};

struct ShopItemData {
    int Id = 0, Type = 0;
    float Cost = 0;
    int Num = 0, RefreshTime = 0;
    std::string Icon;
    int CostType = 0;
    float CostValueUSD = 0;
    std::string ShopId, Props, ProductId;
    float Discount = 0;
    FIELDS(Id, Type, Cost, Num, RefreshTime, Icon, CostType, CostValueUSD, ShopId, Props, ProductId, Discount)
};

struct PopUpPackData {
    int Id = 0, Type = 0;
    std::string ShopId, Reward;
    int GroupIndex = 0;
    FIELDS(Id, Type, ShopId, Reward, GroupIndex)
};

struct ItemData {
    int Id = 0;
    std::string Name;
    int Type = 0, Type2 = 0;
    std::string Icon, Desc;
    std::vector<std::string> Skills;
    std::string Price;
    FIELDS(Id, Name, Type, Type2, Icon, Desc, Skills, Price)
};

struct ShopData {
    int Id = 0, ShopType = 0;
    std::string UnlockCost;
    int InitSNum = 0, MaxSNum = 0;
    std::vector<int> Products, UnlockStoreLvl, StoreModelLvl;
    float PProduceSec = 0, PProduceSecUp = 0;
    std::string PCDUpCoin;
    float PCDUpPow = 0;
    int PMaxLv = 0;
    std::string PFIT, PFITUp, PFITUpCoin;
    float PFITUpPow = 0;
    std::vector<int> PFITUpMulti;
    float SPersonSec = 0, SPersonSecUp = 0;
    int SMaxLv = 0;
    std::string SPersonUpCoin;
    float SPersonUpPow = 0;
    std::vector<int> PpUnlockShopModelLv;
    std::vector<std::string> SpUnlockCoin;
    std::vector<int> MaxQueueNum, MaxGoods;
    FIELDS(Id, ShopType, UnlockCost, InitSNum, MaxSNum, Products, UnlockStoreLvl, StoreModelLvl, PProduceSec, PProduceSecUp, PCDUpCoin,
           PCDUpPow, PMaxLv, PFIT, PFITUp, PFITUpCoin, PFITUpPow, PFITUpMulti, SPersonSec, SPersonSecUp, SMaxLv, SPersonUpCoin,
           SPersonUpPow, PpUnlockShopModelLv, SpUnlockCoin, MaxQueueNum, MaxGoods)
};
