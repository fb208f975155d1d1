#pragma once
// On a text that stands on a button: its outline takes the button's colour, whatever the button pays with at the moment, and is
// grey while the button can't be used.
#include "engine/ui/Widget.h"

class ButtonInk : public Component {
    LISTED
public:
    void Start() override { LateUpdate(); }
    void LateUpdate() override;

private:
    std::string sprite_;  // the button's picture that the outline suits
};
