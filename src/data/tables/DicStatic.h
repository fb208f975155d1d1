/*
 * Gives the rest of the program read access to one shared set of game tables through static
 * functions. Init() installs the set; Rows<Row>() then picks a vector by the type of its rows, and
 * the TABLE lines wrap that call under fixed names. The functions for one row or for a kind of row
 * search those vectors and return pointers to their elements. A caller must not keep such a
 * pointer, or a reference to a vector, past a later Init() unless it also holds the old table set.
 */
#pragma once
// Finds rows of the tables by id, key or kind. Functions for one row return the first match, or null if there is none. Only
// GetChapterDataById(), GetMachineDataById() and GetManagerDataById() return an empty row instead, and log an error.
#include <functional>
#include <memory>

#include "core/Kinds.h"
#include "data/tables/DataSources.h"
#include "engine/numbers/BigInteger.h"

// A declaration is enough here because the type is merely named in a return type. Code that calls
// GetShopItemInfos() must include data/records/ShopItemInfo.h itself, since a vector of an
// incomplete class cannot be used or destroyed.
class ShopItemInfo;

// Has static functions and no data members; the state sits in the source file. Rows are handed out
// as const, so callers can read the tables but not change them.
class DicStatic {
public:
    static void Init();  // takes over the tables loaded at start
    // Shares ownership of the given set and replaces the current one. Pass a real set, as null is
    // not checked, and fetch rows again afterwards instead of using pointers from before the call.
    static void Init(std::shared_ptr<const DataSources> tables);
    // Sets the function that returns the current chapter's number (id + 1), for the GetCanting… functions without a chapterId.
    static void SetCurrentChapter(std::function<int()> useIndex);

    // All rows of a table, selected by the class of its rows: DicStatic::Rows<WharfData>().
    template <class Row>
    static const std::vector<Row>& Rows() {
        // Returns a reference into the current set, without a copy. Binding it to a plain auto
        // variable would copy the whole table, so use const auto&.
        return Tables().Rows<Row>();
    }

    // ---- all rows of a table
#define TABLE(list, Row) \
    static const std::vector<Row>& list() { return Rows<Row>(); }
    // The second argument alone decides which table is returned. Names with the same row class,
    // such as m_missions, m_missionsData and GetAllMissions, give the very same vector, so none of
    // them is a filtered view. A new table needs a row class of its own, because two tables with
    // one class could not be told apart here.
    TABLE(m_chapters, ChapterData)
    TABLE(m_machinesData, MachineData)
    TABLE(m_managers, ManagerData)
    TABLE(m_missionsData, MissionData)
    TABLE(m_missions, MissionData)
    TABLE(m_shopItems, ShopItemData)
    TABLE(m_WharfData, WharfData)
    TABLE(m_guideData, GuideData)
    TABLE(m_ItemData, ItemData)
    TABLE(m_SkillData, SkillData)
    TABLE(roomDatas, RoomData)
    TABLE(fishDatas, FishData)
    TABLE(marketDatas, MarketData)
    TABLE(marketHouseDatas, MarketHouseData)
    TABLE(currentMarketHouseDatas, MarketHouseData)
    TABLE(m_LoginActivityData, LoginActivityData)
    TABLE(m_catingDatas, CantingData)
    TABLE(m_activityMissionDatas, ActivityMissionData)
    TABLE(m_activityEventDatas, ActivityEventData)
    TABLE(m_townBuildingDatas, TownBuildingData)
    TABLE(m_townPass, TownPass)
    TABLE(m_townData, TownData)
    TABLE(m_monopolyDatas, MonopolyData)
    TABLE(m_galleryDatas, GalleryData)
    TABLE(m_galleryPass, GalleryPass)
    TABLE(m_galleryMissionDatas, GalleryMissionData)
    TABLE(m_christmasBingoDatas, ChristmasBingoData)
    TABLE(m_christmasMissionDatas, ChristmasMissionData)
    TABLE(m_christmasMachineDatas, ChristmasMachineData)
    TABLE(m_christmasWharfDatas, ChristmasWharfData)
    TABLE(m_christmasFishDatas, ChristmasFishData)
    TABLE(m_AchievementData, AchievementData)
    TABLE(m_legoMissionDatas, LegoMissionData)
    TABLE(m_legoMachineDatas, LegoMachineData)
    TABLE(m_legoPassDatas, LegoPassData)
    TABLE(m_legoTokens, LegoTokens)
    TABLE(m_netFishRewardData, FishingRewardData)
    TABLE(m_netFishData, FishingFishData)
    TABLE(m_netFishLuckData, FishingLuckData)
    TABLE(m_netFishUpgradeData, FishingUpgradeData)
    TABLE(m_netFishMissionData, FishingMissionData)
    TABLE(m_popUpPackDatas, PopUpPackData)

    TABLE(GetAllMarketData, MarketData)
    TABLE(GetAllMarketHouseData, MarketHouseData)
    TABLE(GetAllFishData, FishData)
    TABLE(GetAllRoomData, RoomData)
    TABLE(GetAllChapters, ChapterData)
    TABLE(GetAllMachines, MachineData)
    TABLE(GetAllManagers, ManagerData)
    TABLE(GetAllMissions, MissionData)
    TABLE(GetAllShopItems, ShopItemData)
    TABLE(GetAllActivityEventDatas, ActivityEventData)
    TABLE(GetAllActivityMissionDatas, ActivityMissionData)
    TABLE(GetAllTownBuildingData, TownBuildingData)
    TABLE(GetAllTownPass, TownPass)
    TABLE(GetAllTownData, TownData)
    TABLE(GetAllMonopolyData, MonopolyData)
    TABLE(GetAllGalleryData, GalleryData)
    TABLE(GetAllAquariumPass, GalleryPass)
    TABLE(GetAllGalleryMissionDatas, GalleryMissionData)
    TABLE(GetAllChristmasBingoData, ChristmasBingoData)
    TABLE(GetAllChristmasMissionData, ChristmasMissionData)
    TABLE(GetAllChristmasMachineData, ChristmasMachineData)
    TABLE(GetAllChristmasWharfData, ChristmasWharfData)
    TABLE(GetAllChristmasFishData, ChristmasFishData)
    TABLE(GetAllLegoMissionDatas, LegoMissionData)
    TABLE(GetAllLegoMachineDatas, LegoMachineData)
    TABLE(GetAllLegoPassDatas, LegoPassData)
    TABLE(GetAllTokens, LegoTokens)
    TABLE(GetAllNetFishingRewardDatas, FishingRewardData)
    TABLE(GetAllNetFishingFishDatas, FishingFishData)
    TABLE(GetAllNetFishingLuckDatas, FishingLuckData)
    TABLE(GetAllNetFishingUpgradeDatas, FishingUpgradeData)
    TABLE(GetAllNetFishingMissionDatas, FishingMissionData)
#undef TABLE

    // ---- one row; never null
    static const ChapterData* GetChapterDataById(int id);
    // A wrong id gives the shared empty row, so test the Id of the result, not the pointer. In
    // that row the numbers are 0 and the texts and lists are empty; check a list before taking its
    // first element.
    static const MachineData* GetMachineDataById(int id);
    // The id is that of a single row. To get the rows that belong to one ManagerId, use
    // GetManagerDatasByManagerId().
    static const ManagerData* GetManagerDataById(int id);
    // ---- one row, or null
    static const MarketData* GetMarketDataByType(MarketUpgrade type, int chapterId, int counterId);
    // Despite its name, the parameter is compared with the Id column; it is not a position in the
    // vector.
    static const MarketHouseData* GetMarketHouseDataById(int index);
    static const FishData* GetFishDataByType(SeafoodType type);
    // The id is compared with the RoomId column, and both id and chapter must match.
    static const RoomData* GetRoomDataById(int id, int chapterId);
    static const WharfData* GetWharfDataById(int id);
    // Searches by the MissionID column.
    static const MissionData* GetMissionDataByMissionId(int missionId);
    static const GuideData* GetGuideDataById(int id);
    static const ItemData* GetItemDataById(int id);
    static const SkillData* GetSkillDataById(int id);
    static const LoginActivityData* GetLoginActivityData(int id);
    // The id is compared with SushiCounterId, and the chapter must match too, so one counter
    // number can occur in several chapters.
    static const CantingData* GetCantingData(int id, int chapterId);
    // Takes the chapter from the function given to SetCurrentChapter() and passes it on to the
    // overload above. As long as none is set, the chapter is 0.
    static const CantingData* GetCantingData(int id);
    static const ActivityEventData* GetActivityEventData(int id);
    static const ActivityMissionData* GetActivityMissionData(int id);
    static const TownBuildingData* GetTownBuildingData(int id);
    // The level must match a row exactly. A level beyond the last row gives null, not the last
    // row, so callers have to handle the end of the pass.
    static const TownPass* GetTownPass(int lv);
    static const TownData* GetTownData(int id);
    static const MonopolyData* GetMonopolyMapData(int mapId);
    static const GalleryData* GetGalleryData(int galleryId);
    // Reads the GalleryPass table, the same one as GetAllAquariumPass(), and needs an exact level
    // as well.
    static const GalleryPass* GetAquariumPass(int lv);
    static const GalleryMissionData* GetGalleryMissionData(int id);
    // The key is text here, compared with the GPId column.
    static const AchievementData* GetAchievementData(const std::string& gpIdStr);
    static const ChristmasBingoData* GetChristmasBingoData(int mapId);
    static const ChristmasMissionData* GetChristmasMissionData(int missionId);
    static const ChristmasMachineData* GetChristmasMachineData(int index);
    static const ChristmasWharfData* GetChristmasWharfData(int index);
    // Counts types from 0; use GetChristmasFishData() if you already have an Id, or the result
    // will be one row off.
    static const ChristmasFishData* GetChristmasFishDataByType(int type);
    static const ChristmasFishData* GetChristmasFishData(int index);
    static const LegoMissionData* GetLegoMissionData(int missionId);
    static const LegoMachineData* GetLegoMachineData(int id);
    static const LegoPassData* GetLegoPassData(int lv);
    static const FishingUpgradeData* GetNetFishingUpgradeData(int id);
    // Counts the rows of the guide table. It is not the highest GuideId, which can be larger if
    // the numbering has gaps.
    static int GetGuideLength() { return int(m_guideData().size()); }

    // ---- rows of one kind
    static std::vector<const MarketHouseData*> GetCurrentChapterMarketHouseData(HouseType type);
    // Gives the machines of a room for all chapters together; use GetAllMachineData() to narrow
    // them to one chapter.
    static std::vector<const MachineData*> GetAllMchineDataByRoom(int RoomId);
    static std::vector<const MachineData*> GetAllMachineData(int roomId, int chapterId);
    // A wharf is included if its own list of chapters contains chapterId, so one row can be
    // returned for several chapters.
    static std::vector<const WharfData*> GetAllWharfDataByRoom(int roomId, int chapterId);
    static std::vector<const ManagerData*> GetManagerDatasByManagerId(int id);
    static std::vector<const CantingData*> GetCantingDatasByChapterId(int chapterId);
    // Reads the current chapter at the time of the call; the returned list does not follow a later
    // change of chapter.
    static std::vector<const CantingData*> GetCantingDatasByChapterId();
    // Collects the packs whose GroupIndex equals index. An unknown group gives an empty vector.
    static std::vector<const PopUpPackData*> GetPopUpPackData(int index);
    // All items of the shop, grouped by section. Sections are in the order of their first rows. Each call creates new objects; ShopModel
    // keeps one set.
    static std::vector<std::pair<ShopItemType, std::vector<ShopItemInfo>>> GetShopItemInfos();

private:
    // Private, so that outside code reaches a table through Rows() and does not depend on how the
    // set is stored.
    static const DataSources& Tables();
};

// Functions of x with two coefficients. At present, no code calls them.
namespace Formutils {
float GetFloatLinear(int x, float a, float b);
BigInteger GetBigInterLinear(int x, float a, float b);  // a and b are truncated to whole numbers first
BigInteger GetExp(int x, float a, float b);
}  // namespace Formutils
