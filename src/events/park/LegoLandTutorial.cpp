// The park's tutorial. The first three rolls bring enough coins and blocks for the first ride.
#include "core/EvtDispatcher.h"
#include "data/records/LegoLandInfo.h"
#include "events/park/LegoLandInitCom.h"
#include "events/park/LegoLandMainPanel.h"
#include "events/park/LegoLandModel.h"
#include "events/park/LegoLandSystem.h"
#include "events/park/LegoMachineBaseCom.h"
#include "events/park/LegoManager.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "tutorial/Targets.h"
#include "tutorial/Tutorial.h"
#include "ui/dialogs/GetNewGemPanel.h"
#include "world/presentation/CameraMovementController.h"
#include "world/presentation/CameraZoomController.h"

using namespace TutorialWords;

namespace {
constexpr int FirstRide = 1;

bool HasNoProgress() {
    const PlayerModel& player = *DataStatic::player();
    TutorialModel& tutorials = TutorialModel::Inst();
    return tutorials.OpenLegoLandTutorialIndex() <= 1 && tutorials.OpenLegoLandBattlePassTutorialIndex() == 0 &&
           player.GetLegoLandMoney() == BigInteger(0) && player.GetLegoLandBlocks() == 0 && player.GetLegoLandDice() == LegoLandInfo::FirstDice;
}

void BlockPanelButtons(bool keeps) {
    AppStatic().CantOpenPanelBtn = keeps;
    if (auto* menu = Mgr::uiMgr()->Get<LegoLandMainPanel>()) menu->OnChangeMainPanelMask(false);
}
void Begin() {
    Mgr::uiMgr()->CloseUntilMainPanel();
    if (auto* camera = CameraMovementController::inst()) camera->Zoom().StopZoomAnimated();
    BlockPanelButtons(true);
}
void Free() { BlockPanelButtons(false); }
void Visit() { LegoManager::Visit(FirstRide); }
void ShowPass() { EvtDispatcher::Trigger(Events::OnForceMoveMainNode); }

// True when all rewards are shown and paid, and they suffice for the ride or no rolls are left.
bool HasWonRide() {
    if (LegoLandSystem::Inst().IsPlaying() || Mgr::uiMgr()->Get<GetNewGemPanel>()) return false;
    return LegoLandModel::Inst().GetMachineModel(FirstRide)->CanUnlock() || DataStatic::player()->GetLegoLandDice() == 0;
}

GameObject* Ride() {
    LegoMachineBaseCom* ride = LegoLandInitCom::GetMachineComById(FirstRide);
    return ride ? ride->Object() : nullptr;
}
void LookAtRide() { LegoManager::LookAt(FirstRide); }
// Point at the wrapped present instead of the ride, because the ride's collider is as high as the open Ferris wheel.
GameObject* Present() { return Ride() ? Ride()->Find("Places/Plot") : nullptr; }
const TutorialTargets own{
    {"ThrowDice", "LegoLandMainPanel", "Bottom/StartBtn"},
    {.name = "FirstRide", .find = &Present},
    {"OpenRide", "MachineBuildPanel", "Root/MultiResBuildBtn"},
};
}  // namespace

static const Tutorial park{{
    .type = TutorialType::LegoLand,
    .flag = &TutorialInfo::hasFinishLegoLandAdventureTutorial,
    .order = 11,
    .world = GameType::LegoLand,
    .isDue = &HasNoProgress,
    .isAlreadyKnown = [] { return true; },
    .steps = {
        Do(0.1f, &Begin).CountsAsFinished(),
        Say("TutorialLegoLand1"),
        Say("TutorialLegoLand2"),
        Tap("ThrowDice"),
        Await(Events::None).Until(&HasWonRide).Free(),
        Do(0.1f, &Free),
        Do(0.1f, &LookAtRide),
        Say("TutorialLegoLand3"),
        Tap("FirstRide", &Visit),
        Wait(0.3f),
        Tap("OpenRide", &LookAtRide),
        Say("TutorialLegoLand4"),
        Do(0.1f, &ShowPass),
    },
    .switchOff = &Free,
}};
