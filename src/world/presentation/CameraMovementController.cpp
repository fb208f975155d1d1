#include "world/presentation/CameraMovementController.h"

#include "core/EvtDispatcher.h"
#include "core/SupportBehavior.h"
#include "engine/Context.h"
#include "engine/data/Fields.h"
#include "engine/physics/Collider.h"
#include "engine/platform/Device.h"
#include "engine/render/WorldCamera.h"
#include "engine/scene/Need.h"
#include "engine/time/Clock.h"
#include "engine/ui/Fingers.h"
#include "engine/ui/Gestures.h"
#include "engine/ui/Widget.h"
#include "framework/AppStatic.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Sounds.h"
#include "models/interfaces/ITutorials.h"
#include "world/presentation/CameraZoomController.h"

FIELDS_OF(CameraMovementController, Component, bounds_, bay_, whole_, aside_, close_, rest_)

namespace {
struct Current {
    Ref<CameraMovementController> inst;
    std::optional<CameraMovementController::View> harbour;  // what the player looked at when they last left a harbour
    int chapter = 0;                                        // index of the chapter to which `harbour` belongs
};
constexpr float UsualZoom = 0.3f;
int Chapter() { return DataStatic::player() ? DataStatic::player()->GetCurrentChapterUseIndex() : 0; }
}  // namespace

CameraMovementController* CameraMovementController::inst() { return Context::Of<Current>().inst.Get(); }

// ---------------------------------------------------------------- set-up
void CameraMovementController::Awake() {
    Context::Of<Current>().inst = this;
    SetService<IWorldCamera>(this);
    zoom_ = Need<CameraZoomController>(Object());
}

void CameraMovementController::Start() {
    BeginPlay();
    Gestures::OnDrag().Add({this, &CameraMovementController::OnDrag});
    Gestures::OnDragEnd().Add({this, [this] { pan_ = Pan::None; }});
    Gestures::OnTouch().Add({this, &CameraMovementController::OnTouch});
    Gestures::OnTap().Add({this, &CameraMovementController::OnTap});
    if (AppStatic().GameType == GameType::Normal) EvtDispatcher::AddListener(Events::OnSceneChange, {this, &CameraMovementController::RememberHarbour});
}

void CameraMovementController::BeginPlay() {
    Vector3 middle = Ground();
    ::GameType world = AppStatic().GameType;
    zoom_->SetSize(world == GameType::NetFish ? 27 : world == GameType::LegoLand ? 100
                                                                                 : 50);
    if (world == GameType::Normal && !Service<ITutorials>().HasFinishNewerTutorial()) {  // show new players the first machine
        zoom_->SetSize(26);
        middle = {6.48f, 0, -18.43f};
    }
    const Vector2 screen = Device::ScreenSize();
    beganWithAll_ = screen.x > screen.y && whole_.w > 0;
    if (beganWithAll_) {
        zoom_->Limit(whole_.w * 1.5f);
        zoom_->SetSize(whole_.w);
        middle = Vector3(whole_);
    } else if (rest_ > 0) {
        zoom_->Limit(whole_.w);  // larger views can't be dragged, but a narrow window never shows the whole place
        zoom_->GlideToSize(rest_, 3).SetEase(Ease::InOutSine);
    }
    const Current& before = Context::Of<Current>();
    if (world == GameType::Normal && before.harbour && before.chapter == Chapter()) {  // the player returns to the harbour
        middle = before.harbour->ground;
        zoom_->RefreshZoom(before.harbour->zoom);
    }
    Object()->SetPosition(CameraPositionOver(middle));
}

void CameraMovementController::RememberHarbour() {
    Current& now = Context::Of<Current>();
    now.harbour = HomeView();
    now.chapter = Chapter();
}

// ---------------------------------------------------------------- positions
Vector3 CameraMovementController::Ground() const { return Ray{Object()->Position(), Object()->Forward()}.AtHeight(0); }

Vector3 CameraMovementController::InwardTarget(Vector3 point) const { return whole_.w > 0 ? glm::mix(point, Vector3(whole_), 0.35f) : point; }

Vector3 CameraMovementController::CameraPositionOver(Vector3 point) const {
    Vector3 ahead = Object()->Forward();
    return Ray{point, ahead}.AtHeight(0) - ahead * zoom_->DistanceToGround();
}

// The larger the view, the further the camera stays from the edges of the place, so that the sea doesn't fill half the screen.
Vector3 CameraMovementController::ClampToBounds(Vector3 p) const { return ClampToBounds(p, zoom_->Size()); }
Vector3 CameraMovementController::ClampToBounds(Vector3 p, float size) const {
    constexpr float Near = 26, Inwards = 0.6f;
    float most = zoom_->MaxZoom();
    float far = whole_.w > 0 && most > whole_.w ? Math::Clamp01((size - whole_.w) / (most - whole_.w)) : 0;
    float edge = whole_.w > 0 ? 0 : std::max(size - Near, 0.0f) * Inwards;
    Vector3 middle = CameraPositionOver(Vector3(whole_));
    Vector4 bounds = glm::mix(bounds_ + Vector4(edge, edge, -edge, -edge), Vector4(middle.x, middle.z, middle.x, middle.z), far);
    Vector2 place(std::clamp(p.x, bounds.x, bounds.z), std::clamp(p.z, bounds.y, bounds.w));
    // If the position is in the bay, move it to the nearer shore.
    Vector2 out(bay_.x + edge - place.x, place.y - bay_.y + edge);
    if (out.x > 0 && out.y > 0) place += out.x < out.y ? Vector2(out.x, 0) : Vector2(0, -out.y);
    float aside = (place.x - place.y) / 2, back = std::clamp(aside, -aside_, aside_) - aside;
    return {place.x + back, p.y, place.y - back};
}
void CameraMovementController::RepositionCamera() { Object()->SetPosition(ClampToBounds(Object()->Position())); }

void CameraMovementController::RefreshBounds(Vector3& lowerBound, Vector3& upperBound) const {
    lowerBound = {bounds_.x, 0, bounds_.y};
    upperBound = {bounds_.z, 0, bounds_.w};
}

bool CameraMovementController::IsValidPosition(bool testX, bool testY) const {
    Vector3 least, greatest, place = Object()->Position();
    RefreshBounds(least, greatest);
    return (!testX || (place.x > least.x && place.x < greatest.x)) && (!testY || (place.z > least.z && place.z < greatest.z));
}

// Moves the camera so that this point is in the middle of the screen.
void CameraMovementController::Place(Vector3 position) { Object()->SetPosition(CameraPositionOver(position)); }

void CameraMovementController::IteratePosition(Vector3 optimum, Vector3 direction, bool testX, bool testY) {
    constexpr int Steps = 150, Halvings = 20;
    constexpr float Stride = 5;
    Vector3 result = Object()->Position();
    bool isValid = false;
    for (int i = 0; i < Steps && !isValid; ++i) {
        Place(optimum + direction * (Stride * float(i)));
        isValid = IsValidPosition(testX, testY);
    }
    if (!isValid) Log::Warning("IteratePosition(): Valid position not found!");
    Vector3 valid = Object()->Position(), invalid = optimum;
    for (int i = 0; i < Halvings && isValid; ++i) {
        Vector3 middle = (valid + invalid) / 2.0f;
        Place(middle);
        if (IsValidPosition(testX, testY)) result = valid = middle;
        else invalid = middle;
    }
    Place(result);
}

void CameraMovementController::ApplyMovement(Vector2 delta) {
    move_.Kill();
    target_ = ClampToBounds(CameraPositionOver(Object()->Position() - Object()->Right() * delta.x - Object()->Up() * delta.y));
    pan_ = Pan::AutoMove;
}

// ---------------------------------------------------------------- moved by other code
void CameraMovementController::GlideTo(Vector3 position, float seconds) {
    pan_ = Pan::None;
    speed_ = {0, 0, 0};
    move_.Kill();
    move_ = Tweens::Move(Object(), position, seconds).SetUnscaled();
}

void CameraMovementController::MoveTween(Vector3 target, float seconds) {
    GlideTo(ClampToBounds(CameraPositionOver(target)), seconds);
    move_.SetEase(Ease::Linear);
}
void CameraMovementController::MoveTo(Vector3 point) {
    if (auto* camera = inst()) camera->MoveTween(point + Vector3(5, 0, 5), 0.2f);
}

void CameraMovementController::FocusOnWorldPointAnimated(Vector3 worldPoint, float duration, Callback<void()> onFinished) {
    Vector3 there = worldPoint - Ground() + Object()->Position();
    GlideTo({there.x, Object()->Position().y, there.z}, duration);
    move_.OnComplete(std::move(onFinished));
}

void CameraMovementController::LockOnElement(GameObject* element, float below, Vector3 beside) {
    lockedOn_ = element;
    lockOffset_ = beside + Vector3(below, 0, below);
}

void CameraMovementController::SetControl(bool on) { zoom_->SetControl(on); }
bool CameraMovementController::GetCanControl() const { return zoom_->GetCanControl(); }

void CameraMovementController::ZoomCtr(bool isZoomIn, float size, float duration) {
    auto* camera = inst();
    if (!camera) return;
    camera->zoom_->SetZoomAnimated(isZoomIn ? size : UsualZoom, duration);
    camera->SetControl(!isZoomIn);
}

void CameraMovementController::ChangeHideZoom(bool isHidden, float sec) {
    auto* camera = inst();
    if (!camera) return;
    SupportBehavior::Action hide{camera->zoom_.Get(), &CameraZoomController::SetMinZoom};
    // Scene changes and tutorials may show the world, so keep its zoom.
    bool isOthers = DataStatic::isSceneChange() || Service<ITutorials>().IsPanelOpen();
    if (!isHidden || !isOthers) SupportBehavior::RemoveCallback(hide);
    if (!isHidden) camera->zoom_->ResetZoom();
    else if (!isOthers) SupportBehavior::AddCallbackAfter(sec, hide, true);
}

void CameraMovementController::StepBack(bool away) {
    if (!away) zoom_->SetSize(40);
    zoom_->GlideToSize(away ? 40 : 30, 1).SetEase(Ease::OutSine);
}

// ---------------------------------------------------------------- for panels
CameraMovementController::View CameraMovementController::HomeView() const {
    const bool isAway = home_ && (isHeld_ || moveHome_.IsActive()), isNear = homeZoom_ && (isHeld_ || zoomHome_.IsActive());
    return {isAway ? *home_ : Ground(), isNear ? *homeZoom_ : zoom_->CurrentZoomFactor()};
}

Vector3 CameraMovementController::ComeClose(float coveredBelow) {
    constexpr float DesignHeight = 1280;
    const View home = HomeView();
    home_ = home.ground;
    homeZoom_ = home.zoom;
    isHeld_ = true;
    SetControl(false);
    lockedOn_.Clear();
    zoom_->SetZoomAnimated(close_.x, 0.6f);
    Vector3 ahead = Object()->Forward();
    float free = (coveredBelow + 40) / DesignHeight * zoom_->SizeOf(close_.x) / -ahead.y;
    return Vector3(0, close_.y, 0) - glm::normalize(Vector3(ahead.x, 0, ahead.z)) * free;
}

void CameraMovementController::FocusOn(Vector3 point, float coveredBelow) {
    Vector3 offset = ComeClose(coveredBelow);
    GlideTo(CameraPositionOver(point + offset), 0.6f);
}

void CameraMovementController::Follow(GameObject& moving, float coveredBelow) {
    lockOffset_ = ComeClose(coveredBelow);
    lockedOn_ = &moving;
    move_.Kill();  // ends a running glide, for example back from another object
}

void CameraMovementController::Release() {
    if (!std::exchange(isHeld_, false) || IsGone()) return;  // at the scene's end, the camera may be destroyed before the panel
    lockedOn_.Clear();
    SetControl(true);
    if (home_) {  // null after GoTo(): then the camera stays where GoTo() moved it
        GlideTo(CameraPositionOver(*home_), 0.6f);
        moveHome_ = move_;
    }
    zoomHome_ = zoom_->GlideToSize(zoom_->SizeOf(*homeZoom_), 0.6f);
}

void CameraMovementController::Stay() {
    if (!isHeld_) return;
    Vector3 here = CameraPositionOver(Ground());
    Release();
    GlideTo(ClampToBounds(here, zoom_->SizeOf(*homeZoom_)), 0.6f);
}

// ---------------------------------------------------------------- fingers
bool CameraMovementController::TakesTouches() const { return GetCanControl() && IsActiveAndEnabled() && !DataStatic::isSceneChange(); }

// The ground stays under the finger. A new drag also ends a glide that other code started.
void CameraMovementController::OnDrag(Vector2 position, Vector2 way) {
    if (!TakesTouches()) return;
    if (std::exchange(pan_, Pan::Swipe) != Pan::Swipe) {
        move_.Kill();
        target_ = Object()->Position();
    }
    target_ = ClampToBounds(target_ + GroundAt(position - way) - GroundAt(position));
}

Vector3 CameraMovementController::GroundAt(Vector2 pixels) const { return Object()->Get<WorldCamera>()->ScreenToRay(pixels).AtHeight(0); }

void CameraMovementController::Keep(Vector3 ground, Vector2 pixels) {
    const Vector3 before = Object()->Position();
    Object()->SetPosition(ClampToBounds(before + ground - GroundAt(pixels)));
    target_ = ClampToBounds(target_ + Object()->Position() - before);
}

// A tap that stops a fast glide isn't meant for the object below it.
void CameraMovementController::OnTouch() {
    const Vector2 speed(glm::dot(speed_, Object()->Right()), glm::dot(speed_, Object()->Up()));
    wasFlying_ = glm::length(speed) * Canvas::ScreenUnits().y / (2 * Object()->Get<WorldCamera>()->Size()) >= Pointers::FastGlideSpeed;
    speed_ = {0, 0, 0};
}

void CameraMovementController::OnTap(Vector2 pixels) {
    if (TakesTouches() && !wasFlying_) TapInWorld([pixels] { Physics::Tap(pixels); });
}

// Moves the camera towards the position, equally fast at any frame rate.
void CameraMovementController::StepTo(Vector3 position, float delta, float pace) {
    Object()->SetPosition(glm::mix(Object()->Position(), position, 1 - std::exp(-pace * delta)));
}

void CameraMovementController::Update() {
    constexpr float FollowPace = 6.3f, SwipePace = 17, Slow = 3;
    float delta = Clock::RealDelta();
    if (lockedOn_) return StepTo(CameraPositionOver(lockedOn_->Position() + lockOffset_), delta, FollowPace);
    if (isLocked_) return;
    if (pan_ != Pan::None) {
        Vector3 before = Object()->Position();
        StepTo(target_, delta, SwipePace);
        if (delta > 0) speed_ = (Object()->Position() - before) / delta;
        if (pan_ == Pan::AutoMove && glm::distance(target_, Object()->Position()) < 0.1f) pan_ = Pan::None;
    } else if (speed_ != Vector3(0, 0, 0)) {
        Object()->SetPosition(ClampToBounds(Object()->Position() + speed_ * delta));
        speed_ *= std::exp(-5 * delta);
        if (glm::length(speed_) < Slow) speed_ = {0, 0, 0};
    }
}
