#include "ui/dialogs/LoadingPanel.h"

#include "core/SupportBehavior.h"
#include "core/TimeScaleStatic.h"
#include "core/TimeUtils.h"
#include "framework/ui/Panel.h"
#include "models/OwedRewards.h"
#include "models/interfaces/ITutorials.h"
#include "ui/dialogs/SupportMail.h"

class LoadingPanelCom : public PanelView {
    REFLECTED
public:
    Part<Text> LoadingTxt{this, "Root/LoadingTxt"};
    Part<Text> VersionText{this, "Root/VersionTxt"};
    Part<GameObject> TipTxt{this, "Root/TipTxt"};
    Part<Slider> LoadingSliderSld{this, "Root/Slider"};
};
FIELDS_OF(LoadingPanelCom, PanelView)
PANEL(LoadingPanel)

void LoadingPanel::Init() {
    canBack = false;
    m_panel = View<LoadingPanelCom>();
    m_panel->LoadingSliderSld->SetValue(0);
    m_panel->VersionText->SetText(BuildTag());
    m_panel->TipTxt->SetActive(Service<ITutorials>().HasFinishShopTutorial());  // the tip promises offline income, which begins after this tutorial
    SupportBehavior::AddUpdateAction({this, &LoadingPanel::Step});
}

void LoadingPanel::Close() {
    SupportBehavior::RemoveUpdateAction({this, &LoadingPanel::Step});
    UIObject::Close();
}

void LoadingPanel::SetLoadingProgress(float v) {
    currentProgress = v;
    changeProgressSpeed = v - m_panel->LoadingSliderSld->Value();
}

void LoadingPanel::Finish() {
    isFinish = true;
    m_panel->LoadingSliderSld->SetValue(1);
}

void LoadingPanel::Step() {
    if (float now = TimeUtils::GetGameTime(); now - lastStepSecCheckTime > oneStepCheckGap) {
        lastStepSecCheckTime = now;
        loadIndex = loadIndex % 3 + 1;
        m_panel->LoadingTxt->SetText(Text::Translate("Common_Loading") + std::string(size_t(loadIndex), '.'));
    }
    Slider& bar = *m_panel->LoadingSliderSld;
    if (isFinish) {
        Mgr::uiMgr()->Close<LoadingPanel>();
        OwedRewards::Pay();
    } else if (bar.Value() < currentProgress) bar.SetValue(bar.Value() + changeProgressSpeed * TimeScaleStatic::inst()->GetGameTimeDeltaTime());
}
