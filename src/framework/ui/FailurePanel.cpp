#include "framework/ui/FailurePanel.h"

#include "engine/data/Fields.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelView.h"

class FailurePanelCom : public PanelView {
    LISTED
public:
    Ref<Text> Reason;
    Ref<Button> AgainBtn;
    void Awake() override {
        Bind(Reason, "Root/Reason");
        Bind(AgainBtn, "Root/AgainBtn");
    }
};
FIELDS_OF(FailurePanelCom, PanelView)

namespace CFramework {
PANEL(FailurePanel)

void FailurePanel::Open(const std::string& textKey, Callback<void()> tryAgain) {
    std::string text = Text::Translate(textKey);
    Log::Error("the player is told: {}", text);
    FailurePanel* panel = Mgr::uiMgr()->Add<FailurePanel>();
    if (!panel) return;
    panel->tryAgain_ = std::move(tryAgain);
    panel->View<FailurePanelCom>()->Reason->SetText(text);
}

void FailurePanel::Init() {
    canBack = false;
    Mgr::uiMgr()->AddMask(this);
    View<FailurePanelCom>()->AgainBtn->OnClick().Add({this, &FailurePanel::OnTryAgain});
}

void FailurePanel::OnTryAgain() {
    Callback<void()> tryAgain = tryAgain_;
    CloseSelf();
    tryAgain();
}

}  // namespace CFramework
