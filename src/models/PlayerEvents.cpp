// The player's model: bonuses of towns, and the factory of the Christmas village with its managers.
#include "core/DebugMode.h"
#include "core/NumberUtils.h"
#include "data/records/PlayerInfo.h"
#include "data/records/TownInfo.h"
#include "models/PlayerModel.h"
#include "models/interfaces/ITowns.h"

float PlayerModel::GetTownBuff(TownBuffType type, int machineId) {
    if (!Service<ITowns>().HasTowns()) return 1;
    bool isDiscount = type == TownBuffType::MachineUpgradeDiscount;
    float all = isDiscount ? 0 : 1;
    for (size_t town = 0; town < info->townInfos.size(); ++town) {
        float buff = Service<ITowns>().GetBuff(town, type, machineId);
        all = isDiscount ? all + buff : all * buff;
    }
    return isDiscount ? std::clamp(1 - all, 0.0f, 1.0f) : all;
}

TownInfo* PlayerModel::GetTownInfo(int id) {
    for (TownInfo& town : info->townInfos)
        if (town.id == id) return &town;
    Log::Error("there is no town {}", id);
    return nullptr;
}

// ---------------------------------------------------------------- rooms, machines, wharves
std::vector<RoomModel*> PlayerModel::GetChristmasAllRooms() { return Service<IChristmas>().RoomModels(); }
WarehouseModel* PlayerModel::GetChristmasWarehouseModel() { return Service<IChristmas>().GetWarehouseModel(); }
RoomModel* PlayerModel::GetChristmasRoomById(int value) {
    for (RoomModel* room : GetChristmasAllRooms())
        if (room->GetRoomId() == value) return room;
    return nullptr;
}
std::vector<MachineModel*> PlayerModel::GetAllChristmasMachine() {
    std::vector<MachineModel*> all;
    for (RoomModel* room : GetChristmasAllRooms())
        for (const auto& machine : room->GetAllMachines()) all.push_back(machine.get());
    return all;
}
std::vector<WharfModel*> PlayerModel::GetAllChristmasWharfModel() {
    std::vector<WharfModel*> all;
    for (RoomModel* room : GetChristmasAllRooms())
        for (const auto& wharf : room->GetAllWharfModel()) all.push_back(wharf.get());
    return all;
}

// The machine's seafood as a SpecialSeafoodType number.
static int KindOf(MachineModel& machine) { return int(ToSpecialType(machine.GetSeaFoodType())); }
static int ManagerPositionId(int positionId, int kind) { return positionId + 100 * kind + 20001; }

template <class T, class Test>
static std::vector<T*> Where(std::vector<T*> all, Test test) {
    std::erase_if(all, [&](T* one) { return !test(*one); });
    return all;
}
template <class T, class Test>
static T* First(const std::vector<T*>& all, Test test) {
    for (T* one : all)
        if (test(*one)) return one;
    return nullptr;
}

std::vector<MachineModel*> PlayerModel::GetAllUnlockChristmasMachine() {
    return Where(GetAllChristmasMachine(), [](MachineModel& m) { return m.IsUnlocked(); });
}
MachineModel* PlayerModel::GetChristmasMachineModelById(int id) {
    MachineModel* machine = First(GetAllChristmasMachine(), [&](MachineModel& m) { return m.GetId() == id; });
    if (!machine) DebugLog("Wrong id:{}", id);
    return machine;
}
MachineModel* PlayerModel::GetSpecialMachineModelById(int machineId) {
    return First(GetAllChristmasMachine(), [&](MachineModel& m) { return m.GetMachineId() == machineId; });
}
std::vector<MachineModel*> PlayerModel::GetChristmasMachinesByType(int mType) {
    return Where(GetAllChristmasMachine(), [&](MachineModel& m) { return KindOf(m) == mType; });
}
std::vector<int> PlayerModel::GetAllUnlockChristmasSeafood() {
    std::vector<int> items;
    for (MachineModel* machine : GetAllUnlockChristmasMachine()) items.push_back(KindOf(*machine) * 3 + machine->GetCurrentLv() - 1);
    if (items.empty()) items.push_back(0);
    return items;
}
bool PlayerModel::IsUnlockChristmasMachine(int type, int processType) {
    return First(GetAllUnlockChristmasMachine(), [&](MachineModel& m) { return KindOf(m) == type && m.GetCurrentLv() == processType; });
}
bool PlayerModel::CanOpenChristmasMachineProductPanel(int type, int processType) {
    return First(GetAllUnlockChristmasMachine(), [&](MachineModel& m) {
        return KindOf(m) == type && m.GetCurrentLv() == processType && m.GetCurrentIncomeLv() < 2;
    });
}
int PlayerModel::GetSpecialMachineMaxLevel(int seafoodType) {
    auto open = GetAllUnlockChristmasMachine();
    if (open.empty()) return 1;
    return int(std::count_if(open.begin(), open.end(), [&](MachineModel* m) { return KindOf(*m) == seafoodType; }));
}
MachineModel* PlayerModel::GetChristmasMachineByManager(ManagerModel* model) {
    if (model->Type() != eManagerType::ChristmasMachine) return nullptr;
    return First(GetAllChristmasMachine(), [&](MachineModel& m) {
        return ManagerPositionId(m.GetPositionId(), KindOf(m)) == model->GetPositionId() && KindOf(m) == int(model->GetChristmasSeafoodType());
    });
}
BigInteger PlayerModel::GetChristmasMachineIncomeIncludeManagerByMachineID(int id) {
    MachineModel* machine = GetChristmasMachineModelById(id);
    return machine ? NumberUtils::MultiFloat(machine->GetCurrentIncomePerMin(), GetIncomBuffPlus()) : BigInteger();
}
WharfModel* PlayerModel::GetChristmasWharfById(int value) {
    return First(GetAllChristmasWharfModel(), [&](WharfModel& wharf) { return wharf.GetWharfId() == value; });
}
int PlayerModel::GetCurUnlockChristmasWharfCount() {
    return int(Where(GetAllChristmasWharfModel(), [](WharfModel& wharf) { return wharf.IsUnlock(); }).size());
}
WharfModel* PlayerModel::GetChristmasWharfByManager(ManagerModel* model) {
    return model->Type() == eManagerType::ChristmasShip ? GetChristmasWharfById(model->GetPositionId()) : nullptr;
}

// ---------------------------------------------------------------- managers
ManagerModel* PlayerModel::GetChristmasManagerByMachineType(int positionId, int type) {
    int post = ManagerPositionId(positionId, type);
    ManagerModel* manager = FindManager([&](ManagerModel& m) { return m.GetPositionId() == post && int(m.GetChristmasSeafoodType()) == type; });
    if (manager) return manager;
    Log::Error("ChristmasPosId = {}", post);
    Log::Error("GetManagerByMachineType Error, Type is {}", EnumName(SpecialSeafoodType(type)));
    return nullptr;
}
// `id` is the index of the ship's wharf: the wharf's id - 1.
ManagerModel* PlayerModel::GetChristmasManagersByShipId(int id) {
    ManagerModel* manager = FindManager([&](ManagerModel& m) { return m.Type() == eManagerType::ChristmasShip && m.GetPositionId() == id + 1; });
    if (!manager) Log::Error("GetManagersByShipId, Id is {}", id);
    return manager;
}
