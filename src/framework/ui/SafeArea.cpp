#include "framework/ui/SafeArea.h"

#include "core/DebugMode.h"
#include "core/NumberUtils.h"
#include "engine/data/Fields.h"
#include "engine/platform/Device.h"
#include "engine/ui/Widget.h"
#include "framework/AppStatic.h"

namespace CFramework {

FIELDS_OF(SafeArea, Component, conformX_, conformY_)
FIELDS_OF(SafeAreaBackGroundFitCom, Component)

constexpr float PanelWidth = 720;

void SafeArea::Awake() {
    if (!Object()->Rect()) {
        Log::Error("Cannot apply safe area - no RectTransform found on {}", Name());
        return;
    }
    Panel = Object();
    Refresh();
    Device::OnScreenChanged().Add({this, &SafeArea::Refresh});
}

Rect SafeArea::GetAndroidPSafeArea() {
    Rect area = Device::SafeArea();
    area.height -= area.height * float(AppStatic().AndroidPStatusBarHeight) / Device::ScreenSize().y;
    return area;
}

void SafeArea::Refresh() {
    if (!Panel) return;
    Rect area = AppStatic().AndroidPStatusBarHeight >= 1 ? GetAndroidPSafeArea() : Device::SafeArea();
    Vector2 screen = Device::ScreenSize();
    if (area == LastSafeArea && NumberUtils::Equal(screen.x, LastScreenSize.x) && NumberUtils::Equal(screen.y, LastScreenSize.y)) return;
    LastScreenSize = screen;
    ApplySafeArea(area);
}

void SafeArea::ApplySafeArea(Rect r) {
    LastSafeArea = r;
    Vector2 screen = Device::ScreenSize();
    if (!conformX_) {
        r.x = 0;
        r.width = screen.x;
    }
    if (!conformY_) {
        r.y = 0;
        r.height = screen.y;
    }

    UiRect* rect = Panel->Rect();
    rect->SetOffsets({0, 0}, {0, 0});
    rect->SetAnchors({0, 0}, {1, 1});
    originWidth = rect->Size().x;
    originHeight = rect->Size().y;
    rect->SetAnchors({r.x / screen.x, r.y / screen.y}, {r.XMax() / screen.x, r.YMax() / screen.y});
    afterWidth = rect->Size().x;
    afterHeight = rect->Size().y;
    heightDifference = std::max(0.0f, screen.y - r.height);
    rect->SetSizeDelta({std::min(0.0f, PanelWidth - afterWidth), 0});

    DebugLog("Panel.rect.originHeight={}  Panel.rect.originWidth={}", originHeight, originWidth);
    DebugLog("Panel.rect.afterHeight={}  Panel.rect.afterWidth={}", afterHeight, afterWidth);
    DebugLog("New safe area applied to {}: x={}, y={}, w={}, h={} on full extents w={}, h={}", Name(), r.x, r.y, r.width, r.height, screen.x, screen.y);
    for (auto& g : backgrounds_)
        if (g) Stretch(g.Get());
}

void SafeArea::CheckSafeArea(GameObject* g) {
    if (!Panel || !g) return;
    Stretch(g);
    std::erase_if(backgrounds_, [](const Ref<GameObject>& old) { return !old; });
    backgrounds_.push_back(g);
}

void SafeArea::Stretch(GameObject* g) {
    tempWidth = std::min(GetWidth(), 100.0f);
    tempHeight = std::abs(afterHeight - originHeight);
    UiRect* rect = g->MakeRect();
    rect->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rect->SetSize({originWidth, originHeight});
    g->SetPosition(Panel->Parent()->Position());
}

float SafeArea::GetWidth() const { return std::abs(afterWidth - originWidth); }
Vector2 SafeArea::GetSizeDelta() const { return {afterWidth - tempWidth, afterHeight + tempHeight}; }

void SafeAreaBackGroundFitCom::Awake() {
    if (SafeArea* area = Object()->GetInParent<SafeArea>()) area->CheckSafeArea(Object());
}

}  // namespace CFramework
