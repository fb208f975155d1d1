#include "engine/Context.h"
#include "engine/data/Fields.h"
#include "engine/platform/Device.h"
#include "engine/scene/Scene.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/UiOrder.h"
#include "engine/ui/Widget.h"

FIELDS_OF(Canvas, Component, sortOrder_, overrideSorting_)
FIELDS_OF(CanvasGroup, Component, alpha_, interactable_, blocksTouches_)
FIELDS_OF(RectMask, Component)

void Canvas::SetSortOrder(int order) { sortOrder_ = order; }
void Canvas::SetOverridesSorting(bool on) { overrideSorting_ = on; }

bool Canvas::IsRoot() const { return !Object()->Parent() || !Object()->Parent()->GetInParent<Canvas>(); }

// The design always fits into the screen: tall screens show more above and below it, wide ones more at its sides.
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

namespace {
struct Shown {
    std::vector<Canvas*> canvases;
};

// Whether `a` comes before `b` in a walk through all scenes, parents first.
bool ComesBefore(const GameObject* a, const GameObject* b) {
    auto depth = [](const GameObject* o) {
        int count = 0;
        while ((o = o->Parent())) ++count;
        return count;
    };
    int down = depth(b) - depth(a);
    const GameObject *upA = a, *upB = b;
    for (int i = 0; i < down; ++i) upB = upB->Parent();
    for (int i = 0; i > down; --i) upA = upA->Parent();
    if (upA == upB) return down > 0;
    while (upA->Parent() != upB->Parent()) {
        upA = upA->Parent();
        upB = upB->Parent();
    }
    if (upA->Parent() || upA->Scene() == upB->Scene()) return upA->SiblingIndex() < upB->SiblingIndex();
    const auto& scenes = Scenes::Loaded();
    return std::find(scenes.begin(), scenes.end(), upA->Scene()) < std::find(scenes.begin(), scenes.end(), upB->Scene());
}

// A canvas without a sort order of its own has that of the canvas around it.
int OrderOf(const Canvas& canvas) {
    for (const GameObject* o = canvas.Object(); o; o = o->Parent())
        if (const Canvas* c = o->Get<Canvas>(); c && c->Enabled() && (c->OverridesSorting() || c->IsRoot())) return c->SortOrder();
    return 0;
}
}  // namespace

void Canvas::OnEnable() { Context::Of<Shown>().canvases.push_back(this); }
void Canvas::OnDisable() { std::erase(Context::Of<Shown>().canvases, this); }

std::vector<UiOrder::Sheet> UiOrder::Sheets() {
    std::vector<Sheet> sheets;
    for (Canvas* canvas : Context::Of<Shown>().canvases)
        if (!canvas->IsGone() && canvas->IsActiveAndEnabled()) sheets.push_back({OrderOf(*canvas), canvas});
    std::sort(sheets.begin(), sheets.end(), [](const Sheet& a, const Sheet& b) {
        return a.order != b.order ? a.order < b.order : a.canvas != b.canvas && ComesBefore(a.canvas->Object(), b.canvas->Object());
    });
    return sheets;
}

bool UiOrder::MayReach(const GameObject& item, Vector2 low, Vector2 high) {
    if (!item.Rect()) return false;
    Rect r = item.Rect()->Local();
    if (r.width <= 0 || r.height <= 0) {  // a size of 0 means: as large as its content
        for (int i = 0; i < item.ChildCount(); ++i)
            if (MayReach(*item.Child(i), low, high)) return true;
        const Text* text = item.Get<Text>();
        if (!text) return false;
        r.width = std::max(r.width, text->GetLayout().Width());
        r.height = std::max(r.height, text->GetLayout().Height());
    }
    Vector2 a(item.ToWorld({r.x - r.width, r.y - r.height, 0})), b(item.ToWorld({r.XMax() + r.width, r.YMax() + r.height, 0}));
    return std::max(a.x, b.x) >= low.x && std::min(a.x, b.x) <= high.x && std::max(a.y, b.y) >= low.y && std::min(a.y, b.y) <= high.y;
}

void Canvas::FitScreen() {
    GameObject* object = Object();
    UiRect* rect = object->MakeRect();
    rect->SetPivot({0.5f, 0.5f});
    object->SetLocalScale(Vector3(WorldPerUnit()));
    rect->SetSize(ScreenUnits());
}
