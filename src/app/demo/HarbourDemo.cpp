#include "app/demo/HarbourDemo.h"

#include "engine/data/Fields.h"
#include "engine/physics/Collider.h"
#include "engine/platform/Device.h"
#include "engine/render/WorldCamera.h"
#include "engine/time/Clock.h"
#include "engine/ui/Widget.h"
#include "models/neighbours/Neighbour.h"

FIELDS_OF(HarbourCamera, Component, bounds_, sizes_, whole_)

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
