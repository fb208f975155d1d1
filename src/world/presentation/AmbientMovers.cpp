#include "world/presentation/AmbientMovers.h"

#include "core/EvtDispatcher.h"
#include "core/OrrinExtension.h"
#include "data/records/SaveStatic.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/anim/MovingPart.h"
#include "engine/audio/Audio.h"
#include "engine/data/Fields.h"
#include "engine/nav/NavAgent.h"
#include "engine/numbers/Random.h"
#include "engine/render/Model.h"
#include "engine/render/ModelFile.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Widget.h"
#include "framework/GameAudioManager.h"
#include "framework/Mgr.h"
#include "world/market/ResidentCom.h"

FIELDS_OF(Rotate, Component, speed_)
FIELDS_OF(RandomAngle, Component)
FIELDS_OF(WheelsCom, Component)
FIELDS_OF(HauledRopeCom, Component, oneHand_)
FIELDS_OF(LookatFrontCom, Component)
FIELDS_OF(FaceToForwardCom, LookatFrontCom)
FIELDS_OF(ShowWorkerCom, Component, clip_)
FIELDS_OF(DrillWorkerCom, ShowWorkerCom)
FIELDS_OF(PickWorkerCom, ShowWorkerCom)
FIELDS_OF(TreeControllerCom, Component, animCurvy, treeNameStart, leafNameContain)
FIELDS_OF(AlternatelyFlashCom, Component, GroupRoot, SpaceTime)
FIELDS_OF(CableCarCom, Component, m_cableCar, m_totalTime, length_, m_totalCars)
FIELDS_OF(CableSingleCarCom, Component)
FIELDS_OF(SeagullCom, Component, clips_, sounds_)
FIELDS_OF(ShipUvScroll, Component, Open, m_SpeedV)
FIELDS_OF(ExclaimCom, Component, m_exclaim_1, m_exclaim_3)

static float RandomBetween(float from, float to) { return Random::Shared().Range(from, to); }

void Rotate::Update() { Object()->SetAngles(Object()->Angles() + Vector3(0, speed_ * Clock::Delta(), 0)); }

void RandomAngle::Rotate() {
    for (GameObject* child : Object()->Children()) {
        float x = RandomBetween(-180, 180), y = RandomBetween(-180, 180), z = RandomBetween(-180, 180);
        child->SetLocalAngles({x, y, z});
    }
}

void WheelsCom::Start() {
    const Model* model = Object()->Get<Model>();
    if (!model || !model->File()) return;
    for (const ModelPart& part : model->File()->parts) {
        if (!part.name.starts_with("Wheel")) continue;
        GameObject* wheel = GameObject::Create(part.name, Object());
        wheel->Add<MovingPart>();
        wheels_.push_back({wheel, wheel->LocalPosition().y});  // a wheel touches the ground, so its height is its radius
    }
    last_ = Object()->Position();
}
void WheelsCom::LateUpdate() {
    Vector3 now = Object()->Position(), way = now - last_;
    if (way == Vector3(0)) return;
    last_ = now;
    distance_ += glm::dot(way, Object()->Forward()) / Object()->WorldScale().y;
    for (const Wheel& wheel : wheels_)
        if (wheel.part) wheel.part->SetLocalAngles({Math::Degrees(std::fmod(distance_ / wheel.radius, 2 * Math::Pi)), 0, 0});
}

void HauledRopeCom::Start() {
    end_ = Object()->ToWorld({0, 0, 1});
    for (const char* arm : {"ArmR", "ArmL"}) {
        if (oneHand_ && !arms_.empty()) break;
        arms_.emplace_back(GameObject::Create(arm, Object()->Parent()))->Add<MovingPart>();
    }
}
void HauledRopeCom::LateUpdate() {
    constexpr Vector3 Grip{0, -0.86f, 0.05f};  // relative to the shoulder
    Vector3 hands(0);
    for (const auto& arm : arms_) hands += arm->ToWorld(Grip) / float(arms_.size());
    Object()->SetPosition(hands);
    Object()->SetRotation(Math::LookRotation(end_ - hands));
    Object()->SetLocalScale({1, 1, glm::distance(end_, hands)});
}

void LookatFrontCom::Start() { last_ = Object()->Position(); }
void LookatFrontCom::Update() {
    Vector3 now = Object()->Position(), way = now - last_;
    if (glm::dot(way, way) >= 1e-10f) OrrinExtension::LookAtXZ(Object(), now + way);
    last_ = now;
}

void ShowWorkerCom::Awake() { player_ = Object()->GetInChildren<ClipPlayer>(); }
void ShowWorkerCom::Update() {
    if (player_ && !player_->IsPlaying()) player_->Play(clip_);
}
void ShowWorkerCom::Play(const std::string& clip) {
    if (player_) player_->Play(clip);
}

void TreeControllerCom::Awake() {
    auto first = [](GameObject& parent, auto is) -> GameObject* {
        for (GameObject* child : parent.Children())
            if (is(child->Name())) return child;
        return nullptr;
    };
    GameObject* trees = first(*Object(), [this](const std::string& name) { return name.starts_with(treeNameStart); });
    if (!trees) return;
    for (GameObject* tree : trees->Children()) {
        GameObject* leaves = first(*tree, [this](const std::string& name) { return name.find(leafNameContain) != std::string::npos; });
        if (!leaves) continue;
        Vector3 lean{RandomBetween(3, 6), 0, RandomBetween(3, 6)}, rest = leaves->LocalAngles();
        leaves->SetLocalAngles(rest + lean);
        Tweens::LocalRotate(leaves, rest - lean, RandomBetween(8, 12) / 2).SetEase(animCurvy).SetLoops(-1, Loop::Yoyo);
    }
}

void AlternatelyFlashCom::OnEnable() {
    if (GroupRoot) Flash();
}
Routine AlternatelyFlashCom::Flash() {
    for (int phase = 0;; phase ^= 1) {
        for (int i = 0; i < GroupRoot->ChildCount(); ++i)
            if (auto* lamp = GroupRoot->Child(i)->Get<Model>()) lamp->SetTint(i % 2 == phase ? Color(1, 1, 1, 1) : Color(0.72f, 0.68f, 0.78f, 1));
        co_await Seconds(SpaceTime);
    }
}

void CableCarCom::Start() {
    if (!m_cableCar || Object()->IsChildOf(m_cableCar.Get())) return Log::Error("m_cableCar not set");
    for (int i = 0; i < m_totalCars; ++i) {
        GameObject* car = m_cableCar->Clone(Object());
        car->SetActive(true);
        if (auto* cabin = car->Get<CableSingleCarCom>()) cabin->Init();
        Tweens::LocalMove(car, {0, 0, length_}, m_totalTime, Tweens::Z).SetEase(Ease::Linear).SetLoops(-1).SetDelay(float(i) * StartGap());
    }
}

void CableSingleCarCom::Init() {
    for (auto* rider : Object()->GetAllInChildren<WorkerBaseCom>()) {
        if (RandomBetween(0, 1) < 0.5f) {
            rider->Object()->SetActive(false);
            continue;
        }
        rider->ChangeCurrentCharacter(ResidentCom::RandomLook());
        if (NavAgent* legs = rider->GetAgent()) legs->SetEnabled(false);
    }
}

void SeagullCom::Awake() {
    cry_ = TimeCounter(RandomBetween(3, 10), 0);
    auto hush = [this] {
        if (!SaveStatic::GetSettinginfoSound()) Hush();
    };
    EvtDispatcher::AddListener(Events::Control3DSound, {this, hush});
}
void SeagullCom::OnEnable() { Fly(); }
Routine SeagullCom::Fly() {
    auto* wings = Object()->Get<ClipPlayer>();
    co_await Seconds(1);
    while (wings && !clips_.empty()) {
        wings->Play(clips_[size_t(Random::Shared().Range(0, int(clips_.size())))], 1, 0.3f);
        co_await Seconds(3);
    }
}
void SeagullCom::Update() {
    constexpr float Volume = 0.3f, Carries = 25;  // Carries: metres up to which the cry has its full volume
    const Mixer::Emitter place{Object()->Position(), Carries};
    for (Mixer::Voice voice : voices_) Audio::Get().SetEmitter(voice, place);
    cry_.Step(Clock::Delta());
    if (!cry_.IsFinish()) return;
    cry_ = TimeCounter(RandomBetween(7, 15), 0);
    voices_.clear();
    if (!Mgr::audioMgr() || !SaveStatic::GetSettinginfoSound()) return;
    for (const std::string& sound : sounds_)
        voices_.push_back(Audio::Get().Play(Mgr::audioMgr()->NextVariant(sound), {.volume = Volume * SaveStatic::GetSettinginfoSoundAdjust(), .emitter = place}));
}
void SeagullCom::Hush() {
    for (Mixer::Voice voice : std::exchange(voices_, {})) Audio::Get().Stop(voice, 0.1f);
}

void ShipUvScroll::Update() {
    auto* hull = Open ? Object()->Get<Model>() : nullptr;
    if (hull) hull->SetTextureOffset(hull->TextureOffset() + Vector2(0, m_SpeedV * Clock::Delta()));
}

void ExclaimCom::Init() {
    for (const auto& mark : {m_exclaim_1, m_exclaim_3})
        if (mark) mark->SetActive(false);
}
void ExclaimCom::Play(bool IsExclaim1) {
    isSmallExclaim = IsExclaim1;
    if (const auto& mark = isSmallExclaim ? m_exclaim_1 : m_exclaim_3) mark->SetActive(true);
    Hide();
}
Routine ExclaimCom::Hide() {
    Ref<GameObject> mark = isSmallExclaim ? m_exclaim_1 : m_exclaim_3;
    co_await Seconds(1);
    if (mark) mark->SetActive(false);
}
