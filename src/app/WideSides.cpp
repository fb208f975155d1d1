// Lets a group of widgets reach the edges of a wide window, where panels keep their width in the middle.
#include "engine/data/Fields.h"
#include "engine/platform/Device.h"
#include "engine/ui/Widget.h"

class WideSides : public Component {
    LISTED
public:
    void Start() override;

private:
    void Fit();
};
FIELDS_OF(WideSides, Component)

void WideSides::Start() {
    Fit();
    Device::OnScreenChanged().Add({this, &WideSides::Fit});
}

void WideSides::Fit() {
    const UiRect* middle = Object()->Parent()->Rect();
    Object()->Rect()->SetSizeDelta({std::max(0.0f, Canvas::ScreenUnits().x - middle->Size().x), 0});
}
