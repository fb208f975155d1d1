#include "framework/ui/widgets/ButtonInk.h"

#include "engine/assets/Template.h"
#include "engine/data/Fields.h"

FIELDS_OF(ButtonInk, Component)

void ButtonInk::LateUpdate() {
    Text* text = Object()->Get<Text>();
    const Button* button = Object()->GetInParent<Button>();
    const Image* picture = button ? button->Object()->Get<Image>() : nullptr;
    if (!text || !picture || picture->SpriteName() == sprite_) return;
    sprite_ = picture->SpriteName();
    for (const char* kind : {"green", "purple", "yellow", "teal", "grey"})
        if (Color ink; sprite_.find(kind) != std::string::npos && Style::FindColor(std::string(kind) + "Ink", ink)) text->SetOutline(ink, 3);
}
