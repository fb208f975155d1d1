#include "tutorial/Targets.h"

#include "engine/Log.h"
#include "engine/scene/Scene.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "shop/ShopPanel.h"
#include "ui/management/ManagerPanel.h"
#include "ui/pieces/ManagerNode.h"
#include "world/logistics/ShipCom.h"
#include "world/logistics/WareHouseCom.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/market/CommunityCom.h"
#include "world/market/MarketLineCom.h"
#include "world/market/MarketMainCom.h"
#include "world/market/MarketManagerCom.h"
#include "world/market/MarketRoomCom.h"
#include "world/market/ResidentCom.h"
#include "world/market/restaurant/BenchCom.h"
#include "world/market/restaurant/RestaurantCarriageCom.h"
#include "world/market/restaurant/RestaurantLoungeCom.h"
#include "world/market/restaurant/RestaurantMainCom.h"
#include "world/market/restaurant/RestaurantManagerCom.h"
#include "world/market/restaurant/RestaurantRawBeltCom.h"
#include "world/market/restaurant/RestaurantRawMachineCom.h"
#include "world/market/restaurant/WharfHandleMachineCom.h"
#include "world/presentation/ClickObjCom.h"
#include "world/production/CasesCom.h"
#include "world/production/EndConveyorBelt.h"
#include "world/production/FishGeneratorMachineCom.h"
#include "world/production/ProcessingMachineCom.h"
#include "world/production/RoomCom.h"
#include "world/production/SplineInitCom.h"
#include "world/production/WharfCom.h"
#include "world/visitors/DolphinCom.h"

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
template <int id>
GameObject* Machine() {
    return SplineInitCom::inst() ? ObjectOf(SplineInitCom::inst()->GetMachineComById(id)) : nullptr;
}
GameObject* BeltButton() { return Wharf() ? Wharf()->GetButtonTransform() : nullptr; }
GameObject* FirstCrate() { return Wharf() && Wharf()->GetFishGenerator() ? ObjectOf(Wharf()->GetFishGenerator()->tutorialFish()) : nullptr; }
GameObject* Worker1() { return ObjectOf(Worker()); }
GameObject* FinishedCrate() { return Worker() ? ObjectOf(Worker()->tutorialCasesCom()) : nullptr; }
GameObject* EndBeltCrate() { return Room() && !Room()->endConveyorBelt().empty() ? ObjectOf(Room()->endConveyorBelt()[0]->tutorialCasesCom()) : nullptr; }
GameObject* TruckPlace() {
    auto* warehouse = SplineInitCom::inst() ? SplineInitCom::inst()->Object()->GetInChildren<WareHouseCom>() : nullptr;
    return warehouse ? warehouse->GetTruckTrans() : nullptr;
}
GameObject* GuestsBoat() { return ObjectOf(Scenes::FindFirst<DolphinCom>()); }

// The first one that costs only a video, wherever the shop shows it.
GameObject* FreeChest() {
    auto* shop = Mgr::uiMgr()->Get<ShopPanel>();
    GameObject* found = nullptr;
    if (!shop || shop->IsLeaving()) return found;
    shop->m_go()->ForSubtree([&](GameObject* widget) {
        if (!found && widget->Name() == "RewardBtn" && widget->ActiveInHierarchy()) found = widget;
        return !found;
    });
    return found;
}

// Who can be raised, if anybody can; else the first one.
GameObject* FirstManager() {
    auto* panel = Mgr::uiMgr()->Get<ManagerPanel>();
    if (!panel || panel->IsLeaving()) return nullptr;
    GameObject* first = nullptr;
    for (ManagerNodeCom* card : panel->m_go()->GetAllInChildren<ManagerNodeCom>()) {
        if (!first) first = card->Object();
        if (GameObject* sign = card->Object()->Find("RedPoint"); sign && sign->ActiveSelf()) return card->Object();
    }
    return first;
}

// ---------------------------------------------------------------- the market
MarketManagerCom* Market() { return SplineInitCom::inst() ? SplineInitCom::inst()->GetMarketManagerCom() : nullptr; }
MarketMainCom* Hall() { return Market() && Market()->IsInit() ? Market()->Hall() : nullptr; }
MarketRoomCom* House() { return Market() && Market()->GetCommunityCom() ? Market()->GetCommunityCom()->GetTutorialMarketRoomCom(1) : nullptr; }
GameObject* MarketSite() { return ObjectOf(Market()); }
GameObject* MarketStall() { return Hall() && !Hall()->Lines().empty() ? Hall()->Lines()[0]->Object()->Find("Spot") : nullptr; }
GameObject* MarketStore() { return Hall() ? ObjectOf(Hall()->GetCapacityObjCom()) : nullptr; }
GameObject* MarketHouse() { return ObjectOf(House()); }
GameObject* MarketCustomer() { return House() ? ObjectOf(House()->GetTutorialWorker()) : nullptr; }
GameObject* MarketCash() { return Hall() ? ObjectOf(Hall()->GetMoneyClickObjCom()) : nullptr; }

// ---------------------------------------------------------------- the restaurant
RestaurantManagerCom* Restaurant() { return SplineInitCom::inst() ? SplineInitCom::inst()->GetRestaurantManagerCom() : nullptr; }
RestaurantMainCom* Kitchen() { return Restaurant() && Restaurant()->IsInit() ? Restaurant()->GetRestaurantMainCom() : nullptr; }
BenchCom* Bench() { return Kitchen() && !Kitchen()->BenchComs().empty() ? Kitchen()->BenchComs()[0] : nullptr; }
GameObject* RestaurantSite() { return ObjectOf(Restaurant()); }
GameObject* KitchenCrate() { return Wharf() && Wharf()->mainBelt() ? ObjectOf(Wharf()->mainBelt()->GetRestaurantTutorialFish()) : nullptr; }
GameObject* PackingStation() { return Wharf() && Wharf()->PackingStation() ? Wharf()->PackingStation()->GetChildRoot() : nullptr; }
GameObject* Hoist() {
    auto* rail = Scenes::FindFirst<RestaurantRawBeltCom>();
    return rail && !rail->machines().empty() && rail->machines()[0] ? rail->machines()[0]->GetBoxTrans() : nullptr;
}
GameObject* FishHeap() {
    auto* rail = Scenes::FindFirst<RestaurantRawBeltCom>();
    GameObject* box = rail ? rail->GetOutsideHeapHeadTrans() : nullptr;
    return box || !rail ? box : ObjectOf(&rail->Carriage());  // which has fetched it
}
GameObject* KitchenPorter() { return Kitchen() ? ObjectOf(Kitchen()->GetRestaurantLounge().GetTransWorker(1)) : nullptr; }
GameObject* Bench1() { return ObjectOf(Bench()); }
GameObject* Cook1() { return Bench() ? ObjectOf(Bench()->Cook()) : nullptr; }
GameObject* Dish() { return Bench() ? Bench()->GetSushiTrans() : nullptr; }
GameObject* Tip() { return Kitchen() ? Kitchen()->GetTips() : nullptr; }
}  // namespace

const std::vector<Target>& Targets::All() {
    static const std::vector<Target> all{
        {.name = "Ship1", .find = &Ship},
        {.name = "Crane1", .find = &Crane},
        {.name = "Machine1", .find = &Machine<1>},
        {.name = "BeltButton1", .find = &BeltButton},
        {.name = "FirstCrate", .find = &FirstCrate},
        {.name = "Worker1", .find = &Worker1},
        {.name = "FinishedCrate", .find = &FinishedCrate},
        {.name = "EndBeltCrate", .find = &EndBeltCrate},
        {.name = "TruckPlace", .find = &TruckPlace},
        {.name = "GuestsBoat", .find = &GuestsBoat},
        {.name = "MarketSite", .find = &MarketSite},
        {.name = "MarketStall", .find = &MarketStall},
        {.name = "MarketStore", .find = &MarketStore},
        {.name = "MarketHouse", .find = &MarketHouse},
        {.name = "MarketCustomer", .find = &MarketCustomer},
        {.name = "MarketCash", .find = &MarketCash},
        {.name = "Machine3", .find = &Machine<3>},
        {.name = "Machine5", .find = &Machine<5>},
        {.name = "Restaurant", .find = &RestaurantSite},
        {.name = "KitchenCrate", .find = &KitchenCrate},
        {.name = "PackingStation", .find = &PackingStation},
        {.name = "Hoist", .find = &Hoist},
        {.name = "FishHeap", .find = &FishHeap},
        {.name = "KitchenPorter", .find = &KitchenPorter},
        {.name = "Bench1", .find = &Bench1},
        {.name = "Cook1", .find = &Cook1},
        {.name = "Dish", .find = &Dish},
        {.name = "Tip", .find = &Tip},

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
        {"FreeChest", "ShopPanel", "Root", &FreeChest},
        {"Chest", "ChestOpenPanel", "root/Chest/Picture"},
        {"Managers", "MainPanel", "Bottom/ManagerBtn"},
        {"FirstManager", "ManagerPanel", "Root/List/Content/Row1/ContentLygp/Row1", &FirstManager},
        {"RaiseManager", "DetailsPanel", "Root/LevelUpBtn"},
        {"ManagersPost", "DetailsPanel", "Root/ManagerUseBtn/MachineCard"},

        {"Recipes", "MainPanel", "Bottom/AchieveBtn"},
        {"NewProduct", "GetNewGemPanel", "Center/Btn"},
        {"FirstRecipesGems", "RecipePanel", "Root/ScrollView/Content/Row1/IconItem/Item/CollectBtn"},
        {"FirstRecipe", "RecipePanel", "Root/ScrollView/Content/Row1/IconItem/Item/DetailsBtn"},
        {"LeaveRecipe", "RecipeDetailsPanel", "Bg/CloseBtn"},

        {"Guest", "MainPanel", "Center/ActivityLygp/VIPBtn"},
        {"TakeGift", "VIPPanel", "Root/InRoot/Center/ButtonSet/ConfirmBtn"},
        {"GemBoard", "MainPanel", "Center/LeftMenuLygp/MergeGemNode"},
        {"FirstGem", "MergeGemsPanel", "Root/Center/MainGame/Row1"},
        {"SecondGem", "MergeGemsPanel", "Root/Center/MainGame/Row2"},
        {"GemMoney", "MergeGemsPanel", "Root/Center/Money/MoneyRect"},

        {"LeaveStall", "MarketSellPanel", "MainBg/CloseBtn"},
        {"LeaveStore", "MarketWareHousePanel", "MainBg/Bg/CloseBtn"},
        {"LeaveHouse", "MarketRoomPanel", "MainBg/CloseBtn"},
        {"TakeCash", "MarketCashPanel", "Bg/Bg2/ConfirmBtn"},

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
