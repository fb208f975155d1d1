#include "events/shared/VisitorCom.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "core/StringUtils.h"
#include "engine/data/Fields.h"
#include "engine/nav/NavAgent.h"
#include "engine/numbers/Random.h"
#include "events/shared/VisitorState.h"
#include "world/logistics/PlayerAnimCom.h"
#include "world/market/ResidentCom.h"
#include "world/presentation/EmojiCom.h"

FIELDS_OF(VisitorCom, WorkerBaseCom, coins_, coinsAbove_, speed_)

void VisitorCom::Awake() {
    WorkerBaseCom::Awake();
    Init(0);
}

bool VisitorCom::ChangeVisitorState(Vector3 endPos) { return SetOff(&endPos); }
bool VisitorCom::ChangeVisitorState() { return SetOff(nullptr); }

bool VisitorCom::CanSetOff() const { return !visit_ || visit_->visitorState() == VisitorState::VisitingState::End; }

bool VisitorCom::SetOff(const Vector3* from) {
    if (!CanSetOff()) {
        DebugLog("Wrong Change State");
        return false;
    }
    VisitorData* place = GetVisitorData();
    if (!place) return false;
    if (from && !Object()->ActiveSelf()) Object()->SetPosition(*from);
    Object()->SetActive(true);
    if (from) Warp(*from);
    ChangeCurrentCharacter(AnyLook());
    GetAgent()->SetPriority(Random::Shared().Range(1, 50));
    visit_ = std::make_shared<VisitorState>(*this, *place);
    if (from) visit_->SetEndPoint(*from);
    ChangeState(visit_);
    return true;
}

void VisitorCom::EndVisit() {
    ChangeIdleState();
    Object()->SetActive(false);
}

// ---------------------------------------------------------------- his building
VisitorData* VisitorCom::GetVisitorData() { return building_ ? building_->GetVisitorData() : nullptr; }
void VisitorCom::RecycleVisitorData(VisitorData& data) {
    if (building_) building_->RecycleVisitorData(data);
}
BigInteger VisitorCom::GetData() const { return building_ ? building_->VisitWorth() : BigInteger(0); }

// ---------------------------------------------------------------- what he is like
std::string VisitorCom::AnyLook() const { return ResidentCom::AnyLook(); }

void VisitorCom::RandomSpeed() { GetAgent()->SetSpeed(Random::Shared().Range(2.5f, 3.0f) * speed_); }

void VisitorCom::ShowPayment(const BigInteger& paid) {
    Vector3 place = Object()->Position() + Vector3(0, coinsAbove_, 0);
    EvtDispatcher::Trigger(Events::AddMultiCoinEffect, {place, StringUtils::GetNumStr(paid), false, coins_});
}

void VisitorCom::TriggerAnimation(const std::string& pose) { GetAnim()->SetTrigger(pose); }

void VisitorCom::PlayRandomEmoji() {
    if (auto* emoji = Object()->Get<EmojiCom>()) emoji->PlayRandomEmoji();
}

// ---------------------------------------------------------------- held by a ride
void VisitorCom::SetPause(bool pause) {
    if (visit_) visit_->SetPause(pause);
    if (pause) Stop();
    GetAgent()->SetEnabled(!pause);
}
void VisitorCom::SetWalkingState(bool walking) {
    if (visit_) visit_->SetWalkingStat(walking);
}

void VisitorCom::Warp(Vector3 place) {
    if (!GetAgent()->IsActiveAndEnabled()) return;
    Stop();
    GetAgent()->Warp(place);
}
