/*
 * Binds a wharf's scene objects to its WharfModel and switches them between locked and built. Init
 * finds the parts, hands them the model and shows the first state; after that, events drive the
 * changes. The unlock flag lives in the model alone and is read afresh through IsUnlocked, so
 * handlers only have to redraw. ShowWharf is the full redraw, ShowSign, ShowPrice and ShowBelts
 * are partial ones, and Uncover plays the reveal after the wharf was bought.
 */
#include "world/production/WharfCom.h"

#include "core/EvtDispatcher.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"
#include "engine/nav/Spline.h"
#include "engine/render/Model.h"
#include "engine/scene/Need.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"
#include "framework/ui/IUIManager.h"
#include "models/BuildOrder.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Sounds.h"
#include "ui/management/MachineBuildPanel.h"
#include "world/logistics/FishingNetCom.h"
#include "world/logistics/ManagerPeopleCom.h"
#include "world/logistics/ShipCom.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/market/restaurant/WharfHandleMachineCom.h"
#include "world/presentation/UnlockSignCom.h"
#include "world/production/BeltEnergeSystem.h"
#include "world/production/CraneCom.h"
#include "world/production/FishGeneratorMachineCom.h"
#include "world/production/FishObj.h"

FIELDS_OF(WharfCom, BaseObjCom, CarneObj_)

// ---------------------------------------------------------------- set-up
void WharfCom::Init(WharfModel* model) {
    // Other game types have no room to check. If a normal wharf's room is missing or locked, Init
    // ends before model_ is set; IsUnlocked then answers false, and Update, OnClickUnlockSign and
    // OnDestroy do nothing.
    RoomModel* room = model->GetGameType() == GameType::Normal ? Player().GetRoomById(model->GetNeedRoomId()) : nullptr;
    if (model->GetGameType() == GameType::Normal && (!room || !room->GetUnlock())) return;
    model_ = model;
    model->Register(this);
    sign_ = Need<GameObject>(Object(), "yuanjiaojuxing");
    belt_ = Need<MainConveyorBeltCom>(Object(), "MainBelt");
    belt_->SetBeltId(model->GetWharfId());
    belt_->Init(this);
    auto* pile = Need<FishObj>(Object(), "Fishes");
    pile->Init(model->GetGenerateSeafoodType(), FishGeneratorMachineCom::MaxFish);
    generator_ = Need<FishGeneratorMachineCom>(Object(), "FishEnter");
    generator_->Init(model, belt_.Get(), pile);
    Need<CraneCom>(Object(), "Crane")->Init(model, CarneObj_->FindDeep("diaoji", GameObject::Match::Beginning));
    ship_ = Need<ShipCom>(Object(), "ship");
    ship_->SetFishingNet(Need<FishingNetCom>(Object(), "FollowTrans"));
    // Must come before ShowWharf: ShowBelts does not choose between the belt's models until both
    // are in belts_.
    InitCarneObj();
    ShowWharf();
    auto on = [](Events event, EvtDispatcher::Handler handler) { EvtDispatcher::AddListener(event, std::move(handler)); };
    on(Events::OnWharfUnlock, {this, &WharfCom::OnWharfUnlock});
    on(Events::OnMachineUnlock, {this, &WharfCom::ShowSign});
    on(Events::OnMainMoneyChange, {this, &WharfCom::ShowPrice});
    on(Events::OnShipLvChange, {this, &WharfCom::OnShipLvChange});
    on(Events::OnUnlockManager, {this, &WharfCom::ShowBelts});
}

// For example, the first line of room 2 has the model "R2_1_1" for a belt that runs by taps, and "R2_1_2" for an automatic one. In the
// starter harbour the names begin with R0.
void WharfCom::InitCarneObj() {
    bool isStarter = model_->GetGameType() == GameType::Normal && Player().GetCurrentChapterUseIndex() == 0;
    int room = isStarter ? 0 : model_->GetNeedRoomId(), line = int(WharfId()) % 3 + 1;
    for (int kind : {1, 2})
        if (GameObject* belt = CarneObj_->Find(fmt::format("R{}_{}_{}", room, line, kind))) belts_.push_back(belt);
}

void WharfCom::OnDestroy() {
    if (model_) model_->Unregister();
}

// ---------------------------------------------------------------- locked or built
void WharfCom::SetUnlock(bool unlock) { model_->SetUnlock(unlock); }
bool WharfCom::IsUnlocked() { return model_ && model_->IsUnlock(); }

// Asks only about the build order. ShowPrice uses the model's own CanUnlock instead, and asks it
// again whenever the money changes.
bool WharfCom::CanUnlock() { return !BuildOrder::Missing(*model_); }

// Call this after Init. ShowWharf does not touch the cover, so on a wharf that is already built,
// an earlier call would find no model and leave the cover visible.
void WharfCom::SetUnlockModel(GameObject* model) {
    cover_ = model;
    cover_->SetActive(!IsUnlocked());
}

// ShowWharf updates the door as well, so it can be set before or after Init.
void WharfCom::SetDoor(GameObject* door) {
    door_ = door;
    door_->SetActive(!IsUnlocked());
}

// The loop switches all children alike. ShowSign has to follow it, since a locked wharf hides its
// parts but may still need its sign.
void WharfCom::ShowWharf() {
    for (GameObject* part : Object()->Children()) part->SetActive(IsUnlocked());
    CarneObj_->SetActive(IsUnlocked());
    if (door_) door_->SetActive(!IsUnlocked());
    ShowSign();
    if (!IsUnlocked()) return;
    // Only a built wharf gets this far. The ship is initialised before OnShipLvChange gives it its
    // look.
    ship_->Init(model_.Get(), Need<Spline>(Object(), "shipSpline"), Need<Spline>(Object(), "shipSplineBig"), Need<Spline>(Object(), "parkingSpline"));
    ShowBelts();
    OnShipLvChange();
    if (auto* station = PackingStation()) station->Init(model_.Get());
}

WharfHandleMachineCom* WharfCom::PackingStation() const { return CarneObj_->GetInChildren<WharfHandleMachineCom>(true); }

void WharfCom::ShowSign() {
    bool isForSale = !IsUnlocked() && CanUnlock();
    sign_->SetActive(isForSale);
    // The box goes with the sign, so that a wharf which is built, or not yet for sale, does not
    // catch taps.
    if (auto* box = Object()->Get<BoxCollider>()) box->SetEnabled(isForSale);
    ShowPrice();
}

void WharfCom::ShowPrice() {
    if (sign_->ActiveSelf()) Need<UnlockSignCom>(sign_.Get())->SetCanUnlock(model_->CanUnlock());
}

void WharfCom::OnClickUnlockSign() {
    if (model_ && !IsUnlocked()) MachineBuildPanel::AddMachineBuildPanel(*model_);
}

// [wharf id]
void WharfCom::OnWharfUnlock(const EventArgs& args) {
    // When another wharf was built, this one may have become next in the build order, so only its
    // sign is checked again.
    if (args.Get<int>(0) != model_->GetWharfId()) return ShowSign();
    // Read before ShowWharf hides the sign. Uncover gets it by value and uses it later for the
    // effect.
    Vector3 middle = sign_->Position();
    ShowWharf();
    Uncover(middle);
}

// Shows the new line: the cover first rises over the objects that are now visible below it. It is pulled off when no panel covers the world
// any more, or after 3 seconds.
Routine WharfCom::Uncover(Vector3 middle) {
    constexpr float Patience = 3;
    if (cover_) Tweens::Scale(cover_.Get(), {1, 2.2f, 1}, 0.25f).SetEase(Ease::OutQuad);
    double since = Clock::RealNow();
    while (Mgr::uiMgr() && !Mgr::uiMgr()->IsMainPanelUncovered() && Clock::RealNow() - since < Patience) co_await NextFrame();
    if (cover_) co_await Seconds(0.3f);  // the panel is still fading out
    PlayBuilt();
    Mgr::effectMgr()->ShowUnlock(middle, 9);
    // A wharf without a cover still gets the sound and the effect, and is then finished.
    GameObject* cover = cover_.Get();
    if (!cover) co_return;
    // The pause below is as long as this tween, so the cover is hidden just when it has shrunk.
    // Its scale is not restored.
    Tweens::Scale(cover, {0.04f, 0.4f, 1}, 0.55f).SetEase(Ease::InCubic);
    co_await Seconds(0.55f);
    cover->SetActive(false);
}

// ---------------------------------------------------------------- ship
int WharfCom::ShipLook() const { return model_->GetCurrentShipAppearanceLv(); }
void WharfCom::OnShipLvChange() {
    // The handler does not look at whose ship changed: each built wharf simply reads its own model
    // again.
    if (IsUnlocked()) ship_->OnShipEvlo(ShipLook());
}
ManagerPeopleCom* WharfCom::GetShipManagerPeople() const { return ship_ && ship_->worker() ? ship_->worker()->Object()->Get<ManagerPeopleCom>() : nullptr; }

void WharfCom::SetPrevAndNextCameraTarget(Finder* prev, Finder* next) {
    prev_ = prev;
    next_ = next;
}
GameObject* WharfCom::GetCurrentTarget() { return ship_ ? ship_->CameraFollowTrans() : nullptr; }
IShipDetailPanelModel* WharfCom::GetData() { return model_.Get(); }
WharfIndex WharfCom::WharfId() const { return model_->GetWharfIndex(); }

// ---------------------------------------------------------------- belt
void WharfCom::ShowBelts() {
    if (!IsUnlocked() || belts_.size() < 2) return;
    bool isAuto = BeltEnergeSystem::Inst().GetHyperState(WharfId());
    belts_[0]->SetActive(!isAuto);
    belts_[1]->SetActive(isAuto);
}

// Moves the belt's texture as fast as the crates.
void WharfCom::Update() {
    if (!IsUnlocked() || DataStatic::isSceneChange() || !belt_->IsMoving()) return;
    for (const auto& belt : belts_) {
        Model* mesh = belt->ActiveSelf() ? Need<Model>(belt.Get(), "polySurface20253") : nullptr;
        // The offset grows by speed times frame time: at speed 2, a frame of 0.05 seconds adds
        // 0.1. Wrapping at 1000 keeps the float small enough to stay precise, and 1000.2 becomes
        // 0.2, which looks the same on a texture that repeats at whole numbers.
        if (mesh) mesh->SetTextureOffset({0, std::fmod(mesh->TextureOffset().y + belt_->casesSpeed() * Clock::Delta(), 1000.0f)});
    }
}

// Looks only at models that are visible, so the result changes when ShowBelts swaps them. It is
// null if no visible model has a button, and callers must check for that.
GameObject* WharfCom::GetButtonTransform() const {
    for (const auto& belt : belts_)
        if (GameObject* button = belt->ActiveSelf() ? belt->Find("Button") : nullptr) return button;
    return nullptr;
}

void WharfCom::UpdateBeltMeshBuff(float, bool inAcc) {
    GameObject* button = GetButtonTransform();
    // The effect is created at the first rush and afterwards only switched on and off. It stands
    // at the button, but at the height of the belt's start.
    if (inAcc && !rush_ && button) {
        Vector3 middle = button->Position();
        rush_ = Mgr::effectMgr()->CreateEffect("BeltAccEff_Special", {middle.x, belt_->GetSpline()->PointAt(0).y, middle.z}, false, 0);
        if (rush_) rush_->SetParent(Object());
    }
    if (rush_) rush_->SetActive(inAcc);
}

void WharfCom::OnClickBeltButton() {
    GameObject* button = GetButtonTransform();
    if (!button) return;
    button->GetOrAdd<ClipPlayer>()->Play("press");
    PlaySound("button");
    Mgr::effectMgr()->CreateEffect("ClickBtnEff", button->Position() + Vector3(0, 0.25f, 0), true, 2);
}
