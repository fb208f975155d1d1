// Two short tutorials that the game never starts at present: the belt's button, which new players learn in their first tutorial, and the first ship.
#include "tutorial/Tutorial.h"
#include "tutorial/scripts/Camera.h"
#include "tutorial/scripts/Harbour.h"
#include "world/logistics/ShipCom.h"

using namespace TutorialWords;

namespace {
void LearnBelt() {
    PushBelt();
    if (BeltIsFull()) TutorialModel::Inst().FinishConveyorTutorial();
}
void ShowWharf() {
    ZoomIn();
    LookAt("Ship1");
}
void OpenShip() {
    if (GameObject* ship = Targets::Find("Ship1")) ship->Get<ShipCom>()->OnClick();
}

const TutorialTargets conveyorTargets{{"RaiseShip", "ShipDetailPanel", "Root/ContentLygp/ShipDetailItem1/Layout/Btn"}};
}  // namespace

static const Tutorial conveyor{{
    .type = TutorialType::Conveyor,
    .flag = &TutorialInfo::hasFinishConveyorTutorial,
    .steps = {
        Say("TutorialConveyor1"),
        Do(0.1f, &ShowBeltButton),
        Wait(0.21f),
        Tap("BeltButton1", &LearnBelt, &BeltIsFull),
        Do(0.1f, &ZoomOut),
        Say("TutorialConveyor2"),
    },
}};

static const Tutorial wharf{{
    .type = TutorialType::Wharf,
    .flag = &TutorialInfo::hasFinishWharfTutorial,
    .steps = {
        Say("TutorialWharf1"),
        Do(0.1f, &ShowWharf),
        Wait(0.2f),
        Tap("Ship1", &OpenShip),
        Wait(0.1f),
        Say("TutorialWharf2"),
        Tap("RaiseShip").OnClose(&StopHeldButtons),
        Do(0.1f, &ZoomOut).CountsAsFinished(),
    },
}};
