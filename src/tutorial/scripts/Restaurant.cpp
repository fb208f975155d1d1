// The restaurant: its site, and the whole way of a fish from the belt to the guest once it stands.
#include "core/EvtDispatcher.h"
#include "core/TimeScaleStatic.h"
#include "core/TimeUtils.h"
#include "data/records/PlayerRecordInfo.h"
#include "engine/scene/Scene.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "tutorial/TutorialMgr.h"
#include "tutorial/scripts/Camera.h"
#include "tutorial/scripts/Harbour.h"
#include "world/market/restaurant/BenchCom.h"
#include "world/market/restaurant/ChairCom.h"
#include "world/market/restaurant/RestaurantRawBeltCom.h"
#include "world/market/restaurant/WharfHandleMachineCom.h"
#include "world/presentation/CameraZoomController.h"
#include "world/production/BeltEnergeSystem.h"
#include "world/production/MainConveyorBeltCom.h"
#include "world/production/RoomCom.h"
#include "world/production/SplineInitCom.h"
#include "world/production/WharfCom.h"

using namespace TutorialWords;

namespace {
RestaurantModel& Model() { return *DataStatic::player()->GetRestaurantModel(); }
RestaurantRawBeltCom* RawBelt() { return Scenes::FindFirst<RestaurantRawBeltCom>(); }

void ShowRestaurant() {
    BeginInHarbour();
    if (auto* camera = CameraMovementController::inst()) camera->Zoom().StopZoomAnimated();
    CameraMovementController::ZoomCtr(true, 1, 0.3f);
    LookAt("Restaurant");
}
void BeginBuilding() {
    if (Model().GetBuildProgress() == BuildProgress::Lock) {
        Model().SetUnlockTime(TimeUtils::GetDateTime().AddSeconds(Model().GetUnlockTimeSceonds()));
        Model().SetBuildProgress(BuildProgress::Build);
    }
    TutorialModel::Inst().Set(&TutorialInfo::hasFinishOpenResantTutorial);
}

// ---------------------------------------------------------------- the way of a fish
void ShowPacking() {
    CameraMovementController::ZoomCtr(true, 1, 0.3f);
    LookAt("Machine5");
}
// Hoist and packing stations begin to work.
void OpenPacking() {
    if (GameObject* machine = Targets::Find("Machine5"))
        if (GameObject* sparkle = Mgr::effectMgr()->CreateEffect("UnlockEff", machine->Position() + Vector3(0, 4, 0), true, 2)) sparkle->SetLocalScale(Vector3(40));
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
void PauseGame() { TimeScaleStatic::PauseGame(); }
void ResumeGame() { TimeScaleStatic::ResumeGame(); }
void SendCarriage() {
    if (auto* belt = RawBelt()) belt->SetCarriageWork();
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
    TutorialModel::Inst().Set(&TutorialInfo::hasFinishResantTutorial);
}
}  // namespace

const TutorialScript TutorialScripts::openRestaurant{
    TutorialType::OpenRestaurant,
    &TutorialInfo::hasFinishOpenResantTutorial,
    {
        Do(0.1f, &ShowRestaurant),
        Rest(0.3f),
        Say("TutorialOpenResant1"),
        Do(0.1f, &BeginBuilding),
        Rest(0.1f),
        Say("TutorialOpenResant2"),
    },
};

const TutorialScript TutorialScripts::restaurant{
    TutorialType::Restaurant,
    &TutorialInfo::hasFinishResantTutorial,
    {
        Do(0.1f, &ShowRestaurant),
        Rest(0.3f),
        Say("TutorialRestaurant1"),
        Say("TutorialRestaurant2"),
        Do(0.2f, &ShowPacking),
        Do(0.2f, &OpenPacking),
        Rest(1),
        Do(0.4f, &ShowBelt),
        Do(0.3f, &SendCrate),
        Rest(0.1f),
        Say("TutorialRestaurant3").Opening(&PauseGame).Closing(&ResumeGame),
        Follow("KitchenCrate", Events::OnSeafoodRecycle),
        Follow("PackingStation", Events::OnRestaurantPreBoxPut),
        Follow("Hoist", Events::OnRestaurantPreBoxDown).EndsRush(),
        Say("TutorialRestaurant4"),
        Do(0.1f, &SendCarriage),
        Follow("FishHeap", Events::OnTutorialRestaurantPorterStart),
        Follow("KitchenPorter", Events::OnBenchFishArrive).EndsRush(),
        Say("TutorialRestaurant5"),
        Tap("Bench1", &OpenBench),
        Rest(0.1f),
        Say("TutorialRestaurant6").High(),
        Tap("LeaveMachine"),
        Do(0.1f, &LetCooksWork),
        Follow("Cook1", Events::OnTutorialRestaurantAddSushi),
        Follow("Dish", Events::OnTutorialRestaurantAddTips).EndsRush(),
        Say("TutorialRestaurant7"),
        Do(0.1f, &ShowTip),
        Rest(0.3f),
        Tap("Tip", &TakeTip),
        Rest(0.1f),
        Say("TutorialRestaurant8"),
        Do(0.1f, &ZoomOut),
        Say("TutorialRestaurant9"),
    },
};
