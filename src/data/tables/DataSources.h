#pragma once
// All tables of the game, as "Protos/DataSources.bytes" holds them.
#include "data/tables/EventRows.h"
#include "data/tables/HarbourRows.h"
#include "data/tables/TradeRows.h"

struct DataSources {
    std::vector<AchievementData> m_AchievementData;
    std::vector<ActivityEventData> m_ActivityEventData;
    std::vector<ActivityMissionData> m_ActivityMissionData;
    std::vector<CantingData> m_CantingData;
    std::vector<ChapterData> m_ChapterData;
    std::vector<ChristmasBingoData> m_ChristmasBingoData;
    std::vector<ChristmasFishData> m_ChristmasFishData;
    std::vector<ChristmasMachineData> m_ChristmasMachineData;
    std::vector<ChristmasMissionData> m_ChristmasMissionData;
    std::vector<ChristmasWharfData> m_ChristmasWharfData;
    std::vector<FishData> m_FishData;
    std::vector<FishingFishData> m_FishingFishData;
    std::vector<FishingLuckData> m_FishingLuckData;
    std::vector<FishingMissionData> m_FishingMissionData;
    std::vector<FishingRewardData> m_FishingRewardData;
    std::vector<FishingUpgradeData> m_FishingUpgradeData;
    std::vector<GalleryData> m_GalleryData;
    std::vector<GalleryMissionData> m_GalleryMissionData;
    std::vector<GalleryPass> m_GalleryPass;
    std::vector<GuideData> m_GuideData;
    std::vector<ItemData> m_ItemData;
    std::vector<LegoMachineData> m_LegoMachineData;
    std::vector<LegoMissionData> m_LegoMissionData;
    std::vector<LegoPassData> m_LegoPassData;
    std::vector<LegoTokens> m_LegoTokens;
    std::vector<LoginActivityData> m_LoginActivityData;
    std::vector<MachineData> m_MachineData;
    std::vector<ManagerData> m_ManagerData;
    std::vector<MarketData> m_MarketData;
    std::vector<MarketHouseData> m_MarketHouseData;
    std::vector<MissionData> m_MissionData;
    std::vector<MonopolyData> m_MonopolyData;
    std::vector<PopUpPackData> m_PopUpPackData;
    std::vector<RoomData> m_RoomData;
    std::vector<ShopData> m_ShopData;
    std::vector<ShopItemData> m_ShopItemData;
    std::vector<SkillData> m_SkillData;
    std::vector<TownBuildingData> m_TownBuildingData;
    std::vector<TownData> m_TownData;
    std::vector<TownPass> m_TownPass;
    std::vector<WharfData> m_WharfData;
    FIELDS(m_AchievementData, m_ActivityEventData, m_ActivityMissionData, m_CantingData, m_ChapterData, m_ChristmasBingoData,
           m_ChristmasFishData, m_ChristmasMachineData, m_ChristmasMissionData, m_ChristmasWharfData, m_FishData, m_FishingFishData,
           m_FishingLuckData, m_FishingMissionData, m_FishingRewardData, m_FishingUpgradeData, m_GalleryData, m_GalleryMissionData,
           m_GalleryPass, m_GuideData, m_ItemData, m_LegoMachineData, m_LegoMissionData, m_LegoPassData, m_LegoTokens, m_LoginActivityData,
           m_MachineData, m_ManagerData, m_MarketData, m_MarketHouseData, m_MissionData, m_MonopolyData, m_PopUpPackData, m_RoomData,
           m_ShopData, m_ShopItemData, m_SkillData, m_TownBuildingData, m_TownData, m_TownPass, m_WharfData)
};
