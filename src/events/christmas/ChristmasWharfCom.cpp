// A wharf of the Christmas village. It can't be bought: the first one is open from the start, and each of the others opens with a machine
// of the line before it. An open wharf has a worker and a recycling hole at its belt.
#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "data/tables/Const.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/text/FillText.h"
#include "events/christmas/SpecialWharfModel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/interfaces/IAnalytics.h"
#include "world/logistics/ManagerPeopleCom.h"
#include "world/production/WharfCom.h"

class ChristmasWharfCom : public WharfCom {
    REFLECTED
public:
    void Init(WharfModel* model) override;
    bool CanUnlock() override { return false; }
    void OnClickUnlockSign() override;

protected:
    void ShowWharf() override;
    int ShipLook() const override { return 1; }  // the same at every level

private:
    void OnMachineUnlock(const EventArgs& args);
    void Report() const;
    Ref<GameObject> BeltWorker_, resycleHoleTrans_;
};
FIELDS_OF(ChristmasWharfCom, WharfCom, BeltWorker_, resycleHoleTrans_)

void ChristmasWharfCom::Init(WharfModel* model) {
    auto* machine = DataStatic::player()->GetChristmasMachineModelById(static_cast<SpecialWharfModel*>(model)->GetUnlockMachineId());
    bool isLate = !model->IsUnlock() && machine && machine->IsUnlocked();  // the machine was saved as unlocked, but the wharf wasn't
    if (isLate) model->SetUnlock(true);
    WharfCom::Init(model);
    if (isLate) Report();
    EvtDispatcher::AddListener(Events::OnMachineUnlock, {this, &ChristmasWharfCom::OnMachineUnlock});
}

// [machine id]
void ChristmasWharfCom::OnMachineUnlock(const EventArgs& args) {
    if (IsUnlocked() || args.Get<int>(0) != static_cast<SpecialWharfModel*>(wharfModel())->GetUnlockMachineId()) return;
    SetUnlock(true);
    Report();
    EvtDispatcher::Trigger(Events::OnWharfUnlock, {wharfModel()->GetWharfId()});
    EvtDispatcher::Trigger(Events::OnUpdateUI);
}

void ChristmasWharfCom::Report() const {
    Json parameters = Json::Object();
    parameters.Set("WharfId", wharfModel()->GetWharfId());
    parameters.Set("GameTime", DataStatic::playerRecord()->GetGameTime());
    Service<IAnalytics>().Event(FillText(Const::LVL_UNLOCK, "ChristmasWharf"), parameters);
}

void ChristmasWharfCom::OnClickUnlockSign() { DebugLog("Need WharfUnlock"); }

void ChristmasWharfCom::ShowWharf() {
    WharfCom::ShowWharf();
    if (resycleHoleTrans_) resycleHoleTrans_->SetActive(IsUnlocked());
    if (!BeltWorker_) return;
    BeltWorker_->SetActive(IsUnlocked());
    if (IsUnlocked()) Need<ManagerPeopleCom>(BeltWorker_.Get())->ChristmasInitSellPlayer();
}
