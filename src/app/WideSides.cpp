#include "app/WideSides.h"

#include "engine/data/Fields.h"
#include "engine/platform/Device.h"
#include "engine/ui/Widget.h"

FIELDS_OF(WideSides, Component)

void WideSides::Start() {
    Fit();
    Device::OnScreenChanged().Add({this, &WideSides::Fit});
}

void WideSides::Fit() {
    const UiRect* middle = Object()->Parent()->Rect();
    Object()->Rect()->SetSizeDelta({std::max(0.0f, Canvas::ScreenUnits().x - middle->Size().x), 0});
}
