#include "ui/management/MachineBuildPanel.h"

#include "core/Events.h"
#include "core/StringUtils.h"
#include "engine/data/Fields.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelSamples.h"
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/AdvanceButton.h"
#include "models/DataStatic.h"
#include "models/MachineModel.h"
#include "models/PlayerModel.h"
#include "models/neighbours/IBadges.h"

class MachineBuildPanelCom : public PanelView {
    LISTED
public:
    Ref<Text> TitleTxt, SubTitleTxt, CostTxt;
    Ref<Image> MachineIconImg, CostIconImg;
    Ref<AdvanceButton> BuildBtn;
    Ref<Button> CloseBtn, CloseArea;
    void Awake() override {
        Bind(TitleTxt, "Root/TitleTxt");
        Bind(SubTitleTxt, "Root/SubTitleTxt");
        Bind(MachineIconImg, "Root/MainBg/MachineIconImg");
        Bind(BuildBtn, "Root/BuildBtn");
        Bind(CostIconImg, "Root/BuildBtn/Price/Icon");
        Bind(CostTxt, "Root/BuildBtn/Price/Label");
        Bind(CloseBtn, "Root/CloseBtn");
        Bind(CloseArea, "CloseArea");
    }
};
FIELDS_OF(MachineBuildPanelCom, PanelView)
PANEL(MachineBuildPanel)
PANEL_SAMPLE(MachineBuildPanel)

void MachineBuildPanel::AddMachineBuildPanel(IMachineBuildPanel& model) {
    if (auto* panel = Mgr::uiMgr()->Add<MachineBuildPanel>()) panel->InitData(model);
}

void MachineBuildPanel::ShowSample() { AddMachineBuildPanel(*DataStatic::player()->GetMachinesByType(eMachineType::Salmon).at(0)); }

void MachineBuildPanel::Init() {
    Mgr::uiMgr()->AddMask(this);
    m_panel = View<MachineBuildPanelCom>();
    for (Button* button : {m_panel->CloseBtn.Get(), m_panel->CloseArea.Get()}) button->OnClick().Add({this, [this] { Mgr::uiMgr()->Close<MachineBuildPanel>(); }});
    m_panel->BuildBtn->OnClick().Add({this, &MachineBuildPanel::OnClickBuild});
    for (Events change : {Events::OnUpdateUI, Events::OnMainMoneyChange, Events::OnCurrencyChange}) Listen(change, {this, [this](const EventArgs&) { Refresh(); }});
}

// "Salmon Smoker1" reads better as "Salmon Smoker 1".
static std::string WithBlankBeforeNumber(std::string title) {
    size_t digits = title.find_last_not_of("0123456789") + 1;
    if (digits > 0 && digits < title.size() && title[digits - 1] != ' ') title.insert(digits, " ");
    return title;
}

void MachineBuildPanel::InitData(IMachineBuildPanel& buildPanelModel) {
    _model = &buildPanelModel;
    MachineBuildPanelCom& view = *m_panel;
    view.TitleTxt->SetText(WithBlankBeforeNumber(_model->GetTittle()));
    std::string subtitle = _model->GetSubTittle(), cost = _model->GetCostStr();
    view.SubTitleTxt->Object()->SetActive(!subtitle.empty());
    view.SubTitleTxt->SetText(subtitle);
    view.CostTxt->SetText(cost.empty() ? StringUtils::GetNumStr(_model->GetUnlockCost()) : cost);
    view.MachineIconImg->SetSprite(_model->GetMachineIcon());
    if (std::string icon = _model->GetCostIcon(); !icon.empty()) view.CostIconImg->SetSprite(icon);
    Refresh();
}

void MachineBuildPanel::Refresh() {
    if (_model) m_panel->BuildBtn->SetInteractable(_model->CanUnlock());
}

void MachineBuildPanel::OnClickBuild() {
    if (std::exchange(isComplete, true)) return;
    if (_model) _model->OnClickBuild();
    Mgr::uiMgr()->Close<MachineBuildPanel>();
}

void MachineBuildPanel::Close() {
    Ask<IBadges>().InspectCollection();
    Mgr::uiMgr()->CloseMask(this);
    UIObject::Close();
}
