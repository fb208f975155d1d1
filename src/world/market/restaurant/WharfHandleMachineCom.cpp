#include "world/market/restaurant/WharfHandleMachineCom.h"

#include "core/EvtDispatcher.h"
#include "core/components/GridLayoutGroup3DCom.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/tween/Hop.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/interfaces/ITutorials.h"
#include "world/market/restaurant/RestaurantPreBoxCom.h"
#include "world/presentation/TolviUvScrollDemo.h"

FIELDS_OF(WharfHandleMachineCom, Component, machine_, hole_)

// Positions of a box when it is unfolded, waits, is filled, is taped, and leaves. Tilt: degrees while it waits; TapeRest and TapeWork:
// heights of the tape; Move and Tape: seconds.
static constexpr Vector3 Entry{4.9f, 0, 1.9f}, Waiting{4.7f, -0.1f, 0}, Filling{1.8f, 0.47f, 0}, Taping{-0.3f, 0.47f, 0}, Exit{-2, 0.47f, 0};
static constexpr float Tilt = -18, TapeRest = 2.2f, TapeWork = 1.874f, Move = 0.4f, Tape = 0.5f;

void WharfHandleMachineCom::Init(WharfModel* wharf) {
    if (wharf_) return;
    wharf_ = wharf;
    type_ = wharf->GetGenerateSeafoodType();
    EvtDispatcher::AddListener(Events::OnRestaurantBuildStateChange, {this, &WharfHandleMachineCom::TryOpen});
    EvtDispatcher::AddListener(Events::OnTutorialFinish, {this, &WharfHandleMachineCom::TryOpen});
    TryOpen();
}

void WharfHandleMachineCom::TryOpen() {
    if (DataStatic::player()->GetRestaurantModel()->GetBuildProgress() == BuildProgress::Unlock && Service<ITutorials>().HasFinishResantTutorial()) Open();
}

void WharfHandleMachineCom::Open() {
    if (!wharf_ || std::exchange(isOpen_, true)) return;
    machine_->SetActive(true);
    if (hole_) hole_->SetActive(false);
    next_ = NewBox(Waiting, Tilt);
    current_ = NewBox(Filling, 0);
    EvtDispatcher::AddListener(Events::OnSeafoodRecycle, {this, &WharfHandleMachineCom::OnSeafoodRecycle});
}

RestaurantPreInBoxCom* WharfHandleMachineCom::NewBox(Vector3 place, float tilt) {
    auto* open = Need<RestaurantPreInBoxCom>(Templates::Build("RestaurantPreInBox", machine_.Get()));
    open->Object()->SetLocalPosition(place);
    open->Object()->SetLocalAngles({0, 0, tilt});
    open->Set(type_, GetNeedCount() + 1);
    return open;
}

// ---------------------------------------------------------------- filling
// The higher the ship's load level, and the less the machines take, the larger the boxes.
int WharfHandleMachineCom::GetNeedCount() const {
    if (type_ == SeafoodType::Salmon && !Service<ITutorials>().HasFinishResantTutorial()) return 0;
    int left = wharf_->GetCurrentShipAmountLv();
    for (MachineModel* machine : DataStatic::player()->GetMachinesByType(eMachineType(int(type_) + 1)))
        if (machine->IsUnlocked()) left -= machine->GetNeedFishCount();
    return BoxSize(left);
}

// [seafood]. Crates that fall while the boxes change places still go into the full one.
void WharfHandleMachineCom::OnSeafoodRecycle(const EventArgs& args) {
    if (args.Get<SeafoodType>(0) != type_ || !current_) return;
    current_->AddCount();
    if (!isChanging_ && current_->count() > GetNeedCount()) AddFullBox();
}

// ---------------------------------------------------------------- closing
static void Scroll(GameObject& belt, bool on) { Need<TolviUvScrollDemo>(&belt)->SetPause(!on); }

Routine WharfHandleMachineCom::AddFullBox() {
    isChanging_ = true;
    Scroll(*machine_, true);
    Ref<RestaurantPreInBoxCom> full = current_, empty = next_, fresh = NewBox(Waiting, Tilt);
    Tweens::Hop(fresh->Object(), {machine_->ToWorld(Entry), machine_->Rotation()}, 0.4f, Move);
    Tweens::Scale(fresh->Object(), {1, 0.05f, 1}, Move).SetFrom().SetEase(Ease::OutBack);
    Tweens::LocalMove(empty->Object(), Filling, Move);
    Tweens::LocalRotate(empty->Object(), {0, 0, 0}, Move);
    Tweens::LocalMove(full->Object(), Taping, Move);
    Tweens::LocalMove(Need<GameObject>(machine_.Get(), "Tape"), {Taping.x, TapeWork, 0}, Move);
    full->Close(Move);
    co_await Seconds(Move);
    Scroll(*machine_, false);
    next_ = fresh;
    current_ = empty;
    isChanging_ = false;
    SendOff(full);
}

Routine WharfHandleMachineCom::SendOff(Ref<RestaurantPreInBoxCom> box) {
    box->Stretch(Tape);
    Tweens::LocalMove(box->Object(), Exit, Tape);
    co_await Seconds(Tape);
    Tweens::LocalMove(Need<GameObject>(machine_.Get(), "Tape"), {Taping.x, TapeRest, 0}, Move);
    PutOnRack(*box);
}

// The rack has space for two boxes. A third one is lost.
void WharfHandleMachineCom::PutOnRack(RestaurantPreInBoxCom& full) {
    auto* rack = Need<GridLayoutGroup3DCom>(Object(), "Rack");
    GameObject* box = rack->IsFull() ? nullptr : RestaurantPreBoxCom::Make(type_, full.count());
    if (!box) return void(Tweens::ShrinkAway(full.Object(), 0.3f));
    rack->AddChild(box);
    rack_.push_back(box);
    Tweens::Hop(box, {full.Object()->Position(), box->Rotation()}, 0.3f, 0.3f);
    full.Object()->Destroy();
}

Vector3 WharfHandleMachineCom::RackPosition() const {
    Vector3 place;
    Need<GridLayoutGroup3DCom>(Object(), "Rack")->TryGetPosition(1, place);
    return place;
}

GameObject* WharfHandleMachineCom::TakeBox() {
    if (rack_.empty()) return nullptr;
    GameObject* box = rack_.front().Get();
    rack_.erase(rack_.begin());
    if (!box) return nullptr;
    Tweens::KillAll(box);
    Need<GridLayoutGroup3DCom>(Object(), "Rack")->RemoveChild(box, false);
    return box;
}
