#include "world/logistics/FishingNetCom.h"

#include "core/BaseState.h"
#include "core/OrrinExtension.h"
#include "engine/anim/Animator.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "world/logistics/ObjectHeap.h"

FIELDS_OF(FishController, Component, isFake_, sizes_)
FIELDS_OF(FishingNetCom, Component, target_, distance_)
FIELDS_OF(FishCom, BaseFSMCom)

static float Any(float from, float to) { return Random::Shared().Range(from, to); }

// ---------------------------------------------------------------- fish
namespace {
struct SeafoodIdleState : BaseState {
    FishCom& fish;
    explicit SeafoodIdleState(FishCom& fish) : fish(fish) {}
    void Enter() override { fish.SpeedLv1(); }
    void Execute() override {}
    void Exit() override {}
};

// The fish flies over the rim into the net and is destroyed.
struct SeafoodCatchedState : BaseState {
    FishCom& fish;
    Vector3 pos;
    SeafoodCatchedState(FishCom& fish, FishingNetCom& net) : fish(fish), pos(net.ColliderCenter()) { fish.Object()->SetParent(net.CatchedFish()); }
    void Enter() override {
        GameObject* body = fish.Object();
        Tweens::KillAll(body);
        Vector3 from = body->LocalPosition(), to = pos + Vector3{Any(-0.025f, 0.025f), Any(0, 2), Any(-0.025f, 0.025f)};
        Tweens::Path(body, {from, (from + to) / 2.0f + Vector3(0, 2, 0), to}, 0.6f, {.orientToPath = true, .local = true}).OnComplete({body, [body] { body->Destroy(); }});
    }
    void Execute() override {}
    void Exit() override {}
};
}  // namespace

void FishCom::Init() {
    if (GameObject* looks = Object()->Find("Fish_Mesh"); looks && looks->ChildCount() > 0) {
        GameObject* chosen = looks->Child(Random::Shared().Range(0, looks->ChildCount()));
        chosen->SetActive(true);
        for (GameObject* look : looks->Children())
            if (look != chosen) look->Destroy();
    }
    SwimUp();
}
void FishCom::SetSpeed(bool lv2, bool lv3) {
    auto* animator = Object()->GetInChildren<Animator>();
    if (!animator) return;
    animator->SetBool("lv2", lv2);
    animator->SetBool("lv3", lv3);
}

void FishCom::SwimUp() {
    constexpr float Depth = -4;
    Vector3 place = Object()->Position();
    Object()->SetPosition({place.x, Depth, place.z});
    Tweens::Move(Object(), place, Any(0.4f, 1.2f)).OnComplete({this, &FishCom::ChangeIdleState});
}
void FishCom::ChangeIdleState() { ChangeState(std::make_shared<SeafoodIdleState>(*this)); }
void FishCom::ChangeCatchedState(FishingNetCom& net) {
    ChangeState(std::make_shared<SeafoodCatchedState>(*this, net));
    fsm->Update();
}
void FishCom::OnClearCatchedFish() { EvtDispatcher::Trigger(Events::OnClearCatchedFish, {this}); }

// ---------------------------------------------------------------- school
static GameObject* MakeFish(GameObject* parent) { return Need<GameObject>(Templates::Build("SchoolFish", parent)); }

void FishController::Init(int id) {
    constexpr int Many = 100;
    id_ = id;
    if (GameObject* place = Object()->Find("defaultPos")) {
        middle_.x = place->LocalPosition().x;
        middle_.z = place->LocalPosition().z;
    }
    float length = isFake_ ? 4 : 20, width = isFake_ ? 20 : 40;
    for (int i = 0; i < Many; ++i) {
        GameObject* fish = MakeFish(Object());
        fish->SetLocalPosition(middle_ + Vector3{Any(-length, length), 0, Any(-width, width)});
        fish->SetLocalScale(Vector3(sizes_[size_t(Random::Shared().Range(0, int(sizes_.size())))]));
        fish->Get<BoxCollider>()->SetEnabled(!isFake_);
        fish->Get<FishCom>()->Init();
    }
    EvtDispatcher::AddListener(Events::OnClearCatchedFish, {this, &FishController::OnClearCatchedFish});
}

// [fish]
void FishController::OnClearCatchedFish(const EventArgs& args) {
    auto* fish = args.Get<FishCom*>(0);
    if (!fish || fish->Object()->Parent() != Object()) return;
    fish->Object()->SetLocalPosition(middle_ + Vector3{Any(-22, 22), 0, Any(-2, 2)});
    fish->Object()->SetLocalScale(Vector3(Any(1, 1.8f)));
    fish->Object()->SetActive(true);
    fish->Object()->Get<BoxCollider>()->SetEnabled(true);
    fish->SwimUp();
}

// ---------------------------------------------------------------- net
FishingNetCom::FishingNetCom() = default;
FishingNetCom::~FishingNetCom() = default;

// A closed net neither moves nor catches.
void FishingNetCom::Awake() {
    SetEnabled(false);
    height_ = Object()->Position().y;
    net_ = Object()->Find("FishingNet");
    if (net_) net_->SetActive(false);
    if (auto* box = Object()->Get<BoxCollider>()) box->SetEnabled(false);
    GameObject* piles = Object()->Find("FishPos");
    heapRoot_ = piles && piles->ChildCount() > 0 ? piles->Child(0) : nullptr;
    heap_ = std::make_unique<ObjectHeap>(heapRoot_.Get());
    if (heapRoot_) heapRoot_->SetActive(false);
}

// The net follows its target at a fixed distance and stays on the side where it was.
void FishingNetCom::Update() {
    if (!target_) return;
    Vector3 to = target_->Position();
    to.y = height_;
    Vector3 back = Object()->Position() - to;
    OrrinExtension::LookAtXZLerp(Object(), to, 0.03f);
    float away = glm::length(back);
    Object()->SetPosition(to + (away > 1e-5f ? back / away * distance_ : Vector3(0)));
}

void FishingNetCom::ShowNet(bool open) {
    auto* box = Object()->Get<BoxCollider>();
    if (!net_ || !box) return;
    SetEnabled(open);
    net_->SetActive(open);
    if (!open) {
        CatchedFish()->SetActive(false);
        return box->SetEnabled(false);
    }
    net_->SetAngles({31, 180, 0});
    Tweens::LocalRotate(net_.Get(), {-13.4f, 180, 0}, 0.4f).OnComplete({this, [this, box] {
        box->SetEnabled(true);
        CatchedFish()->SetActive(true);
    }});
}

GameObject* FishingNetCom::CatchedFish() {
    if (!catch_) {
        catch_ = GameObject::Create("CatchFish", Object());
        catch_->SetActive(false);
    }
    return catch_.Get();
}

void FishingNetCom::OnTriggerEnter(Collider& other) {
    auto* fish = other.Object()->Get<FishCom>();
    if (!fish) return;
    other.SetEnabled(false);
    fish->ChangeCatchedState(*this);
    for (int i = 0; i < 2; ++i) heap_->AddObject();
}

void FishingNetCom::OnAddFish() {
    heap_->AddObject({this, [this] {
        GameObject* fish = MakeFish(nullptr);
        fish->SetPosition(heapRoot_->Position() + Vector3{Random::Shared().Range(-2, 3), 0, Random::Shared().Range(-2, 3)});
        fish->SetLocalScale(Vector3(Any(1.5f, 1.8f)));
        fish->Get<FishCom>()->ChangeCatchedState(*this);
    }});
}
