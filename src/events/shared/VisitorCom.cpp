#include "events/shared/VisitorCom.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "core/StringUtils.h"
#include "engine/data/Fields.h"
#include "engine/nav/NavAgent.h"
#include "engine/numbers/Random.h"
#include "engine/scene/Need.h"
#include "events/shared/VisitorState.h"
#include "world/logistics/PlayerAnimCom.h"
#include "world/market/ResidentCom.h"
#include "world/presentation/EmojiCom.h"

FIELDS_OF(VisitorCom, WorkerBaseCom, looks_, coins_, coinsAbove_, speed_)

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
    if (!Object()->ActiveSelf()) {
        if (from) Object()->SetPosition(*from);
        Need<GameObject>(Object(), "Body")->SetLocalScale(Vector3(0));
    }
    Object()->SetActive(true);
    Grow(1);
    Warp(from ? *from : Object()->Position());
    ChangeCurrentCharacter(RandomLook());
    GetAgent()->SetPriority(Random::Shared().Range(1, 50));
    visit_ = std::make_shared<VisitorState>(*this, *place);
    if (from) visit_->SetEndPoint(*from);
    ChangeState(visit_);
    return true;
}

Tween VisitorCom::Grow(float size) {
    constexpr float Seconds = 0.3f;
    auto* body = Need<GameObject>(Object(), "Body");
    Tweens::KillAll(body);
    return Tweens::Scale(body, size, Seconds);
}
void VisitorCom::GoInside() { Grow(0).OnComplete({this, &VisitorCom::EndVisit}); }

void VisitorCom::EndVisit() {
    ChangeIdleState();
    Object()->SetActive(false);
}

// ---------------------------------------------------------------- building
VisitorData* VisitorCom::GetVisitorData() { return building_ ? building_->GetVisitorData() : nullptr; }
void VisitorCom::RecycleVisitorData(VisitorData& data) {
    if (building_) building_->RecycleVisitorData(data);
}
BigInteger VisitorCom::GetData() const { return building_ ? building_->VisitWorth() : BigInteger(0); }

// ---------------------------------------------------------------- look and gestures
std::string VisitorCom::RandomLook() const { return looks_.empty() ? ResidentCom::RandomLook() : Random::Shared().Choice(looks_); }

void VisitorCom::RandomSpeed() { GetAgent()->SetSpeed(Random::Shared().Range(2.5f, 3.0f) * speed_); }

void VisitorCom::ShowPayment(const BigInteger& paid) {
    Vector3 place = Object()->Position() + Vector3(0, coinsAbove_, 0);
    EvtDispatcher::Trigger(Events::AddMultiCoinEffect, {place, StringUtils::GetNumStr(paid), false, coins_});
}

void VisitorCom::TriggerAnimation(const std::string& pose) { GetAnim()->SetTrigger(pose); }

void VisitorCom::PlayRandomEmoji() {
    if (auto* emoji = Object()->Get<EmojiCom>()) emoji->PlayRandomEmoji();
}

// ---------------------------------------------------------------- rides
void VisitorCom::SetPause(bool pause) {
    if (visit_) visit_->SetPause(pause);
    if (pause) Stop();
    GetAgent()->SetEnabled(!pause);
}
void VisitorCom::SetWalkingState(bool walking) {
    if (visit_) visit_->SetWalkingStat(walking);
}

void VisitorCom::Hop(GameObject& onto, Vector3 place, Callback<void()> onArrival) {
    GameObject* who = Object();
    Vector3 from = who->Position(), to = onto.ToWorld(place), over = (from + to) / 2.0f + Vector3(0, 0.3f * glm::distance(from, to), 0);
    Quaternion turn = who->Rotation();
    Tweens::KillAll(who);
    who->SetParent(&onto, false);
    who->SetPosition(from);
    who->SetRotation(turn);
    Tweens::Path(who, {onto.ToLocal(over), place}, HopTime, {.local = true}).SetEase(Ease::Linear).OnComplete(std::move(onArrival));
    Tweens::LocalRotate(who, {0, 0, 0}, HopTime);
}

void VisitorCom::Warp(Vector3 place) {
    if (!GetAgent()->IsActiveAndEnabled()) return;
    Stop();
    GetAgent()->Warp(place);
}
