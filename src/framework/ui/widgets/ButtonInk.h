#pragma once
// For a text on a button: its outline gets the colour of the button, also when the button's currency changes, and is grey while the button
// is disabled. On white buttons, the text is dark and has no outline.
#include "engine/ui/Widget.h"
#include "framework/ui/widgets/AdaptsToContent.h"

class ButtonInk : public AdaptsToContent {
    REFLECTED
public:
    // Finds the dark colour that fits a button, ribbon or frame, by the name of its sprite. False if there is none.
    static bool Of(std::string_view sprite, Color& ink);
    void LateUpdate() override;

private:
    Ref<Button> button_;  // only if the text isn't a child of the button
    std::string sprite_;  // the button's sprite for which the outline was set
};
