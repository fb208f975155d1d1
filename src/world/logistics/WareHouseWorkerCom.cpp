#include "world/logistics/WareHouseWorkerCom.h"

#include "engine/data/Fields.h"
#include "engine/time/Clock.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

FIELDS_OF(WareHouseWorkerCom, PorterCom)

void WareHouseWorkerCom::Init(int index) {
    PorterCom::Init(index);
    ChangeCurrentCharacter(WorkerModelName(1, index % 2 == 0));
    UpdateCarry();
    auto on = [](Events event, EvtDispatcher::Handler handler) { EvtDispatcher::AddListener(event, std::move(handler)); };
    on(Events::OnAddCatchedBuff, {this, &WareHouseWorkerCom::OnAddCatchedBuff});
    on(Events::OnManagerLvChange, {this, &WareHouseWorkerCom::UpdateCarry});
    on(Events::OnUnlockManager, {this, &WareHouseWorkerCom::UpdateCarry});
    on(Events::UpdateBuffInfo, {this, &WareHouseWorkerCom::UpdateSpeed});
}

// ---------------------------------------------------------------- speed and load
void WareHouseWorkerCom::UpdateCarry() {
    catachCases_ = std::max(Player().GetCarryNumByManager(), 1);
    UpdateSpeed();
}

// Computes the speed from all current factors, so that no factor remains when a buff ends.
void WareHouseWorkerCom::UpdateSpeed() {
    SetWalkSpeed(std::max(Player().GetCarrySpeedByManager(), 1.0f) * (leftBuffTime_ > 0 ? 2.0f : 1.0f) * (Player().HasAccBuff() ? 2.0f : 1.0f));
}

// [kind of reward, seconds]
void WareHouseWorkerCom::OnAddCatchedBuff(const EventArgs& args) {
    leftBuffTime_ = args.Get<float>(1);
    if (!buffEffect_) buffEffect_ = Mgr::effectMgr()->CreateEffect("AccCircleEff", Object()->Position(), false, 0);
    if (buffEffect_) buffEffect_->SetParent(Object());
    UpdateSpeed();
}

void WareHouseWorkerCom::Update() {
    PorterCom::Update();
    if (leftBuffTime_ <= 0 || (leftBuffTime_ -= Clock::Delta()) > 0) return;
    if (buffEffect_) Mgr::effectMgr()->DestroyEffect(buffEffect_.Get());
    buffEffect_.Clear();
    UpdateSpeed();
}
