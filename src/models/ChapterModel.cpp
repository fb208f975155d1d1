#include "models/ChapterModel.h"

#include <numeric>

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "core/ExpansionMethod.h"
#include "core/NumberUtils.h"
#include "core/TimeUtils.h"
#include "data/tables/DicStatic.h"
#include "models/interfaces/IPanels.h"
#include "models/interfaces/IWorlds.h"

static std::vector<std::string> Split(const std::string& text, char separator) {
    std::vector<std::string> parts;
    std::istringstream stream(text);
    for (std::string part; std::getline(stream, part, separator);) parts.push_back(part);
    return parts;
}

// Matches records with rows by number. A record whose number has no row, or belongs to another record already, gets a free number if there
// is one. Then records whose number has no row are removed. If there are no rows at all, the records stay as they are.
template <class Record, class Row>
static void Renumber(std::vector<Record>& records, int Record::*number, const std::vector<const Row*>& rows) {
    if (rows.empty()) return;
    std::vector<int> free;
    for (const Row* row : rows) free.push_back(row->Id);
    std::vector<Record*> lost;
    for (Record& record : records)
        if (std::erase(free, record.*number) == 0) lost.push_back(&record);
    for (size_t i = 0; i < std::min(lost.size(), free.size()); ++i) lost[i]->*number = free[i];
    std::erase_if(records, [&](const Record& record) { return std::ranges::none_of(rows, [&](const Row* row) { return row->Id == record.*number; }); });
}

ChapterModel::ChapterModel(ChapterInfo& info) : _info(info) { UpdateInfo(true); }

std::string ChapterModel::GetDisplayName() const { return fmt::format("MapPanel_ChapterName{}", GetId() + 1); }
std::string ChapterModel::GetSceneInfo() const { return fmt::format("MapPanel_SInfo{}", GetId() + 1); }

void ChapterModel::UpdateInfo(bool isStart) {
    _data = DicStatic::GetChapterDataById(_info.id);
    maxLV = ExpansionMethod::GetListIntByStr(_data->NeedStarExperience, ',');
    if (isStart) {
        std::vector<const RoomData*> rows;
        for (const RoomData& row : DicStatic::roomDatas())
            if (row.ChapterId == _info.id) rows.push_back(&row);
        if (rows.size() != _info.rooms.size()) {
            for (const RoomData* row : rows) {
                if (std::any_of(_info.rooms.begin(), _info.rooms.end(), [&](const RoomInfo& room) { return room.RoomId == row->RoomId; })) continue;
                RoomInfo& room = _info.rooms.emplace_back();
                room.InitDefault();
                room.SetData(row->Id, row->RoomId, _data->Id);
            }
            std::stable_sort(_info.rooms.begin(), _info.rooms.end(), [](const RoomInfo& a, const RoomInfo& b) { return a.RoomId < b.RoomId; });
        }
    }
    roomModels.clear();
    _info.StarLv = std::clamp(_info.StarLv, 0, int(maxLV.size()));
    for (RoomInfo& room : _info.rooms) {
        if (room.chapterId == 0) room.chapterId = _data->Id;
        Renumber(room.Machines, &MachineInfo::dataId, DicStatic::GetAllMachineData(room.RoomId, room.chapterId));
        Renumber(room.WharfInfos, &WharfInfo::wharfId, DicStatic::GetAllWharfDataByRoom(room.RoomId, room.chapterId));
        roomModels.push_back(std::make_unique<RoomModel>(room));
        roomModels.back()->ClearExtraInfo();
    }
    if (!_info.wareHouseInfo) _info.wareHouseInfo.emplace().InitDefault();
    warehouseModel = std::make_unique<WarehouseModel>(*_info.wareHouseInfo);
    if (!_info.marketInfo) {
        _info.marketInfo.emplace().SetChapterId(_info.id);
        _info.marketInfo->InitDefault();
    }
    marketModel = std::make_unique<MarketModel>(*_info.marketInfo);
    if (!_info.restaurantInfo) {
        _info.restaurantInfo.emplace().SetChapterId(_info.id);
        _info.restaurantInfo->InitDefault();
    }
    restaurantModel = std::make_unique<RestaurantModel>(*_info.restaurantInfo);
    marketModels.clear();
    for (int chapter = 0; chapter < int(_info.marketInfo->profitLv.size()); ++chapter) {
        const MarketData* row = DicStatic::GetMarketDataByType(MarketUpgrade::Profit, chapter, 1);
        marketModels.push_back(std::make_unique<MarketModel>(*_info.marketInfo, MarketUpgrade::Profit, row));
    }
    for (MarketUpgrade kind : {MarketUpgrade::Capacity, MarketUpgrade::Efficiency, MarketUpgrade::Queue})
        marketModels.push_back(std::make_unique<MarketModel>(*_info.marketInfo, kind));
    if (_info.BeltEnerge.empty()) _info.BeltEnerge.assign(size_t(std::max(KindsPerRoom * (_info.id + 1), 2)), 100);
}

void ChapterModel::UnlockChapter() {
    _info.isUnlocked = true;
    UpdateInfo(false);
}

void ChapterModel::AddMissionTrackInfo(int missionId) {
    auto& tracks = _info.missionTrackInfos;
    if (std::none_of(tracks.begin(), tracks.end(), [&](const MissionTrackInfo& track) { return track.MissionId == missionId; }))
        tracks.push_back({missionId, TimeUtils::GetDateTimeStr()});
}

int ChapterModel::GetFixedBoxNum() {
    if (_info.FixedBoxNum < 0) ResetFixedBoxNum();
    return _info.FixedBoxNum;
}
void ChapterModel::ReduceFixedBoxNum() {
    if (_info.FixedBoxNum > 0) --_info.FixedBoxNum;
}
float& ChapterModel::BeltEnergy(WharfIndex wharf) {
    if (int(wharf) < 0) throw std::out_of_range("the wharf's index must not be negative");
    if (size_t(wharf) >= _info.BeltEnerge.size()) _info.BeltEnerge.resize(size_t(wharf) + 1, 0);
    return _info.BeltEnerge[size_t(wharf)];
}

BigInteger ChapterModel::GetMarketUnlockCost() const { return NumberUtils::ParseBigInteger(_data->MarketUnlockPrice); }

std::vector<PropInfo> ChapterModel::GetUnlockReward() const {
    std::vector<PropInfo> rewards;
    // Set both amounts: some props are paid from BigPropNum, others from PropNum.
    for (const auto& [prop, amount] : ReadAmounts(_data->UnlockReward, ';')) {
        rewards.push_back(PropInfo::GetNew(prop, amount));
        if (amount <= std::numeric_limits<int>::max()) rewards.back().PropNum = amount.ToInt();
    }
    return rewards;
}

// ---------------------------------------------------------------- stars
int ChapterModel::ExperienceUpTo(int star) const {
    return std::accumulate(maxLV.begin(), maxLV.begin() + std::clamp(star, 0, int(maxLV.size())), 0);
}
int ChapterModel::GetCurStarMaxExp() const { return LevelTable::Entry(maxLV, IsStarMax() ? int(maxLV.size()) - 1 : _info.StarLv); }
int ChapterModel::GetCurStarExp() const { return IsStarMax() ? GetCurStarMaxExp() : _info.StarExperience - ExperienceUpTo(_info.StarLv); }
float ChapterModel::GetStarProgress() const {
    return IsStarMax() || GetCurStarMaxExp() <= 0 ? 1 : std::clamp(float(GetCurStarExp()) / float(GetCurStarMaxExp()), 0.0f, 1.0f);
}
void ChapterModel::AddStarExp(int count) {
    if (IsStarMax()) return;
    _info.StarExperience += count;
    if (_info.StarExperience >= ExperienceUpTo(_info.StarLv + 1)) {
        try {
            Service<IPanels>().OpenStarReward(GetCurStarRewards(), _info.StarLv + 1);
        } catch (...) {
            LogFailure("opening the panel of a star's reward");
        }
        ++_info.StarLv;
        Service<IWorlds>().CheckAllActivity(false);
        EvtDispatcher::Trigger(Events::OnStarAdd);
    }
    EvtDispatcher::Trigger(Events::OnStarExAdd);
}
// Format: "3_20&1_500,3_30". Here the first star brings two props.
std::vector<PropInfo> ChapterModel::GetCurStarRewards() const {
    std::vector<PropInfo> rewards;
    const std::string star = Split(_data->StarRewards, ',').at(size_t(_info.StarLv));
    for (const std::string& prop : Split(star, '&')) rewards.push_back(PropInfo::GetNew(std::string_view(prop)));
    return rewards;
}

// ---------------------------------------------------------------- contents of the chapter
std::vector<MachineModel*> ChapterModel::GetAllMachine() const {
    constexpr size_t Usual = 16;  // machines; reserved, because this is called very often
    std::vector<MachineModel*> machines;
    machines.reserve(Usual);
    for (const auto& room : roomModels)
        for (const auto& machine : room->GetAllMachines()) machines.push_back(machine.get());
    return machines;
}
MachineModel* ChapterModel::GetMachineModelById(int id) const {
    for (const auto& room : roomModels)
        if (MachineModel* machine = room->GetMachineById(id)) return machine;
    DebugLog("Wrong id:{}", id);
    return nullptr;
}
MachineModel* ChapterModel::GetMachineModelByIdAndType(int lineId, eMachineType mType) const {
    for (MachineModel* machine : GetAllMachine())
        if (machine->GetPositionId() + 100 * int(machine->GetSeaFoodType()) + 10001 == lineId && machine->GetMachineType() == mType) return machine;
    return nullptr;
}
std::vector<MachineModel*> ChapterModel::GetMachineModelsByType(eMachineType mType) const {
    auto machines = GetAllMachine();
    std::erase_if(machines, [&](MachineModel* machine) { return machine->GetMachineType() != mType; });
    return machines;
}
WharfModel* ChapterModel::GetWharfModelById(int id) const {
    for (const auto& room : roomModels)
        if (WharfModel* wharf = room->GetWharfModelById(id)) return wharf;
    return nullptr;
}
MarketModel* ChapterModel::GetMarketModelByType(MarketUpgrade marketUpgrade) const {
    if (marketUpgrade == MarketUpgrade::Profit) {
        Log::Error("Please use GetProfitMarketModel(int chapterId) to get Prift MarketModel");
        return nullptr;
    }
    for (const auto& market : marketModels)
        if (market->GetMarketUpgrade() == marketUpgrade) return market.get();
    return nullptr;
}
MarketModel* ChapterModel::GetProfitMarketModel(int chapterId) const {
    if (chapterId > GetId()) {
        Log::Error("The MarketModel which you wanted is not contain in this chapter.Current chapter id:{},You wanted:{}.", GetId(), chapterId);
        return nullptr;
    }
    for (const auto& market : marketModels)
        if (market->GetMarketUpgrade() == MarketUpgrade::Profit && market->GetDataChapterId() == chapterId) return market.get();
    return nullptr;
}
