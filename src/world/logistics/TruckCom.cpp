/*
 * Drives the truck through an order and shows its load. The order's state in the OrderManager
 * leads: Delivery, or an early Come(), brings the truck in, a full load sets Complete, and CD
 * sends it along way_ and back to its start. isCalled_ says that the truck has been sent for,
 * isThere_ that it has arrived; together they prevent a second drive and decide when ready_ is
 * called. Boxes arrive through OnTruckAddCase(), which loads them directly or sends them over a
 * belt first. The number on the sign comes from the order, not from the crates on show.
 */
#include "world/logistics/TruckCom.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "core/SupportBehavior.h"
#include "core/components/GridLayoutGroup3DCom.h"
#include "data/records/OrderInfo.h"
#include "engine/data/Fields.h"
#include "engine/render/WorldPictures.h"
#include "framework/Mgr.h"
#include "missions/OrderManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Sounds.h"
#include "world/logistics/CrateStackCom.h"
#include "world/logistics/RightOfWayCom.h"
#include "world/presentation/ClickObjCom.h"
#include "world/production/CasesCom.h"
#include "world/production/ResourcesManager.h"

FIELDS_OF(TruckCom, Component, waitPos_, way_, beltFrom_, beltTo_, horn_, caseHeap_, leftBackDoor_, rightBackDoor_, completer_, text_)

using enum EOrderState;

static int FirstOf(const std::vector<int>& counts) { return counts.empty() ? 0 : counts[0]; }

void TruckCom::Init(OrderManager& desk) {
    desk_ = &desk;
    home_ = Object()->Position();
    homeAngles_ = Object()->Angles();
    if (auto* spot = Object()->GetInChildren<ClickObjCom>()) spot->SetAction({this, &TruckCom::OpenOrderPanel});
    desk_->OnOrderStateChanged().Add({this, &TruckCom::OnOrderStateChange});
    EvtDispatcher::AddListener(Events::OnTruckAddCase, {this, &TruckCom::OnTruckAddCase});
    EOrderState state = desk_->GetOrderState();
    ShowState(state);
    if (state == Delivery) {
        DriveIn();
    } else if (state == Complete) {
        // An order that is already complete finds the truck at its waiting place with open doors,
        // without a drive.
        Object()->SetPosition(Place(waitPos_));
        Open(153, 0);
        isCalled_ = isThere_ = true;
    } else {
        return;
    }
    // Has to follow DriveIn(), because GoHome() in it empties the truck.
    if (const OrderInfo* order = desk_->GetCurrentInfo(); order && !order->seafoodTypes.empty()) Load(order->seafoodTypes[0], FirstOf(order->seafoodGet));
    CheckFull();
}

Vector3 TruckCom::Place(Vector3 local) const { return Object()->Parent()->ToWorld(local); }

// ---------------------------------------------------------------- order
const OrderInfo* TruckCom::Current() const { return desk_ ? desk_->OrderInDelivery() : nullptr; }
int TruckCom::RealCurrent() const {
    const OrderInfo* order = Current();
    return order ? FirstOf(order->seafoodGet) : 0;
}
int TruckCom::Full() const {
    const OrderInfo* order = Current();
    return order ? FirstOf(order->seafoodNeed) : 0;
}
int TruckCom::Missing() const { return std::max(Full() - RealCurrent(), 0); }

bool TruckCom::TryGetSeafoodType(SeafoodType& type, ProcessType& stage) const {
    const OrderInfo* order = Current();
    if (!order || order->seafoodTypes.empty() || IsRealFull()) return false;
    type = order->seafoodTypes[0];
    stage = order->stage;
    return true;
}
void TruckCom::OpenOrderPanel() { desk_->OpenPanel(); }

void TruckCom::OnOrderStateChange(EOrderState state) {
    ShowState(state);
    if (state == Delivery && !isCalled_) DriveIn();
    else if (state == Delivery && isThere_) ready_();
    if (state == CD) TruckReset();
}

void TruckCom::Come() {
    if (desk_ && desk_->GetOrderState() == GenerateOrder && !isCalled_) DriveIn();
}

void TruckCom::ShowState(EOrderState state) {
    text_->Object()->SetActive(state == Delivery);
    // The Christmas village's vehicle keeps the sign of a complete order until it is back at its start.
    bool keepsSign = state == CD && desk_->GetGameType() == GameType::Christmas;
    if (!keepsSign) ShowComplete(state == Complete);
    text_->SetText(fmt::format("{}/{}", RealCurrent(), Full()));
}

void TruckCom::ShowComplete(bool on) {
    // Without this, each update of the count would let the sign pop up again.
    if (completer_->ActiveSelf() == on) return;
    GameObject* sign = completer_.Get();
    // The animation below grows to the scale that the sign has at that moment, so an older one has
    // to finish first, or the sign could stay too small.
    Tweens::CompleteAll(sign);
    sign->SetActive(on);
    if (on) Tweens::Scale(sign, Vector3(0.1f), 0.3f).SetFrom().SetEase(Ease::OutBack);
}

void TruckCom::CheckFull() {
    // An order that needs nothing would count as full at 0 of 0.
    if (desk_->GetOrderState() != Delivery || Full() == 0 || !IsRealFull()) return;
    DebugLog("Truck Full!!!");
    desk_->SetOrderState(Complete);
}

// [price, boxes, seafood, position and angles of the crates in the porter's hands]; the desk has already counted the boxes
void TruckCom::OnTruckAddCase(const EventArgs& args) {
    auto seafood = args.Get<SeafoodType>(2);
    WorldPose held{args.Get<Vector3>(3), Math::FromEuler(args.Get<Vector3>(4))};
    // Equal ends mean that there is no belt, so the crates hop straight from the porter's hands
    // into the truck.
    if (beltFrom_ == beltTo_) Load(seafood, args.Get<int>(1), held);
    else Ship(seafood, args.Get<int>(1), held);
    ShowState(desk_->GetOrderState());
    CheckFull();
    SupportBehavior::AddCallbackAfter(0.1f, {this, [this] { ready_(); }}, false);
}

// ---------------------------------------------------------------- routes
void TruckCom::DriveIn() {
    // Two drives must not move the truck at the same time.
    drive_.Complete();
    GoHome();
    isCalled_ = true;
    drive_ = Tweens::Path(Object(), {home_, Place(waitPos_)}, 2.2f, {.curved = false, .orientToPath = true}).SetEase(Ease::OutSine).OnComplete({this, &TruckCom::Arrive});
    WaitForPeople(drive_);
}

void TruckCom::Arrive() {
    if (DataStatic::isSceneChange()) return;
    isThere_ = true;
    PlaySound(horn_);
    Open(153, 0.4f);
    ready_();
}

void TruckCom::TruckReset() {
    drive_.Complete();
    // Cleared after Complete(), because a drive in that ends there can run Arrive(), which sets
    // isThere_.
    isCalled_ = isThere_ = false;
    Open(0, 0.4f);
    std::vector<Vector3> way{Place(waitPos_)};
    for (Vector3 point : way_) way.push_back(Place(point));
    // The delay of 0.5 seconds gives the doors their 0.4 seconds to close.
    drive_ = Tweens::Path(Object(), std::move(way), 6, {.orientToPath = true}).SetEase(Ease::InQuad).SetDelay(0.5f).OnComplete({this, &TruckCom::GoHome});
    WaitForPeople(drive_);
}

// Takes the drive by value: the coroutine outlives the call, and it has to resume this drive even
// if drive_ has been replaced by then.
Routine TruckCom::WaitForPeople(Tween drive) {
    auto* right = Object()->Get<RightOfWayCom>();
    if (!right) co_return;
    drive.Pause();
    co_await right->WaitForPeople();
    drive.Resume();
}

void TruckCom::GoHome() {
    if (DataStatic::isSceneChange()) return;
    Open(0, 0);
    completer_->SetActive(false);
    Object()->SetPosition(home_);
    Object()->SetAngles(homeAngles_);
    // The crates go back to the manager, so the next order begins with an empty truck.
    if (caseHeap_)
        for (GameObject* crate : caseHeap_->Object()->Children()) Mgr::resourcesMgr()->ReleasePrefab(crate->Get<CasesCom>());
}

void TruckCom::Open(float angle, float seconds) {
    if (leftBackDoor_) Tweens::LocalRotate(leftBackDoor_.Get(), {0, angle, 0}, seconds);
    // The doors mirror each other, so the right one gets the negative angle.
    if (rightBackDoor_) Tweens::LocalRotate(rightBackDoor_.Get(), {0, -angle, 0}, seconds);
}

// ---------------------------------------------------------------- load
CasesCom* TruckCom::MakeCrate(SeafoodType seafood) const {
    const OrderInfo* order = desk_->GetCurrentInfo();
    // Without an order that names a seafood, the crate takes the highest level that the player's
    // machine for it has reached.
    int stage = order && !order->seafoodTypes.empty() ? order->GetStage(0) : DataStatic::player()->GetMachineMaxClickLevel(seafood);
    return Mgr::resourcesMgr()->GetPrefab(seafood, ProcessType(stage), true);
}

// Shows as many crates as there is space for. If `from` is given, they hop there from this pose.
void TruckCom::Load(SeafoodType seafood, int count, std::optional<WorldPose> from) {
    constexpr float Time = 0.3f, High = 0.3f;
    std::vector<GameObject*> loaded;
    for (; count > 0 && caseHeap_ && !caseHeap_->IsFull(); --count)
        if (CasesCom* crate = MakeCrate(seafood); crate && caseHeap_->AddChild(crate->Object())) loaded.push_back(crate->Object());
    // The crates leave the porter's stack in reverse: of three, crate 0 starts from place 2 and
    // crate 2 from place 0. Crates that found no space are not shown.
    for (size_t i = 0; from && i < loaded.size(); ++i) Tweens::Hop(loaded[i], CrateStackCom::StackPose(*from, int(loaded.size() - 1 - i)), High, Time);
}

void TruckCom::Ship(SeafoodType seafood, int count, const WorldPose& from) {
    constexpr float Hop = 0.2f, High = 0.2f;
    CasesCom* crate = MakeCrate(seafood);
    if (!crate) return;
    // One box stands for the whole delivery on the belt; Load() makes the single crates at its
    // end.
    crate->SetCasesCount(count);
    GameObject* box = crate->Object();
    box->SetParent(Object()->Parent());
    // The hop ends where the box is now, so it has to stand at the beginning of the belt before
    // the hop is made.
    box->SetPosition(Place(beltFrom_));
    Sequence way;
    way.Append(Tweens::Hop(box, from, High, Hop));
    way.Append(Tweens::LocalMove(box, beltTo_, 1 - Hop).SetEase(Ease::Linear));
    // The way takes one second, and the crate may be gone by then. The Ref notices that, and the
    // end of the belt serves as the starting pose.
    way.OnComplete({this, [this, crate = Ref<CasesCom>(crate), seafood, count] {
                        WorldPose boarded = crate ? WorldPose::Of(*crate->Object()) : WorldPose{Place(beltTo_)};
                        if (crate) Mgr::resourcesMgr()->ReleasePrefab(crate.Get());
                        // The order may have moved on meanwhile. In GenerateOrder these boxes
                        // belong to a finished order and must not fill the truck for the next one.
                        if (desk_->GetOrderState() != GenerateOrder) Load(seafood, count, boarded);
                    }});
}
