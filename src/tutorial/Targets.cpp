#include "tutorial/Targets.h"

#include "engine/Log.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "world/logistics/ShipCom.h"
#include "world/logistics/WareHouseCom.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/production/CasesCom.h"
#include "world/production/EndConveyorBelt.h"
#include "world/production/FishGeneratorMachineCom.h"
#include "world/production/ProcessingMachineCom.h"
#include "world/production/RoomCom.h"
#include "world/production/SplineInitCom.h"
#include "world/production/WharfCom.h"

namespace {
// ---------------------------------------------------------------- the harbour
RoomCom* Room() {
    SplineInitCom* factory = SplineInitCom::inst();
    return factory && !factory->GetRoomComs().empty() ? factory->GetRoomComs()[0] : nullptr;
}
WharfCom* Wharf() {
    RoomCom* room = Room();
    return room && !room->wharf().empty() ? room->wharf()[0] : nullptr;
}
WorkerBaseCom* Worker() {
    ProcessingMachineCom* machine = SplineInitCom::inst() ? SplineInitCom::inst()->GetMachineComById(1) : nullptr;
    return machine ? machine->Worker() : nullptr;
}
GameObject* ObjectOf(const Component* thing) { return thing && !thing->IsGone() ? thing->Object() : nullptr; }

GameObject* Ship() { return Wharf() ? ObjectOf(Wharf()->GetShip()) : nullptr; }
GameObject* Crane() { return Wharf() ? Wharf()->Crane() : nullptr; }
GameObject* Machine1() { return SplineInitCom::inst() ? ObjectOf(SplineInitCom::inst()->GetMachineComById(1)) : nullptr; }
GameObject* BeltButton() { return Wharf() ? Wharf()->GetButtonTransform() : nullptr; }
GameObject* FirstCrate() { return Wharf() && Wharf()->GetFishGenerator() ? ObjectOf(Wharf()->GetFishGenerator()->tutorialFish()) : nullptr; }
GameObject* Worker1() { return ObjectOf(Worker()); }
GameObject* FinishedCrate() { return Worker() ? ObjectOf(Worker()->tutorialCasesCom()) : nullptr; }
GameObject* EndBeltCrate() { return Room() && !Room()->endConveyorBelt().empty() ? ObjectOf(Room()->endConveyorBelt()[0]->tutorialCasesCom()) : nullptr; }
GameObject* TruckPlace() {
    auto* warehouse = SplineInitCom::inst() ? SplineInitCom::inst()->Object()->GetInChildren<WareHouseCom>() : nullptr;
    return warehouse ? warehouse->GetTruckTrans() : nullptr;
}
}  // namespace

const std::vector<Target>& Targets::All() {
    static const std::vector<Target> all{
        {.name = "Ship1", .find = &Ship},
        {.name = "Crane1", .find = &Crane},
        {.name = "Machine1", .find = &Machine1},
        {.name = "BeltButton1", .find = &BeltButton},
        {.name = "FirstCrate", .find = &FirstCrate},
        {.name = "Worker1", .find = &Worker1},
        {.name = "FinishedCrate", .find = &FinishedCrate},
        {.name = "EndBeltCrate", .find = &EndBeltCrate},
        {.name = "TruckPlace", .find = &TruckPlace},

        {"BuildMachine", "MachineBuildPanel", "Root/BuildBtn"},
        {"RaiseIncome", "MachinePanel", "Root/ContentLygp/MachineItem1/Layout/Btn"},
        {"LeaveMachine", "MachinePanel", "Root/CloseBtn"},
        {"Tasks", "TopPanel", "Top/Star"},
        {"FirstTask", "TaskPanel", "Root/ScrollView/Content/Row1/Layout/ClaimBtn"},
        {"TaskStars", "TaskPanel", "Root/Content/Upper"},
        {"LeaveTasks", "TaskPanel", "Top/CloseBtn"},
        {"RaiseShip", "ShipDetailPanel", "Root/ContentLygp/ShipDetailItem1/Layout/Btn"},

        {"Orders", "MainPanel", "Bottom/OrderBtn"},
        {"AcceptOrder", "OrderPanel", "Root/OrdersView/Cards/Normal/AcceptBtn"},

        {"Shop", "MainPanel", "Bottom/ShopBtn"},
        {"FreeChest", "ShopPanel", "Root/ItemList/Viewprot/Items/Row1/Content/Inner/Row1/RewardBtn"},
        {"Chest", "ChestOpenPanel", "root/Chest"},
        {"Managers", "MainPanel", "Bottom/ManagerBtn"},
        {"FirstManager", "ManagerPanel", "Root/List/Content/Row1/ContentLygp/Row1"},
        {"RaiseManager", "DetailsPanel", "Root/LevelUpBtn"},
        {"ManagersPost", "DetailsPanel", "Root/ManagerUseBtn/MachineCard"},

        {"Map", "MainPanel", "Center/ActivityListLygp/MapBtn"},
        {"ClaimChapter", "CloudPanel", "Root/Chapter/ClaimBtn"},
    };
    return all;
}

const Target* Targets::Named(std::string_view name) {
    for (const Target& target : All())
        if (target.name == name) return &target;
    Log::Error("no lesson knows a target {}", name);
    return nullptr;
}

GameObject* Targets::Find(std::string_view name) {
    const Target* target = Named(name);
    if (!target) return nullptr;
    if (target->find) return target->find();
    const CFramework::PanelClass* panel = CFramework::FindPanel(target->panel);
    CFramework::UIObject* open = panel ? Mgr::uiMgr()->Get(*panel) : nullptr;
    return open && !open->IsLeaving() && open->m_go() ? open->m_go()->Find(target->path) : nullptr;
}
