#include "events/park/LegoMachineBaseCom.h"

#include "core/OrrinExtension.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "events/park/LegoLandBuildingPanel.h"
#include "events/park/LegoLandInitCom.h"
#include "events/park/LegoLandModel.h"
#include "events/park/LegoManager.h"
#include "events/shared/VisitorCom.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"
#include "ui/management/MachineBuildPanel.h"
#include "world/logistics/ManagerPeopleCom.h"
#include "world/presentation/UnlockSignCom.h"

FIELDS_OF(LegoMachineBaseCom, EventBuildingCom)
FIELDS_OF(LegoRollerMachineCom, LegoMachineBaseCom)
FIELDS_OF(LegoSpaceShipMachineCom, LegoMachineBaseCom)

int LegoMachineBaseCom::CurrentAppearance() const { return machineModel_->CurrentAppearanceLevel(); }
Vector3 LegoMachineBaseCom::GetEnterPoint() { return Need<GameObject>(Object(), "Enter")->Position(); }
Vector3 LegoMachineBaseCom::GetExitPoint() { return Need<GameObject>(Object(), "Exit")->Position(); }
Vector3 LegoMachineBaseCom::GetEndPoint() { return Need<GameObject>(Object(), "End")->Position(); }
GameObject* LegoMachineBaseCom::GetManager() const { return Need<GameObject>(Object(), "Manager"); }
GameObject* LegoMachineBaseCom::Look(int level) const { return level > 0 ? Need<GameObject>(Object(), "Looks")->Child(level - 1) : nullptr; }

// Returns one of four positions in a row that begins at `gate` and leads away from the other gate.
static Vector3 BesideGate(Vector3 gate, Vector3 other, int guest) {
    constexpr int Places = 4;
    constexpr float Apart = 3.4f;
    return gate + glm::normalize(gate - other) * (Apart * float(guest % Places));
}
Vector3 LegoMachineBaseCom::NextEnterPoint() { return BesideGate(GetEnterPoint(), GetExitPoint(), entered_++); }
Vector3 LegoMachineBaseCom::NextExitPoint() { return BesideGate(GetExitPoint(), GetEnterPoint(), exited_++); }

void LegoMachineBaseCom::Initialize(LegoLandMachineModel& machineModel) {
    machineModel_ = &machineModel;
    Follow(machineModel);
    DirectionData = std::make_unique<VisitorData>(*Need<GameObject>(Object(), "Target"), *this);
    DirectionData->OnEnterBuilding.Add({this, &LegoMachineBaseCom::OnEnterBuilding});
    Need<ManagerPeopleCom>(Object(), "Manager")->Init(machineModel.Manager());
    Need<UnlockSignCom>(Object(), "Sign")->SetClickAction({this, &LegoMachineBaseCom::OnClick});
    auto showAll = [this] {
        OnAppearanceChanged(CurrentAppearance());
        OnMachineLevelChanged();
    };
    auto unwrap = [this](int look) {
        OnAppearanceChanged(look);
        if (look > 0) Mgr::effectMgr()->ShowUnlock(Object()->Position() + Vector3(0, 10, 0), 36);
    };
    machineModel.onMachineAppearanceChanged.Add({this, unwrap});
    machineModel.onMachineLevelChanged.Add({this, &LegoMachineBaseCom::OnMachineLevelChanged});
    if (machineModel.PrevModel()) machineModel.PrevModel()->onMachineLevelChanged.Add({this, &LegoMachineBaseCom::OnMachineLevelChanged});
    LegoLandModel& park = LegoLandModel::Inst();
    park.onInfoUpdate.Add({this, showAll});
    park.onMoneyChanged.Add({this, &LegoMachineBaseCom::UpdateUnlockTipsState});
    park.onBlockChanged.Add({this, &LegoMachineBaseCom::UpdateUnlockTipsState});
    showAll();
}

// ---------------------------------------------------------------- looks
void LegoMachineBaseCom::OnMachineLevelChanged() {
    bool isUnlocked = machineModel_->IsUnlock();
    Need<GameObject>(Object(), "Places/Plot")->SetActive(!isUnlocked);
    Need<GameObject>(Object(), "Places/Base")->SetActive(isUnlocked);
    Need<GameObject>(Object(), "Sign")->SetActive(!isUnlocked && machineModel_->CanBuild());
    UpdateUnlockTipsState();
    if (isUnlocked && !std::exchange(_visitorRegister, true)) LegoLandInitCom::inst()->legoManager().BuildingRegister(*this);
}

void LegoMachineBaseCom::UpdateUnlockTipsState() {
    if (!machineModel_->IsUnlock()) Need<UnlockSignCom>(Object(), "Sign")->SetCanUnlock(machineModel_->CanUnlock());
}

void LegoMachineBaseCom::ShowLook(int level) {
    for (int i = 1; GameObject* look = Look(i); ++i) look->SetActive(i == level);
    AllSeats.clear();
    static constexpr std::string_view SeatName = "Tourists";
    auto find = [this](GameObject* part) {
        if (part->ChildCount() == 0 && part->Name().find(SeatName) != std::string::npos) AllSeats.emplace_back(part);
    };
    if (GameObject* look = Look(level)) OrrinExtension::IterateGameObject(look, find);
}

void LegoMachineBaseCom::OnAppearanceChanged(int currentAppearanceLevel) {
    ShowLook(currentAppearanceLevel);
    Routines::StopAllOf(*this);
    riding_ = AnimationPlaySimulate();
}

// ---------------------------------------------------------------- rides
void LegoMachineBaseCom::OnEnterBuilding(VisitorCom& visitor) {
    LegoLandModel& park = LegoLandModel::Inst();
    park.SetMoney(park.CurrentMoney() + machineModel_->GetCurrentIncome());
    if (!home_) home_ = visitor.Object()->Parent();
    AddVisitorToQueue(visitor);
}

void LegoMachineBaseCom::AddVisitorToQueue(VisitorCom& visitor) {
    constexpr float TurnTime = 0.3f;
    VisitorQueue.emplace_back(&visitor);
    visitor.SetPause(true);
    Tweens::LookAt(visitor.Object(), Object()->Position(), TurnTime);
    if (!riding_.IsRunning()) riding_ = AnimationPlaySimulate();
}

Routine LegoMachineBaseCom::AnimationPlaySimulate() {
    constexpr float Gathering = 2;
    co_await ReleaseVisitor();  // riders of the previous look
    while (!VisitorQueue.empty()) {
        co_await Seconds(Gathering - VisitorCom::HopTime);
        VisitorPlaying = std::exchange(VisitorQueue, {});
        AddVisitorToSeat();
        co_await Seconds(VisitorCom::HopTime);
        co_await PlayMachineAnimation();
        co_await ReleaseVisitor();
    }
}

Routine LegoMachineBaseCom::PlayMachineAnimation() {
    static constexpr const char* AnimationNamePrefix = "Lv{}";
    GameObject* look = Look(CurrentAppearance());
    if (auto* clips = look ? look->Get<ClipPlayer>() : nullptr) co_await clips->PlayToEnd(fmt::format(AnimationNamePrefix, CurrentAppearance()));
}

void LegoMachineBaseCom::AddVisitorToSeat() {
    for (size_t i = 0; i < std::min(VisitorPlaying.size(), AllSeats.size()); ++i) {
        if (!VisitorPlaying[i] || !AllSeats[i]) continue;
        VisitorPlaying[i]->TriggerAnimation("Customer_Sit_Animation");
        VisitorPlaying[i]->Hop(*AllSeats[i], {0, 0, 0});
    }
}

// Riders get off one after another, starting with the last in the list.
Routine LegoMachineBaseCom::ReleaseVisitor() {
    while (!VisitorPlaying.empty()) {
        Ref<VisitorCom> rider = VisitorPlaying.back();
        VisitorPlaying.pop_back();
        if (!rider) continue;
        LetOff(*rider);
        co_await Seconds(0.2f);
    }
}

void LegoMachineBaseCom::LetOff(VisitorCom& visitor) {
    Need<GameObject>(visitor.Object(), "Body")->SetActive(true);
    visitor.TriggerAnimation("Leave");
    visitor.Hop(*home_, home_->ToLocal(NextExitPoint()), {&visitor, [&visitor] {
                                                              visitor.SetPause(false);
                                                              visitor.SetWalkingState(false);
                                                              visitor.Warp(visitor.Object()->Position());
                                                          }});
}

void LegoMachineBaseCom::OnClick() {
    if (!machineModel_ || !machineModel_->CanBuild()) return;
    if (machineModel_->IsUnlock()) LegoLandBuildingPanel::AddPanel(*this);
    else MachineBuildPanel::AddMachineBuildPanel(*machineModel_);
}

// ---------------------------------------------------------------- roller coaster and drop tower
void LegoRollerMachineCom::OnAppearanceChanged(int currentAppearanceLevel) {
    LegoMachineBaseCom::OnAppearanceChanged(currentAppearanceLevel);
    std::reverse(AllSeats.begin(), AllSeats.end());
}

void LegoSpaceShipMachineCom::AddVisitorToSeat() {
    constexpr float HatchCloses = 0.27f;
    LegoMachineBaseCom::AddVisitorToSeat();
    if (CurrentAppearance() == 3) AfterAction(VisitorCom::HopTime + HatchCloses, {this, &LegoSpaceShipMachineCom::HideRiders});
}
Routine LegoSpaceShipMachineCom::AfterAction(float time, Callback<void()> callBack) {
    co_await Seconds(time);
    callBack();
}
void LegoSpaceShipMachineCom::HideRiders() {  // LetOff() shows them again
    for (const auto& rider : VisitorPlaying)
        if (rider) Need<GameObject>(rider->Object(), "Body")->SetActive(false);
}
