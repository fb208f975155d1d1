#pragma once
// On a text that stands on a button: its outline takes the button's colour, whatever the button pays with at the moment, and is
// grey while the button can't be used.
#include "engine/ui/Widget.h"
#include "framework/ui/widgets/AdaptsToContent.h"

class ButtonInk : public AdaptsToContent {
    REFLECTED
public:
    // The dark colour that suits a button, a ribbon or another frame, by its picture's name.
    static bool Of(std::string_view sprite, Color& ink);
    void LateUpdate() override;

private:
    Ref<Button> button_;  // when the text doesn't stand below it
    std::string sprite_;  // the button's picture that the outline suits
};
