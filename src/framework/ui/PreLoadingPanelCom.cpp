// Scales the background of PreLoadingPanel and LoadingPanel: it covers the whole screen and keeps its proportions.
#include "engine/data/Fields.h"
#include "engine/platform/Device.h"
#include "engine/ui/Widget.h"

class PreLoadingPanelCom : public Component {
    REFLECTED
public:
    void Awake() override;

private:
    void Fit();
    Ref<GameObject> background_;
};
FIELDS_OF(PreLoadingPanelCom, Component)

void PreLoadingPanelCom::Awake() {
    background_ = Object()->Find("BG");
    Fit();
    Device::OnScreenChanged().Add({this, &PreLoadingPanelCom::Fit});
}

void PreLoadingPanelCom::Fit() {
    constexpr Vector2 Shape(9, 16);
    Vector2 screen = Canvas::ScreenUnits();
    UiRect* rect = background_->MakeRect();
    rect->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rect->SetAnchoredPosition({0, 0});
    rect->SetSize(Shape * std::max(screen.x / Shape.x, screen.y / Shape.y));
}
