#include "world/logistics/PutItemState.h"

#include "framework/AppStatic.h"
#include "models/DataStatic.h"
#include "models/interfaces/ITutorials.h"
#include "models/PlayerModel.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/production/CasesCom.h"
#include "world/production/MainConveyorBeltCom.h"
#include "world/production/ProcessingMachineCom.h"

void PutItemState::Enter() {
    worker_.RemoveGoByHand();  // the cycle may have ended while the worker still held the raw crates
    Work();
}

Routine PutItemState::Work() {
    WorkerBaseCom& worker = worker_;
    ProcessingMachineCom& machine = *worker.GetProcessingMachine();
    if (glm::distance(worker.Object()->Position(), machine.GetPutOnCasePos()) >= 0.1f) co_await worker.Walk(machine.GetPutOnCasePos());
    co_await worker.Turn(0, TurnToMachine);
    machine.OnWorkerGetCasesBegin();
    if (crate_) worker.AddCasesImmediate(crate_.Get());
    co_await Seconds(WorkerBaseCom::GrabTime);
    if (crate_) {
        if (AppStatic().GameType == GameType::Normal)
            DataStatic::player()->AddProp(PropInfo::GetNew(int(ePropId::Salmon) + int(crate_->GetSeafoodType()), 1), false);
        machine.OnWorkerGetCasesEnd();
        co_await worker.Walk(machine.GetPutOffCasePos());
        co_await worker.Turn(180, TurnToBelt);
        worker.CarryOff();
        co_await Seconds(ReleaseTime);
        if (crate_) PutDown();
    }
    CasesCom* next;
    if (machine.TryDequeue(next)) {
        worker.ChangePutItemState(next);  // destroys this state
        co_return;
    }
    co_await worker.Walk(worker.defaultPos());
    co_await worker.Turn(machine.GetWaitAngle(), TurnToPost);
    worker.ChangeGetItemState();
}

// The crate moves from the worker's hands onto the short belt beside the machine, and from there onto the main belt.
void PutItemState::PutDown() {
    CasesCom* crate = crate_.Get();
    ProcessingMachineCom& machine = *worker_.GetProcessingMachine();
    bool isShown = !Service<ITutorials>().HasFinishNewerTutorial();
    if (isShown) worker_.shownCase_ = crate;
    crate->Object()->SetParent(worker_.Object()->Parent());
    GameObject* belt = machine.GetSideBelt();
    crate->MoveTo(belt ? worker_.Object()->Parent()->ToLocal(belt->Position()) : crate->Object()->LocalPosition() - Vector3(0, 0, 1), {crate, [crate, isShown, belt = machine._mainConveyorBeltCom, place = machine.SplineOutPos()] {
        if (isShown) EvtDispatcher::Trigger(Events::OnTutorialWorkerEnd);
        if (belt) crate->WaitEnterBelt(belt.Get(), place, false, 0.5f, false);
    }});
}
