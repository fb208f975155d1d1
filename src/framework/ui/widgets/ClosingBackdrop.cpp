// On the button behind a dialog: a tap presses the panel's close button.
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "framework/ui/widgets/PanelBackdrop.h"

class ClosingBackdrop : public PanelBackdrop {
    REFLECTED
public:
    void Start() override;
};
FIELDS_OF(ClosingBackdrop, PanelBackdrop)

void ClosingBackdrop::Start() {
    PanelBackdrop::Start();
    Need<Button>(Object())->OnClick().Add({this, [this] {
                                               for (Button* button : Object()->Parent()->GetAllInChildren<Button>())
                                                   if (button->Name() == "CloseBtn" && button->Interactable()) return button->OnClick()();
                                           }});
}
