#include "framework/ui/widgets/PanelBackdrop.h"

#include "core/SupportBehavior.h"
#include "engine/data/Fields.h"
#include "engine/ui/Widget.h"

FIELDS_OF(PanelBackdrop, CFramework::SafeAreaBackGroundFitCom, seconds_)

void PanelBackdrop::Start() {
    Button* button = Object()->Get<Button>();
    if (!button) return;
    button->SetInteractable(false);
    SupportBehavior::AddCallbackAfter_Coroutine(seconds_, {button, [button] { button->SetInteractable(true); }}, true);
}
