#pragma once
// Enumerations that several parts of the game share. Never change their numbers: saved games and tables contain many of them.
#include <string_view>

#include "engine/data/EnumNames.h"

// What a reward can consist of, including the currencies.
enum class ePropId {
    Money = 1,
    Star = 2,
    Gem = 3,
    Coupon = 4,
    FreeChest = 5,
    RareChest = 6,
    EpicChest = 7,
    LengendChest = 8,
    Map = 9,
    AddManager = 10,
    AddGemBox = 11,
    Packed = 12,
    BoxSeafood = 13,
    Noad = 14,
    ConstructionPoints = 15,
    OfflineMan = 16,
    OfflineBonus = 17,
    ManagerSoul = 18,
    MTemp = 19,
    Conveyor = 20,
    Market = 21,
    Restaurant = 22,
    SailingEventPoint = 23,

    Salmon = 101,
    Scallop,
    SeaBass,
    Tuna,
    Shrimp,
    BostonLobster,
    KingCrab,
    Octopus,
    Eel,

    SubscriptionDaily = 900,
    SubscriptionWeekDaily = 901,
    PiggyOpen = 1001,
    PiggyFirstUpgrade = 1002,
    PiggySecondUpgrade = 1003,
    ConsistentlyIncomeBuff = 1010,
    ConsistentlySpeedBuff = 1011,
    ShipLv1 = 2001,
    ShipLv2 = 2002,

    TownMoney = 3001,
    TownCenterBuildingUpgrade = 3002,
    TownBuildingDebris = 3003,
    TownBuildingDebrisChest = 3004,
    TownManagerChest = 3005,
    TownBusinessPartner = 3006,
    TownBattlePass = 3007,

    AquariumMoney = 4001,
    AquariumCrystal = 4002,
    AquariumDice = 4003,
    AquariumFreeBarrel = 4004,
    AquariumAdvancedBarrel = 4005,
    AquariumBattlePass = 4006,

    ChristmasMoney = 5001,
    ChristmasFreeChest = 5002,
    ChristmasAdvancedChest = 5003,
    ChristmasRareManagerCard = 5004,
    ChristmasEpicManagerCard = 5005,
    ChristmasLegendManagerCard = 5006,
    ChristmasVoucher = 5007,
    ChristmasPartner = 5008,

    LegoLandMoney = 6001,
    LegoLandBattery = 6002,
    LegoLandDice = 6003,
    LegoLandFreeCardPack = 6004,
    LegoLandAdvancedCardPack = 6005,
    LegoLandBlocks = 6006,
    LegoLandChessman = 6007,
    LegoLandBattlePass = 6008,

    NetFish = 7001,
    NetFishPearl = 7002,
    NetFishFreeChest = 7003,
    NetFishAdvancedChest = 7004,
    NetFishPartner = 7005,
    NetFishTicket = 7006,
};
std::string_view EnumName(ePropId kind);  // empty when no enumerator has this number
template <>
std::optional<ePropId> ParseEnum(std::string_view name);

// The kinds of assets. PathUtils uses their names as names of folders.
enum class eAssetType {
    Prefab,
    Text,
    Character,
    Effect,
    Texture,
    Audio,
    Anim,
    UI,
    SpriteAtlas,
    AssetBundle,
    Localization,
    Shader,
    Material,
    UpdateFile,
    Framework,
};

// What a badge shows.
enum class eRedPointType { None, Red, New };

// ---- seafood and machines
// The harbour's kinds come first, then the Christmas village's: Mussel, Squid and CodFish.
enum class SeafoodType { Salmon, Scallop, SeaBass, Tuna, Shrimp, BostonLobster, KingCrab, Octopus, Eel, Mussel, Squid, CodFish };
constexpr int SeafoodCount = 9;  // only the harbour's kinds: arrays of this size have no entries for the others
// Three seafoods belong to each room of the factory, and the market line with the room's index sells them. Rooms count from 0.
constexpr int KindsPerRoom = 3;
constexpr int RoomOf(SeafoodType seafood) { return int(seafood) / KindsPerRoom; }
constexpr SeafoodType KindInRoom(int room, int index) { return SeafoodType(KindsPerRoom * room + index); }
// The lines of the harbour: the number of a line is that of its seafood + 1.
enum class eMachineType { None, Salmon, Scallop, SeaBass, Tuna, Shrimp, BostonLobster, KingCrab, Octopus, Eel };
// The Christmas village's seafood as managers and recipes number it, from 0. The village's tables count from 1.
enum class SpecialSeafoodType { Mussel, Squid, CodFish };
constexpr bool IsSpecial(SeafoodType kind) { return int(kind) >= SeafoodCount; }
constexpr SeafoodType ToSeafoodType(SpecialSeafoodType kind) { return SeafoodType(SeafoodCount + int(kind)); }
constexpr SpecialSeafoodType ToSpecialType(SeafoodType kind) { return SpecialSeafoodType(int(kind) - SeafoodCount); }
enum class ProcessType { Raw, Processed, DoubleProcessed, TripleProcessed, QuadrupleProcessed, TreasureChest = 1000 };
std::string_view EnumName(ProcessType type);

// ---- the player
enum class eRes { Money = 1, Gem = 2, Star = 3, ConstructionPoints = 15, AquariumCrystal = 4002, LegoLandBattery = 6002 };
enum class BuffType { Default, Accel, Double };
enum class eChapterType { Normal = 1, Limit = 2 };
enum class BuildProgress { Lock, Build, Unlock };
enum class HouseType { Market, Restaurant };
enum class MarketUpgrade { Profit, Capacity, Efficiency, Queue };
enum class EOrderState { GenerateOrder, Delivery, Complete, CD };
enum class OperationType { InCome, Speed };

// ---- managers
enum class eManagerRarity { rare, epic, legend, events };
enum class eManagerType {
    Machiem, Ship, Carry, Trans, Selling, Click, OrderCash, OrderStar, OrderCd, MarketCarry, MarketSelling, RestaurantChef, RestaurantWaiter,
    SailingCaptain, SailingTerminator, Town, Aquarium, ChristmasMachine, ChristmasShip, ChristmasOrderCash, ChristmasOrderStar, ChristmasOrderCd,
    RestaurantCarry, LegoLand, NetFishPearl, NetFishLucky, NetFishLines,
};
enum class SkillType {
    Default = -1, None, Outputplus, CarrySpeedPlus, TransSpeedPlus, OrderGap, CarryNum, ShipSpeed, SellPlus, ClickNum, OrderRewardPlus,
    OrderStarPlus, OrderCDReduce, MarketCarrySpeed, MarketCarryCapacity, MarketWorkerCapacity, MarketSellPlus, MarketSellTime, MarketCashPlus,
    CarryPorterNum, ShipFishExtraNum, SellingConveyorSkill, RestaurantPrice, RestaurantCapacity, RestaurantTip, RestaurantAuto,
    SailingCaptainSpeed, SailingTerminatorPlus, TownBuildingIncomePlus, TownBuildingIncomeAutoCollect, RestaurantCarrySpeed, PearlCost,
    NetFishLucky, NetFishArea, NetFishWorkerCount, NetFishUpgrade,
    Crit = 101,
};

// ---- missions and achievements
enum class eMissionType { None, UpGrade, UnLock, complete, UpGradeSecond, Count, Daily };
enum class eMissionChildType {
    None, Machine, Wharf, Manager, Order, Prop, Map, GemCombine, ClaimGemReward, Room, MarketUpgrade, MarketComplete, ClaimMarketReward,
    RestaurantComplete, RestaurantUpgrade, ClaimRestaurantReward,
};
enum class AchievementType { Empty, NewerGuide, PlayActivity, CompleteOrder, ConsumeProduct, UpGrade, GetManager, Chapter, Market, Restaurant, Town, TownBuilding };

// ---- shop and event worlds
enum class ShopItemType {
    Money = 1, Star, Gem, GiftBag, Chest, VipNoAD, Coupon, OffLineManager, PiggyOpen, PiggyFirstUpgrade, PiggySecondUpgrade, ChapterManager, CPoint,
    TownBusinessPartner, TownBuildingDebris, TownBattlePass, WeekendPack, TownBuildingCardsPack, SubscriptionDaily, AquariumDice, AquariumCrystal,
    AquariumMoney, AquariumBattlePass, SantaClaus, ChristmasVoucher, ChristmasCash, ChristmasManagers, LegoLandDice, LegoLandBattery, LegoLandCash,
    LegoLandBattlePass, LegoLandPack, LegoLandToken, LegoLandBlocks, NetFishPartner, NetFishTicket, NetFishPearl, NetFishBeginPack, PopUpPack,
};
enum class ShopItemCostType { Money = 1, Star, Gem, Ad, Iap, ConstructionPoints, TownMoney };
enum class ChestType {
    ShopPanel_GUIDE, ShopPanel_FREECHEST, ShopPanel_RARECHEST, ShopPanel_EPICCHEST, ShopPanel_LEGENDARYCHEST, ShopPanel_BUILDINGCHEST,
    ShopPanel_SHOPKEEPERCHEST, ShopPanel_FREEBARREL, ShopPanel_GOLDBARREL, ShopPanel_CHRISTMASFREEGIFT, ShopPanel_CHRISTMASRAREGIFT,
    ShopPanel_LegoLandFREEGIFT, ShopPanel_LegoLandRAREGIFT, ShopPanel_NETFISHFREECHEST, ShopPanel_NETFISHRARECHEST,
    ClickProcessingPanel_CLICK = 1000,  // unused
};
enum class TownBuffType { None, MachineIncomeBuff, MachineUpgradeDiscount, RestaurantCoinBuff, RestaurantTipsBuff };
enum class AquariumBiologicalTypes {
    None, Angelfish, PhoenixFish, ClownFish, Dolphin, Whale, Boto, Seahorse, SeaDragon, TigerBarb, MantaRay, PeacockGrouper, Stingray, GreenTurtle,
    PufferFish, RedTurtle, Starfish, SapphireFish, Conch, Penguin, Seal, Walrus, KillerWhale, GreatWhiteShark, HammerheadShark,
};
enum class SailingEventState { None, NotReady, Visible, Ready, Complete };
// What a slot on the jewels' board contains.
enum class GemType {
    Box = -1, None, GoldNugget, GoldPile, Emerald, CutEmerald, YellowCrystal, SilverSetYellowCrystal, Ruby, GoldPlatedRuby, Amethyst, PlatinumAmethyst,
    Sapphire, HeartOfTheOcean, RainbowGem, HeartOfFate,
};
