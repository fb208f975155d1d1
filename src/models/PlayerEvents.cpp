// The way from the player to the towns and the Christmas factory.
#include "core/DebugMode.h"
#include "core/NumberUtils.h"
#include "data/records/PlayerInfo.h"
#include "framework/AppStatic.h"
#include "models/PlayerModel.h"
#include "models/neighbours/IPanels.h"
#include "models/neighbours/ITowns.h"

float PlayerModel::GetTownBuff(TownBuffType type, int machineId) {
    if (!Ask<ITowns>().HasTowns()) return 1;
    bool isDiscount = type == TownBuffType::MachineUpgradeDiscount;
    float all = isDiscount ? 0 : 1;
    for (size_t town = 0; town < info->townInfos.size(); ++town) {
        float buff = Ask<ITowns>().GetBuff(town, type, machineId);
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
std::vector<ISpecialRoom*> PlayerModel::GetChristmasAllRooms() { return Ask<IChristmas>().RoomModels(); }
ISpecialRoom* PlayerModel::GetChristmasRoomById(int value) {
    for (ISpecialRoom* room : GetChristmasAllRooms())
        if (room->GetRoomId() == value) return room;
    return nullptr;
}
std::vector<ISpecialMachine*> PlayerModel::GetAllChristmasMachine() {
    std::vector<ISpecialMachine*> all;
    for (ISpecialRoom* room : GetChristmasAllRooms())
        for (ISpecialMachine* machine : room->Machines()) all.push_back(machine);
    return all;
}
std::vector<ISpecialWharf*> PlayerModel::GetAllChristmasWharfModel() {
    std::vector<ISpecialWharf*> all;
    for (ISpecialRoom* room : GetChristmasAllRooms())
        for (ISpecialWharf* wharf : room->Wharfs())
            if (wharf) all.push_back(wharf);
    return all;
}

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

std::vector<ISpecialMachine*> PlayerModel::GetAllUnlockChristmasMachine() {
    return Where(GetAllChristmasMachine(), [](ISpecialMachine& m) { return m.IsUnlocked(); });
}
ISpecialMachine* PlayerModel::GetChristmasMachineModelById(int id) {
    ISpecialMachine* machine = First(GetAllChristmasMachine(), [&](ISpecialMachine& m) { return m.GetId() == id; });
    if (!machine) DebugLog("Wrong id:{}", id);
    return machine;
}
ISpecialMachine* PlayerModel::GetSpecialMachineModelById(int machineId) {
    return First(GetAllChristmasMachine(), [&](ISpecialMachine& m) { return m.GetMachineId() == machineId; });
}
std::vector<ISpecialMachine*> PlayerModel::GetChristmasMachinesByType(int mType) {
    return Where(GetAllChristmasMachine(), [&](ISpecialMachine& m) { return int(m.GetSeaFoodType()) == mType; });
}
std::vector<int> PlayerModel::GetAllUnlockChristmasSeafood() {
    std::vector<int> items;
    for (ISpecialMachine* machine : GetAllUnlockChristmasMachine()) items.push_back(int(machine->GetSeaFoodType()) * 3 + machine->GetProcessType() - 1);
    if (items.empty()) items.push_back(0);
    return items;
}
bool PlayerModel::IsUnlockChristmasMachine(int type, int processType) {
    return First(GetAllUnlockChristmasMachine(), [&](ISpecialMachine& m) { return int(m.GetSeaFoodType()) == type && m.GetProcessType() == processType; });
}
bool PlayerModel::CanOpenChristmasMachineProductPanel(int type, int processType) {
    return First(GetAllUnlockChristmasMachine(), [&](ISpecialMachine& m) {
        return int(m.GetSeaFoodType()) == type && m.GetProcessType() == processType && m.GetCurrentIncomeLv() < 2;
    });
}
int PlayerModel::GetSpecialMachineMaxLevel(int seafoodType) {
    auto open = GetAllUnlockChristmasMachine();
    if (open.empty()) return 1;
    return int(std::count_if(open.begin(), open.end(), [&](ISpecialMachine* m) { return int(m->GetSeaFoodType()) == seafoodType; }));
}
ISpecialMachine* PlayerModel::GetChristmasMachineByManager(ManagerModel* model) {
    if (model->Type() != eManagerType::ChristmasMachine) return nullptr;
    return First(GetAllChristmasMachine(), [&](ISpecialMachine& m) {
        return m.GetPositionId() + 100 * int(m.GetSeaFoodType()) + 20001 == model->GetPositionId() && m.GetSeaFoodType() == model->GetChristmasSeafoodType();
    });
}
BigInteger PlayerModel::GetChristmasMachineIncomeIncludeManagerByMachineID(int id) {
    ISpecialMachine* machine = GetChristmasMachineModelById(id);
    return machine ? NumberUtils::MultiFloat(machine->GetCurrentIncomePerMin(), GetIncomBuffPlus()) : BigInteger();
}
ISpecialWharf* PlayerModel::GetChristmasWharfById(int value) {
    return First(GetAllChristmasWharfModel(), [&](ISpecialWharf& wharf) { return wharf.GetWharfId() == value; });
}
int PlayerModel::GetCurUnlockChristmasWharfCount() {
    return int(Where(GetAllChristmasWharfModel(), [](ISpecialWharf& wharf) { return wharf.IsUnlock(); }).size());
}
ISpecialWharf* PlayerModel::GetChristmasWharfByManager(ManagerModel* model) {
    return model->Type() == eManagerType::ChristmasShip ? GetChristmasWharfById(model->GetPositionId()) : nullptr;
}

// ---------------------------------------------------------------- managers
ManagerModel* PlayerModel::GetChristmasManagerByMachineType(int positionId, int type) {
    int post = positionId + 100 * type + 20001;
    ManagerModel* manager = FindManager([&](ManagerModel& m) { return m.GetPositionId() == post && int(m.GetChristmasSeafoodType()) == type; });
    if (manager) return manager;
    Log::Error("ChristmasPosId = {}", post);
    Log::Error("GetManagerByMachineType Error, Type is {}", EnumName(SpecialSeafoodType(type)));
    return nullptr;
}
ManagerModel* PlayerModel::GetChristmasManagersByShipId(int id) {
    ManagerModel* manager = FindManager([&](ManagerModel& m) { return m.Type() == eManagerType::ChristmasShip && m.GetPositionId() == id + 1; });
    if (!manager) Log::Error("GetManagersByShipId, Id is {}", id);
    return manager;
}

// ---------------------------------------------------------------- warehouse and bingo board
void PlayerModel::SetChristmasWareHouseCases(std::vector<int> value) {
    GetChristmasWareHouseCases() = std::move(value);
    Ask<IChristmas>().WarehouseCasesChanged();
}
void PlayerModel::AddChristmasBingoPopUpPanel(int id, int count) {
    Ask<IChristmas>().ShowLineAnimations(false);
    Ask<IPanels>().ShowNewProp(id, count, [] { Ask<IChristmas>().ShowLineAnimations(true); });
}
void PlayerModel::CheckChristmasBingoPopUpPanel() {
    if (AppStatic().GameType == GameType::Christmas && Ask<IPanels>().KeepBingoBelowChest()) Ask<IChristmas>().ShowLineAnimations(false);
}
