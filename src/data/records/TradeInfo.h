#pragma once
// The saved records of a chapter's market and restaurant, of the piggy bank, the jewel board, the daily packs and the subscription.
#include "core/Kinds.h"
#include "engine/data/Fields.h"

struct MarketRoomInfo {  // a house whose people shop at the market or eat at the restaurant
    int Id = 0;
    BuildProgress selfProgress = BuildProgress::Lock;
    std::string buildTimeStr;
    int capacityLv = 0, speedLv = 0;
    FIELDS(Id, selfProgress, buildTimeStr, capacityLv, speedLv)
    void InitDefault();
};

struct MarketInfo {
    int chapterId = 0;
    BuildProgress selfProgress = BuildProgress::Lock;
    std::vector<MarketRoomInfo> rooms;
    std::string buildTimeStr;
    int64_t buildTimeUtc = 0;
    int moneyCollected = 0;
    std::string rewardMoney;
    std::vector<int> profitLv, CapacityLvList, EfficiencyLvList, QueueLvList;  // by market line
    std::vector<int> insideHeap, outsideheap;                                  // crates in the market and outside, by SeafoodType
    FIELDS(chapterId, selfProgress, rooms, buildTimeStr, moneyCollected, rewardMoney, profitLv, CapacityLvList, EfficiencyLvList, QueueLvList,
           insideHeap, outsideheap, buildTimeUtc)
    void SetChapterId(int index) { chapterId = index; }
    void InitDefault();  // set chapterId first
    void UpdateHouse();  // adds houses that are new in the tables
    void CheckHouse();   // opens the houses that cost nothing
};

struct CookingBenchInfo {
    int chapterId = 0, BenchId = 0, BenchLv = 0, CookLv = 0;
    BuildProgress progress = BuildProgress::Lock;
    FIELDS(chapterId, BenchId, BenchLv, CookLv, progress)
    void SetChapterId(int index) { chapterId = index; }
    void InitDefault();
};

struct RestaurantCasesInfo {  // a cardboard box with raw crates of one kind of seafood; count: crates in it
    SeafoodType type = SeafoodType::Salmon;
    int count = 0;
    FIELDS(type, count)
};

struct RestaurantInfo {
    int chapterId = 0;
    BuildProgress buildProgress = BuildProgress::Lock;
    std::string buildTimeStr;
    int64_t buildTimeUtc = 0;
    std::vector<CookingBenchInfo> BenchesInfo;
    std::vector<int> WarehouseFood;  // stock of the restaurant's warehouse, by SeafoodType
    std::vector<RestaurantCasesInfo> restaurantOutCases, factoryOutCases;
    std::vector<MarketRoomInfo> rooms;
    FIELDS(chapterId, buildProgress, buildTimeStr, BenchesInfo, WarehouseFood, restaurantOutCases, factoryOutCases, rooms, buildTimeUtc)
    void SetChapterId(int index) { chapterId = index; }
    void InitDefault();
    void UpdateHouse();
    void CheckHouse();
    // Adds missing benches, one for each row of the chapter, and opens those that cost nothing.
    void CheckBenchCount();
};

struct DiamondCollectionInfo {  // the piggy bank, which collects gems
    int DiamondCost = 0, MachineReward = 0;
    std::string BuyEndTime;  // when the full bank's offer ends; "-1" or empty: no offer
    int Lv = 0;
    FIELDS(DiamondCost, MachineReward, BuyEndTime, Lv)
    void InitDefault();
    void Reset();  // empties the piggy bank and keeps its level
};

struct MergeGemsInfo {
    std::string currentMoney;
    float currentTime = 0;
    std::vector<GemType> gemTypes;
    int maxLevelGemCount = 0;
    FIELDS(currentMoney, currentTime, gemTypes, maxLevelGemCount)
    void InitDefault();
};

struct PopUpPackDailyInfo {
    int dailyPopUpPackDayIndex = 0, dailyPopUpPackBuyIndex = 0;
    std::string endTime;
    bool resetEvent = true;
    FIELDS(dailyPopUpPackDayIndex, dailyPopUpPackBuyIndex, endTime, resetEvent)
    void InitDefault();
    bool Reset();  // resets the record only once in its lifetime
};

struct SubscriptionDailyInfo {
    std::string startTime, endTime, lastClaimTime;
    int signDays = 0;
    std::vector<int> getSpecialDays;
    bool beforeBuySubscriptionDaily = false, resetEvent = true;
    FIELDS(startTime, endTime, lastClaimTime, signDays, getSpecialDays, beforeBuySubscriptionDaily, resetEvent)
    void InitDefault();
    bool Reset();
};

// ---- not saved
struct ProductInfo {
    int Times = 0;
    std::string LastBuyTime;
};
struct DescInfo {
    std::string IconUrl, Desc;
    static DescInfo GetNewDescInfo(std::string desc, std::string iconUrl) { return {std::move(iconUrl), std::move(desc)}; }
};
struct ActivityInfo {  // a bonus that the main screen offers
    int Id = 0, AddBuffType = 0;
    float EndTime = 0;
    int MaxTime = 0;
    void UpdateInfo(int id, int maxTime, int type, int64_t endTime);
    int GetBuffType() const { return AddBuffType; }
};
