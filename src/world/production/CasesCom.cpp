#include "world/production/CasesCom.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "core/components/VibationUtils.h"
#include "core/pools/GameObjectPool.h"
#include "data/tables/Const.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/render/WorldPictures.h"
#include "framework/AppStatic.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/Sounds.h"
#include "models/interfaces/ITutorials.h"
#include "world/production/EmptyCasesCom.h"
#include "world/production/IBelt.h"
#include "world/production/ResourcesManager.h"

FIELDS_OF(CasesCom, Component, defaultRotation_)

// ---------------------------------------------------------------- contents
void CasesCom::InitData(SeafoodType seafood, ProcessType process, bool isCovered) {
    seafoodType_ = seafood;
    processType_ = process;
    isCovered_ = isCovered;
    Init();
}

void CasesCom::Init() {
    casePrice_ = Player().GetFishMoney(seafoodType_, processType_);
    UpdateTap();
}

BigInteger CasesCom::GetCasePrice() { return Player().GetCasePrice(seafoodType_, casePrice_); }

void CasesCom::SetCasesCount(int value) {
    if (std::exchange(caseCount_, value) != value) RefreshCasesCount(value);
}
void CasesCom::RefreshCasesCount(int value) {
    if (processType_ != ProcessType::Raw) OnChangeCasesCount(value);
}

void CasesCom::SetIsExhibit(bool index) {
    isExhibit_ = index;
    UpdateTap();
}

void CasesCom::ChangeToCases(SeafoodType seafood, ProcessType process, bool changeCount) {
    if (seafood == seafoodType_ && process == processType_) return;
    GameObject* look = Mgr::resourcesMgr()->GetPrefabTrans(seafood, process, isCovered_);
    if (!look) return;
    bool isSeen = Object()->ChildCount() == 0 || Object()->Child(0)->ActiveSelf();
    seafoodType_ = seafood;
    processType_ = process;
    casePrice_ = Player().GetFishMoney(seafood, process);
    AddTrans(look);
    if (!isSeen) return look->SetActive(false);  // hidden behind other crates, so show no effect
    Mgr::effectMgr()->CreateEffect("BlastEff", Object()->Position() + Vector3(0, 0.2f, 0), true, 2);
    look->SetLocalScale(Vector3(0.1f));
    Tweens::Scale(look, 1, 0.4f).SetEase(Ease::InOutBack);
    if (changeCount) RefreshCasesCount(caseCount_);
}

void CasesCom::AddMachineSpeedEvolEvents() {
    if (!std::exchange(followsMachines_, isCovered_) && isCovered_)
        EvtDispatcher::AddListener(Events::OnMachineIncomeEvol, {this, &CasesCom::OnMachineSpeedEvol});
}
// [machine id, its model]
void CasesCom::OnMachineSpeedEvol(const EventArgs& args) {
    auto* machine = args.Get<MachineModel*>(1);
    if (machine && machine->GetSeaFoodType() == seafoodType_) ChangeToCases(seafoodType_, ProcessType(Player().GetMachineMaxClickLevel(seafoodType_)), true);
}

// ---------------------------------------------------------------- look
std::vector<GameObject*> CasesCom::Boxes() const {
    std::vector<GameObject*> boxes;
    for (GameObject* child : Object()->Children())
        if (!child->Get<Particles>()) boxes.push_back(child);
    return boxes;
}

void CasesCom::AddTrans(GameObject* model) {
    CleanTrans();
    model->SetParent(Object(), false);
    model->SetFirstSibling();
    model->SetLocalPosition(Vector3(0));
    model->SetLocalRotation({1, 0, 0, 0});
    model->SetLocalScale(Const::CASES_SIZE);
}

void CasesCom::CleanTrans() {
    for (GameObject* box : Boxes()) CFramework::PoolManager::inst().Despawn(box, true);
}

// Shows one of the looks in the template RawShrimp at random.
void CasesCom::ShrimpChange() {
    if (seafoodType_ != SeafoodType::Shrimp || processType_ != ProcessType::Raw || isCovered_) return;
    GameObject* look = Object()->ChildCount() > 0 ? Object()->Child(0)->Child(0) : nullptr;
    if (!look || look->ChildCount() == 0) return;
    int shown = Random::Shared().Range(0, look->ChildCount());
    for (int i = 0; i < look->ChildCount(); ++i) look->Child(i)->SetActive(i == shown);
}

void CasesCom::OnChangeCasesCount(int value) {
    std::vector<GameObject*> boxes = Boxes();
    if (boxes.empty()) return;
    value = std::min(value, MaxBoxes);
    for (int i = int(boxes.size()); i < value; ++i) {
        GameObject* box = CFramework::PoolManager::inst().Spawn(boxes[0]->Name());
        if (!box) return;
        box->SetParent(Object(), false);
        box->SetLocalPosition({0, BoxHeight(i), 0});
        box->SetLocalRotation(boxes[0]->LocalRotation());
        box->SetLocalScale(Const::CASES_SIZE);
        boxes.push_back(box);
    }
    for (int i = 0; i < int(boxes.size()); ++i) boxes[size_t(i)]->SetActive(i < value);
}

// ---------------------------------------------------------------- movement
void CasesCom::MoveTo(Vector3 pos, Vector3 qua, float moveTime, float quaTime, AfterCB after) {
    move_.Kill(), turn_.Kill();
    move_ = Tweens::LocalMove(Object(), pos, moveTime).OnComplete({this, [this, qua, quaTime, after] {
        if (DataStatic::isSceneChange()) return;
        if (qua == Vector3(0)) return after();
        turn_ = Tweens::LocalRotate(Object(), qua, quaTime).OnComplete(after);
    }});
}

void CasesCom::MoveToImmediate(Vector3 pos, Vector3 qua, AfterCB after) {
    move_.Kill(), turn_.Kill();
    Object()->SetLocalPosition(pos);
    if (qua != Vector3(0)) Object()->SetLocalAngles(qua);
    after();
}

void CasesCom::TurnTo(Vector3 angles, float time) {
    turn_.Kill();
    turn_ = Tweens::LocalRotate(Object(), angles, time);
}

// ---------------------------------------------------------------- on belts
void CasesCom::SetPosTrans(EmptyCasesCom* slot) {
    slot_ = slot;
    UpdateTap();
}

void CasesCom::LeaveSlot() {
    if (slot_) slot_->RemoveCase();
    Object()->SetParent(nullptr);
}

void CasesCom::WaitEnterBelt(IBelt* belt, float enterPos, bool isEndBelt, float moveTime, bool randomPos, AfterCB finishCB) {
    Object()->SetParent(nullptr);
    Object()->SetActive(true);
    search_.Stop();
    search_ = LookForSlot(belt, enterPos, isEndBelt, moveTime, randomPos, std::move(finishCB));
}

Routine CasesCom::LookForSlot(Ref<IBelt> belt, float enterPos, bool isEndBelt, float moveTime, bool randomPos, AfterCB finishCB) {
    while (belt) {
        EmptyCasesCom* slot = belt->GetEmptyByPos(enterPos);
        if (slot && !slot->HaveCase()) {
            isEndBelt_ = isEndBelt;
            slot->AddCase(this, randomPos, moveTime);
            finishCB();
            co_return;
        }
        co_await Seconds(RetryDelay);
    }
}

void CasesCom::OnReachEnd() {
    if (DataStatic::isSceneChange()) return;
    if (isEndBelt_) {
        LeaveSlot();
        if (IsStored()) ToWarehouse();
        else Sell();
    } else if (processType_ == ProcessType::Raw) {
        FallOff();
    } else {
        EvtDispatcher::Trigger(Events::OnBeforeBoxMoveEnd, {seafoodType_, processType_, Object()->Position() + Vector3(0, 0.3f, 0), caseCount_, leftClickTimes_});
        LeaveSlot();
        Mgr::resourcesMgr()->ReleasePrefab(this);
    }
}

bool CasesCom::IsStored() const { return int(processType_) == Player().GetMachineMaxClickLevel(seafoodType_); }
bool CasesCom::RideIn(AfterCB after) {
    if (Player().GetCurrentChapterUseIndex() == 0) return false;
    GoOverEnd(false, std::move(after));
    return true;
}
void CasesCom::ToWarehouse() {
    if (!RideIn({this, [this] { Store(false); }})) Store(true);
}
void CasesCom::Store(bool isSeen) {
    if (DataStatic::isSceneChange()) return;
    EvtDispatcher::Trigger(Events::OnWareHouseCaseAdd, {seafoodType_, GetCasePrice(), caseCount_, processType_, isSeen ? this : nullptr});
    OnStored();
    if (isSeen && caseCount_ > 0) ShrinkAway();  // the warehouse had no space for these boxes, and has sold them
    else Mgr::resourcesMgr()->ReleasePrefab(this);
}
// Counts stored crates: the tutorials of orders and of the VIP begin after a number of them.
void CasesCom::OnStored() {
    auto& tutorials = Service<ITutorials>();
    PlayerRecordModel& record = *DataStatic::playerRecord();
    if (tutorials.HasFinishNewerTutorial() && !tutorials.HasFinishOrderTutorial()) record.SetProducedSalmonNum(record.GetProducedSalmonNum() + 1);
}

void CasesCom::GoOverEnd(bool isShortBelt, AfterCB after) {
    const Const::PathEnd& end = Const::PATH_END[size_t(Player().GetCurrentChapterUseIndex())];
    Vector3 from = Object()->Position(), over(from.x, from.y, end.first.z), down(from.x, end.last.y, end.last.z);
    if (isShortBelt) over.z = down.z = 2.82f;
    Tweens::Path(Object(), {from, over, down}, glm::distance(from, over) * 0.5f).SetEase(Ease::Linear).OnComplete(std::move(after));
}

void CasesCom::Sell() {
    GoOverEnd(Player().GetCurrentChapterUseIndex() == 0 && seafoodType_ == SeafoodType::Scallop, {this, [this] {
        if (DataStatic::isSceneChange()) return;
        Earn(GetCasePrice() * caseCount_, Object()->Position() + Vector3(1.5f, 5, 0));
        Mgr::resourcesMgr()->ReleasePrefab(this);
    }});
}

// No machine took the crate. It can still be tapped while it falls.
void CasesCom::FallOff() {
    LeaveSlot();
    TurnTo({0, 90, 0}, 0.3f);  // lengthwise, to fit into the chute
    canClick_ = true;
    UpdateTap();
    RestaurantModel* restaurant = Player().GetRestaurantModel();
    bool isHarbour = !IsSpecial(seafoodType_), isKitchenOpen = isHarbour && restaurant && restaurant->GetBuildProgress() == BuildProgress::Unlock;
    Vector3 from = Object()->Position() + Vector3(0, 0.5f, 0), aside = isKitchenOpen ? Vector3(-0.3f, 0, 0) : Vector3(0);
    Vector3 over = from + aside + Vector3(0, 0, isHarbour ? 5 : 5.3f), down = from + aside + (isKitchenOpen ? Vector3(0, -0.3f, 6.2f) : Vector3(0, isHarbour ? -2 : -1.5f, 6));
    Tweens::Path(Object(), {from, over, down}, 2).SetEase(Ease::Linear).OnComplete({this, [this, isHarbour] {
        if (DataStatic::isSceneChange()) return;
        if (isHarbour && AppStatic().IsRecycleSeafood) Earn(GetCasePrice() * caseCount_, Object()->Position() + Vector3(0, 3, 0));
        ShrinkAway({NoOwner, [fallen = seafoodType_] { EvtDispatcher::Trigger(Events::OnSeafoodRecycle, {fallen}); }});
    }});
}

void CasesCom::Earn(const BigInteger& amount, Vector3 place) {
    Player().SetMoney(Player().GetMoney() + amount, false);
    EvtDispatcher::Trigger(Events::AddMultiCoinEffect, {place, StringUtils::GetNumStr(amount)});
}

// ---------------------------------------------------------------- taps
void CasesCom::SetClickTimes(int value, bool isFloor) {
    leftClickTimes_ = value;
    isFloor_ = isFloor;
    if (value > 0 && !tapEffect_)
        if (const Template* shimmer = Mgr::resourcesMgr()->GetPrefab(eAssetType::Effect, "ScanExplosion")) tapEffect_ = shimmer->Build(Object());
    if (tapEffect_) tapEffect_->SetActive(value > 0);
    UpdateTap();
}

// A crate without taps left must not block taps on the belt.
void CasesCom::UpdateTap() {
    if (auto* box = Object()->Get<BoxCollider>()) box->SetEnabled(leftClickTimes_ > 0 && !isExhibit_ && (slot_ || canClick_));
}

void CasesCom::OnClick() {
    if (leftClickTimes_ <= 0 || (!slot_ && !canClick_)) return;
    SetClickTimes(leftClickTimes_ - 1, isFloor_);
    VibationUtils::VibrateLight();
    PlayCoinSound();
    Mgr::effectMgr()->CreateEffect("ClickEff", Object()->Position() + Vector3(0, 0.2f, 0), true, 2);
    EvtDispatcher::Trigger(Events::OnClickFish, {0.5f});
    Earn(NumberUtils::MultiFloat(Player().GetAllMachineIncomePerMin(), isFloor_ ? 0.01f : 0.032f), Object()->Position() + Vector3(0, 1.5f, 0));
}

void CasesCom::ClickFish() {
    if (isEndBelt_ || int(processType_) >= Player().GetMachineMaxClickLevel(seafoodType_)) return;
    Tweens::CompleteAll(Object());
    if (Object()->IsGone()) return;  // completing its movement may have released the crate
    Object()->SetLocalScale(Const::CASES_SIZE);
    Tweens::Punch(Object(), Tweens::Punched::Scale, Vector3(1), 0.3f, 4, 1).SetEase(Ease::InOutBack).OnComplete({this, [this] {
        Object()->SetLocalScale(Const::CASES_SIZE);
    }});
    Mgr::effectMgr()->CreateEffect("ClickEff", Object()->Position() + Vector3(0, 0.2f, 0), true, 2);
    AddEvents();
}

void CasesCom::AddEvents() {
    if (!std::exchange(isClicked_, true)) EvtDispatcher::AddListener(Events::OnDestroyFishBubble, {this, &CasesCom::OnDestroyFishBubble});
}
void CasesCom::RemoveEvents() {
    if (std::exchange(isClicked_, false)) EvtDispatcher::RemoveListener(Events::OnDestroyFishBubble, {this, &CasesCom::OnDestroyFishBubble});
}

// [instance id of the crate, whether it was opened]
void CasesCom::OnDestroyFishBubble(const EventArgs& args) {
    if (args.Get<int>(0) != Object()->InstanceId()) return;
    RemoveEvents();
    if (args.GetOr(1, false)) OnOpened();
}

void CasesCom::OnOpened() {
    ChangeToCases(seafoodType_, ProcessType(int(processType_) + 1), false);
    Player().AddProp(PropInfo::GetNew(int(ePropId::Salmon) + int(seafoodType_), 1), true);
}

// ---------------------------------------------------------------- end
void CasesCom::ToReset() {
    search_.Stop(), move_.Kill(), turn_.Kill();
    EvtDispatcher::Trigger(Events::OnDestroyFishBubble, {Object()->InstanceId(), false});
    LeaveSlot();
    SetCasesCount(1);
    isEndBelt_ = canClick_ = false;
    SetClickTimes(0, false);
    Object()->SetAngles(defaultRotation_);
    Object()->SetLocalScale(Vector3(1));
    if (std::exchange(followsMachines_, false)) EvtDispatcher::RemoveListener(Events::OnMachineIncomeEvol, {this, &CasesCom::OnMachineSpeedEvol});
}

void CasesCom::OnDestroy() { EvtDispatcher::Trigger(Events::OnDestroyFishBubble, {Object()->InstanceId(), false}); }

void CasesCom::ToRelease() {
    if (Object()->IsGone()) return;
    if (slot_) slot_->RemoveCase();
    Object()->SetLocalScale(Vector3(1));  // the crate may have shrunk, and its look is used again
    CleanTrans();
    Object()->Destroy();
}

void CasesCom::ShrinkAway(AfterCB gone) {
    Tweens::ShrinkAway(Object(), 0.2f).OnComplete({this, [this, gone = std::move(gone)] {
                                                       ToRelease();
                                                       gone();
                                                   }});
}
