// A new player's first minutes: the ship arrives, the player builds and upgrades the first machine, starts the belt, sees the first crate
// reach the warehouse and takes the first reward. The ship, the crane and the first crate wait until this tutorial starts them.
#include "core/EvtDispatcher.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/interfaces/IPanels.h"
#include "tutorial/Tutorial.h"
#include "tutorial/scripts/Camera.h"
#include "tutorial/scripts/Harbour.h"
#include "ui/management/MachineBuildPanel.h"
#include "ui/management/MachinePanel.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/production/CasesCom.h"
#include "world/production/EndConveyorBelt.h"
#include "world/production/FishGeneratorMachineCom.h"
#include "world/production/ProcessingMachineCom.h"
#include "world/production/RoomCom.h"
#include "world/production/SplineInitCom.h"
#include "world/production/WharfCom.h"

using namespace TutorialWords;

namespace {
constexpr int TargetLevel = 10;  // the level that the first machine must reach

MachineModel* FirstMachine() { return DataStatic::player()->GetMachineById(1); }

void ShowShip() {
    ZoomIn();
    LookAt("Ship1");
}
void ShowMachine() { LookAt("Machine1"); }
void CallShip() { EvtDispatcher::Trigger(Events::OnTutorialShipStart); }
void CallCrane() { EvtDispatcher::Trigger(Events::OnTutorialOpenCrane); }

void OpenBuildPanel() {
    if (MachineModel* machine = FirstMachine()) MachineBuildPanel::AddMachineBuildPanel(*machine);
}
void BuildAnyway() {
    if (MachineModel* machine = FirstMachine(); machine && !machine->IsUnlocked()) machine->OnClickBuild();
}

// Gives the player missing coins, because nothing earns any before the first machine works.
void LendCoins() {
    MachineModel* machine = FirstMachine();
    if (!machine) return;
    PlayerModel& player = *DataStatic::player();
    if (BigInteger cost = machine->GetCurrentIncomeLvUpCost(); machine->GetCurrentIncomeLv() < TargetLevel && player.GetMoney() < cost) player.SetMoney(cost, true);
}
void OpenMachinePanel() {
    LendCoins();
    if (MachineModel* machine = FirstMachine(); machine && machine->GetCameraTargetFinder()) MachinePanel::OpenPanel(machine->GetCameraTargetFinder());
}
bool IsAtTargetLevel() { return !FirstMachine() || FirstMachine()->GetCurrentIncomeLv() >= TargetLevel; }
void CloseMachinePanel() { Mgr::uiMgr()->Close<MachinePanel>(); }
void ShowUnloading() {
    ShowShip();
    CloseMachinePanel();
}

void StartBelt() {
    if (!BeltIsFull()) KeepBeltRunning();  // in case the player couldn't tap the belt's button
    ZoomOut();
}
void LetCratesCome() { TutorialModel::Inst().SetFinishConveyorTutorial(true); }

void ShowNextSteps() {
    EvtDispatcher::Trigger(Events::OnTutorialShowMissionHand);
    Service<IPanels>().StartPopUps();
    FishGeneratorMachineCom::SetSpecialCount();
}

WorkerBaseCom* Worker() {
    ProcessingMachineCom* machine = SplineInitCom::inst() ? SplineInitCom::inst()->GetMachineComById(1) : nullptr;
    return machine ? machine->Worker() : nullptr;
}
GameObject* Crane() { return FirstWharf() ? FirstWharf()->Crane() : nullptr; }
GameObject* FirstCrate() { return FirstWharf() && FirstWharf()->GetFishGenerator() ? ObjectOf(FirstWharf()->GetFishGenerator()->tutorialFish()) : nullptr; }
GameObject* Worker1() { return ObjectOf(Worker()); }
GameObject* FinishedCrate() { return Worker() ? ObjectOf(Worker()->tutorialCasesCom()) : nullptr; }
GameObject* EndBeltCrate() {
    RoomCom* room = FirstRoom();
    return room && !room->endConveyorBelt().empty() ? ObjectOf(room->endConveyorBelt()[0]->tutorialCasesCom()) : nullptr;
}
const TutorialTargets firstStepsTargets{
    {.name = "Crane1", .find = &Crane},
    {.name = "FirstCrate", .find = &FirstCrate},
    {.name = "Worker1", .find = &Worker1},
    {.name = "FinishedCrate", .find = &FinishedCrate},
    {.name = "EndBeltCrate", .find = &EndBeltCrate},
    {"BuildMachine", "MachineBuildPanel", "Root/BuildBtn"},
    {"RaiseIncome", "MachinePanel", "Root/ContentLygp/MachineItem1/Layout/Btn"},
    {"Tasks", "TopPanel", "Top/Star"},
    {"FirstTask", "TaskPanel", "Root/ScrollView/Content/Row1/Layout/ClaimBtn"},
    {"TaskStars", "TaskPanel", "Root/Content/Upper"},
    {"LeaveTasks", "TaskPanel", "Top/CloseBtn"},
};
}  // namespace

static const Tutorial newPlayer{{
    .type = TutorialType::NewPlayer,
    .flag = &TutorialInfo::hasFinishNewerTutorial,
    .steps = {
        Say("Tutorial1").OnOpen(&ShowMachine),
        Say("Tutorial2"),
        Do(0.2f, &ShowShip),
        Say("Tutorial3").WithTarget("Ship1"),
        Do(0.1f, &CallShip),
        Follow("Ship1", Events::OnTutorialShipArrive).EndsSpeedUp(),
        Do(0.2f, &ShowMachine),
        Say("Tutorial4").WithTarget("Machine1"),
        Tap("Machine1", &OpenBuildPanel),
        Wait(0.1f),
        Tap("BuildMachine"),
        Do(0.2f, &BuildAnyway),
        Say("Tutorial5"),
        Say("Tutorial6"),
        Tap("Machine1", &OpenMachinePanel),
        Wait(0.1f),
        Tap("RaiseIncome", &LendCoins).Until(&IsAtTargetLevel).OnClose(&StopHeldButtons),
        Wait(0.1f),
        Tap("LeaveMachine"),
        Do(0.1f, &CloseMachinePanel),
        Do(0.2f, &ShowUnloading),
        Say("Tutorial7").WithTarget("Ship1"),
        Do(0.2f, &CallCrane),
        Follow("Crane1", Events::OnTutorialFishStart).EndsSpeedUp(),
        Do(0.1f, &ShowBeltButton),
        Say("TutorialConveyor1").WithTarget("BeltButton1"),
        Wait(0.21f),
        Tap("BeltButton1", &PushBelt, &BeltIsFull),
        Do(0.1f, &StartBelt),
        Say("TutorialConveyor2"),
        Do(0.1f, &LetCratesCome),
        Wait(0.1f),
        Follow("FirstCrate", Events::OnTutorialFishEnd),
        Follow("Worker1", Events::OnTutorialWorkerEnd).EndsSpeedUp(),
        Say("Tutorial8").OnOpen(&PauseGame).OnClose(&ResumeGame),
        Follow("FinishedCrate", Events::OnTutorialCasesClose),
        Follow("EndBeltCrate", Events::OnWareHouseCaseAdd).EndsSpeedUp(),
        Say("Tutorial9"),
        Say("Tutorial10"),
        Tap("Tasks"),
        Wait(0.2f),
        Tap("FirstTask"),
        Wait(0.1f),
        Show("TaskStars", "Tutorial11"),
        Wait(0.1f),
        Tap("LeaveTasks"),
        Do(0.1f, &ZoomOut).CountsAsFinished(),
        Say("Tutorial12"),
    },
    .returnsCamera = true,
    .onFinish = [] { TutorialModel::Inst().FinishConveyorTutorial(); },
    .afterwards = &ShowNextSteps,
}};
