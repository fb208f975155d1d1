#include "framework/ui/widgets/WakesLate.h"

#include "core/SupportBehavior.h"
#include "engine/data/Fields.h"
#include "engine/ui/Widget.h"

FIELDS_OF(WakesLate, Component, seconds_)

void WakesLate::Start() {
    Object()->Get<Button>()->SetInteractable(false);
    SupportBehavior::AddCallbackAfter(seconds_, {this, [this] { Object()->Get<Button>()->SetInteractable(true); }}, true);
}
