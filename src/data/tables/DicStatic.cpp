/*
 * Answers lookups in the game's static tables by scanning their rows in order. Init() stores a
 * shared table set in a Dictionary, the templates First(), By() and All() do the searching, and
 * most public functions just choose a table and a test. Found rows are handed out as pointers into
 * the stored vectors, not as copies, so they are usable as long as that table set exists. The
 * tables must be set before a search can find anything, and SetCurrentChapter() must be called
 * before the functions that fall back on the current chapter can use it.
 */
#include "data/tables/DicStatic.h"

#include "core/NumberUtils.h"
#include "data/records/ShopItemInfo.h"
#include "data/tables/StaticProtoDataManager.h"
#include "engine/Context.h"
#include "framework/Mgr.h"

namespace {
// Holds the state behind the static functions, so the class itself needs no data members.
struct Dictionary {
    // Starts as an empty set instead of null, because Tables() dereferences it without a check. A
    // lookup before Init() therefore finds no row but does not crash.
    std::shared_ptr<const DataSources> tables = std::make_shared<const DataSources>();
    // Stays empty until SetCurrentChapter() is called; calling an empty std::function throws, so
    // UseIndex() tests it first.
    std::function<int()> useIndex;
};
Dictionary& TheDictionary() { return Context::Of<Dictionary>(); }

// Returns the address of the element inside the vector. The caller must therefore pass a vector
// that outlives the pointer, never a temporary one. If several rows pass the test, the one nearest
// the start of the table wins.
template <class Row, class Test>
const Row* First(const std::vector<Row>& rows, Test test) {
    auto found = std::find_if(rows.begin(), rows.end(), test);
    return found == rows.end() ? nullptr : &*found;
}
// Owner is deduced apart from Row because a pointer to an inherited member has the type of the
// class that declares it. For example, &ChristmasMachineData::Id is an int MachineData::*, while
// the rows are ChristmasMachineData; with one parameter for both, deduction would fail.
template <class Row, class Owner>  // Owner can be a base class of Row
const Row* By(int Owner::*column, int key, const std::vector<Row>& rows) {
    return First(rows, [&](const Row& row) { return row.*column == key; });
}
template <class Row>
const Row* ByIdOrEmpty(const std::vector<Row>& rows, int id, const char* list) {
    // One empty row exists per row type and is shared by all failed lookups. It does not belong to
    // a table set, so it stays valid after Init() swaps the tables. Its Id is 0, which lets a
    // caller tell it from the row it asked for when that id is not 0.
    static const Row empty{};
    if (const Row* row = By(&Row::Id, id, rows)) return row;
    Log::Error("Wrong {} id:{}", list, id);
    return &empty;
}
// Keeps the order of the table and gives an empty vector if no row passes. The pointers refer to
// the table's own rows, so the lifetime rule of First() holds here too.
template <class Row, class Test>
std::vector<const Row*> All(const std::vector<Row>& rows, Test test) {
    std::vector<const Row*> found;
    for (const Row& row : rows)
        if (test(row)) found.push_back(&row);
    return found;
}
// An empty list holds no chapter, so a row without chapters is left out by the filters that use
// this.
bool Holds(const std::vector<int>& chapters, int chapterId) { return std::find(chapters.begin(), chapters.end(), chapterId) != chapters.end(); }
// Asks the stored function afresh on each call, so a change of chapter shows at once. Without a
// function it gives 0, which matches just the rows whose ChapterId is 0.
int UseIndex() { return TheDictionary().useIndex ? TheDictionary().useIndex() : 0; }
}  // namespace

const DataSources& DicStatic::Tables() { return *TheDictionary().tables; }
void DicStatic::Init() {
    // If there is no manager yet, or it has no data, the tables already in place are kept. This
    // matters because the other overload stores whatever it gets, and a null there would break the
    // next lookup.
    if (auto tables = Mgr::protoMgr() ? Mgr::protoMgr()->GetData() : nullptr) Init(std::move(tables));
}
// The pointer must not be null. This gives up the Dictionary's share of the old set; rows fetched
// earlier stay valid only while another owner keeps that set alive.
void DicStatic::Init(std::shared_ptr<const DataSources> tables) { TheDictionary().tables = std::move(tables); }
void DicStatic::SetCurrentChapter(std::function<int()> useIndex) { TheDictionary().useIndex = std::move(useIndex); }

const ChapterData* DicStatic::GetChapterDataById(int id) { return ByIdOrEmpty(m_chapters(), id, "m_chapters"); }
const MachineData* DicStatic::GetMachineDataById(int id) { return ByIdOrEmpty(m_machinesData(), id, "m_machinesData"); }
const ManagerData* DicStatic::GetManagerDataById(int id) { return ByIdOrEmpty(m_managers(), id, "m_managers"); }

const MarketData* DicStatic::GetMarketDataByType(MarketUpgrade type, int chapterId, int counterId) {
    // The upgrade type is not a column but follows from the Id, as rows repeat in groups of four.
    // Ids 1 to 4 give types 0 to 3, and Id 6 gives (6 - 1) % 4 = 1. A row added to or taken from
    // the middle with renumbering shifts the type of the rows after it.
    return First(marketDatas(), [&](const MarketData& row) { return (row.Id - 1) % 4 == int(type) && row.ChapterId == chapterId && row.CounterId == counterId; });
}
const RoomData* DicStatic::GetRoomDataById(int id, int chapterId) {
    // Compares RoomId, not Id. The chapter is tested as well, so rooms in different chapters can
    // share a RoomId.
    return First(roomDatas(), [&](const RoomData& row) { return row.RoomId == id && row.ChapterId == chapterId; });
}
const CantingData* DicStatic::GetCantingData(int id, int chapterId) {
    return First(m_catingDatas(), [&](const CantingData& row) { return row.SushiCounterId == id && row.ChapterId == chapterId; });
}
const CantingData* DicStatic::GetCantingData(int id) { return GetCantingData(id, UseIndex()); }
const AchievementData* DicStatic::GetAchievementData(const std::string& gpIdStr) {
    // The text must match exactly, including upper and lower case.
    return First(m_AchievementData(), [&](const AchievementData& row) { return row.GPId == gpIdStr; });
}

const MarketHouseData* DicStatic::GetMarketHouseDataById(int index) { return By(&MarketHouseData::Id, index, marketHouseDatas()); }
// Types count from 0 and Ids from 1, so type 0 finds the row with Id 1.
const FishData* DicStatic::GetFishDataByType(SeafoodType type) { return By(&FishData::Id, int(type) + 1, fishDatas()); }
const WharfData* DicStatic::GetWharfDataById(int id) { return By(&WharfData::Id, id, m_WharfData()); }
const MissionData* DicStatic::GetMissionDataByMissionId(int missionId) { return By(&MissionData::MissionID, missionId, m_missions()); }
const GuideData* DicStatic::GetGuideDataById(int id) { return By(&GuideData::GuideId, id, m_guideData()); }
const ItemData* DicStatic::GetItemDataById(int id) { return By(&ItemData::Id, id, m_ItemData()); }
const SkillData* DicStatic::GetSkillDataById(int id) { return By(&SkillData::Id, id, m_SkillData()); }
const LoginActivityData* DicStatic::GetLoginActivityData(int id) { return By(&LoginActivityData::Index, id, m_LoginActivityData()); }
const ActivityEventData* DicStatic::GetActivityEventData(int id) { return By(&ActivityEventData::EventId, id, m_activityEventDatas()); }
const ActivityMissionData* DicStatic::GetActivityMissionData(int id) { return By(&ActivityMissionData::ActivityMissionId, id, m_activityMissionDatas()); }
const TownBuildingData* DicStatic::GetTownBuildingData(int id) { return By(&TownBuildingData::Id, id, m_townBuildingDatas()); }
const TownPass* DicStatic::GetTownPass(int lv) { return By(&TownPass::PassLv, lv, m_townPass()); }
const TownData* DicStatic::GetTownData(int id) { return By(&TownData::TownId, id, m_townData()); }
const MonopolyData* DicStatic::GetMonopolyMapData(int mapId) { return By(&MonopolyData::Id, mapId, m_monopolyDatas()); }
const GalleryData* DicStatic::GetGalleryData(int galleryId) { return By(&GalleryData::Id, galleryId, m_galleryDatas()); }
const GalleryPass* DicStatic::GetAquariumPass(int lv) { return By(&GalleryPass::PassLv, lv, m_galleryPass()); }
const GalleryMissionData* DicStatic::GetGalleryMissionData(int id) { return By(&GalleryMissionData::Id, id, m_galleryMissionDatas()); }
const ChristmasBingoData* DicStatic::GetChristmasBingoData(int mapId) { return By(&ChristmasBingoData::Id, mapId, m_christmasBingoDatas()); }
const ChristmasMissionData* DicStatic::GetChristmasMissionData(int missionId) { return By(&ChristmasMissionData::Id, missionId, m_christmasMissionDatas()); }
const ChristmasMachineData* DicStatic::GetChristmasMachineData(int index) { return By(&ChristmasMachineData::Id, index, m_christmasMachineDatas()); }
const ChristmasWharfData* DicStatic::GetChristmasWharfData(int index) { return By(&ChristmasWharfData::Id, index, m_christmasWharfDatas()); }
// Turns the type, counted from 0, into an Id, counted from 1: type 2 looks for Id 3.
const ChristmasFishData* DicStatic::GetChristmasFishDataByType(int type) { return GetChristmasFishData(type + 1); }
const ChristmasFishData* DicStatic::GetChristmasFishData(int index) { return By(&ChristmasFishData::Id, index, m_christmasFishDatas()); }
const LegoMissionData* DicStatic::GetLegoMissionData(int missionId) { return By(&LegoMissionData::Id, missionId, m_legoMissionDatas()); }
const LegoMachineData* DicStatic::GetLegoMachineData(int id) { return By(&LegoMachineData::Id, id, m_legoMachineDatas()); }
const LegoPassData* DicStatic::GetLegoPassData(int lv) { return By(&LegoPassData::PassLv, lv, m_legoPassDatas()); }
const FishingUpgradeData* DicStatic::GetNetFishingUpgradeData(int id) { return By(&FishingUpgradeData::Id, id, m_netFishUpgradeData()); }

std::vector<const MarketHouseData*> DicStatic::GetCurrentChapterMarketHouseData(HouseType type) {
    // Location is the one condition; rows are taken from the whole table without a test of the
    // chapter.
    return All(currentMarketHouseDatas(), [&](const MarketHouseData& row) { return row.Location == int(type); });
}
std::vector<const MachineData*> DicStatic::GetAllMchineDataByRoom(int RoomId) {
    return All(m_machinesData(), [&](const MachineData& row) { return row.RoomId == RoomId; });
}
std::vector<const MachineData*> DicStatic::GetAllMachineData(int roomId, int chapterId) {
    // A machine lists several chapters in one row, so the chapter is searched for in that list,
    // while the room must be equal.
    return All(m_machinesData(), [&](const MachineData& row) { return row.RoomId == roomId && Holds(row.ChapterId, chapterId); });
}
std::vector<const WharfData*> DicStatic::GetAllWharfDataByRoom(int roomId, int chapterId) {
    return All(m_WharfData(), [&](const WharfData& row) { return row.Roomid == roomId && Holds(row.ChapterId, chapterId); });
}
std::vector<const ManagerData*> DicStatic::GetManagerDatasByManagerId(int id) {
    // Several rows may share a ManagerId, so this collects them, whereas GetManagerDataById()
    // looks for a single row by its Id.
    return All(m_managers(), [&](const ManagerData& row) { return row.ManagerId == id; });
}
std::vector<const CantingData*> DicStatic::GetCantingDatasByChapterId(int chapterId) {
    return All(m_catingDatas(), [&](const CantingData& row) { return row.ChapterId == chapterId; });
}
std::vector<const CantingData*> DicStatic::GetCantingDatasByChapterId() { return GetCantingDatasByChapterId(UseIndex()); }
std::vector<const PopUpPackData*> DicStatic::GetPopUpPackData(int index) {
    return All(m_popUpPackDatas(), [&](const PopUpPackData& row) { return row.GroupIndex == index; });
}
std::vector<std::pair<ShopItemType, std::vector<ShopItemInfo>>> DicStatic::GetShopItemInfos() {
    std::vector<std::pair<ShopItemType, std::vector<ShopItemInfo>>> sections;
    for (const ShopItemData& row : m_shopItems()) {
        // The search runs over the sections made so far, so rows of one type need not stand
        // together. Rows of types 3, 1, 3 give section 3 with two items, then section 1 with one.
        auto section = std::find_if(sections.begin(), sections.end(), [&](const auto& other) { return other.first == ShopItemType(row.Type); });
        // Inserting may move the vector's storage, which invalidates the old iterator. Taking the
        // one that insert() returns keeps the next line valid for a new section as well as for a
        // found one.
        if (section == sections.end()) section = sections.insert(section, {ShopItemType(row.Type), {}});
        section->second.emplace_back(row);
    }
    return sections;
}

// For x = 3, a = 2 and b = 1 this gives 3 * 2 + 1 = 7.
float Formutils::GetFloatLinear(int x, float a, float b) { return float(x) * a + b; }
// The fractions are lost before the multiplication: x = 3, a = 2.5 and b = 1.5 give 3 * 2 + 1 = 7,
// not 9.
BigInteger Formutils::GetBigInterLinear(int x, float a, float b) { return NumberUtils::MultiFloat(BigInteger(a), float(x)) + BigInteger(b); }
// Computes a * e^(x * b), so x = 0 gives a. The power is worked out in float, so x * b must stay
// below about 88; above that the float becomes infinite before it is converted.
BigInteger Formutils::GetExp(int x, float a, float b) { return BigInteger(std::exp(float(x) * b) * a); }
