#include "framework/ui/widgets/ButtonInk.h"

#include "engine/assets/Template.h"
#include "engine/data/Fields.h"

FIELDS_OF(ButtonInk, AdaptsToContent, button_)

bool ButtonInk::Of(std::string_view sprite, Color& ink) {
    if (sprite.find("btn_") != sprite.npos && sprite.find("dis") != sprite.npos) return Style::FindColor("greyInk", ink);
    for (const char* kind : {"green", "purple", "yellow", "teal", "grey", "orange", "coral", "blue", "red", "aquarium", "park", "town", "christmas",
                             "netfish"})
        if (sprite.find(kind) != sprite.npos) return Style::FindColor(std::string(kind) + "Ink", ink);
    return false;
}

void ButtonInk::LateUpdate() {
    Text* text = Object()->Get<Text>();
    const Button* button = button_ ? button_.Get() : Object()->GetInParent<Button>();
    const Image* picture = button ? button->Object()->Get<Image>() : nullptr;
    if (!text || !picture || picture->SpriteName() == sprite_) return;
    sprite_ = picture->SpriteName();
    Color ink;
    if (Of(sprite_, ink)) return text->SetOutline(ink, 3);
    if (sprite_ != "ui/button_white" || !Style::FindColor("ink", ink)) return;
    text->SetColor(ink);
    text->SetOutline(ink, 0);
}
