#include "app/demo/HarbourDemo.h"

#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "engine/Context.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/nav/NavAgent.h"
#include "engine/nav/Spline.h"
#include "engine/numbers/Random.h"
#include "engine/platform/Device.h"
#include "engine/render/Model.h"
#include "engine/render/WorldCamera.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Gestures.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/neighbours/Neighbour.h"
#include "ui/management/MachineBuildPanel.h"
#include "ui/management/MachinePanel.h"

FIELDS_OF(HarbourCamera, Component, bounds_, sizes_, whole_)
FIELDS_OF(HarbourBelt, Component, way_, slots_, speed_, start_, filled_, crate_)
FIELDS_OF(HarbourShip, Component, sea_, berth_, crane_)
FIELDS_OF(HarbourCrane, Component)
FIELDS_OF(HarbourBob, Component)
FIELDS_OF(HarbourHeap, Component, crate_, count_, grid_, gap_)
FIELDS_OF(HarbourMachine, Component, look_, workPos_)
FIELDS_OF(HarbourWorker, Component, belt_, machine_, take_, give_, putOff_, raw_, done_)
FIELDS_OF(HarbourCover, Component, wharf_, hides_)
FIELDS_OF(HarbourTrade, Component)
FIELDS_OF(HarbourPorter, Component, from_, to_, wait_, crate_)

// ---------------------------------------------------------------- camera
void HarbourCamera::Start() {
    Answer<IWorldCamera>(this);
    Fit();
    Device::OnScreenChanged().Add({this, &HarbourCamera::Fit});
    // A wide window has room for all.
    if (Vector2 screen = Device::ScreenSize(); screen.x > screen.y && whole_.w > 0) {
        sizes_.y = std::min(sizes_.y, whole_.w * 1.5f);
        LookAt(Vector3(whole_), whole_.w, 0);
    }
    Gestures::OnDrag().Add({this, &HarbourCamera::OnDrag});
    Gestures::OnDragEnd().Add({this, &HarbourCamera::OnDragEnd});
    Gestures::OnPinch().Add({this, &HarbourCamera::OnPinch});
    Gestures::OnTouch().Add({this, [this](Vector2) { speed_ = {0, 0}; }});
    Gestures::OnTap().Add({this, [](Vector2 pixels) { Physics::Tap(pixels); }});
}

// The scene's view suits a phone of 9 to 16. A taller one sees as much from side to side.
void HarbourCamera::Fit() {
    Vector2 screen = Device::ScreenSize();
    float tall = std::max(1.0f, screen.y / screen.x * 9 / 16), change = tall / std::exchange(tall_, tall);
    auto* camera = Object()->Get<WorldCamera>();
    camera->SetSize(camera->Size() * change);
    homeSize_ *= change;
}

Vector3 HarbourCamera::Ground() const { return Ray{Object()->Position(), Object()->Forward()}.OnLevel(0); }

// The more it shows, the nearer it stays to the harbour's middle: nobody wants half a picture of sea.
void HarbourCamera::Place(Vector3 p) {
    Vector3 middle = Object()->Position() + Vector3(whole_) - Ground();
    float far = whole_.w > 0 ? Math::Clamp01((Object()->Get<WorldCamera>()->Size() / tall_ - whole_.w) / (sizes_.y - whole_.w)) : 0;
    Vector4 bounds = glm::mix(bounds_, Vector4(middle.x, middle.z, middle.x, middle.z), far);
    Object()->SetPosition({std::clamp(p.x, bounds.x, bounds.z), p.y, std::clamp(p.z, bounds.y, bounds.w)});
}

// The ground stays under the finger.
void HarbourCamera::Move(Vector2 pixels) {
    const WorldCamera* camera = Object()->Get<WorldCamera>();
    Vector2 way = pixels * (camera->Size() * 2 / Device::ScreenSize().y);
    Vector3 ahead = Object()->Forward();
    float steep = -ahead.y;
    Vector3 flat = glm::normalize(Vector3(ahead.x, 0, ahead.z));
    Place(Object()->Position() - Object()->Right() * way.x - flat * (way.y / steep));
}

// A finger takes over from a view that is still on its way home.
void HarbourCamera::OnDrag(Vector2, Vector2 way) {
    if (isHeld_) return;
    way_.Kill();
    home_.reset();
    Move(way);
}
void HarbourCamera::OnDragEnd(Vector2 speed) {
    if (!isHeld_) speed_ = speed;
}

void HarbourCamera::OnPinch(const Gestures::Pinch& pinch) {
    if (isHeld_) return;
    way_.Kill(), zoom_.Kill();
    home_.reset(), homeSize_ = 0;
    auto* camera = Object()->Get<WorldCamera>();
    Vector2 off = pinch.middle - Device::ScreenSize() * 0.5f;
    float before = camera->Size(), after = std::clamp(before / pinch.factor, sizes_.x, sizes_.y);
    // What lies between the fingers stays there.
    Move(off * (after / before - 1));
    camera->SetSize(after);
    Place(Object()->Position());
}

void HarbourCamera::Update() {
    if (speed_ == Vector2(0, 0)) return;
    Move(speed_ * Clock::RealDelta());
    speed_ *= std::max(0.0f, 1 - 4 * Clock::RealDelta());
    if (glm::length(speed_) < 8) speed_ = {0, 0};
}

void HarbourCamera::LookAt(Vector3 ground, float size, float seconds) {
    speed_ = {0, 0};
    auto* camera = Object()->Get<WorldCamera>();
    way_.Kill(), zoom_.Kill();
    way_ = Tweens::Move(Object(), Object()->Position() + ground - Ray{Object()->Position(), Object()->Forward()}.OnLevel(ground.y), seconds);
    zoom_ = Tweens::Number(camera->Size(), size, seconds, {this, [camera](float now) { camera->SetSize(now); }});
}

void HarbourCamera::FocusOn(Vector3 point, float coveredBelow) {
    float size = 12, free = (coveredBelow + 40) / Canvas::ScreenUnits().y * size / std::sin(Math::Radians(35));
    if (!home_) home_ = Ground();
    if (homeSize_ == 0) homeSize_ = Object()->Get<WorldCamera>()->Size();
    isHeld_ = true;
    Vector3 ahead = Object()->Forward();
    LookAt(point + Vector3(0, 1.5f, 0) - glm::normalize(Vector3(ahead.x, 0, ahead.z)) * free, size);
}
void HarbourCamera::Release() {
    if (!std::exchange(isHeld_, false)) return;
    LookAt(*home_, homeSize_);
    way_.OnComplete({this, [this] { home_.reset(); }});
    zoom_.OnComplete({this, [this] { homeSize_ = 0; }});
}

// ---------------------------------------------------------------- belts
static float Wrap(float value, float length) {
    value = std::fmod(value, length);
    return value < 0 ? value + length : value;
}

void HarbourBelt::Start() {
    crates_.resize(size_t(slots_));
    for (int i = 0; i < slots_; ++i)
        if (Random::Shared().Range(0.0f, 1.0f) <= filled_) crates_[size_t(i)] = Templates::Build(crate_, Object());
}

float HarbourBelt::PlaceOf(int slot) const {
    float length = way_->Length() - start_;
    return start_ + Wrap(offset_ + float(slot) * length / float(slots_), length);
}

int HarbourBelt::SlotAt(float position) const {
    for (int i = 0; i < slots_; ++i)
        if (std::abs(PlaceOf(i) - position) < 0.12f) return i;
    return -1;
}

void HarbourBelt::Update() {
    float step = speed_ * Clock::Delta();
    if (step == 0 || !way_) return;
    for (int i = 0; i < slots_; ++i) {
        // Where the way begins again, finished crates leave and raw ones come.
        bool passes = PlaceOf(i) + step >= way_->Length();
        auto& crate = crates_[size_t(i)];
        if (!passes || start_ > 0) continue;
        if (crate && crate->Name() != crate_) crate->Destroy();
        if (!crate && Random::Shared().Range(0.0f, 1.0f) <= filled_) crate = Templates::Build(crate_, Object());
    }
    offset_ = Wrap(offset_ + step, way_->Length() - start_);
    if (Model* belt = Object()->Get<Model>()) belt->SetTextureOffset({0, Wrap(belt->TextureOffset().y + step, 1000)});
    for (int i = 0; i < slots_; ++i)
        if (GameObject* crate = crates_[size_t(i)].Get()) {
            float place = PlaceOf(i);
            crate->SetPosition(way_->PointAt(place));
            crate->SetRotation(Math::LookRotation(way_->DirectionAt(place)) * Math::FromEuler({0, -90, 0}));
        }
}

GameObject* HarbourBelt::CrateAt(float position, const std::string& kind) const {
    int slot = SlotAt(position);
    GameObject* crate = slot < 0 ? nullptr : crates_[size_t(slot)].Get();
    return crate && crate->Name() == kind ? crate : nullptr;
}

void HarbourBelt::Take(GameObject* crate) {
    for (auto& c : crates_)
        if (c == crate) c.Clear();
}

bool HarbourBelt::Give(float position, GameObject* crate) {
    int slot = SlotAt(position);
    if (slot < 0 || crates_[size_t(slot)]) return false;
    crates_[size_t(slot)] = crate;
    crate->SetParent(Object());
    return true;
}

// ---------------------------------------------------------------- water
void HarbourShip::OnEnable() { Sail(); }

Routine HarbourShip::Sail() {
    co_await NextFrame();  // until all have started
    Follower* ride = Object()->Get<Follower>();
    ride->SetWay(berth_.Get(), berth_->Length());
    ride->SetSpeed(0);
    for (;;) {
        HarbourCrane* crane = crane_ ? crane_->Get<HarbourCrane>() : nullptr;
        if (crane) crane->Swing();
        co_await Seconds(9);
        // Out along the long way, stern first away from the quay, and in again to the berth.
        ride->SetWay(sea_.Get(), sea_->Length());
        ride->SetSpeed(-4);
        co_await Until([ride] { return ride->Position() <= 0; });
        co_await Seconds(1.5f);
        ride->SetWay(berth_.Get(), 0);
        ride->SetSpeed(3);
        co_await Until([this, ride] { return ride->Position() >= berth_->Length(); });
        ride->SetSpeed(0);
    }
}

void HarbourCrane::Start() { Object()->Find("Rotor")->SetLocalAngles({0, -180, 0}); }
void HarbourCrane::Swing() {
    if (!busy_) Unload();
}

Routine HarbourCrane::Unload() {
    busy_ = true;
    GameObject* rotor = Object()->Find("Rotor");
    for (int trip = 0; trip < 2; ++trip)
        for (float to : {0.0f, -180.0f}) {
            float from = -180 - to;
            for (float t = 0; t < 1;) {
                t = std::min(1.0f, t + Clock::Delta() / 1.6f);
                rotor->SetLocalAngles({0, Math::Lerp(from, to, t * t * (3 - 2 * t)), 0});
                co_await NextFrame();
            }
            co_await Seconds(0.6f);
        }
    busy_ = false;
}

void HarbourBob::Awake() {
    rest_ = Object()->LocalPosition();
    turn_ = Object()->LocalRotation();
}
void HarbourBob::Update() {
    float t = float(Clock::Now()) + float(Object()->InstanceId() % 17);
    Object()->SetLocalPosition(rest_ + Vector3(0, 0.07f * std::sin(t * 1.3f), 0));
    Object()->SetLocalRotation(turn_ * Math::FromEuler({1.1f * std::sin(t * 0.9f), 0, 1.6f * std::sin(t * 1.1f)}));
}

void HarbourHeap::Start() {
    for (int i = 0; i < count_; ++i) {
        int x = i % int(grid_.x), z = i / int(grid_.x) % int(grid_.z), y = i / int(grid_.x * grid_.z);
        if (GameObject* crate = Templates::Build(crate_, Object())) crate->SetLocalPosition(gap_ * Vector3(x, y, z));
    }
}

// ---------------------------------------------------------------- machines and people
void HarbourMachine::Start() {
    int id = std::atoi(Object()->Name().c_str() + std::strlen("Machine"));
    model_ = DataStatic::player() ? DataStatic::player()->GetMachineById(id) : nullptr;
    if (model_) model_->Register(this);
    EvtDispatcher::AddListener(Events::OnMachineUnlock, {this, &HarbourMachine::Show}, false);
    Show();
}
bool HarbourMachine::IsBuilt() const { return !model_ || model_->IsUnlocked(); }

void HarbourMachine::Show() {
    Model& model = *look_->Object()->Get<Model>();
    model.SetGrey(!IsBuilt());
    model.SetTint(IsBuilt() ? Color{1, 1, 1, 1} : Color{1.25f, 1.25f, 1.25f, 1});
    if (!IsBuilt()) look_->Play("idle", 0);
}

void HarbourMachine::OnWorldTap(Vector3) {
    if (!model_) return;
    if (IsBuilt()) MachinePanel::OpenPanel(this);
    else MachineBuildPanel::AddMachineBuildPanel(*model_);
}
void HarbourCover::Start() {
    EvtDispatcher::AddListener(Events::OnWharfUnlock, {this, &HarbourCover::Show}, false);
    Show();
}
void HarbourCover::Show() {
    PlayerModel* player = DataStatic::player();
    WharfModel* wharf = player ? player->GetWharfById(wharf_) : nullptr;
    bool isBuilt = !wharf || wharf->IsUnlock();
    Object()->SetActive(!isBuilt);
    for (const auto& hidden : hides_) hidden->SetActive(isBuilt);
}
BigInteger HarbourCover::Price() const { return DataStatic::player()->GetWharfById(wharf_)->GetUnlockCost(); }
void HarbourCover::OnWorldTap(Vector3) { MachineBuildPanel::AddMachineBuildPanel(*DataStatic::player()->GetWharfById(wharf_)); }

void HarbourMachine::Work(bool on) {
    if (look_) look_->Play(on ? "work" : "idle", 1, 0.2f);
}

// Who was switched off on his way begins anew.
static void EmptyHand(GameObject* who) {
    for (GameObject* crate : who->Find("Hand")->Children()) crate->Destroy();
}

static void Face(GameObject* who, Vector3 place) {
    Vector3 way = place - who->Position();
    way.y = 0;
    if (glm::length(way) > 0.01f) Tweens::LocalRotate(who, {0, Math::ToEuler(Math::LookRotation(way)).y, 0}, 0.25f);
}

static void Hold(GameObject* who, GameObject* crate) {
    crate->SetParent(who->Find("Hand"));
    Tweens::LocalMove(crate, {0, 0, 0}, 0.25f);
    Tweens::LocalRotate(crate, {0, 0, 0}, 0.25f);
}

void HarbourWorker::Start() {
    home_ = Object()->Position();
}

Routine HarbourWorker::Work() {
    Object()->Get<Model>()->SetVisible(false);  // hired with the machine
    co_await NextFrame();
    EmptyHand(Object());
    ClipPlayer* clips = Object()->Get<ClipPlayer>();
    NavAgent* legs = Object()->Get<NavAgent>();
    Vector3 belt = home_ + Object()->Forward();
    co_await Until([this] { return machine_->IsBuilt(); });
    machine_->Work(false);
    Object()->Get<Model>()->SetVisible(true);
    for (;;) {
        co_await Until([this] { return belt_->CrateAt(take_, raw_) != nullptr; });
        GameObject* crate = belt_->CrateAt(take_, raw_);
        belt_->Take(crate);
        clips->Play("pick", 1, 0.1f);
        Hold(Object(), crate);
        co_await Seconds(0.45f);
        clips->Play("carry_idle", 1, 0.15f);
        Face(Object(), machine_->Object()->Position());
        co_await Seconds(0.3f);
        clips->Play("put", 1, 0.1f);
        Tweens::Scale(crate, 0.01f, 0.4f);
        co_await Seconds(0.4f);
        crate->Destroy();
        machine_->Work(true);
        clips->Play("work", 1, 0.2f);
        co_await Seconds(3);
        machine_->Work(false);
        crate = Templates::Build(done_, Object()->Find("Hand"));
        if (!crate) co_return;
        crate->SetLocalScale(Vector3(0.01f));
        Tweens::Scale(crate, 1.0f, 0.3f);
        clips->Play("carry", 1, 0.2f);
        co_await legs->Walk(putOff_);
        Face(Object(), putOff_ + belt - home_);
        clips->Play("carry_idle", 1, 0.15f);
        co_await Until([this, crate] { return belt_->Give(give_, crate); });
        clips->Play("walk", 1, 0.15f);
        co_await legs->Walk(home_);
        Face(Object(), belt);
        clips->Play("idle", 1, 0.2f);
    }
}

void HarbourPorter::OnEnable() { Carry(); }

Routine HarbourPorter::Carry() {
    ClipPlayer* clips = Object()->Get<ClipPlayer>();
    NavAgent* legs = Object()->Get<NavAgent>();
    GameObject* me = Object();
    EmptyHand(me);
    co_await Seconds(wait_);
    for (;;) {
        clips->Play("walk", 1, 0.15f);
        co_await legs->Walk(from_);
        GameObject* crate = Templates::Build(crate_, me->Find("Hand"));
        if (!crate) co_return;
        clips->Play("pick", 1, 0.1f);
        co_await Seconds(0.5f);
        clips->Play("carry", 1, 0.15f);
        co_await legs->Walk(to_);
        clips->Play("put", 1, 0.1f);
        co_await Seconds(0.4f);
        crate->Destroy();
        co_await Seconds(0.8f);
    }
}

// ---------------------------------------------------------------- trade
void HarbourTrade::Start() {
    for (HarbourMachine* machine : Scenes::FindAll<HarbourMachine>(true)) machines_.push_back(machine);
    for (HarbourCover* hall : Scenes::FindAll<HarbourCover>(true)) halls_.push_back(hall);
}

void HarbourTrade::Update() {
    PlayerModel* player = DataStatic::player();
    time_ += Clock::Delta();
    if (!player || time_ < PayGap) return;
    BigInteger earned = NumberUtils::MultiFloat(player->GetAllMachineIncomePerMin(), time_ / 60);
    time_ = 0;
    if (earned.Sign() > 0) player->SetMoney(player->GetMoney() + earned, false);
}

// A bubble stays over its machine, whatever the camera does; near the picture's edges and the bars it keeps inside, and it
// leaves together with its machine.
void HarbourTrade::Pin(GameObject& bubble, GameObject* over) {
    const WorldCamera* camera = WorldCamera::Active();
    bubble.SetActive(over && camera);
    if (!over || !camera) return;
    constexpr float Top = 214, Bottom = 300, Gone = 130;  // design units: room for the bars, and how far it strays
    float unit = Canvas::WorldPerUnit();
    Vector2 tip = camera->WorldToUi(over->Find("Spots/Bubble")->Position()) / unit, half = Canvas::ScreenUnits() * 0.5f;
    // At the sides it stays beside the buttons, and comes near the edge only between the upper and the lower ones.
    auto side = [&](float upperButtons) {
        float room = std::min(half.y - tip.y - upperButtons, tip.y + half.y - 400);
        return Math::Lerp(210, 100, std::clamp(room / 50, 0.0f, 1.0f));
    };
    float left = side(460), right = side(310);
    if (bubble.Parent()->Rect()->MirrorsChildren()) std::swap(left, right);
    Vector2 place(std::clamp(tip.x, left - half.x, half.x - right), std::clamp(tip.y, Bottom - half.y, half.y - Top));
    bubble.SetActive(glm::distance(place, tip) < Gone);
    float bob = 4 * std::sin(float(Clock::Now()) * 2 * Math::Pi / 1.2f);
    bubble.SetPosition({place.x * unit, (place.y + bob) * unit, 0});
    bubble.SetLocalScale(Vector3(std::clamp(30 / camera->Size(), 0.65f, 1.0f)));
}

void HarbourTrade::Lead(GameObject& bubble, Ref<GameObject> HarbourTrade::*to) {
    bubble.Get<Button>()->OnClick().Add({this, [this, to] {
                                             if (this->*to) (this->*to)->Get<IWorldTap>()->OnWorldTap({});
                                         }});
}

void HarbourTrade::LateUpdate() {
    GameObject* root = Mgr::uiMgr()->GetUIRoot();
    GameObject* bubbles = root ? root->Find("MainPanel/BubbleNode") : nullptr;
    if (!bubbles) return;
    GameObject *pays = bubbles->Find("MachineTimeBubble"), *costs = bubbles->Find("MachinePriceBubble");
    if (bubbles_ != bubbles) {
        bubbles_ = bubbles;
        Lead(*pays, &HarbourTrade::newest_);
        Lead(*costs, &HarbourTrade::next_);
    }
    HarbourMachine* newest = nullptr;
    GameObject* next = nullptr;  // what can be built: a machine, or else the next hall
    BigInteger price;
    for (const auto& machine : machines_) {
        if (!machine || !machine->Object()->ActiveInHierarchy() || !machine->Machine()) continue;
        if (machine->IsBuilt()) newest = machine.Get();
        else if (!next) next = machine->Object(), price = machine->Machine()->GetUnlockCost();
    }
    for (const auto& hall : halls_)
        if (!next && hall && hall->Object()->ActiveInHierarchy()) next = hall->Object(), price = hall->Price();
    newest_ = newest ? newest->Object() : nullptr;
    next_ = next;
    Pin(*pays, newest_.Get());
    Pin(*costs, next);
    if (newest) {
        pays->Find("Icon")->Get<Image>()->SetSprite(newest->Machine()->CurIconImg());
        pays->Find("Time")->Get<Text>()->SetText(fmt::format("0:{:02}", int(std::ceil(PayGap - time_))));
        pays->Find("Progress")->Get<Bar>()->SetValue(time_ / PayGap);
    }
    if (next) costs->Find("Cost/Price")->Get<Text>()->SetText(StringUtils::GetNumStr(price));
}
