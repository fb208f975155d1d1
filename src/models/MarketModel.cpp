#include "models/MarketModel.h"

#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "data/tables/Const.h"
#include "data/tables/DicStatic.h"
#include "engine/Log.h"
#include "engine/text/FillText.h"
#include "models/BuildTime.h"
#include "models/ChapterModel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/interfaces/IAnalytics.h"
#include "models/interfaces/IMissions.h"

static Json ChapterAndRoom(int room) {
    Json parameters = Json::Object();
    parameters.Set("ChapterId", DataStatic::player()->GetCurrentChapterUseIndex());
    parameters.Set("RoomIndex", room);
    return parameters;
}

// ---------------------------------------------------------------- houses
MarketRoomModel::MarketRoomModel(MarketRoomInfo& info) : _data(DicStatic::GetMarketHouseDataById(info.Id)), _info(info) {
    static const MarketHouseData none{};
    if (_data) return;
    Log::Error("there is no market house {}", info.Id);
    _data = &none;
}
BigInteger MarketRoomModel::GetUnlockCost() { return NumberUtils::ParseBigInteger(_data->Cost); }
std::string MarketRoomModel::GetTittleText() { return Localized(fmt::format("MarketRoomBuildPanel_Title{}", _info.Id)); }
std::string MarketRoomModel::GetDescText() { return Localized("MarketRoomPanel_IntervalSubTitle"); }

// The sprite's name ends with the house's position among the houses of the chapter's market or restaurant, from 1.
std::string MarketRoomModel::GetIcon() {
    int number = 1;
    for (const MarketHouseData& house : DicStatic::marketHouseDatas())
        number += house.ChapterCondition == _data->ChapterCondition && house.Location == _data->Location && house.Id < _data->Id;
    return fmt::format("MarketRoom/{}_{}", _data->Location, number);
}

void MarketRoomModel::SetBuildProgress(BuildProgress progress) {
    _info.selfProgress = progress;
    if (progress != BuildProgress::Unlock) return;
    Service<IAnalytics>().Event(Const::MARKETROOM_UNLOCK, ChapterAndRoom(_info.Id));
    EvtDispatcher::Trigger(Events::OnMarketRoomUnlock, {_info.Id});
}
void MarketRoomModel::SetBuyNumLv(int value) {
    _info.capacityLv = value;
    Json parameters = ChapterAndRoom(_info.Id);
    parameters.Set("CapacityLv", value);
    Service<IAnalytics>().Event(Const::MARKETROOM_VALUE, parameters);
    Service<IMissions>().UpdateMissionCurrentValueByType(eMissionType::UpGrade, eMissionChildType::Room, _info.Id, value);
}
void MarketRoomModel::SetRefreshTimeLv(int value) {
    _info.speedLv = value;
    EvtDispatcher::Trigger(Events::OnMarketRoomRefreshLvChange, {this});
    Json parameters = ChapterAndRoom(_info.Id);
    parameters.Set("SpeedLv", value);
    Service<IAnalytics>().Event(Const::MARKETROOM_CD, parameters);
}
int MarketRoomModel::BuyNum(int lv) const { return int(NumberUtils::MarketProcessB(float(_data->InitialBuyNum), float(_data->BuyNumValue), lv)); }
int MarketRoomModel::RefreshTime(int lv) const {
    return int(NumberUtils::MarketProcessC(float(_data->InitialRefreshTime), float(_data->RefreshTimeValue), lv));
}
BigInteger MarketRoomModel::GetInitialBuyNumCost() const { return NumberUtils::ParseBigInteger(_data->InitialBuyNumCost); }
BigInteger MarketRoomModel::GetInitialRefreshTimeCost() const { return NumberUtils::ParseBigInteger(_data->InitialRefreshTimeCost); }
BigInteger MarketRoomModel::GetCurrentBuyNumCost() const {
    return NumberUtils::MultiPowBigInt(GetInitialBuyNumCost(), _data->BuyNumCostValue, _info.capacityLv);
}
BigInteger MarketRoomModel::GetCurrentRefreshTimeCost() const {
    return NumberUtils::MultiPowBigInt(GetInitialRefreshTimeCost(), _data->RefreshTimeCostValue, _info.speedLv);
}

// ---------------------------------------------------------------- market
static const MarketData* RowOrNone(const MarketData* row) {
    static const MarketData none{};
    return row ? row : &none;
}

MarketModel::MarketModel(MarketInfo& info) : _data(RowOrNone(nullptr)), _info(info) {
    FillLevels();
    info.UpdateHouse();
    info.CheckHouse();
    for (MarketRoomInfo& house : info.rooms) roomModels.push_back(std::make_unique<MarketRoomModel>(house));
}
MarketModel::MarketModel(MarketInfo& info, MarketUpgrade market) : MarketModel(info, market, 0) {}
MarketModel::MarketModel(MarketInfo& info, MarketUpgrade market, int room)
    : MarketModel(info, market, DicStatic::GetMarketDataByType(market, info.chapterId, room + 1)) {
    roomIndex = room;
    FillLevels();
}
MarketModel::MarketModel(MarketInfo& info, MarketUpgrade market, const MarketData* data) : _data(RowOrNone(data)), _info(info), marketUpgrade(market) {}

void MarketModel::FillLevels() {
    const auto& rows = DicStatic::roomDatas();
    auto rooms = size_t(std::count_if(rows.begin(), rows.end(), [&](const RoomData& row) { return row.ChapterId == _info.chapterId; }));
    for (auto* levels : {&_info.CapacityLvList, &_info.EfficiencyLvList, &_info.QueueLvList})
        if (levels->size() < rooms) levels->resize(rooms, 1);
}

int MarketModel::LineCount() { return std::clamp(DataStatic::player()->GetCurrentChapterUseIndex(), 1, MaxLineCount); }

std::string MarketModel::GetDescText() { return Localized("MarketBuildPanel_Market"); }
std::string MarketModel::GetTittleText() { return Localized("Common_Market"); }
BigInteger MarketModel::GetCostMoney() { return DataStatic::player()->GetCurrentNormalChapter()->GetMarketUnlockCost(); }
static BuildTime BuiltAt(MarketInfo& info) { return {info.buildTimeStr, info.buildTimeUtc}; }
float MarketModel::GetUnlockTimeSceonds() { return float(Const::UnlockMarketTime); }
float MarketModel::GetMaxUnlockTime() { return BuiltAt(_info).SecondsLeft(_info.selfProgress, GetUnlockTimeSceonds()); }
DateTime MarketModel::GetUnlockTime() { return BuiltAt(_info).End(); }
void MarketModel::SetUnlockTime(DateTime time) {
    if (BuiltAt(_info).Set(time)) EvtDispatcher::Trigger(Events::UpdateSupermarketInfo);
}
void MarketModel::SetBuildProgress(BuildProgress progress) {
    _info.selfProgress = progress;
    EvtDispatcher::Trigger(Events::OnMarketBuildStateChange);
    if (progress != BuildProgress::Unlock) return;
    Service<IAnalytics>().EventOfDay(FillText(Const::MARKET_UNLOCK, DataStatic::player()->GetCurrentChapterUseIndex()));
    Service<IMissions>().AddMissionCurrentValueByType(eMissionType::complete, eMissionChildType::MarketComplete, 1);
}

std::vector<int>& MarketModel::Levels(MarketUpgrade kind) {
    switch (kind) {
        case MarketUpgrade::Profit: return _info.profitLv;
        case MarketUpgrade::Capacity: return _info.CapacityLvList;
        case MarketUpgrade::Efficiency: return _info.EfficiencyLvList;
        default: return _info.QueueLvList;
    }
}
void MarketModel::SetLevel(MarketUpgrade kind, int room, int level) {
    static constexpr const char* events[] = {Const::MARKET_PROFIT, Const::MARKET_CAPACITY, Const::MARKET_EFFICIENCY, Const::MARKET_QUEUE};
    Levels(kind).at(size_t(room)) = level;
    if (kind == MarketUpgrade::Profit) EvtDispatcher::Trigger(Events::OnMarketLvUp, {kind, room});
    else EvtDispatcher::Trigger(Events::OnMarketLvUp, {kind});
    Json parameters = ChapterAndRoom(room);
    parameters.Set("Lv", level);
    Service<IAnalytics>().Event(events[int(kind)], parameters);
}
void MarketModel::SetProfitLv(int roomValue, int level) {
    SetLevel(MarketUpgrade::Profit, roomValue, level);
    Service<IMissions>().UpdateMissionCurrentValueByType(eMissionType::UpGrade, eMissionChildType::MarketUpgrade, -1, level);
}
BigInteger MarketModel::GetLvUpInitialCost() const { return NumberUtils::ParseBigInteger(_data->InitialCost); }
BigInteger MarketModel::Price(int level) const { return NumberUtils::MultiPowBigInt(GetLvUpInitialCost(), _data->UpgradeCostValue, level); }

bool MarketModel::IsOf(MarketUpgrade kind) const {
    if (marketUpgrade == kind) return true;
    Log::Error("Model Worng,Current Model is {}", EnumName(marketUpgrade));
    return false;
}
float MarketModel::GetCurrentProfit(int room, int levelsMore) const {
    return IsOf(MarketUpgrade::Profit) ? NumberUtils::MarketProcessA(_data->InitialValue, _data->UpgradeValue, GetProfitLv(room) + levelsMore) : 0;
}
int MarketModel::GetCurrentCapacity(int room) const {
    return IsOf(MarketUpgrade::Capacity) ? int(NumberUtils::MarketProcessB(_data->InitialValue, _data->UpgradeValue, GetCapacityLv(room))) : 0;
}
int MarketModel::GetCurrentCapacity() const {
    if (!IsOf(MarketUpgrade::Capacity)) return 0;
    int all = 0;
    for (size_t room = 0; room < _info.CapacityLvList.size(); ++room) all += GetCurrentCapacity(int(room));
    return all;
}
int MarketModel::GetCurrentQueue(int) const { return Const::MarketQueueCount; }
float MarketModel::GetCurrentEfficiency(int room) const { return DataStatic::player()->GetMarketSellTimeByManager(room); }

// ---------------------------------------------------------------- crates
static std::vector<int>& WithAllSeafoods(std::vector<int>& heap) {
    if (heap.size() < size_t(SeafoodCount)) heap.resize(SeafoodCount);  // a damaged record may lack entries
    return heap;
}
static std::vector<int>& WithoutNegatives(std::vector<int>& heap) {
    for (int& crates : WithAllSeafoods(heap)) crates = std::max(crates, 0);
    return heap;
}
static int CountOf(const std::vector<int>& heap) {
    int all = 0;
    for (int crates : heap) all += std::max(crates, 0);
    return all;
}
std::vector<int>& MarketModel::GetInsideCasesHeap() { return WithoutNegatives(_info.insideHeap); }
std::vector<int>& MarketModel::GetoutsideCasesHeap() { return WithoutNegatives(_info.outsideheap); }
int MarketModel::GetCurrentInsideRemainingCount() const { return CountOf(_info.insideHeap); }
int MarketModel::GetCurrentOutsideRemainingCount() const { return CountOf(_info.outsideheap); }
int MarketModel::GetCurrentSeafoodCapacity(SeafoodType seafoodType) { return WithAllSeafoods(_info.insideHeap).at(size_t(seafoodType)); }
int MarketModel::GetCurrentSeafoodCapacityByRoom(int index) {
    int room = std::clamp(index, 0, MaxLineCount - 1), all = 0;
    for (int i = 0; i < KindsPerRoom; ++i) all += GetCurrentSeafoodCapacity(KindInRoom(room, i));
    return all;
}
BigInteger MarketModel::GetRewardMoney() const { return NumberUtils::ParseBigInteger(_info.rewardMoney); }
void MarketModel::SetReawrdMoney(const BigInteger& value) { _info.rewardMoney = NumberUtils::ToInvariantString(value); }
MarketRoomModel* MarketModel::GetMarketRoomModelById(int id) const { return FindHouse(roomModels, id); }
