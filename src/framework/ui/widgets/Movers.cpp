#include "framework/ui/widgets/Movers.h"

#include "engine/Context.h"
#include "engine/data/Fields.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"

FIELDS_OF(Spins, Component, speed_)
FIELDS_OF(Drifts, Component, speed_)
FIELDS_OF(Rises, Component, height_, seconds_)
FIELDS_OF(Beckons, Component, way_, seconds_, yields_)
FIELDS_OF(PopsIn, Component, seconds_, gap_, from_)
FIELDS_OF(Breathes, Component, seconds_)
FIELDS_OF(LappingWave, Component, seconds_, way_)
FIELDS_OF(FollowsButton, Component, button_)

void Spins::Update() { Object()->SetLocalAngles({0, 0, std::fmod(Object()->LocalAngles().z + speed_ * Clock::RealDelta(), 360.0f)}); }

void Drifts::Update() {
    UiRect *rect = Object()->Rect(), *around = Object()->Parent() ? Object()->Parent()->Rect() : nullptr;
    if (!rect || !around) return;
    Vector2 at = rect->AnchoredPosition();
    float edge = (around->Size().x + rect->Size().x) / 2;
    at.x += speed_ * Clock::RealDelta();
    if (std::abs(at.x) > edge) at.x = at.x > 0 ? -edge : edge;
    rect->SetAnchoredPosition(at);
}

void Rises::OnEnable() {
    Tweens::AnchorMove(Object(), Object()->Rect()->AnchoredPosition() + Vector2(0, height_), seconds_)
        .SetEase(Ease::OutCubic)
        .SetUnscaled()
        .OnComplete({this, [this] { onArrived_(); }});
}
void Rises::Stop() { Tweens::KillAll(Object()); }

namespace {
struct Hands {
    std::vector<Ref<Beckons>> shown;  // in the order in which they appeared, but those that yield come first
};
bool IsOnScreen(const GameObject& hand) {
    constexpr float High = 10;  // height of the screen in UI world units
    Vector3 at = hand.Position();
    return std::abs(at.y) < High / 2 && std::abs(at.x) < High / 2 * Canvas::ScreenUnits().x / Canvas::ScreenUnits().y;
}
}  // namespace

bool Beckons::IsHand() const {
    Image* picture = Object()->Get<Image>();
    return picture && picture->SpriteName() == "hand";
}

void Beckons::OnEnable() {
    auto& shown = Context::Of<Hands>().shown;
    if (IsHand()) shown.insert(yields_ ? shown.begin() : shown.end(), this);
    rest_ = Object()->Rect()->AnchoredPosition();
    turn_ = Object()->LocalAngles();
    // In a mirrored layout, also mirror the hand or arrow.
    if (const GameObject* frame = Object()->Parent(); frame && frame->Rect() && frame->Rect()->MirrorsChildren()) Object()->SetLocalAngles(turn_ + Vector3(0, 180, 0));
    Tweens::AnchorMove(Object(), rest_ + way_, seconds_).SetEase(Ease::InOutSine).SetLoops(-1, Loop::Yoyo).SetUnscaled();
}
void Beckons::Update() {
    if (!IsHand()) return;
    const auto& hands = Context::Of<Hands>().shown;
    auto newest = std::find_if(hands.rbegin(), hands.rend(), [](const Ref<Beckons>& hand) { return hand && IsOnScreen(*hand->Object()); });
    Object()->Get<Image>()->SetEnabled(newest == hands.rend() || *newest == this);
}
void Beckons::OnDisable() {
    std::erase_if(Context::Of<Hands>().shown, [this](const Ref<Beckons>& hand) { return !hand || hand == this; });
    Tweens::KillAll(Object());
    Object()->Rect()->SetAnchoredPosition(rest_);
    Object()->SetLocalAngles(turn_);
}

void PopsIn::OnEnable() { Replay(gap_ * float(Object()->SiblingIndex())); }
void PopsIn::Replay(float delay) {
    Tweens::KillAll(Object());
    Object()->SetLocalScale(Vector3(from_));
    const bool shrinks = from_ > 1;
    Tweens::Scale(Object(), 1, seconds_).SetEase(shrinks ? Ease::Linear : Ease::OutBack).SetDelay(delay).SetUnscaled().OnComplete({this, [this] { onArrived_(); }});
    if (!shrinks) return;
    auto* group = Object()->GetOrAdd<CanvasGroup>();
    group->SetAlpha(0);
    Tweens::Fade(group, 1, seconds_).SetEase(Ease::Linear).SetDelay(delay).SetUnscaled();
}

void Breathes::Update() {
    time_ = std::fmod(time_ + Clock::RealDelta(), 4 * seconds_);
    float breath = std::sin(time_ / seconds_ * 2 * Math::Pi);
    Object()->SetLocalScale({1 - 0.008f * breath, 1 + 0.02f * breath, 1.0f});
    Object()->SetLocalAngles({0.0f, 0.0f, 1.6f * std::sin(time_ / seconds_ * Math::Pi / 2)});
}

void LappingWave::Awake() {
    rest_ = Object()->Rect()->AnchoredPosition();
    time_ = 0.618f * seconds_ * float(Object()->SiblingIndex());
}
void LappingWave::Update() {
    time_ = std::fmod(time_ + Clock::RealDelta(), seconds_);
    float part = time_ / seconds_;
    Object()->Rect()->SetAnchoredPosition(rest_ + Vector2(way_ * (part - 0.5f), 0));
    if (auto* wave = Object()->Get<Image>()) wave->SetColor({1, 1, 1, std::min(1.0f, 1.5f * std::sin(part * Math::Pi))});
}

void FollowsButton::LateUpdate() {
    if (!button_) return;
    GameObject* below = button_->Object();
    if (!std::exchange(measured_, true)) offset_ = Object()->LocalPosition() - below->LocalPosition();
    Vector3 at = below->LocalPosition() + offset_ * below->LocalScale();
    at.y -= button_->PressDepth();
    if (at != Object()->LocalPosition()) Object()->SetLocalPosition(at);
    if (below->LocalScale() != Object()->LocalScale()) Object()->SetLocalScale(below->LocalScale());
}
