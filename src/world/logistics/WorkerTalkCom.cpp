#include "world/logistics/WorkerTalkCom.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/time/Clock.h"
#include "models/DataStatic.h"
#include "models/MachineModel.h"
#include "models/PlayerModel.h"
#include "ui/management/ManagerRoastPanel.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/presentation/BubbleRequests.h"
#include "world/production/ProcessingMachineCom.h"

FIELDS_OF(WorkerTalkCom, Component)

WorkerTalkCom::WorkerTalkCom() = default;
WorkerTalkCom::~WorkerTalkCom() = default;

void WorkerTalkCom::Init(ProcessingMachineCom& machine) {
    machine_ = &machine;
    said_ = std::make_unique<DialogBubbleInfo>();
    EvtDispatcher::AddListener(Events::OnBackToMain, {this, &WorkerTalkCom::OnBackToMain});
    EvtDispatcher::AddListener(Events::OnShipLvChange, {this, &WorkerTalkCom::OnShipLvChange});
}

// True for at most one worker of a line, so that only one of them shows a sign.
bool WorkerTalkCom::LacksFish() const {
    bool isVillage = machine_->machineModel()->GetGameType() == GameType::Christmas;
    std::vector<int> speakers = isVillage ? Player().GetNeedDialogChristmasMachineId() : Player().GetNeedDialogMachineId();
    return std::find(speakers.begin(), speakers.end(), machine_->machineModel()->GetId()) != speakers.end();
}

void WorkerTalkCom::OnBackToMain() {
    constexpr float Gap = 80;
    WorkerBaseCom* worker = machine_->Worker();
    if (Clock::Now() < next_ || !worker || !worker->Object()->ActiveInHierarchy() || !machine_->CanAddFish() || !LacksFish()) return;
    next_ = Clock::Now() + Gap;
    Dialog();
}

void WorkerTalkCom::Dialog() {
    WorkerBaseCom* worker = machine_->Worker();
    said_->Id = worker->Object()->InstanceId();
    said_->target = worker->Object();
    said_->offset = {0, 2, 0};
    said_->Scale = 0.7f;
    said_->IsFirst = true;  // the sign stays until OnShipLvChange() removes it
    said_->onTap = {this, &WorkerTalkCom::OpenAdvice};
    Player().SetFirstShipDialogBubble(false);
    EvtDispatcher::Trigger(Events::OnAddDialogBubble, {said_.get()});
    watch_.Stop();
    watch_ = Watch();
}

// Checks once a second whether the sign is still needed.
Routine WorkerTalkCom::Watch() {
    while (said_->Id != 0) {
        co_await Seconds(1);
        OnShipLvChange();
    }
}

// Removes the sign when it is no longer needed.
void WorkerTalkCom::OnShipLvChange() {
    if (said_->Id != 0 && !LacksFish()) EvtDispatcher::Trigger(Events::OnDestroyBubble, {std::exchange(said_->Id, 0)});
}

void WorkerTalkCom::OpenAdvice() {
    if (WharfModel* wharf = machine_->machineModel()->Wharf()) ManagerRoastPanel::OpenWharf(*wharf, machine_->Worker()->Portrait());
}
