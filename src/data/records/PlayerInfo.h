#pragma once
// The root record of the player's progress, in the harbour and in the event worlds. Code that uses the record of a world must include that
// record's header, too.
#include "data/records/BuffInfo.h"
#include "data/records/ChapterInfo.h"
#include "data/records/CollectionInfo.h"
#include "data/records/ManagerInfo.h"

struct AquariumInfo;
struct ChristmasInfo;
struct LegoLandInfo;
struct NetFishInfo;
struct SailingAdventureInfo;
struct TownInfo;

struct PlayerInfo {
    // Defined in the .cpp, so that the code that copies this large record is compiled only once.
    PlayerInfo();
    PlayerInfo(const PlayerInfo&);
    PlayerInfo(PlayerInfo&&) noexcept;
    PlayerInfo& operator=(const PlayerInfo&);
    PlayerInfo& operator=(PlayerInfo&&) noexcept;
    ~PlayerInfo();

    int gem = 0, star = 0, ConstructionPoints = 0;
    std::string createDataStr, CPoints, TownMoney;
    int keyWord = 0, marketCashLv = 0;
    std::vector<ChapterInfo> chapters;
    std::vector<ManagerInfo> managers;
    std::vector<TownInfo> townInfos;
    std::vector<BuffInfo> buffs;
    std::vector<MissionInfo> currentMissions;
    std::vector<CollectionInfo> collectionInfos;
    std::vector<int> dailyMissionsLv;
    bool IsFirstEnter = false, IsFirstShipDialogBubble = false, IsMissionExpand = false;
    MergeGemsInfo mergeGemsInfo;
    DiamondCollectionInfo diamondCollectionInfo;
    Boxed<SailingAdventureInfo> sailingAdventureInfo;
    Boxed<AquariumInfo> aquariumInfo;
    Boxed<ChristmasInfo> christmasInfo;
    Boxed<LegoLandInfo> legoLandInfo;
    Boxed<NetFishInfo> netFishInfo;
    FIELDS(gem, star, ConstructionPoints, createDataStr, CPoints, TownMoney, keyWord, marketCashLv, chapters, managers, townInfos, buffs,
           currentMissions, collectionInfos, dailyMissionsLv, IsFirstEnter, IsFirstShipDialogBubble, IsMissionExpand, mergeGemsInfo,
           diamondCollectionInfo, sailingAdventureInfo, aquariumInfo, christmasInfo, legoLandInfo, netFishInfo)

    void InitDefault();
    // Number of chapters whose id doesn't match their position, if the first chapter has the id firstId.
    int CountMisplaced(int firstId) const;
    std::string WhatIsWrong() const;  // a fault in the list of chapters; empty for none
    std::string WhatIsMissing() const { return chapters.empty() ? "it has no chapters" : WhatIsWrong(); }
    std::vector<ChapterInfo>& GetAllChapters() { return chapters; }
    void SetChapters(std::vector<ChapterInfo> cs) { chapters = std::move(cs); }
    std::vector<ManagerInfo>& GetAllManagers() { return managers; }
    void SetManagers(std::vector<ManagerInfo> ms) { managers = std::move(ms); }
    int GetGem() const { return gem; }
    void SetGem(int g) { gem = std::max(g, 0); }
    BigInteger GetConstructionPoints();
    void SetConstructionPoints(const BigInteger& value);
    void UpdateManager();  // adds managers that are new in the tables
    void UpdateFish();
};
template <>
const FieldTable& Fields::Of<PlayerInfo>();
