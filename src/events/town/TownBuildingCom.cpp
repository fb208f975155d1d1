#include "events/town/TownBuildingCom.h"

#include "core/EvtDispatcher.h"
#include "core/components/GridLayoutGroup3DCom.h"
#include "engine/data/Fields.h"
#include "engine/render/WorldPictures.h"
#include "engine/scene/Need.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"
#include "events/town/TownBuildingPanel.h"
#include "events/town/TownModel.h"
#include "events/town/TownTransportCom.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"
#include "models/DataStatic.h"
#include "ui/management/MachineBuildPanel.h"
#include "world/logistics/ManagerPeopleCom.h"

FIELDS_OF(TownBuildingCom, Component, buildingEnter, idlePosition, unlockSign, managerPeople)

void TownBuildingCom::Initialize(TownBuildingModel& model, GameObject& looks) {
    model_ = &model;
    looks_ = &looks;
    queue_ = Object()->GetInChildren<GridLayoutGroup3DCom>(true);
    for (TimeCounterBubbleInfo* bubble : {&timer_, &coins_}) {
        bubble->target = Object();
        bubble->offset = {-17.7f, 0, -16.5f};  // right over the roof
        bubble->Id = bubble->SId = model.Id();
        bubble->ChangeScale = false;
        bubble->Scale = bubble == &timer_ ? 0.8f : 0.9f;
    }
    JoinRing();
    model.onLevelChanged.Add({this, &TownBuildingCom::UpdateAppearance});
    model.onPieceChanged.Add({this, &TownBuildingCom::UpdateUnlockSign});
    model.onRewardTimesChanged.Add({this, &TownBuildingCom::ShowReward});
    model.onStarChanged.Add({this, [this] { Tweens::Punch(Main(), Tweens::Punched::Scale, Vector3(0.2f), 0.5f, 10, 0.4f); }});
    TownModel::Current().onTownLvChange.Add({this, [this](int) { UpdateUnlockSign(); }});
    UpdateAppearance();
    if (managerPeople) managerPeople->Init(model.Manager());
}

void TownBuildingCom::Update() {
    if (model_) model_->StepTimer(Clock::Delta());
}

void TownBuildingCom::OnClick() {
    if (!model_) return;
    if (model_->IsUnlock()) TownBuildingPanel::AddPanel(*this);
    else if (model_->CanBuild()) MachineBuildPanel::AddMachineBuildPanel(*model_);
}

// ---------------------------------------------------------------- looks
GameObject* TownBuildingCom::Main() const {
    GameObject* house = looks_->Child(1);
    for (GameObject* part : house->Children())
        if (part->Name().starts_with("Main")) return part;
    return house;
}

void TownBuildingCom::UpdateAppearance() {
    int before = std::exchange(lv_, model_->Lv());
    if (before > 0 && lv_ > before) {
        auto* light = Need<Particles>(Object(), "levelup_yellow");
        light->Stop();
        light->Play();
    }
    for (int i = 0; i < looks_->ChildCount(); ++i) looks_->Child(i)->SetActive(i == model_->GetAppearanceLv());
    if (model_->IsUnlock() && !std::exchange(isOpen_, true)) Open();
    UpdateUnlockSign();
}

void TownBuildingCom::Open() {
    for (auto* transport : Scenes::FindAll<TownTransportCom>()) transport->Invite(*this, WorkerCount);
    Mgr::effectMgr()->ShowUnlock(Object()->Position(), 10);
    AskForTimer();
    ShowReward();
}

void TownBuildingCom::UpdateUnlockSign() {
    if (unlockSign) unlockSign->SetActive(model_->CanBuild());
}

// ---------------------------------------------------------------- income
Routine TownBuildingCom::AskForTimer() {
    co_await Seconds(0.5f);
    if (!DataStatic::isSceneChange()) EvtDispatcher::Trigger(Events::OnMarketAddTimeBubble, {static_cast<BubbleInfo*>(&timer_)});
}
void TownBuildingCom::ShowReward() { EvtDispatcher::Trigger(Events::OnAddTownCoinBubble, {static_cast<BubbleInfo*>(&coins_)}); }

// ---------------------------------------------------------------- visitors
Vector3 TownBuildingCom::GetEnterPosition() const { return buildingEnter->Position(); }

void TownBuildingCom::EnterQueue(TownResident& visitor) {
    waiting_.push_back(&visitor);
    SendToPlaces();
}

void TownBuildingCom::LeaveQueue(TownResident& visitor) {
    std::erase_if(waiting_, [&](const Ref<TownResident>& one) { return !one || one == &visitor; });
    SendToPlaces();
    Tweens::CompleteAll(Main());
    Tweens::Scale(Main(), {1, 1.1f, 1}, 0.15f).SetEase(Ease::InOutSine).SetLoops(2, Loop::Yoyo);
}

void TownBuildingCom::SendToPlaces() {
    for (size_t i = 0; i < waiting_.size(); ++i) {
        Vector3 place;
        if (waiting_[i] && queue_ && queue_->TryGetPosition(int(i) + 1, place)) waiting_[i]->Stand(place);
    }
}
