// Two tutorials of the restaurant: its site, and how a fish gets from the belt to a guest of the finished restaurant.
#include "core/EvtDispatcher.h"
#include "engine/Context.h"
#include "engine/scene/Scene.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"
#include "models/BuildTime.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "tutorial/Tutorial.h"
#include "tutorial/scripts/Camera.h"
#include "tutorial/scripts/Harbour.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/market/restaurant/BenchCom.h"
#include "world/market/restaurant/ChairCom.h"
#include "world/market/restaurant/RestaurantLoungeCom.h"
#include "world/market/restaurant/RestaurantMainCom.h"
#include "world/market/restaurant/RestaurantManagerCom.h"
#include "world/market/restaurant/RestaurantRawBeltCom.h"
#include "world/market/restaurant/RestaurantRawMachineCom.h"
#include "world/market/restaurant/WharfHandleMachineCom.h"
#include "world/presentation/CameraZoomController.h"
#include "world/production/CasesCom.h"
#include "world/production/MainConveyorBeltCom.h"
#include "world/production/RoomCom.h"
#include "world/production/SplineInitCom.h"
#include "world/production/WharfCom.h"

using namespace TutorialWords;

namespace {
RestaurantRawBeltCom* RawBelt() { return Scenes::FindFirst<RestaurantRawBeltCom>(); }

void ShowRestaurant() {
    BeginInHarbour();
    if (auto* camera = CameraMovementController::inst()) camera->Zoom().StopZoomAnimated();
    CameraMovementController::ZoomCtr(true, 1, 0.3f);
    LookAt("Restaurant");
}
void ShowBuilders() { LookAt("Restaurant"); }
void BeginRestaurant() {
    RestaurantModel& restaurant = *DataStatic::player()->GetRestaurantModel();
    if (restaurant.GetBuildProgress() == BuildProgress::Lock) BeginBuilding(restaurant);
}

// ---------------------------------------------------------------- from belt to guest
void ShowPacking() {
    CameraMovementController::ZoomCtr(true, 1, 0.3f);
    LookAt("Machine5");
}
// Starts the trolleys above the factory, and the packing stations.
void OpenPacking() {
    if (GameObject* machine = Targets::Find("Machine5"))
        Mgr::effectMgr()->ShowUnlock(machine->Position() + Vector3(0, 4, 0), 40);
    if (auto* belt = RawBelt()) belt->Init();
    for (RoomCom* room : SplineInitCom::inst()->GetRoomComs())
        for (WharfCom* wharf : room->wharf())
            if (WharfHandleMachineCom* station = wharf->IsUnlocked() ? wharf->PackingStation() : nullptr) station->Open();
}
void ShowBelt() {
    ZoomIn();
    LookAt("Machine3");
}
void SendCrate() {
    KeepBeltRunning();
    auto& rooms = SplineInitCom::inst()->GetRoomComs();
    MainConveyorBeltCom* belt = rooms.empty() || rooms[0]->wharf().empty() ? nullptr : rooms[0]->wharf()[0]->mainBelt();
    if (!belt) return;
    belt->ClearBelt();
    belt->GenerateFish(33.6f);
}
// The box that the camera follows to the kitchen: onto the carriage, off it, and inside with a porter.
struct ShownBox {
    Ref<GameObject> box;
};
void SendCarriage() {
    auto* belt = RawBelt();
    if (!belt) return;
    Context::Of<ShownBox>().box = belt->GetOutsideHeapHeadTrans();
    belt->SetCarriageWork();
}
void OpenBench() {
    if (GameObject* bench = Targets::Find("Bench1")) bench->Get<BenchCom>()->OnClick();
}
void LetCooksWork() { EvtDispatcher::Trigger(Events::OnTutorialRestaurantCookStart); }
void ShowTip() {
    CameraMovementController::ZoomCtr(true, 0.3f, 0.2f);
    LookAt("Tip");
}
void TakeTip() {
    if (GameObject* tip = Targets::Find("Tip")) tip->Get<TipsCom>()->OnClick();
}

// ---------------------------------------------------------------- conditions and targets
bool IsFarEnough() { return Chapter() > 1 || (Chapter() == 1 && Stars() > 2); }
bool IsOpen() { return TutorialModel::Inst().HasFinishOpenResantTutorial() && IsFarEnough() && Restaurant() && Restaurant()->IsInit(); }

RestaurantMainCom* Kitchen() { return Restaurant() && Restaurant()->IsInit() ? Restaurant()->GetRestaurantMainCom() : nullptr; }
BenchCom* Bench() { return Kitchen() && !Kitchen()->BenchComs().empty() ? Kitchen()->BenchComs()[0] : nullptr; }
GameObject* RestaurantSite() { return Restaurant() ? Restaurant()->Object()->Find("Spot") : nullptr; }
GameObject* KitchenCrate() { return FirstWharf() && FirstWharf()->mainBelt() ? ObjectOf(FirstWharf()->mainBelt()->GetRestaurantTutorialFish()) : nullptr; }
GameObject* PackingStation() { return FirstWharf() && FirstWharf()->PackingStation() ? FirstWharf()->PackingStation()->GetChildRoot() : nullptr; }
GameObject* Hoist() {
    auto* rail = RawBelt();
    return rail && !rail->machines().empty() && rail->machines()[0] ? rail->machines()[0]->GetBoxTrans() : nullptr;
}
GameObject* Porter() { return Kitchen() ? ObjectOf(Kitchen()->GetRestaurantLounge().GetTransWorker(1)) : nullptr; }
GameObject* Bench1() { return ObjectOf(Bench()); }
GameObject* KitchenBox() {
    Ref<GameObject>& box = Context::Of<ShownBox>().box;
    if (box && !box->ActiveInHierarchy()) box = nullptr;  // unpacked: the object will be used for another box
    return box ? box.Get() : Bench1();
}
GameObject* Cook1() { return Bench() ? ObjectOf(Bench()->Cook()) : nullptr; }
GameObject* Dish() { return Bench() ? Bench()->GetSushiTrans() : nullptr; }
GameObject* Tip() { return Kitchen() ? Kitchen()->GetTips() : nullptr; }
const TutorialTargets restaurantTargets{
    {.name = "Restaurant", .find = &RestaurantSite},
    {.name = "KitchenCrate", .find = &KitchenCrate},
    {.name = "PackingStation", .find = &PackingStation},
    {.name = "Hoist", .find = &Hoist},
    {.name = "KitchenBox", .find = &KitchenBox},
    {.name = "KitchenPorter", .find = &Porter},
    {.name = "Bench1", .find = &Bench1},
    {.name = "Cook1", .find = &Cook1},
    {.name = "Dish", .find = &Dish},
    {.name = "Tip", .find = &Tip},
};
}  // namespace

static const Tutorial openRestaurant{{
    .type = TutorialType::OpenRestaurant,
    .flag = &TutorialInfo::hasFinishOpenResantTutorial,
    .order = 7,
    .isDue = [] { return IsFarEnough() && Restaurant(); },
    .steps = {
        Do(0.1f, &ShowRestaurant),
        Wait(0.3f),
        Say("TutorialOpenResant1"),
        Do(0.1f, &BeginRestaurant).CountsAsFinished(),
        Do(0.4f, &ZoomOut),
        Do(0.1f, &ShowBuilders),
        Wait(0.1f),
        Say("TutorialOpenResant2"),
    },
    .returnsCamera = true,
}};

static const Tutorial restaurant{{
    .type = TutorialType::Restaurant,
    .flag = &TutorialInfo::hasFinishResantTutorial,
    .order = 8,
    .isDue = &IsOpen,
    .steps = {
        Do(0.1f, &ShowRestaurant),
        Wait(0.3f),
        Say("TutorialRestaurant1"),
        Say("TutorialRestaurant2"),
        Do(0.2f, &ShowPacking),
        Do(0.2f, &OpenPacking),
        Wait(1),
        Do(0.4f, &ShowBelt),
        Do(0.3f, &SendCrate),
        Wait(0.1f),
        Say("TutorialRestaurant3").OnOpen(&PauseGame).OnClose(&ResumeGame),
        Follow("KitchenCrate", Events::OnSeafoodRecycle),
        Follow("PackingStation", Events::OnRestaurantPreBoxPut),
        Follow("Hoist", Events::OnRestaurantPreBoxDown).EndsSpeedUp(),
        Say("TutorialRestaurant4"),
        Do(0.1f, &SendCarriage),
        Follow("KitchenBox", Events::OnTutorialRestaurantPorterStart),
        Follow("KitchenPorter", Events::OnBenchFishArrive).EndsSpeedUp(),
        Say("TutorialRestaurant5"),
        Tap("Bench1", &OpenBench),
        Wait(0.1f),
        Say("TutorialRestaurant6").TextAbove(),
        Tap("LeaveMachine"),
        Do(0.1f, &LetCooksWork),
        Follow("Cook1", Events::OnTutorialRestaurantAddSushi),
        Follow("Dish", Events::OnTutorialRestaurantAddTips).EndsSpeedUp(),
        Say("TutorialRestaurant7"),
        Do(0.1f, &ShowTip),
        Wait(0.3f),
        Tap("Tip", &TakeTip).CountsAsFinished(),
        Wait(0.1f),
        Say("TutorialRestaurant8"),
        Do(0.1f, &ZoomOut),
        Say("TutorialRestaurant9"),
    },
}};
