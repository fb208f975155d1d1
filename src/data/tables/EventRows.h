/*
 * Describes the rows of the event tables as plain structs, with a default for each number so that
 * an unfilled row holds zeros and empty texts. FIELDS names the members that are columns, in
 * column order, and DicStatic finds a table by its row struct. That is why tables with the same
 * columns still have separate structs. Two Christmas structs extend the harbour's machine and
 * wharf rows, so code that works with those base rows can take them too, while their own FIELDS
 * lists replace the inherited ones.
 */
#pragma once
// The rows of the event worlds' and the sailing adventure's tables. The head of each table in content/tables/ explains its columns. A
// column's position in FIELDS is its number in the built file: add new columns at the end.
#include <string>
#include <vector>

#include "data/tables/HarbourRows.h"

// The Christmas village's factory has one room, so its tables have no column for the room.
struct ChristmasMachineData : MachineData {
    // RoomId is absent from the FIELDS below, so it would stay at the base default of 0. Setting
    // it here lets code that compares rooms treat these machines as being in room 1.
    ChristmasMachineData() { RoomId = 1; }
    int NeedFishAmount = 0;
    // Replaces the base list instead of adding to it, so the column numbers differ:
    // UnlockMachineCondition is the fifth column here but the sixth in MachineData. RoomId,
    // EvolveStar, OrderValue, ChapterId and MaxProductLv are left out and keep their defaults.
    // ChapterId is thus an empty list, and a search by chapter would not match these rows.
    FIELDS(Id, Type, AssetName, Number, UnlockMachineCondition, UnlockCost, Income, IncomeValue, IncomeCost, IncomeCostValue,
           IncomeMaxLevel, IncomeJumpLv, ChangeLv, NeedManagerLv, IncomeJumpValue, NeedTime, NeedTimeValue, NeedTimeCost, NeedTimeCostValue,
           NeedTimeMaxLevel, Output, OutputLevel, EvolveDiamond, IncomeJumpExtra, NeedFishAmount)
};

struct ChristmasWharfData : WharfData {
    // Same reason as for the machines: the table has no room column, and the base default is 0.
    ChristmasWharfData() { Roomid = 1; }
    int UnlockMachineId = 0;
    // UnlockMachineId stands third although it is declared in this struct and its neighbours come
    // from the base; the order of this list counts, not the order of declaration. Members of
    // WharfData that are not named here, such as ChangeLv and ChapterId, stay empty or 0.
    FIELDS(Id, Type, UnlockMachineId, BoatSpeed, SpeedPrice, SpeedPriceValue, FishSpeed, AmountPriceAll, FishAmount, FishWaitTime)
};

struct ChristmasFishData {
    // One more than the fish type that GetChristmasFishDataByType() takes, so Ids must start at 1
    // and have no gaps.
    int Id = 0;
    std::string Name;
    int FirstProductReward = 0, SecondProductReward = 0, ThirdProductReward = 0;
    FIELDS(Id, Name, FirstProductReward, SecondProductReward, ThirdProductReward)
};

// Has the same layout as LegoMissionData and GalleryMissionData except for the fifth column, which
// names the target: TargetId here, MachineId and GalleryId there.
struct ChristmasMissionData {
    int Id = 0;
    std::string Comment, MissionLine;
    int Type = 0, TargetId = 0;
    // Both are kept as one unsplit text, unlike the reward lists of ChristmasBingoData, so any
    // splitting or conversion is left to the code that reads them.
    std::string Value, Rewards;
    FIELDS(Id, Comment, MissionLine, Type, TargetId, Value, Rewards)
};

struct ChristmasBingoData {
    int Id = 0;
    // Each of these is a list of texts, with one reward text per element. Nothing here fixes their
    // lengths, so check the size before indexing.
    std::vector<std::string> CommonRewards, HorizontalRewards, VerticalRewards, XcrossRewards;
    FIELDS(Id, CommonRewards, HorizontalRewards, VerticalRewards, XcrossRewards)
};

// Does not extend MachineData, so functions that take a MachineData cannot be given one of these
// rows.
struct LegoMachineData {
    int Id = 0;
    std::string Name;
    // The level lists and IncomeBuff are separate vectors; no rule in this struct keeps their
    // lengths equal, so a change to one in the table must be checked against the others.
    std::vector<int> BlockCost, EvolveLv, StarEvolveLv;
    std::vector<float> IncomeBuff;
    int MaxLv = 0;
    // The costs and the income are texts while the matching ...Value members are floats, so they
    // must be converted before they can be used in sums.
    std::string UnlockCost, Income;
    float IncomeValue = 0;
    std::string UpgradeCost;
    float UpgradeCostValue = 0;
    std::vector<int> MaxPeopleNum;
    FIELDS(Id, Name, BlockCost, EvolveLv, StarEvolveLv, IncomeBuff, MaxLv, UnlockCost, Income, IncomeValue, UpgradeCost, UpgradeCostValue,
           MaxPeopleNum)
};

struct LegoMissionData {
    int Id = 0;
    std::string Comment, MissionLine;
    int Type = 0, MachineId = 0;
    std::string Value, Rewards;
    FIELDS(Id, Comment, MissionLine, Type, MachineId, Value, Rewards)
};

// Has no Id; PassLv is the key that GetLegoPassData() searches by, so it should occur once per
// table. Of two rows with the same level, the later one would never be found.
struct LegoPassData {
    int PassLv = 0;
    std::string NeedGalleryCoin, FreeRewards, PaidRewards;
    FIELDS(PassLv, NeedGalleryCoin, FreeRewards, PaidRewards)
};

// DicStatic offers the whole list of these rows but no search by Id, so users go through the list
// themselves.
struct LegoTokens {
    int Id = 0;
    std::string Name;
    int UnlockType = 0, Probability = 0, BuffType = 0;
    float BuffValue = 0;
    FIELDS(Id, Name, UnlockType, Probability, BuffType, BuffValue)
};

struct GalleryData {
    int Id = 0;
    std::string Name;
    // A single fish here, whereas SpecialFishId below is a list and may be empty.
    int MainFishId = 0;
    std::vector<int> EvolveLv;
    std::vector<float> IncomeBuff;
    std::vector<int> SpecialEvolveLv, SpecialFishId;
    int MaxLv = 0;
    std::string UnlockCost, Income;
    float IncomeValue = 0;
    std::string UpgradeCost;
    float UpgradeCostValue = 0;
    FIELDS(Id, Name, MainFishId, EvolveLv, IncomeBuff, SpecialEvolveLv, SpecialFishId, MaxLv, UnlockCost, Income, IncomeValue, UpgradeCost,
           UpgradeCostValue)
};

struct GalleryMissionData {
    int Id = 0;
    std::string Comment, MissionLine;
    int Type = 0, GalleryId = 0;
    std::string Value, Rewards;
    FIELDS(Id, Comment, MissionLine, Type, GalleryId, Value, Rewards)
};

// Has the same four columns as LegoPassData. The two must stay separate types, because the type
// selects the table.
struct GalleryPass {
    int PassLv = 0;
    std::string NeedGalleryCoin, FreeRewards, PaidRewards;
    FIELDS(PassLv, NeedGalleryCoin, FreeRewards, PaidRewards)
};

struct MonopolyData {
    int Id = 0;
    // The order of the numbers in this list is part of the data; do not sort it.
    std::vector<int> GridOrder;
    int ChestType = 0, MainFishId = 0;
    FIELDS(Id, GridOrder, ChestType, MainFishId)
};

struct FishingFishData {
    int Id = 0;
    std::string Name;
    int Type = 0, CollectionReward = 0;
    float Speed = 0;
    int Size = 0;
    FIELDS(Id, Name, Type, CollectionReward, Speed, Size)
};

// The row is described by LuckValue and has no Id. There is no function to find one row, so a
// reader has to search the list from GetAllNetFishingLuckDatas().
struct FishingLuckData {
    int LuckValue = 0;
    float CommonFishProbability = 0, GoldenFishProbability = 0, PearlProbability = 0, RareFishProbability = 0;
    FIELDS(LuckValue, CommonFishProbability, GoldenFishProbability, PearlProbability, RareFishProbability)
};

struct FishingMissionData {
    int Id = 0;
    std::string Remark;
    int LocalizationId = 0, Type = 0, FishId = 0, FishNum = 0, Score = 0;
    FIELDS(Id, Remark, LocalizationId, Type, FishId, FishNum, Score)
};

// Declares no order of the rows by Fraction; code that relies on ascending values depends on the
// table being written that way.
struct FishingRewardData {
    int Id = 0, Fraction = 0;
    std::string Reward;
    FIELDS(Id, Fraction, Reward)
};

struct FishingUpgradeData {
    int Id = 0;
    std::string Remark;
    int MaxLv = 0;
    // Cost holds whole numbers and the two value lists hold floats. MaxLv is a column of its own
    // and is not derived from the list lengths, so raising it in the table may call for longer
    // lists as well.
    std::vector<int> Cost;
    std::vector<float> Value, ExtraValue;
    FIELDS(Id, Remark, MaxLv, Cost, Value, ExtraValue)
};

struct TownBuildingData {
    int Id = 0, Type = 0;
    std::string Name;
    std::vector<int> PopulationGet;
    std::string UpgradeCost;
    float UpgradeCostValue = 0;
    std::vector<int> EvolveCost, EvolveLv;
    int MaxLv = 0, Income = 0, IncomeDuration = 0, AutoManagerLv = 0, SkillType = 0;
    std::vector<int> SkillTarget;
    // SkillNum is a float although its name suggests a count, so compare it with care.
    float SkillNum = 0, SkillValue = 0;
    FIELDS(Id, Type, Name, PopulationGet, UpgradeCost, UpgradeCostValue, EvolveCost, EvolveLv, MaxLv, Income, IncomeDuration, AutoManagerLv,
           SkillType, SkillTarget, SkillNum, SkillValue)
};

struct TownData {
    int TownId = 0;
    std::string TownName;
    // Holds several building numbers per town; the link is stored here, and TownBuildingData has
    // no column that leads back to its town.
    std::vector<int> TownBuildingId;
    std::string TownCenterName;
    FIELDS(TownId, TownName, TownBuildingId, TownCenterName)
};

struct TownPass {
    int PassLv = 0, Popularity = 0;
    std::string FreeRewards, PaidRewards;
    // Stands last in FIELDS too, after the rewards. Moving it next to PassLv there would renumber
    // the columns after it.
    int TownId = 0;
    FIELDS(PassLv, Popularity, FreeRewards, PaidRewards, TownId)
};

struct ActivityEventData {
    int EventId = 0, EventPointAmount = 0;
    std::vector<int> EventType, ManagerNeed;
    // These are lists of texts, while EventType and ManagerNeed are lists of whole numbers. A row
    // may leave any of them empty.
    std::vector<std::string> EventCost, EventGet, RandomReward;
    int RandomTimes = 0, EventIcon = 0;
    FIELDS(EventId, EventPointAmount, EventType, ManagerNeed, EventCost, EventGet, RandomReward, RandomTimes, EventIcon)
};

struct ActivityMissionData {
    int ActivityMissionId = 0, RefreshType = 0, RewardAmount = 0, ActivityMissionType = 0;
    // Kept as text, unlike RewardAmount, so it has to be converted before it is compared with a
    // progress number.
    std::string TargetValue;
    FIELDS(ActivityMissionId, RefreshType, RewardAmount, ActivityMissionType, TargetValue)
};
