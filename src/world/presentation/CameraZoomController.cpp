#include "world/presentation/CameraZoomController.h"

#include "engine/data/Fields.h"
#include "engine/platform/Device.h"
#include "engine/render/WorldCamera.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "world/presentation/CameraMovementController.h"

FIELDS_OF(CameraZoomController, Component, zoom_)

void CameraZoomController::Awake() {
    Fit();
    Device::OnScreenChanged().Add({this, &CameraZoomController::Fit});
}
void CameraZoomController::Start() { Gestures::OnPinch().Add({this, &CameraZoomController::OnPinch}); }

WorldCamera& CameraZoomController::Camera() const { return *Need<WorldCamera>(Object()); }
float CameraZoomController::DistanceToGround() const { return (Camera().Far() - Camera().Near()) * 0.3f; }

void CameraZoomController::Fit() {
    Vector2 screen = Device::ScreenSize();
    float size = Camera().Size() / tall_;
    tall_ = std::max(1.0f, screen.y / screen.x * 9 / 16);
    Camera().SetSize(size * tall_);
}

// ---------------------------------------------------------------- sizes
float CameraZoomController::Size() const { return savedSize_.value_or(Camera().Size() / tall_); }
void CameraZoomController::SetSize(float size) {
    if (savedSize_) savedSize_ = size;
    else Camera().SetSize(size * tall_);
}
float CameraZoomController::SizeOf(float zoomFactor) const { return Math::Lerp(zoom_.x, zoom_.y, Math::Clamp01(zoomFactor)); }
float CameraZoomController::CurrentZoomFactor() const { return (Size() - zoom_.x) / (zoom_.y - zoom_.x); }

Tween& CameraZoomController::GlideToSize(float size, float duration) {
    glide_.Kill();
    isInZoom_ = false;
    glide_ = Tweens::Number(Size(), size, duration, {this, &CameraZoomController::SetSize});
    return glide_;
}

void CameraZoomController::SetZoomAnimated(float zoomFactor, float duration, Callback<void()> completeCallback) {
    GlideToSize(SizeOf(zoomFactor), duration).OnComplete({this, [this, completeCallback] {
                                                              isInZoom_ = false;
                                                              completeCallback();
                                                          }});
    isInZoom_ = duration > 2;
}

void CameraZoomController::StopZoomAnimated() {
    if (std::exchange(isInZoom_, false)) glide_.Kill();
}

void CameraZoomController::SetMinZoom() {
    if (isInZoom_ || savedSize_) return;
    savedSize_ = Size();
    Camera().SetSize(zoom_.x * tall_);
}
void CameraZoomController::ResetZoom() {
    if (!savedSize_) return;
    float size = *std::exchange(savedSize_, std::nullopt);
    SetSize(size);
}

// ---------------------------------------------------------------- fingers
void CameraZoomController::OnPinch(const Gestures::Pinch& pinch) {
    constexpr float ZOOM_INVERSE_SPEED = 750;  // design units of finger movement from the nearest to the furthest zoom
    if (!canControl_ || !IsActiveAndEnabled()) return;
    const float opened = pinch.pixels * Canvas::ScreenUnits().y / Device::ScreenSize().y;
    auto* movement = Object()->Get<CameraMovementController>();
    const Vector3 ground = movement ? movement->GroundAt(pinch.middle) : Vector3(0);
    ZoomOut(opened / ZOOM_INVERSE_SPEED);
    if (movement) movement->Keep(ground, pinch.middle);
}
