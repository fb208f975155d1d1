#include "ui/hud/CloudDataPanel.h"

#include "engine/data/Fields.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelView.h"

class CloudDataPanelCom : public PanelView {
    LISTED
public:
    Ref<Button> ConfirmBtn, CloseBtn;
    void Awake() override {
        Bind(ConfirmBtn, "Bg/Bg2/ConfirmBtn");
        Bind(CloseBtn, "Bg/Bg2/CancelBtn");
    }
};
FIELDS_OF(CloudDataPanelCom, PanelView)
PANEL(CloudDataPanel)

void CloudDataPanel::AddCallBack(Callback<void(bool)> callback) {
    auto* panel = Mgr::uiMgr()->Add<CloudDataPanel>();
    if (panel) panel->_callback = std::move(callback);
    else callback(false);
}

void CloudDataPanel::Init() {
    Mgr::uiMgr()->AddMask(this);
    canBack = false;
    auto* view = View<CloudDataPanelCom>();
    view->ConfirmBtn->OnClick().Add({this, [this] { Answer(true); }});
    view->CloseBtn->OnClick().Add({this, [this] { Answer(false); }});
}

void CloudDataPanel::Close() {
    Mgr::uiMgr()->CloseMask(this);
    UIObject::Close();
}

void CloudDataPanel::Answer(bool yes) {
    Callback<void(bool)> callback = std::exchange(_callback, {});
    callback(yes);
    CloseSelf();
}
