#include "world/production/FactoryRooms.h"

#include "core/EvtDispatcher.h"
#include "core/ExpansionMethod.h"
#include "models/BubbleInfo.h"
#include "models/MachineModel.h"
#include "models/WharfModel.h"
#include "world/production/ProcessingMachineCom.h"
#include "world/production/RoomCom.h"
#include "world/production/WharfCom.h"

std::vector<ProcessingMachineCom*> FactoryRooms::Machines(const Rooms& rooms) {
    std::vector<ProcessingMachineCom*> machines;
    for (RoomCom* room : rooms) ExpansionMethod::Add(machines, room->processingMachineComs());
    return machines;
}
std::vector<WharfCom*> FactoryRooms::Wharves(const Rooms& rooms) {
    std::vector<WharfCom*> wharves;
    for (RoomCom* room : rooms) ExpansionMethod::Add(wharves, room->wharf());
    return wharves;
}

template <class T, class LinkOne>
static void Ring(const std::vector<T*>& all, LinkOne link) {
    size_t n = all.size();
    for (size_t i = 0; i < n; ++i) link(*all[i], all[(i + n - 1) % n], all[(i + 1) % n]);
}
void FactoryRooms::Link(const Rooms& rooms) {
    Ring(Machines(rooms), [](auto& machine, auto* prev, auto* next) { machine.SetPrevAndNextTarget(prev, next); });
    Ring(Wharves(rooms), [](auto& wharf, auto* prev, auto* next) { wharf.SetPrevAndNextCameraTarget(prev, next); });
}

ProcessingMachineCom* FactoryRooms::MachineById(const Rooms& rooms, int id) {
    auto* machine = ExpansionMethod::Find(Machines(rooms), [id](ProcessingMachineCom* m) { return m->machineModel()->GetMachineId() == id; });
    if (!machine) Log::Error("No Legal Machine Id : {}", id);
    return machine;
}
WharfCom* FactoryRooms::WharfById(const Rooms& rooms, int id) {
    auto* wharf = ExpansionMethod::Find(Wharves(rooms), [id](WharfCom* w) { return w->wharfModel()->GetWharfId() == id; });
    if (!wharf) Log::Error("No Legal Wharf Id : {}", id);
    return wharf;
}

void FactoryRooms::PointAt(ProcessingMachineCom* machine) {
    BubbleInfo info;
    info.Id = machine ? machine->machineModel()->GetMachineId() : -1;
    info.target = machine ? machine->Object() : nullptr;
    info.offset = {2.8f, 0, 0};  // beside the machine
    info.Scale = 0.8f;
    EvtDispatcher::Trigger(Events::UpdateMachineArrowBubble, {&info});
}

std::optional<Vector3> FactoryRooms::PlaceAt(const Places& places, int& id, bool isAdd) {
    if (places.empty()) return std::nullopt;
    auto found = places.lower_bound(id);
    if (isAdd) {
        if (found == places.end()) found = places.begin();
    } else if (found == places.end() || found->first != id) {
        found = std::prev(found == places.begin() ? places.end() : found);
    }
    id = found->first;
    return found->second;
}
