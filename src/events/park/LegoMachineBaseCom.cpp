#include "events/park/LegoMachineBaseCom.h"

#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "events/park/LegoLandBuildingPanel.h"
#include "events/park/LegoLandModel.h"
#include "events/park/LegoManager.h"
#include "events/shared/VisitorCom.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "ui/management/MachineBuildPanel.h"
#include "world/logistics/ManagerPeopleCom.h"
#include "world/presentation/UnlockSignCom.h"

FIELDS_OF(LegoMachineBaseCom, Component)
FIELDS_OF(LegoRollerMachineCom, LegoMachineBaseCom)
FIELDS_OF(LegoSpaceShipMachineCom, LegoMachineBaseCom)

EventBuildingModel* LegoMachineBaseCom::GetData() { return model_.Get(); }
BigInteger LegoMachineBaseCom::VisitWorth() { return model_->GetCurrentIncome(); }
Vector3 LegoMachineBaseCom::GetEnterPoint() { return Need<GameObject>(Object(), "Enter")->Position(); }
Vector3 LegoMachineBaseCom::GetExitPoint() { return Need<GameObject>(Object(), "Exit")->Position(); }
Vector3 LegoMachineBaseCom::GetEndPoint() { return Need<GameObject>(Object(), "End")->Position(); }
GameObject* LegoMachineBaseCom::GetManager() const { return Need<GameObject>(Object(), "Manager"); }
GameObject* LegoMachineBaseCom::Look(int level) const { return level > 0 ? Need<GameObject>(Object(), "Looks")->Child(level - 1) : nullptr; }

void LegoMachineBaseCom::Initialize(LegoLandMachineModel& model) {
    model_ = &model;
    place_ = std::make_unique<VisitorData>(*Need<GameObject>(Object(), "Target"), *this);
    place_->OnEnterBuilding.Add({this, &LegoMachineBaseCom::OnEnterBuilding});
    Need<ManagerPeopleCom>(Object(), "Manager")->Init(model.Manager());
    Need<UnlockSignCom>(Object(), "Sign")->SetClickAction({this, &LegoMachineBaseCom::OnClick});
    JoinRing();
    model.onBuildingLvChanged.Add({this, &LegoMachineBaseCom::Show});
    if (model.PrevModel()) model.PrevModel()->onBuildingLvChanged.Add({this, &LegoMachineBaseCom::Show});
    LegoLandModel::Inst().onInfoUpdate.Add({this, &LegoMachineBaseCom::Show});
    LegoLandModel::Inst().onMoneyChanged.Add({this, &LegoMachineBaseCom::UpdateUnlockTipsState});
    LegoLandModel::Inst().onBlockChanged.Add({this, &LegoMachineBaseCom::UpdateUnlockTipsState});
    Show();
}

// ---------------------------------------------------------------- looks
void LegoMachineBaseCom::Show() {
    bool isUnlocked = model_->IsUnlock();
    Need<GameObject>(Object(), "Places/Plot")->SetActive(!isUnlocked);
    Need<GameObject>(Object(), "Places/Base")->SetActive(isUnlocked);
    Need<GameObject>(Object(), "Sign")->SetActive(!isUnlocked && model_->CanBuild());
    UpdateUnlockTipsState();
    int level = model_->CurrentAppearanceLevel();
    if (int before = std::exchange(shown_, level); before != level) {
        OnAppearanceChanged(level);
        if (before >= 0 && level > 0)
            Mgr::effectMgr()->ShowUnlock(Object()->Position() + Vector3(0, 10, 0), 36);
    }
    if (isUnlocked && !std::exchange(hasGuests_, true)) LegoManager::Inst()->BuildingRegister(*this);
}

void LegoMachineBaseCom::UpdateUnlockTipsState() {
    if (!model_->IsUnlock()) Need<UnlockSignCom>(Object(), "Sign")->SetCanUnlock(model_->CanUnlock());
}

static void FindSeats(GameObject& part, std::vector<Ref<GameObject>>& seats) {
    for (GameObject* child : part.Children()) {
        if (child->ChildCount() == 0 && child->Name().find("Tourists") != std::string::npos) seats.emplace_back(child);
        FindSeats(*child, seats);
    }
}

void LegoMachineBaseCom::ShowLook(int level) {
    for (int i = 1; GameObject* look = Look(i); ++i) look->SetActive(i == level);
    seats_.clear();
    if (GameObject* look = Look(level)) FindSeats(*look, seats_);
}

void LegoMachineBaseCom::OnAppearanceChanged(int level) {
    ShowLook(level);
    riding_.Stop();
    riding_ = Ride();
}

// ---------------------------------------------------------------- a ride
void LegoMachineBaseCom::OnEnterBuilding(VisitorCom& visitor) {
    PlayerModel& player = *DataStatic::player();
    player.SetLegoLandMoney(player.GetLegoLandMoney() + model_->GetCurrentIncome(), false);
    if (!home_) home_ = visitor.Object()->Parent();
    AddVisitorToQueue(visitor);
}

void LegoMachineBaseCom::AddVisitorToQueue(VisitorCom& visitor) {
    queue_.emplace_back(&visitor);
    visitor.SetPause(true);
    if (!riding_.IsRunning()) riding_ = Ride();
}

Routine LegoMachineBaseCom::Ride() {
    constexpr float Gathering = 2;
    co_await ReleaseVisitor();  // those of the look before
    while (!queue_.empty()) {
        co_await Seconds(Gathering);
        riders_ = std::exchange(queue_, {});
        AddVisitorToSeat();
        std::string clip = fmt::format("Lv{}", model_->CurrentAppearanceLevel());
        GameObject* look = Look(model_->CurrentAppearanceLevel());
        if (auto* player = look ? look->Get<ClipPlayer>() : nullptr) co_await player->PlayToEnd(clip);
        co_await ReleaseVisitor();
    }
}

void LegoMachineBaseCom::AddVisitorToSeat() {
    for (size_t i = 0; i < std::min(riders_.size(), seats_.size()); ++i) {
        if (!riders_[i] || !seats_[i]) continue;
        GameObject* who = riders_[i]->Object();
        riders_[i]->TriggerAnimation("Customer_Sit_Animation");
        who->SetParent(seats_[i].Get(), false);
        who->SetLocalPosition({0, 0, 0});
        who->SetLocalAngles({0, 0, 0});
    }
}

// One after another, the last who sat down first.
Routine LegoMachineBaseCom::ReleaseVisitor() {
    while (!riders_.empty()) {
        Ref<VisitorCom> rider = riders_.back();
        riders_.pop_back();
        if (!rider) continue;
        LetOff(*rider);
        co_await Seconds(0.2f);
    }
}

void LegoMachineBaseCom::LetOff(VisitorCom& visitor) {
    GameObject* who = visitor.Object();
    who->SetParent(home_.Get(), false);
    who->SetPosition(GetExitPoint());
    who->SetAngles({0, 0, 0});
    Need<GameObject>(who, "Body")->SetActive(true);
    visitor.TriggerAnimation("Leave");
    visitor.SetPause(false);
    visitor.Warp(GetExitPoint());
}

void LegoMachineBaseCom::OnClick() {
    if (!model_ || !model_->CanBuild()) return;
    if (model_->IsUnlock()) LegoLandBuildingPanel::AddPanel(*this);
    else MachineBuildPanel::AddMachineBuildPanel(*model_);
}

// ---------------------------------------------------------------- two of a kind of their own
void LegoRollerMachineCom::OnAppearanceChanged(int level) {
    LegoMachineBaseCom::OnAppearanceChanged(level);
    std::reverse(seats_.begin(), seats_.end());
}

void LegoSpaceShipMachineCom::AddVisitorToSeat() {
    LegoMachineBaseCom::AddVisitorToSeat();
    if (Model().CurrentAppearanceLevel() == 3) Hide();
}
Routine LegoSpaceShipMachineCom::Hide() {
    co_await Seconds(0.27f);  // the hatch closes; each is seen again when he gets off
    for (const auto& rider : riders_)
        if (rider) Need<GameObject>(rider->Object(), "Body")->SetActive(false);
}
