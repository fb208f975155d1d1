#include "world/logistics/GetItemState.h"

#include "core/EvtDispatcher.h"
#include "engine/numbers/Random.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/production/CasesCom.h"
#include "world/production/EmptyCasesCom.h"
#include "world/production/MainConveyorBeltCom.h"
#include "world/production/ProcessingMachineCom.h"

void GetItemState::Enter() { Work(); }
void GetItemState::Exit() { worker_.EndWaiting(); }

Routine GetItemState::Work() {
    WorkerBaseCom& worker = worker_;
    ProcessingMachineCom& machine = *worker.GetProcessingMachine();
    while (!isFull_) {
        worker.BeginWaiting(Random::Shared().Range(10.0f, 14.1f));
        co_await Until([this] { return Take(); });
        worker.EndWaiting();
        co_await worker.Turn(180, TurnToCrate);
        co_await PutCases();
    }
    co_await worker.Walk(machine.GetWorkPos());
    co_await worker.Turn(0, TurnToMachine);
    if (machine.WaitMachineTime() == 0) worker.PutGoOnBoard();
    co_await Seconds(ReleaseTime);
    worker.ChangeIdleState();  // destroys this state
    machine.AddCaseToWork();
}

// If the crate has disappeared meanwhile, the worker waits for the next one.
Routine GetItemState::PutCases() {
    ProcessingMachineCom& machine = *worker_.GetProcessingMachine();
    if (crate_) worker_.AddCasesImmediate(crate_.Get());
    co_await Seconds(WorkerBaseCom::GrabTime);
    if (crate_) {
        Pile(*crate_);
        isFull_ = machine.AddFishCases(crate_.Get());
    }
    if (!isFull_) co_await worker_.Turn(machine.GetWaitAngle(), TurnBack);
}

EmptyCasesCom* GetItemState::GetCases() const {
    ProcessingMachineCom& machine = *worker_.GetProcessingMachine();
    return machine._mainConveyorBeltCom ? machine._mainConveyorBeltCom->GetEmptyByPos(machine.SplineInPos()) : nullptr;
}

// Takes the crate that passes the worker, if the machine has space and use for it.
bool GetItemState::Take() {
    ProcessingMachineCom& machine = *worker_.GetProcessingMachine();
    if (!worker_.IsActiveAndEnabled() || !machine.CanAddFish()) return false;  // the worker is inactive until the machine is bought
    EmptyCasesCom* slot = GetCases();
    CasesCom* crate = slot ? slot->GetCases() : nullptr;
    if (!crate || crate->GetSeafoodType() != machine.GetSeafoodType() || crate->GetProcessType() != machine._processType()) return false;
    crate_ = slot->RemoveCase();
    if (!crate_) return false;
    EvtDispatcher::Trigger(Events::OnDestroyFishBubble, {crate->Object()->InstanceId(), false});
    return true;
}

// The machine counts the crate and releases it. Its look stays on the worker's arms.
void GetItemState::Pile(CasesCom& cases) {
    constexpr int Max = 4;
    constexpr Vector3 Up{0, 0.46f, 0};
    if (piled_++ >= Max) return;
    if (auto boxes = cases.Boxes(); !boxes.empty()) worker_.AddGoToHand(boxes[0], {0, 0, 0}, Up);
}
