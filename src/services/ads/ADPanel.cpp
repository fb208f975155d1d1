// A panel for testing ads: it offers a video without a reward of its own.
#include "framework/ui/Panel.h"
#include "models/interfaces/IRewardedVideos.h"
#include "ui/pieces/ADBtnCom.h"

class ADPanel : public CFramework::UIObject {
public:
    static void ShowSample();
    void Init() override;
};
PANEL(ADPanel)
PANEL_SAMPLE(ADPanel)

void ADPanel::ShowSample() { Mgr::uiMgr()->Add<ADPanel>(); }

void ADPanel::Init() {
    Mgr::uiMgr()->AddMask(this);
    for (const char* way : {"Root/CloseBtn", "Root/NoBtn"}) Need<Button>(m_go(), way)->OnClick().Add({this, [this] { CloseSelf(true); }});
    Need<ADBtnCom>(m_go(), "Root/RewardBtn")->OnClickCB = {this, [] { Service<IRewardedVideos>().ShowRewardAD("ADEvt", {}); }};
}
