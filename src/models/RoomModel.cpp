#include "models/RoomModel.h"

#include "core/NumberUtils.h"
#include "data/tables/DicStatic.h"
#include "engine/Log.h"

RoomModel::RoomModel(RoomInfo& roomInfo) : roomData(DicStatic::GetRoomDataById(roomInfo.RoomId, roomInfo.chapterId)), roomInfo(roomInfo) {
    static const RoomData none{};
    if (!roomData) {
        Log::Error("chapter {} has no room {}", roomInfo.chapterId, roomInfo.RoomId);
        roomData = &none;
    }
    UpdateInfo();
}

RoomModel::RoomModel(RoomInfo& info, const RoomData* data) : roomData(data), roomInfo(info) {}

void RoomModel::UpdateInfo() {
    Machines.clear();
    for (MachineInfo& machine : roomInfo.Machines) Machines.push_back(std::make_unique<MachineModel>(machine));
    Wharfs.clear();
    for (WharfInfo& wharf : roomInfo.WharfInfos) Wharfs.push_back(std::make_unique<WharfModel>(wharf));
}

void RoomModel::ClearExtraInfo() {
    if (roomData->ChapterId != -1) return;
    auto& wharfs = roomInfo.WharfInfos;
    if (wharfs.size() >= 3) {
        auto third = std::find_if(wharfs.begin(), wharfs.end(), [](const WharfInfo& wharf) { return wharf.wharfId % 3 == 0; });
        if (third != wharfs.end()) wharfs.erase(third);
    }
    std::erase_if(roomInfo.Machines, [](const MachineInfo& machine) { return machine.positionId == 2 || machine.dataId > 5; });
    UpdateInfo();
}

WharfModel* RoomModel::GetWharfModelById(int id) const {
    auto found = std::find_if(Wharfs.begin(), Wharfs.end(), [&](const auto& wharf) { return wharf->GetWharfId() == id; });
    return found == Wharfs.end() ? nullptr : found->get();
}
MachineModel* RoomModel::GetMachineById(int id) const {
    auto found = std::find_if(Machines.begin(), Machines.end(), [&](const auto& machine) { return machine->GetMachineId() == id; });
    return found == Machines.end() ? nullptr : found->get();
}
RoomUnlcokCost RoomModel::GetUnlockCost() const {
    return {NumberUtils::ParseBigInteger(roomData->UnlockCost.at(0)), std::stoi(roomData->UnlockCost.at(1))};
}
