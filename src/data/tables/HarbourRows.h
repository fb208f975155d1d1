/*
 * Describes the rows of the harbour's main tables as plain structs that hold data and have no
 * behaviour. Members start at 0 or empty, so a default-made row is a valid blank one, which
 * DicStatic hands out when a chapter, machine or manager is not found. FIELDS names the members in
 * column order. MachineData and WharfData also serve as base structs for the Christmas tables, so
 * a new member there appears in those rows as well, but is a column there only if their own FIELDS
 * names it.
 */
#pragma once
// The rows of these tables: chapters, rooms, machines, wharves, seafood, managers and skills. The head of each table in content/tables/
// explains its columns. A column's position in FIELDS is its number in the built file: add new columns at the end.
#include <string>
#include <vector>

#include "engine/data/Fields.h"

// The Id counts from 0 as far as DicStatic's current chapter is concerned, which is given as id +
// 1; keep this in mind when comparing it with the ChapterId of other rows.
struct ChapterData {
    int Id = 0, Order = 0;
    std::string DisplayName, SceneName, InitCoin, ChapterIcon, SceneInfo;
    int ChapterType = 0;
    float K = 0;
    std::string UnlockCost;
    int CanUnlcokWashMachineNum = 0, CanUnlcokMachineNum = 0, ManagerId = 0;
    std::string UnlockReward;
    int ChestId = 0, MinAutoLv = 0;
    // A list, so a chapter can name several machines or none; an empty list is the default.
    std::vector<int> UnlockedMachineId;
    int AddCost = 0, AddCostPlus = 0, MaxNum = 0;
    std::string MarketUnlockPrice, NeedStarExperience, StarRewards;
    FIELDS(Id, Order, DisplayName, SceneName, InitCoin, ChapterIcon, SceneInfo, ChapterType, K, UnlockCost, CanUnlcokWashMachineNum,
           CanUnlcokMachineNum, ManagerId, UnlockReward, ChestId, MinAutoLv, UnlockedMachineId, AddCost, AddCostPlus, MaxNum,
           MarketUnlockPrice, NeedStarExperience, StarRewards)
};

struct RoomData {
    // Id identifies the row, RoomId the room within a chapter. GetRoomDataById() compares RoomId
    // together with ChapterId.
    int Id = 0, RoomId = 0;
    std::string Name, RoomInfo;
    int UnlockMachineId = 0;
    // A list of texts here, but a single text in ChapterData and MachineData, so the same reading
    // code does not fit all three.
    std::vector<std::string> UnlockCost;
    int Bonus = 0, ChapterId = 0;
    FIELDS(Id, RoomId, Name, RoomInfo, UnlockMachineId, UnlockCost, Bonus, ChapterId)
};

struct MachineData {
    int Id = 0, Type = 0;
    std::string AssetName;
    int Number = 0, RoomId = 0, UnlockMachineCondition = 0;
    // IncomeValue is a text although IncomeCostValue and NeedTimeCostValue are floats; it needs a
    // conversion first.
    std::string UnlockCost, Income, IncomeValue, IncomeCost;
    float IncomeCostValue = 0;
    int IncomeMaxLevel = 0;
    std::vector<int> IncomeJumpLv, ChangeLv, NeedManagerLv;
    std::vector<float> IncomeJumpValue;
    float NeedTime = 0, NeedTimeValue = 0;
    std::string NeedTimeCost;
    float NeedTimeCostValue = 0;
    int NeedTimeMaxLevel = 0;
    std::vector<int> Output, OutputLevel, EvolveStar, EvolveDiamond;
    float OrderValue = 0, IncomeJumpExtra = 0;
    // A list, unlike the single ChapterId of RoomData, so one machine row can serve several
    // chapters. A machine with an empty list is not returned by GetAllMachineData().
    std::vector<int> ChapterId;
    int MaxProductLv = 0;
    FIELDS(Id, Type, AssetName, Number, RoomId, UnlockMachineCondition, UnlockCost, Income, IncomeValue, IncomeCost, IncomeCostValue,
           IncomeMaxLevel, IncomeJumpLv, ChangeLv, NeedManagerLv, IncomeJumpValue, NeedTime, NeedTimeValue, NeedTimeCost, NeedTimeCostValue,
           NeedTimeMaxLevel, Output, OutputLevel, EvolveStar, EvolveDiamond, OrderValue, IncomeJumpExtra, ChapterId, MaxProductLv)
};

struct WharfData {
    int Id = 0, Type = 0;
    std::string Price;
    // Spelt with a small i, unlike RoomId in the other rows, so code shared by machines and
    // wharves cannot use one member name for both.
    int UnlockMachineCondition = 0, Roomid = 0;
    std::vector<float> BoatSpeed;
    std::string SpeedPrice;
    float SpeedPriceValue = 0;
    std::vector<int> ChangeLv;
    // AmountPrice is a single text with a float beside it, whereas AmountPriceAll further down is
    // a list of texts. The Christmas wharves fill just the list.
    std::string AmountPrice;
    float AmountPriceValue = 0;
    std::vector<float> FishSpeed;
    std::vector<std::string> AmountPriceAll;
    std::vector<int> FishAmount;
    std::vector<float> FishWaitTime;
    int NeedFactoryLv = 0;
    std::vector<int> ChapterId;
    FIELDS(Id, Type, Price, UnlockMachineCondition, Roomid, BoatSpeed, SpeedPrice, SpeedPriceValue, ChangeLv, AmountPrice, AmountPriceValue,
           FishSpeed, AmountPriceAll, FishAmount, FishWaitTime, NeedFactoryLv, ChapterId)
};

struct FishData {
    // GetFishDataByType() searches for the type plus 1, so the Ids have to follow the order of
    // SeafoodType, starting at 1.
    int Id = 0;
    std::string Name, Price, FirstPrice, SecondPrice, ThirdPrice, FourthPrice;
    std::vector<float> ProductOrderValue;
    int RoomId = 0, FirstClickTimes = 0, SecondClickTimes = 0, ThirdClickTimes = 0, FirstProductReward = 0, SecondProductReward = 0,
           ThirdProductReward = 0, FourthProductReward = 0;
    std::string CantingTips;
    FIELDS(Id, Name, Price, FirstPrice, SecondPrice, ThirdPrice, FourthPrice, ProductOrderValue, RoomId, FirstClickTimes, SecondClickTimes,
           ThirdClickTimes, FirstProductReward, SecondProductReward, ThirdProductReward, FourthProductReward, CantingTips)
};

struct ManagerData {
    // Id is the key of one row, while ManagerId can be shared by a group of rows. Mixing them up
    // returns another manager's row without an error if the number happens to exist.
    int Id = 0, ManagerId = 0;
    std::string Name, ModelName;
    int Star = 0, ManagerType = 0, PositionId = 0;
    std::vector<std::string> Skill;
    std::vector<int> UpgradeRes, UpgradeCard;
    std::vector<std::string> AdvancedProperties;
    FIELDS(Id, ManagerId, Name, ModelName, Star, ManagerType, PositionId, Skill, UpgradeRes, UpgradeCard, AdvancedProperties)
};

struct SkillData {
    int Id = 0;
    std::string Name;
    int Lv = 0, Type = 0;
    std::string Icon, Desc;
    float BaseParam = 0;
    // A list of any length, next to the single BaseParam; check its size before taking an element.
    std::vector<float> Params;
    FIELDS(Id, Name, Lv, Type, Icon, Desc, BaseParam, Params)
};
