#include "framework/ui/widgets/WidensRibbon.h"

#include "engine/data/Fields.h"
#include "framework/ui/widgets/ButtonInk.h"

FIELDS_OF(WidensRibbon, FromFirstSight, ribbon_, narrowest_, widest_)

void WidensRibbon::LateUpdate() {
    constexpr float Ends = 186;  // its tails and some air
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
