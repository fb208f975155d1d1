#include "data/records/TradeInfo.h"

#include "core/NumberUtils.h"
#include "core/TimeUtils.h"
#include "data/records/ResetOnce.h"
#include "data/tables/DicStatic.h"

namespace {
bool IsFree(const std::string& cost) { return NumberUtils::ParseBigInteger(cost) < NumberUtils::BigOne; }

void AddMissingHouses(std::vector<MarketRoomInfo>& rooms, HouseType type, int chapterId) {
    auto houses = DicStatic::GetCurrentChapterMarketHouseData(type);
    std::erase_if(houses, [&](const MarketHouseData* row) { return row->ChapterCondition != chapterId; });
    if (houses.size() == rooms.size()) return;
    for (const MarketHouseData* row : houses) {
        if (std::any_of(rooms.begin(), rooms.end(), [&](const MarketRoomInfo& room) { return room.Id == row->Id; })) continue;
        MarketRoomInfo& room = rooms.emplace_back();
        room.InitDefault();
        room.Id = row->Id;
        if (IsFree(row->Cost)) room.selfProgress = BuildProgress::Unlock;
    }
}

void OpenFreeHouses(std::vector<MarketRoomInfo>& rooms, HouseType type) {
    auto houses = DicStatic::GetCurrentChapterMarketHouseData(type);
    for (MarketRoomInfo& room : rooms) {
        if (room.selfProgress != BuildProgress::Lock) continue;
        auto row = std::find_if(houses.begin(), houses.end(), [&](const MarketHouseData* house) { return house->Id == room.Id; });
        if (row != houses.end() && IsFree((*row)->Cost)) room.selfProgress = BuildProgress::Unlock;
    }
}
}  // namespace

void MarketRoomInfo::InitDefault() {
    selfProgress = BuildProgress::Lock;
    buildTimeStr = TimeUtils::GetDateTimeStr();
    capacityLv = speedLv = 1;
}

void MarketInfo::InitDefault() {
    selfProgress = BuildProgress::Lock;
    rooms.clear();
    buildTimeStr = TimeUtils::GetDateTimeStr();
    moneyCollected = 0;
    rewardMoney = "0";
    profitLv.clear();
    for (const RoomData& row : DicStatic::roomDatas())
        if (row.ChapterId == chapterId)
            for (auto* levels : {&profitLv, &CapacityLvList, &EfficiencyLvList, &QueueLvList}) levels->push_back(1);
    insideHeap.assign(SeafoodCount, 0);
    insideHeap[0] = 10;
    outsideheap.assign(SeafoodCount, 0);
}
void MarketInfo::UpdateHouse() { AddMissingHouses(rooms, HouseType::Market, chapterId); }
void MarketInfo::CheckHouse() { OpenFreeHouses(rooms, HouseType::Market); }

void CookingBenchInfo::InitDefault() {
    BenchId = 0;
    BenchLv = CookLv = 1;
    progress = BuildProgress::Lock;
}

void RestaurantInfo::InitDefault() {
    buildProgress = BuildProgress::Lock;
    buildTimeStr = TimeUtils::GetDateTimeStr();
    BenchesInfo.clear();
    WarehouseFood.assign(SeafoodCount, 0);
    restaurantOutCases.clear();
    factoryOutCases.clear();
    rooms.clear();
}
void RestaurantInfo::UpdateHouse() { AddMissingHouses(rooms, HouseType::Restaurant, chapterId); }
void RestaurantInfo::CheckHouse() { OpenFreeHouses(rooms, HouseType::Restaurant); }
void RestaurantInfo::CheckBenchCount() {
    auto rows = DicStatic::GetCantingDatasByChapterId(chapterId);
    while (BenchesInfo.size() < rows.size()) {
        CookingBenchInfo& bench = BenchesInfo.emplace_back();
        bench.InitDefault();
        bench.chapterId = chapterId;
        bench.BenchId = int(BenchesInfo.size());
    }
    for (CookingBenchInfo& bench : BenchesInfo) {
        auto row = std::find_if(rows.begin(), rows.end(), [&](const CantingData* data) { return data->SushiCounterId == bench.BenchId; });
        if (row != rows.end() && IsFree((*row)->UnlockCost)) bench.progress = BuildProgress::Unlock;
    }
}

void DiamondCollectionInfo::InitDefault() {
    Reset();
    Lv = 1;
}
void DiamondCollectionInfo::Reset() {
    DiamondCost = MachineReward = 0;
    BuyEndTime = "-1";
}
void MergeGemsInfo::InitDefault() {
    *this = {};
    currentMoney = "0";
}

void PopUpPackDailyInfo::InitDefault() {
    dailyPopUpPackDayIndex = dailyPopUpPackBuyIndex = 0;
    endTime.clear();
}
bool PopUpPackDailyInfo::Reset() { return ResetOnce(*this); }
void SubscriptionDailyInfo::InitDefault() { *this = {.resetEvent = resetEvent}; }
bool SubscriptionDailyInfo::Reset() { return ResetOnce(*this); }

void ActivityInfo::UpdateInfo(int id, int maxTime, int type, int64_t endTime) {
    MaxTime = maxTime;
    Id = id;
    AddBuffType = type;
    EndTime = endTime == -1 ? TimeUtils::GetGameTime() + float(maxTime) : float(endTime);
}
