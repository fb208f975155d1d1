#include "events/shared/VisitorCom.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "core/StringUtils.h"
#include "engine/data/Fields.h"
#include "engine/nav/NavAgent.h"
#include "engine/numbers/Random.h"
#include "engine/time/Clock.h"
#include "world/logistics/PlayerAnimCom.h"
#include "world/market/ResidentCom.h"
#include "world/presentation/EmojiCom.h"

FIELDS_OF(VisitorCom, WorkerBaseCom, coins_, coinsAbove_, speed_)

// ---------------------------------------------------------------- one visit
struct VisitorCom::Trip : BaseState {
    Trip(VisitorCom& who, VisitorData& place, const Vector3* from) : who_(who), place_(&place), end_(from ? *from : place.EndPosition) {}
    void Enter() override { Run(); }
    void Execute() override {}
    void Exit() override { GiveBack(); }

private:
    static constexpr float IdleTime = 3, TurnTime = 0.3f;
    Routine Run() {
        who_.RandomSpeed();
        co_await who_.Walk(place_->EnterPosition());
        place_->OnEnterBuilding(who_);
        who_.ShowPayment();
        co_await who_.Walk(place_->TargetPosition);
        if (!who_.isHeld_) who_.Turn(place_->Facing, TurnTime);
        for (float left = IdleTime; left > 0;) {
            co_await NextFrame();
            if (!who_.isHeld_) left -= Clock::Delta();
        }
        Vector3 exit = place_->ExitPosition();
        GiveBack();
        who_.RandomSpeed();
        who_.PlayRandomEmoji();
        co_await who_.Walk(exit);
        who_.isVisiting_ = false;
        co_await who_.Walk(end_);
        who_.EndVisit();  // this trip is gone now
    }
    void GiveBack() {
        if (place_ && who_.building_) who_.building_->RecycleVisitorData(*place_);
        place_.Clear();
    }
    VisitorCom& who_;
    Ref<VisitorData> place_;
    Vector3 end_;
};

void VisitorCom::Awake() {
    WorkerBaseCom::Awake();
    Init(0);
}

bool VisitorCom::ChangeVisitorState(Vector3 endPos) { return SetOff(&endPos); }
bool VisitorCom::ChangeVisitorState() { return SetOff(nullptr); }

bool VisitorCom::SetOff(const Vector3* from) {
    if (isVisiting_) {
        DebugLog("Wrong Change State");
        return false;
    }
    VisitorData* place = building_ ? building_->GetVisitorData() : nullptr;
    if (!place) return false;
    if (from && !Object()->ActiveSelf()) Object()->SetPosition(*from);
    Object()->SetActive(true);
    if (from) Warp(*from);
    ChangeCurrentCharacter(AnyLook());
    GetAgent()->SetPriority(Random::Shared().Range(1, 50));
    isVisiting_ = true;
    ChangeState(std::make_shared<Trip>(*this, *place, from));
    return true;
}

void VisitorCom::EndVisit() {
    ChangeIdleState();
    Object()->SetActive(false);
}

// ---------------------------------------------------------------- what he is like
std::string VisitorCom::AnyLook() const { return ResidentCom::AnyLook(); }

void VisitorCom::RandomSpeed() { GetAgent()->SetSpeed(Random::Shared().Range(2.5f, 3.0f) * speed_); }

void VisitorCom::ShowPayment() {
    if (!building_) return;
    Vector3 place = Object()->Position() + Vector3(0, coinsAbove_, 0);
    EvtDispatcher::Trigger(Events::AddMultiCoinEffect, {place, StringUtils::GetNumStr(building_->VisitWorth()), false, coins_});
}

void VisitorCom::TriggerAnimation(const std::string& pose) { GetAnim()->SetTrigger(pose); }

void VisitorCom::PlayRandomEmoji() {
    if (auto* emoji = Object()->Get<EmojiCom>()) emoji->PlayRandomEmoji();
}

// ---------------------------------------------------------------- held by a ride
void VisitorCom::SetPause(bool pause) {
    isHeld_ = pause;
    if (pause) Stop();
    GetAgent()->SetEnabled(!pause);
}

void VisitorCom::Warp(Vector3 place) {
    if (!GetAgent()->IsActiveAndEnabled()) return;
    Stop();
    GetAgent()->Warp(place);
}
