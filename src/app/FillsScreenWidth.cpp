// Widens a group of widgets to the edges of a wide window. Panels keep their width in the middle.
#include "engine/data/Fields.h"
#include "engine/platform/Device.h"
#include "engine/ui/Widget.h"

class FillsScreenWidth : public Component {
    REFLECTED
public:
    void Start() override;

private:
    void Fit();
};
FIELDS_OF(FillsScreenWidth, Component)

void FillsScreenWidth::Start() {
    Fit();
    Device::OnScreenChanged().Add({this, &FillsScreenWidth::Fit});
}

void FillsScreenWidth::Fit() {
    const UiRect* middle = Object()->Parent()->Rect();
    Object()->Rect()->SetSizeDelta({std::max(0.0f, Canvas::ScreenUnits().x - middle->Size().x), 0});
}
