#pragma once
// Two corners of the park's board: the stand that draws a card, and the machine that gives tokens.
#include "engine/scene/Object.h"

class ClipPlayer;

class LegoRandomCard : public Component {
    REFLECTED
public:
    float PlayDrawCardAnimation();  // returns its length in seconds

private:
    Ref<ClipPlayer> randomCardAnimation;
};

class LegoGachaMachineCom : public Component {
    REFLECTED
public:
    float PlayGachaMachineAnimation();

private:
    Ref<ClipPlayer> gachaMachineAnimation;
};
