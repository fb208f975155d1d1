#include "world/presentation/AmbientMovers.h"

#include "core/OrrinExtension.h"
#include "data/records/SaveStatic.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/anim/MovingPart.h"
#include "engine/audio/Audio.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/render/Model.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Widget.h"

FIELDS_OF(Rotate, Component, speed_)
FIELDS_OF(RandomAngle, Component)
FIELDS_OF(FaceToForwardCom, Component)
FIELDS_OF(WorksForShowCom, Component, clip_)
FIELDS_OF(TreeControllerCom, Component, leafNameContain_)
FIELDS_OF(AlternatelyFlashCom, Component, GroupRoot, SpaceTime)
FIELDS_OF(CableCarCom, Component, m_cableCar, m_totalTime, length_, m_totalCars)
FIELDS_OF(SeagullCom, Component)
FIELDS_OF(LoopBackgroundControlCom, Component, drift_)
FIELDS_OF(ShipUvScroll, Component, speed_)
FIELDS_OF(ExclaimCom, Component, small_, big_)

static float Chance(float from, float to) { return Random::Shared().Range(from, to); }

void Rotate::Update() { Object()->SetAngles(Object()->Angles() + Vector3(0, speed_ * Clock::Delta(), 0)); }

void RandomAngle::Turn() {
    for (GameObject* child : Object()->Children()) {
        float x = Chance(-180, 180), y = Chance(-180, 180), z = Chance(-180, 180);
        child->SetLocalAngles({x, y, z});
    }
}

void FaceToForwardCom::Update() {
    Vector3 now = Object()->Position(), way = now - last_;
    if (last_ != Vector3(0) && glm::dot(way, way) >= 1e-10f) OrrinExtension::LookAtXZ(Object(), now + way);
    last_ = now;
}

void WorksForShowCom::Start() { player_ = Object()->GetInChildren<ClipPlayer>(); }
void WorksForShowCom::Update() {
    if (player_ && !player_->IsPlaying()) player_->Play(clip_);
}

void TreeControllerCom::Start() {
    Object()->ForSubtree([this](GameObject* part) {
        if (part->Name().find(leafNameContain_) == std::string::npos) return;
        float x = Chance(1, 2.5f), z = Chance(1, 2.5f);
        part->SetLocalAngles({x, 0, z});
        Tweens::LocalRotate(part, {-x, 0, -z}, Chance(2.5f, 4)).SetEase(Ease::InOutSine).SetLoops(-1, Loop::Yoyo);
    });
}

void AlternatelyFlashCom::OnEnable() {
    if (GroupRoot) Flash();
}
Routine AlternatelyFlashCom::Flash() {
    for (int phase = 0;; phase ^= 1) {
        for (int i = 0; i < GroupRoot->ChildCount(); ++i)
            if (auto* lamp = GroupRoot->Child(i)->Get<Model>()) lamp->SetTint(i % 2 == phase ? Color(1, 1, 1, 1) : Color(0.35f, 0.35f, 0.4f, 1));
        co_await Seconds(SpaceTime);
    }
}

void CableCarCom::Start() {
    constexpr int Most = 100;
    if (!m_cableCar || Object()->IsChildOf(m_cableCar.Get())) return Log::Error("m_cableCar not set");
    for (int i = 0; i < std::min(m_totalCars, Most); ++i) {
        GameObject* car = m_cableCar->Clone(Object());
        car->SetActive(true);
        Tweens::LocalMove(car, {0, 0, length_}, m_totalTime, Tweens::Z).SetEase(Ease::Linear).SetLoops(-1).SetDelay(float(i) * m_totalTime / float(m_totalCars));
    }
}

void SeagullCom::Awake() { cry_ = TimeCounter(Chance(3, 10), 0); }
void SeagullCom::Update() {
    cry_.Step(Clock::Delta());
    if (!cry_.IsFinish()) return;
    cry_ = TimeCounter(Chance(7, 15), 0);
    if (!SaveStatic::GetSettinginfoSound()) return;
    Audio::Get().Play(fmt::format("gull{}", Random::Shared().Range(1, 4)), {.volume = 0.3f * SaveStatic::GetSettinginfoSoundAdjust(), .place = Mixer::Place{Object()->Position()}});
}

void LoopBackgroundControlCom::Fade(float endValue, float fadeTime) {
    if (auto* picture = Object()->Get<RawImage>()) Tweens::Fade(picture, endValue, fadeTime).SetUnscaled();
}
void LoopBackgroundControlCom::Update() {
    auto* picture = Object()->Get<RawImage>();
    if (!picture) return;
    Rect part = picture->UvRect();
    part.x = std::fmod(part.x + drift_.x * Clock::RealDelta(), 1.0f);
    part.y = std::fmod(part.y + drift_.y * Clock::RealDelta(), 1.0f);
    picture->SetUvRect(part);
}

void ShipUvScroll::Update() {
    auto* hull = open_ ? Object()->Get<Model>() : nullptr;
    if (hull) hull->SetTextureOffset(hull->TextureOffset() + Vector2(0, speed_ * Clock::Delta()));
}

void ExclaimCom::Init() {
    for (const auto& mark : {small_, big_})
        if (mark) mark->SetActive(false);
}
void ExclaimCom::Play(bool isSmall) {
    last_ = isSmall ? small_ : big_;
    if (last_) last_->SetActive(true);
    Hide();
}
Routine ExclaimCom::Hide() {
    Ref<GameObject> mark = last_;
    co_await Seconds(1);
    if (mark) mark->SetActive(false);
}
