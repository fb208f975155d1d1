// For a panel's title: sets the width of the ribbon behind it to fit the text, between two limits, and gives the text an outline in the
// ribbon's dark colour.
#include "engine/data/Fields.h"
#include "framework/ui/widgets/AdaptsToContent.h"
#include "framework/ui/widgets/ButtonInk.h"

class WidensRibbon : public AdaptsToContent {
    REFLECTED
public:
    void LateUpdate() override;

private:
    Ref<Image> ribbon_;
    float narrowest_ = 360, widest_ = 500;
    std::string text_, sprite_;  // the text and the sprite for which ribbon and outline were set
};
FIELDS_OF(WidensRibbon, AdaptsToContent, ribbon_, narrowest_, widest_)

void WidensRibbon::LateUpdate() {
    constexpr float Ends = 186;  // units for the ribbon's ends and some space
    Text* title = Object()->Get<Text>();
    if (!title || !ribbon_) return;
    if (title->GetText() != text_) {
        text_ = title->GetText();
        ribbon_->Object()->Rect()->SetWidth(std::clamp(title->Preferred().x + Ends, narrowest_, widest_));
    }
    if (ribbon_->SpriteName() == sprite_) return;
    sprite_ = ribbon_->SpriteName();
    if (Color ink; ButtonInk::Of(sprite_ == "ui/ribbon" ? "teal" : sprite_, ink)) title->SetOutline(ink, 3);
}
