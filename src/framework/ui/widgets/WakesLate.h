#pragma once
// On a button behind a panel that closes it: it sleeps for a moment, or a finger that was on its way elsewhere would close unseen
// what has just opened.
#include "engine/scene/Object.h"

class WakesLate : public Component {
    LISTED
public:
    void Start() override;

private:
    float seconds_ = 0.4f;
};
