#pragma once
// On a button behind a panel that closes it: it sleeps for a moment, or the second half of a double tap would close what the
// first has opened.
#include "engine/scene/Object.h"

class WakesLate : public Component {
    LISTED
public:
    void Start() override;

private:
    float seconds_ = 0.4f;
};
