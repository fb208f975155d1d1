#include "engine/Context.h"
#include "engine/data/Fields.h"
#include "engine/platform/Device.h"
#include "engine/ui/Widget.h"

FIELDS_OF(Canvas, Component, sortOrder_, overrideSorting_)
FIELDS_OF(CanvasGroup, Component, alpha_, interactable_, blocksTouches_)
FIELDS_OF(RectMask, Component)

void Canvas::SetSortOrder(int order) { sortOrder_ = order; }
void Canvas::SetOverridesSorting(bool on) { overrideSorting_ = on; }

bool Canvas::IsRoot() const { return !Object()->Parent() || !Object()->Parent()->GetInParent<Canvas>(); }

// The design fits whole into any screen: tall ones show more above and below, wide ones more at the sides.
static float PixelsPerUnit() {
    Vector2 screen = Device::ScreenSize();
    return std::min(screen.x / 720, screen.y / 1280);
}

Vector2 Canvas::ScreenUnits() { return Device::ScreenSize() / PixelsPerUnit(); }
float Canvas::WorldPerUnit() { return 10 / ScreenUnits().y; }
Vector2 Canvas::PixelsToWorld(Vector2 pixels) { return (pixels - Device::ScreenSize() * 0.5f) * (10 / Device::ScreenSize().y); }
Vector2 Canvas::WorldToPixels(Vector2 world) { return world * (Device::ScreenSize().y / 10) + Device::ScreenSize() * 0.5f; }

void Canvas::Awake() {
    if (!IsRoot()) return;
    FitScreen();
    Device::OnScreenChanged().Add({this, &Canvas::FitScreen});
}

void Canvas::FitScreen() {
    GameObject* object = Object();
    UiRect* rect = object->MakeRect();
    rect->SetPivot({0.5f, 0.5f});
    object->SetLocalScale(Vector3(WorldPerUnit()));
    rect->SetSize(ScreenUnits());
}
