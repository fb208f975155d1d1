#include "events/christmas/SpecialRoomModel.h"

#include "data/tables/DicStatic.h"
#include "engine/Log.h"
#include "events/christmas/SpecialMachineModel.h"
#include "events/christmas/SpecialWharfModel.h"

static const RoomData VillageRoom{.Id = 1, .RoomId = 1};
static RoomInfo& RecordOf(ChristmasInfo& world) {
    if (world.rooms.empty()) world.rooms.emplace_back().SetData(1, 1);
    return world.rooms.front();
}

SpecialRoomModel::SpecialRoomModel(ChristmasInfo& world) : RoomModel(RecordOf(world), &VillageRoom), warehouse_(world) { UpdateInfo(); }

void SpecialRoomModel::UpdateInfo() {
    Machines.clear();
    Wharfs.clear();
    for (MachineInfo& machine : roomInfo.Machines) {
        if (const auto* row = DicStatic::GetChristmasMachineData(machine.dataId)) Machines.push_back(std::make_unique<SpecialMachineModel>(machine, *row));
        else Log::Error("the table of the Christmas village has no machine {}", machine.dataId);
    }
    for (WharfInfo& wharf : roomInfo.WharfInfos) {
        if (const auto* row = DicStatic::GetChristmasWharfData(wharf.wharfId)) Wharfs.push_back(std::make_unique<SpecialWharfModel>(wharf, *row));
        else Log::Error("the table of the Christmas village has no wharf {}", wharf.wharfId);
    }
}

MachineModel* SpecialRoomModel::GetMachineModelByTypeAndPos(SpecialSeafoodType seafood, int position) const {
    for (const auto& machine : Machines)
        if (machine->GetSeaFoodType() == ToSeafoodType(seafood) && machine->GetPosIdNum() == position + 1) return machine.get();
    return nullptr;
}
