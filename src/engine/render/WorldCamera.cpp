#include "engine/render/WorldCamera.h"

#include "engine/Context.h"
#include "engine/data/Fields.h"
#include "engine/platform/Device.h"
#include "engine/time/Clock.h"
#include "engine/ui/Widget.h"

FIELDS_OF(WorldCamera, Component, size_, near_, far_, priority_, blend_, dissolves_)

namespace {
struct Cameras {
    std::vector<WorldCamera*> enabled;
    Ref<WorldCamera> seen;
    CameraView from, last;
    double blendStart = 0;
};
Cameras& TheCameras() { return Context::Of<Cameras>(); }
}  // namespace

Vector3 Ray::AtHeight(float height) const {
    if (std::abs(direction.y) < 1e-6f) return origin;
    return At((height - origin.y) / direction.y);
}

void WorldCamera::OnEnable() { TheCameras().enabled.push_back(this); }
void WorldCamera::OnDisable() { std::erase(TheCameras().enabled, this); }

WorldCamera* WorldCamera::Active() {
    WorldCamera* best = nullptr;
    for (WorldCamera* c : TheCameras().enabled)
        if (!c->IsGone() && (!best || c->priority_ > best->priority_)) best = c;
    return best;
}

CameraView WorldCamera::View() const {
    CameraView view;
    return Active() == this && CurrentView(view) ? view : UnblendedView();
}

CameraView WorldCamera::UnblendedView() const {
    CameraView view;
    view.position = Object()->Position();
    view.turn = Object()->Rotation();
    view.height = size_ * 2;
    // A taller view needs more depth, because the camera looks down at the ground.
    view.nearPlane = near_ - size_;
    view.farPlane = far_ + size_;
    return view;
}

bool WorldCamera::CurrentView(CameraView& view) {
    Cameras& c = TheCameras();
    WorldCamera* active = Active();
    if (!active) return false;
    if (c.seen != active) {
        c.from = c.last;
        c.blendStart = c.seen ? Clock::RealNow() : -1e9;  // after a change of scene there is nothing to blend from
        c.seen = active;
    }
    view = active->UnblendedView();
    float t = active->blend_ > 0 ? float(Clock::RealNow() - c.blendStart) / active->blend_ : 1;
    t = t < 1 ? t * t * (3 - 2 * t) : 1;
    if (active->dissolves_) {
        view.before = 1 - t;
    } else if (t < 1) {
        view.position = glm::mix(c.from.position, view.position, t);
        view.turn = glm::slerp(c.from.turn, view.turn, t);
        view.height = Math::Lerp(c.from.height, view.height, t);
    }
    c.last = view;
    return true;
}

void WorldCamera::Step() {
    CameraView view;
    CurrentView(view);
}

Vector2 WorldCamera::WorldToScreen(Vector3 point) const {
    CameraView view = View();
    Vector3 p = glm::inverse(view.turn) * (point - view.position);
    Vector2 screen = Device::ScreenSize();
    return Vector2(p.x, p.y) * (screen.y / view.height) + screen * 0.5f;
}
Vector2 WorldCamera::WorldToViewport(Vector3 point) const { return WorldToScreen(point) / Device::ScreenSize(); }
bool WorldCamera::IsInView(Vector3 point, float margin) const {
    if (glm::dot(point - Object()->Position(), Object()->Forward()) <= 0) return false;
    Vector2 at = WorldToViewport(point);
    return std::min(at.x, at.y) >= margin && std::max(at.x, at.y) <= 1 - margin;
}
float WorldCamera::Depth(Vector3 point) const {
    CameraView view = View();
    return glm::dot(point - view.position, view.turn * Vector3(0, 0, 1));
}

Vector3 WorldCamera::ScreenToWorld(Vector2 pixels, float depth) const {
    Vector2 screen = Device::ScreenSize();
    CameraView view = View();
    Vector2 p = (pixels - screen * 0.5f) * (view.height / screen.y);
    return view.position + view.turn * Vector3(p.x, p.y, depth);
}
Ray WorldCamera::ScreenToRay(Vector2 pixels) const {
    return {ScreenToWorld(pixels, near_), View().turn * Vector3(0, 0, 1)};
}
Vector2 WorldCamera::WorldToUi(Vector3 point) const { return Canvas::PixelsToWorld(WorldToScreen(point)); }
