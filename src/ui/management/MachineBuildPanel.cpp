#include "ui/management/MachineBuildPanel.h"

#include "core/Events.h"
#include "core/StringUtils.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/AdvanceButton.h"
#include "models/DataStatic.h"
#include "models/MachineModel.h"
#include "models/PlayerModel.h"
#include "models/interfaces/IBadges.h"
#include "models/interfaces/IWorldCamera.h"
#include "ui/dialogs/MoneyPanel.h"

class MachineBuildPanelCom : public PanelView {
    REFLECTED
public:
    Part<Text> TitleTxt{this, "Root/TitleTxt"};
    Part<Text> SubTitleTxt{this, "Root/SubTitleTxt"};
    Part<Text> CostTxt{this, "Root/BuildBtn/Price/Label"};
    Part<Text> LockTxt{this, "Root/MainBg/LockItem/LockTxt"};
    Part<Text> MultiResFirstCostTxt{this, "Root/MultiResBuildBtn/Price/Label"};
    Part<Text> MultiResSecondCostTxt{this, "Root/MultiResBuildBtn/Price/SecondCostTxt"};
    Part<Image> MachineIconImg{this, "Root/MainBg/MachineIconImg"};
    Part<Image> CostIconImg{this, "Root/BuildBtn/Price/Icon"};
    Part<Image> AquariumFishIcon{this, "Root/MainBg/AquariumFishOpen/AquariumFishIcon"};
    Part<GameObject> Root{this, "Root"};
    Part<GameObject> AquariumFishOpenGo{this, "Root/MainBg/AquariumFishOpen"};
    Part<GameObject> AquariumFishCloseGo{this, "Root/MainBg/AquariumFishClose"};
    Part<GameObject> LockItemGo{this, "Root/MainBg/LockItem"};
    Part<AdvanceButton> BuildBtn{this, "Root/BuildBtn"};
    Part<AdvanceButton> MultiResBuildBtn{this, "Root/MultiResBuildBtn"};
    Part<Button> CloseBtn{this, "Root/CloseBtn"};
    Part<Button> CloseArea{this, "CloseArea"};
    float height = 0;  // the panel's height with a line of text below the picture
    void Awake() override {
        PanelView::Awake();
        height = Root->Rect()->Size().y;
    }
};
FIELDS_OF(MachineBuildPanelCom, PanelView)
PANEL(MachineBuildPanel)
PANEL_SAMPLE(MachineBuildPanel)

void MachineBuildPanel::AddMachineBuildPanel(IMachineBuildPanel& model) {
    if (auto* panel = Mgr::uiMgr()->Add<MachineBuildPanel>()) panel->InitData(model);
}

static void LookAt(MachineModel& machine) {
    if (auto* finder = machine.GetCameraTargetFinder()) Service<IWorldCamera>().GoTo(finder->GetCurrentTarget()->Position());
}
void MachineBuildPanel::GoAndBuild(MachineModel& machine) {
    LookAt(machine);
    AddMachineBuildPanel(machine);
}
void MachineBuildPanel::GoAndBuild(WharfModel& wharf) {
    auto line = DataStatic::player()->GetMachinesByType(eMachineType(int(wharf.GetGenerateSeafoodType()) + 1));
    if (!line.empty()) LookAt(*line.front());
    AddMachineBuildPanel(wharf);
}

void MachineBuildPanel::ShowSample() { AddMachineBuildPanel(*DataStatic::player()->GetMachinesByType(eMachineType::Salmon).at(0)); }

void MachineBuildPanel::Init() {
    Mgr::uiMgr()->AddMask(this);
    m_panel = View<MachineBuildPanelCom>();
    for (Button* button : {m_panel->CloseBtn.Get(), m_panel->CloseArea.Get()}) button->OnClick().Add({this, [] { Mgr::uiMgr()->Close<MachineBuildPanel>(); }});
    for (AdvanceButton* button : {m_panel->BuildBtn.Get(), m_panel->MultiResBuildBtn.Get()}) {
        button->SetCanContinuousClick(false);
        button->OnClick().Add({this, &MachineBuildPanel::OnClickBuild});
        button->onClickDis().Add({this, &MachineBuildPanel::OnClickBuyMoney});
    }
    for (Events change : {Events::OnUpdateUI, Events::OnMainMoneyChange}) Listen(change, {this, &MachineBuildPanel::Refresh});
}

void MachineBuildPanel::InitData(IMachineBuildPanel& buildPanelModel) {
    _model = &buildPanelModel;
    MachineBuildPanelCom& view = *m_panel;
    view.TitleTxt->SetText(_model->GetTittle());
    std::string subtitle = _model->GetSubTittle();
    view.SubTitleTxt->Object()->SetActive(!subtitle.empty());
    view.SubTitleTxt->SetText(subtitle);
    view.MachineIconImg->SetSprite(_model->GetMachineIcon());
    if (std::string icon = _model->GetCostIcon(); !icon.empty()) view.CostIconImg->SetSprite(icon);
    ShowAquarium(_model->GetGameType() == GameType::Aquarium);
    constexpr float Line = 62;
    bool saysMore = !subtitle.empty() || view.LockItemGo->ActiveSelf();
    view.Root->Rect()->SetHeight(view.height - (saysMore ? 0 : Line));
    for (AdvanceButton* button : {view.BuildBtn.Get(), view.MultiResBuildBtn.Get()}) button->Object()->SetActive(button == &Buy());
    ShowPrice();
}

void MachineBuildPanel::ShowPrice() {
    MachineBuildPanelCom& view = *m_panel;
    std::string cost = _model->GetCostStr();
    if (cost.empty()) cost = StringUtils::GetNumStr(_model->GetUnlockCost());
    for (Text* text : {view.CostTxt.Get(), view.MultiResFirstCostTxt.Get()}) text->SetText(cost);
    view.MultiResSecondCostTxt->SetText(_model->GetExtraStringInfo());
    Buy().SetInteractable(_model->CanUnlock());
}

// A tank shows the animal that will live there, or a lock and what is missing.
void MachineBuildPanel::ShowAquarium(bool isAquarium) {
    MachineBuildPanelCom& view = *m_panel;
    bool isOpen = _model->GetExtraBoolInfo();
    view.AquariumFishOpenGo->SetActive(isAquarium && isOpen);
    view.AquariumFishCloseGo->SetActive(isAquarium && !isOpen);
    view.LockItemGo->SetActive(isAquarium && !isOpen);
    view.AquariumFishIcon->SetSprite(_model->GetExtraSpriteInfo());
    view.LockTxt->SetText(_model->GetExtraStringInfo());
}

// A ride costs coins and blocks, so it has its own button.
AdvanceButton& MachineBuildPanel::Buy() const {
    return _model->GetGameType() == GameType::LegoLand ? *m_panel->MultiResBuildBtn : *m_panel->BuildBtn;
}

void MachineBuildPanel::Refresh() {
    if (_model && _model->GetGameType() != GameType::Town) ShowPrice();
}

void MachineBuildPanel::OnClickBuild() {
    if (std::exchange(isComplete, true)) return;
    if (_model) _model->OnClickBuild();
    Mgr::uiMgr()->Close<MachineBuildPanel>();
}

void MachineBuildPanel::OnClickBuyMoney() {
    if (_model && !_model->OnClickBuyMoney()) MoneyPanel::AddMoneyPanel();
}

void MachineBuildPanel::Close() {
    Service<IBadges>().InspectCollection();
    UIObject::Close();
}
