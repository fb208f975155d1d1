#include "world/production/SplineInitCom.h"

#include "core/EvtDispatcher.h"
#include "core/ExpansionMethod.h"
#include "engine/Context.h"
#include "engine/data/Fields.h"
#include "engine/scene/Scene.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/Sounds.h"
#include "models/interfaces/IAnalytics.h"
#include "models/interfaces/ITutorials.h"
#include "world/logistics/WareHouseCom.h"
#include "world/market/MarketManagerCom.h"
#include "world/market/restaurant/RestaurantManagerCom.h"
#include "world/market/restaurant/RestaurantRawBeltCom.h"
#include "world/presentation/CameraMovementController.h"
#include "world/presentation/CameraZoomController.h"
#include "world/production/FactoryRooms.h"
#include "world/production/ProcessingMachineCom.h"
#include "world/production/RoomCom.h"
#include "world/production/WharfCom.h"

FIELDS_OF(SplineInitCom, Component)

namespace {
struct Factory {
    Ref<SplineInitCom> inst;
    bool isInitializeAll = false, zoomShowed = false;
    FactoryRooms::Places machines, marketRooms, marketSells;
};
Factory& Known() { return Context::Of<Factory>(); }
}  // namespace

SplineInitCom* SplineInitCom::inst() {
    if (!Known().inst)
        if (auto* found = Scenes::FindFirst<SplineInitCom>()) found->Init();
    return Known().inst.Get();
}
bool SplineInitCom::IsInitializeAll() { return Known().isInitializeAll; }

// ---------------------------------------------------------------- set-up
void SplineInitCom::Init() {
    if (std::exchange(isInit_, true)) return;
    Known().inst = this;
    Known().machines.clear(), Known().marketRooms.clear(), Known().marketSells.clear();
    BuildRooms();
    LinkTargets();
    if (GameObject* way = Object()->Find("VipRoom/VipManPoint"))
        for (GameObject* point : way->Children()) vipManMovePoint_.push_back(point->Position());
    if (auto* warehouse = Object()->GetInChildren<WareHouseCom>()) warehouse->Init();
    if (Player().GetCurrentChapterUseIndex() > 0) BuildTown();
    if (!Service<ITutorials>().HasFinishNewerTutorial()) Known().zoomShowed = true;  // the tutorial moves the camera itself
    EvtDispatcher::AddListener(Events::OnRoomUnlock, {this, &SplineInitCom::OnRoomUnlock});
    EvtDispatcher::AddListener(Events::OnWharfUnlock, {this, &SplineInitCom::OnWharfUnlock});
    for (RoomCom* room : roomComList_)
        for (WharfCom* wharf : room->wharf())
            if (wharf->IsUnlocked()) ShowBeltHint(*wharf);
    Known().isInitializeAll = true;
    PointAtMachine();
}

void SplineInitCom::BuildRooms() {
    roomComList_ = Object()->GetAllInChildren<RoomCom>();
    for (RoomCom* room : roomComList_) room->Object()->SetActive(false);
    const auto& models = Player().GetAllRooms();
    if (models.empty()) Log::Error("Init Room Error By Model!");
    for (int id = 1; id <= int(models.size()); ++id) {
        RoomModel* model = Player().GetRoomById(id);
        if (!model || !model->GetUnlock()) break;
        if (size_t(id) > roomComList_.size()) {
            Log::Error("Init Room Error!");
            continue;
        }
        roomComList_[size_t(id) - 1]->Object()->SetActive(true);
        roomComList_[size_t(id) - 1]->Init(model);
    }
}

void SplineInitCom::BuildTown() {
    marketManager_ = Object()->GetInChildren<MarketManagerCom>();
    if (marketManager_) marketManager_->Init(*Player().GetMarketModel());
    restaurantManager_ = Object()->GetInChildren<RestaurantManagerCom>();
    if (!restaurantManager_) return;
    restaurantManager_->Initial();
    if (auto* way = Object()->GetInChildren<RestaurantRawBeltCom>()) way->OnRestaurantInit(*restaurantManager_);
}

void SplineInitCom::LinkTargets() {
    FactoryRooms::Link(roomComList_);
    for (ProcessingMachineCom* machine : FactoryRooms::Machines(roomComList_)) AddMachineVector(machine->machineModel()->GetMachineId(), machine->Object()->Position());
}

void SplineInitCom::OnDestroy() { Known().isInitializeAll = false; }

// [room id]
void SplineInitCom::OnRoomUnlock(const EventArgs& args) {
    int id = args.Get<int>(0);
    RoomModel* model = Player().GetRoomById(id);
    if (!model || id < 1 || size_t(id) > roomComList_.size()) return;
    for (const auto& wharf : model->GetAllWharfModel()) wharf->SetUnlock(wharf->GetUnlockCost() == 0);
    roomComList_[size_t(id) - 1]->Object()->SetActive(true);
    roomComList_[size_t(id) - 1]->Init(model);
    PlayBuilt();
    LinkTargets();
    Json parameters = Json::Object();
    parameters.Set("RoomId", id);
    parameters.Set("GameTime", DataStatic::playerRecord()->GetGameTime());
    Service<IAnalytics>().Event("LVL_Unlock_Room", parameters);
}

// Adds the hand that can appear above the belt's button while the belt has no energy.
void SplineInitCom::ShowBeltHint(WharfCom& wharf) {
    BubbleInfo info;
    info.Id = int(wharf.WharfId());
    GameObject* button = wharf.GetButtonTransform();
    info.target = button ? button : wharf.Object();
    EvtDispatcher::Trigger(Events::OnAddBeltBubble, {&info});
}
// [wharf id]
void SplineInitCom::OnWharfUnlock(const EventArgs& args) {
    if (WharfCom* wharf = GetWharfComById(args.Get<int>(0))) ShowBeltHint(*wharf);
}

// Checks every second which machine the upgrade arrow belongs to.
Routine SplineInitCom::PointAtMachine() {
    for (;;) {
        // During a scene change, the player model may already have the next chapter.
        MachineModel* best = DataStatic::isSceneChange() ? nullptr : Player().GetCurrentArrowMachine();
        FactoryRooms::PointAt(best ? GetMachineComById(best->GetId()) : nullptr);
        co_await Seconds(1);
    }
}

// ---------------------------------------------------------------- search
ProcessingMachineCom* SplineInitCom::GetMachineComById(int id) const { return FactoryRooms::MachineById(roomComList_, id); }
ManagerPeopleCom* SplineInitCom::GetMachinePeopleComById(int id) const {
    ProcessingMachineCom* machine = GetMachineComById(id);
    return machine ? machine->GetMachineManagerPeople() : nullptr;
}

WharfCom* SplineInitCom::GetWharfComById(int id) const { return FactoryRooms::WharfById(roomComList_, id); }
WharfCom* SplineInitCom::GetWharfComByType(SeafoodType type) const {
    auto* wharf = ExpansionMethod::Find(FactoryRooms::Wharves(roomComList_), [type](WharfCom* w) { return w->wharfModel()->GetGenerateSeafoodType() == type; });
    if (!wharf) Log::Error("No Legal Wharf Type : {}", EnumName(type));
    return wharf;
}
ManagerPeopleCom* SplineInitCom::GetShipManagerPeopleComById(int id) const {
    WharfCom* wharf = GetWharfComById(id);
    return wharf ? wharf->GetShipManagerPeople() : nullptr;
}
WharfCom* SplineInitCom::GetRandomWharf() const {
    auto isOpen = [](WharfCom* wharf) { return wharf->IsUnlocked(); };
    RoomCom* room = ExpansionMethod::GetRandomElement(roomComList_, [&](RoomCom* r) { return !r->wharf().empty() && isOpen(r->wharf()[0]); });
    if (room) return ExpansionMethod::GetRandomElement(room->wharf(), isOpen);
    return ExpansionMethod::Find(FactoryRooms::Wharves(roomComList_), [](WharfCom*) { return true; });
}

// ---------------------------------------------------------------- positions
void SplineInitCom::AddMachineVector(int id, Vector3 position) { Known().machines.try_emplace(id, position); }
void SplineInitCom::AddMarketRoomVector(int id, Vector3 position) { Known().marketRooms.try_emplace(id, position); }
void SplineInitCom::AddMarketSellVector(int id, Vector3 position) { Known().marketSells.try_emplace(id, position); }

static constexpr Vector3 Nowhere{5, 0, 5};
Vector3 SplineInitCom::GetMarketRoomPos(int& id, bool isAdd) { return FactoryRooms::PlaceAt(Known().marketRooms, id, isAdd).value_or(Nowhere); }
Vector3 SplineInitCom::GetMarketSellPos(int& id, bool isAdd) { return FactoryRooms::PlaceAt(Known().marketSells, id, isAdd).value_or(Nowhere); }

void SplineInitCom::ZoomCameraToMachine() {
    if (std::exchange(Known().zoomShowed, true)) return;
    std::vector<MachineModel*> machines = Player().GetAllUnlockMachine();
    auto best = std::max_element(machines.begin(), machines.end(), [](auto* a, auto* b) { return a->GetCurrentIncomePerMin() < b->GetCurrentIncomePerMin(); });
    auto* camera = CameraMovementController::inst();
    auto place = best == machines.end() ? Known().machines.end() : Known().machines.find((*best)->GetMachineId());
    if (place == Known().machines.end() || !camera || camera->BeganWithAll()) return;
    camera->FocusOnWorldPointAnimated(camera->InwardTarget(place->second), 0.6f);
    camera->Zoom().SetZoomAnimated(0.3f, 3);
}
