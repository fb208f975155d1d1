#include "events/christmas/ChristmasWharfCom.h"

#include "core/EvtDispatcher.h"
#include "data/tables/Const.h"
#include "engine/data/Fields.h"
#include "engine/text/FillText.h"
#include "events/christmas/SpecialWharfModel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/neighbours/IAnalytics.h"

FIELDS_OF(ChristmasWharfCom, WharfCom, BeltWorker_, resycleHoleTrans_, Door_)

void ChristmasWharfCom::Init(WharfModel* model) {
    auto* machine = DataStatic::player()->GetChristmasMachineModelById(static_cast<SpecialWharfModel*>(model)->GetUnlockMachineId());
    bool isLate = !model->IsUnlock() && machine && machine->IsUnlocked();  // the game ended between the two
    if (isLate) model->SetUnlock(true);
    WharfCom::Init(model);
    if (isLate) Report();
    ShowAround();
    EvtDispatcher::AddListener(Events::OnMachineUnlock, {this, &ChristmasWharfCom::OnMachineUnlock}, false);
}

// [machine]
void ChristmasWharfCom::OnMachineUnlock(const EventArgs& args) {
    if (IsUnlocked() || args.Get<int>(0) != static_cast<SpecialWharfModel*>(wharfModel())->GetUnlockMachineId()) return;
    SetUnlock(true);
    Report();
    EvtDispatcher::Trigger(Events::OnWharfUnlock, {wharfModel()->GetWharfId()});
    ShowAround();
    EvtDispatcher::Trigger(Events::OnUpdateUI);
}

void ChristmasWharfCom::Report() const {
    Json parameters = Json::Object();
    parameters.Set("WharfId", wharfModel()->GetWharfId());
    parameters.Set("GameTime", DataStatic::playerRecord()->GetGameTime());
    Ask<IAnalytics>().Event(FillText(Const::LVL_UNLOCK, "ChristmasWharf"), parameters);
}

void ChristmasWharfCom::ShowAround() {
    if (BeltWorker_) BeltWorker_->SetActive(IsUnlocked());
    if (resycleHoleTrans_) resycleHoleTrans_->SetActive(IsUnlocked());
    if (Door_) Door_->SetActive(!IsUnlocked());
}
